// The settings: a dialog of the lobby or over a table, and a whole page for those who have not logged on yet.
#pragma once
#include "client/Dialog.h"
#include "plaza/lobby/view/ClientScene.h"

struct OptionDialog : Dialog {
  OptionDialog();
};

class OptionLayer : public Page {
 public:
  enum { BT_CLOSE = 20 };
  explicit OptionLayer(ClientScene&);
  void showLastError();  // the text of the last crash; no button of this edition asks for it

 private:
  void addPage(ClientScene&);
  void onSceneAniFinish() override;
  Node* back_ = nullptr;
};
