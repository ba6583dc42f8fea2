/*
 * Runs one vote at a time on dissolving a table. launch() counts the launcher as agreed and starts
 * two timers: the vote is open as long as the deadline runs, and the other lets the computers
 * answer one by one. A single refusal stops the vote; full agreement or the deadline passes it and
 * calls passed_.
 */
#include "practice/TableVote.h"

#include "floor/base/Log.h"
#include "floor/stage/Stage.h"
#include "practice/Room.h"

static constexpr double VoteTime = 60, ComputerThinks = 2;

static CCmd_Data ballot(uint32_t dwUserID, bool agrees) {
  return {df::MDM_GF_FRAME, df::SUB_GF_DISMISS_BALLOT, DismissBallot{dwUserID, agrees}};
}

CCmd_Data TableVote::notice() const {
  // Rounds to whole seconds: 41.7 left becomes 42.
  auto left = uint16_t(ends_ - Stage::the().now() + .5);
  return {df::MDM_GF_FRAME, df::SUB_GF_DISMISS_NOTIFY, DismissNotify{launcher_, left, cmd::PLAYER_COUNT}};
}

void TableVote::launch(const RoomUser& user) {
  // A second launch neither restarts the vote nor counts as agreement; the user is only shown how
  // it stands.
  if (running()) return remind(user);
  ++launched_;
  launcher_ = user.record.dwUserID;
  agreed_ = {launcher_};
  ends_ = Stage::the().now() + VoteTime;
  deadline_.after(VoteTime, [this] { pass(); });
  thinking_.every(ComputerThinks / table_.room.speed, [this] { nextComputerAnswers(); });
  table_.tellAll(notice());
}

// Computers turn down a table's first vote and agree to the later ones, so that one person can see both ends.
void TableVote::nextComputerAnswers() {
  for (auto* user : table_.chairs())
    if (user && !user->account && !agreed_.contains(user->record.dwUserID)) return answer(*user, launched_ > 1);
}

void TableVote::answer(const RoomUser& user, bool agrees) {
  // Whoever has agreed cannot take it back, and late answers are ignored.
  if (!running() || agreed_.contains(user.record.dwUserID)) return;
  table_.tellAll(ballot(user.record.dwUserID, agrees));
  if (!agrees) return stop();
  agreed_.insert(user.record.dwUserID);
  if (agreed_.size() == cmd::PLAYER_COUNT) pass();
}

void TableVote::remind(const RoomUser& user) const {
  if (!running()) return;
  user.tell(notice());
  for (auto id : agreed_)
    if (id != launcher_) user.tell(ballot(id, true));
}

void TableVote::stop() {
  deadline_.stop();
  thinking_.stop();
}

void TableVote::pass() {
  // Stops first, so that the vote is already over when passed_ runs and the deadline cannot pass
  // it again.
  stop();
  say("TableVote", "the table is dissolved");
  table_.tellAll({df::MDM_GF_FRAME, df::SUB_GF_DISMISS_SUCCESS});
  passed_();
}
