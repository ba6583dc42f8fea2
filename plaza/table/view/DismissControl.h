// The button that launches a vote to dissolve the table, and the vote's dialogs.
#pragma once
#include "plaza/room/DismissLink.h"
#include "plaza/room/PrivateTableLink.h"
#include "plaza/table/view/TableControl.h"

// Every live table has one: a vote that the server opens is shown also where the room's rule offers no button.
class DismissControl : public TableControl, public DismissEvents, public PrivateTableEvents {
 public:
  static bool wanted(GameModel&);
  explicit DismissControl(GameModel&);

 private:
  void onEnterTable() override;
  void onGameStatus(uint16_t status) override;
  void onExitRoom() override { removeListDismiss(); }
  void onEventTableParam(const TableParam&) override { updateButton(); }
  void onEventBattleResult(const BattleRecordItem&) override { end(); }
  void onEventDismissNotify(const DismissNotify&, const DismissStates&) override;
  void onEventDismissBallot(const DismissStates&) override;
  void onDismissSuccess() override;

  void updateButton();
  void onShowStartDismiss();
  void awaitAnswer(), giveUpAnswer();
  void removeListDismiss();
  void end();
  std::vector<ClientUserItem> voters() const;

  const PrivateTableLink& terms_;
  Button& m_btDismiss;
  bool ended_ = false;
};
