// The lobby's first page: offers the ways to log on, checks what the forms hand in, and leads to the home page.
#pragma once
#include <functional>
#include <string>

#include "client/df.h"
#include "plaza/link/LogonFrame.h"
#include "plaza/lobby/view/ClientScene.h"

class StationButton;
struct TipBubble;
class TopInfoView;
struct WeChatResult;

class LogonLayer : public Page {
 public:
  static constexpr int SilentStation = 1008;  // there the egret says nothing, and a motto is shown beside the log-on buttons
  enum { BT_OPTION = 19, BT_GPS, BT_LORA = 104 };
  static constexpr int LicensedStation = 2000;  // shows its licence in place of the advice to players
  explicit LogonLayer(ClientScene&);

  void onChangeView(df::LogonMode);
  void onChangeView();  // one view back; from the first one, out of the game
  bool onKeyBack() override;
  void showPopWait(Wait wait = {}) { _scene.showPopWait(std::move(wait)); }
  void dismissPopWait() { _scene.dismissPopWait(); }
  void onShowNotice();  // the agreement's text

  // What the forms hand in. Invalid input shows a toast, and nothing is sent.
  bool refuses(bool wrong, const char* words, double seconds = 2, Colour = Red);
  void onLogon(const std::string& szAccount, const std::string& szPassword, bool bSave, bool bAuto);
  void onRegister(const std::string& szAccount, const std::string& szPassword, const std::string& szRePassword);
  void onMobilePhoneLogon(const std::string& szPhone, const std::string& szPassword, bool bSave, bool bAuto);

 private:
  enum Step { Push, Pop };
  void onSceneAniFinish() override;
  void serverNotifyChange(const std::vector<std::string>& notices) override;
  void show(int mode, Step);
  std::unique_ptr<Page> viewFor(int mode);
  void queryExit();

  // The station, by the phone's position (LogonLayerStation.cpp).
  void autoFlushGPS();
  void onLoadStationID();
  void settleStation(int id);

  // WeChat and Huawei (LogonLayerPlatforms.cpp).
  void onWeChatLogon();
  bool askWeChat();
  void onWeChatUser(const WeChatResult&);
  void onHuaWeiLogon();
  void giveUp(const std::string& words, double seconds);
  void checkPicture();

  void onAutoLogon();
  void beginAttempt(double closeDelay);
  void logon(bool bSave, bool bAuto, double closeDelay, std::function<bool()> start);
  void onLogonCallBack(const FrameResult&);
  void queryReload();
  void onEnterClient();
  void onCancelLogon();

  ClientScene& _scene;
  LogonFrame _logonFrame;
  PageStack _layerList;
  Page* m_CurView = nullptr;
  Node* furniture_ = nullptr;  // the decoration around the forms
  TipBubble* bubble_ = nullptr;
  TopInfoView* _topBar = nullptr;
  StationButton* _station = nullptr;  // none where nobody chooses
  bool _bAuto = false, _bSave = false;
  int64_t m_LockTime = 0;  // the second in which WeChat was last asked
  std::string faceUrl_;    // the picture of the player whom WeChat or Huawei has named
  Life attempt_;           // all that a log-on waits for, besides its link; renewed on cancel
};
