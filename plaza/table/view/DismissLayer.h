// The two dialogs of the vote to dissolve a table: the question before it, and the vote itself.
#pragma once
#include "client/Dialog.h"
#include "floor/stage/Countdown.h"
#include "plaza/room/ClientUserItem.h"
#include "plaza/room/DismissLink.h"

struct StartDismissLayer : Dialog {
  enum { BT_CONFIRM = 1, BT_CANCEL };
  explicit StartDismissLayer(Reply<> launch);
};

class DismissLayer : public Dialog {
 public:
  enum { BT_AGREE = 3, BT_REJECT };
  struct Vote {
    DismissNotify notice;
    std::vector<ClientUserItem> players;  // by chair
    uint16_t ownChair;
  };
  DismissLayer(const Vote&, const DismissStates&, Reply<bool> answer);
  void setAgreeDismiss(const DismissStates&);
  bool failed() const { return failed_; }

 private:
  void addRow(const ClientUserItem&, double y, double height);
  void addCountdown(int seconds);
  void fail();

  const int needed_;
  const uint16_t ownChair_;
  std::vector<Sprite*> marks_;  // by chair
  Node& buttons_;
  Sprite& clock_;
  Countdown countdown_;
  bool failed_ = false;
};
