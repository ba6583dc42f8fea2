// Binds a phone to the account, or releases the bound one, with a code that the server sends to it.
#pragma once
#include <memory>

#include "client/Dialog.h"
#include "plaza/account/BindPhoneFrame.h"
#include "plaza/kit/CodeForm.h"
#include "plaza/lobby/Dialogs.h"
#include "plaza/lobby/Wait.h"

class BindPhoneLayer : public Dialog {
 public:
  enum { BT_CODE = 9320, BT_BIND, BT_UNBIND };
  explicit BindPhoneLayer(ChoiceArgs = {});

 private:
  void updateView();
  void initBindUI(), initChangeBindUI();
  void addAccount(const char* title, const std::vector<std::string>& warning);
  void addCode(FormRows&, double y, df::AuthKind);

  void onGetCheckCode(df::AuthKind, uint32_t userid = 0);
  void onBindPhone();
  void onUnBindMobilePhone();
  BindPhoneFrame& newRequest();

  void onAcquireACResult(const AcquireAuthCodeResult&);
  void onBindMPSuccess(const BindPhoneSuccess&);
  void onUnBindMPSuccess(const std::string& notice);
  void endWait(const std::string& notice);
  void onFailure(const FrameResult&);

  Reply<bool> onBindPhoneResult_;
  Node& mode_;         // holds all that differs between binding and releasing
  std::string phone_;  // the bound one, as the dialog shows it
  TextField *m_editPhoneNum = nullptr, *m_editVtfCode = nullptr, *edit_Password = nullptr, *edit_AgainPassword = nullptr;
  CodeButton* btGetCode = nullptr;
  uint32_t _dwBindUserID = 0;  // the account that the player agreed to take the phone from
  std::shared_ptr<BindPhoneFrame> m_BindPhoneFrame;
  WaitHold wait_;
};
