// A private table in its room: the same three play the agreed hands or minutes, for a running score.
#pragma once
#include "practice/TableVote.h"
#include "practice/world/PrivateTables.h"

class PrivateKind : public TableKind {
 public:
  PrivateKind(RoomTable&, PrivateTable&);

  void launchVote(const RoomUser&);
  void vote(const RoomUser& user, bool agrees) { vote_.answer(user, agrees); }

 private:
  bool holdsChairs() const override { return open_ && open_->begun(); }
  bool mayStart() const override { return open_; }
  void sat(RoomUser&) override;
  void stood(RoomUser&, Chair) override;
  void statusChanged(RoomUser&) override { waitForOthers(); }
  void beforeScene(RoomUser&) override;
  void afterScene(RoomUser&) override;
  void beforeHand() override;
  void told(Chair, const CCmd_Data&) override;
  void settle(const HandScores&) override;
  void afterHand() override;

  void waitForOthers();
  void tellWealth() const;
  void ended(const PrivateTable&);

  PrivateTables& tables_;
  PrivateTable* open_;  // none once it has ended: the players stay seated while they read the summary
  std::vector<UserScoreItem> results_;
  std::optional<HandLog> log_;  // of the running hand
  TableVote vote_;
  Timer others_;
  Life life_;
};
