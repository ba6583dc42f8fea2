// The profile page's three dialogs. Each sends one change, shows the server's answer, and stays until the player closes it.
#pragma once
#include <functional>

#include "client/Dialog.h"
#include "floor/widget/Choices.h"
#include "plaza/account/ModifyFrame.h"
#include "plaza/kit/FormRows.h"

class ModifyLayer : public Dialog {
 public:
  enum { BT_CONFIRM = 9300 };
  Reply<> onUpdateUserInfo;  // the server has accepted a change

 protected:
  explicit ModifyLayer(const char* title);
  void addConfirm(std::function<void()> onConfirm);
  void send(const std::function<void(ModifyFrame&)>& request, std::function<void(const FrameResult&)> failed = {});
  FormRows form_{frame, 246};
};

class ModifyFaceLayer : public ModifyLayer {
 public:
  enum { BT_FACE = 100 };  // face n, from 1, is tagged BT_FACE + n
  ModifyFaceLayer();

 private:
  void onConfirm();
  Choice* faces_ = nullptr;
};

class ModifyInfoLayer : public ModifyLayer {
 public:
  ModifyInfoLayer();

 private:
  void onConfirm();
  Choice* genders_ = nullptr;
};

class ModifyPassLayer : public ModifyLayer {
 public:
  enum { FIELD_OLD = 9310, FIELD_NEW, FIELD_AGAIN };
  ModifyPassLayer();

 private:
  void onConfirm();
  TextField &old_, &new_, &again_;
};
