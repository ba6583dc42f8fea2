#include "practice/PrivateKind.h"

#include <algorithm>

#include "practice/Room.h"
#include "practice/world/PrivateRules.h"

static constexpr double FirstComputerComes = 6, NextComputerComes = 1, AbsentIsReady = 120;  // seconds

static CCmd_Data frame(unsigned sub, auto record) { return {df::MDM_GF_FRAME, sub, std::move(record)}; }

PrivateKind::PrivateKind(RoomTable& own, PrivateTable& open)
    : TableKind(own), tables_(own.room.world.get<PrivateTables>()), open_(&open), vote_(own, [this] { tables_.close(*open_); }) {
  tables_.gone.listen(life_.bind([this](const PrivateTable& gone) {
    if (open_ && gone.info.wTableID == table.id) ended(gone);
  }));
}

// ---- Before the first hand

void PrivateKind::sat(RoomUser& user) {
  auto& r = user.record;
  UserScoreItem player{r.wChairID, r.dwUserID, r.dwGameID, df::US_SIT, user.nickname(), r.wFaceID, r.dwCustomID, r.cbGender};
  tables_.seat(*open_, player);
  table.tellAll(frame(df::SUB_GF_TABLE_GRADE, open_->grades()));
  waitForOthers();
}

void PrivateKind::stood(RoomUser& user, Chair) {
  user.record.lScore = 0;
  if (!open_) return table.players() ? void() : table.close();
  tables_.unseat(*open_, user.record.dwUserID);
  table.tellAll(frame(df::SUB_GF_TABLE_GRADE, open_->grades()));
  if (user.account && !table.players())  // the chairs are free for the next friends
    for (auto* computer : table.chairs())
      if (computer) table.room.remove(*computer);
  waitForOthers();
}

// When all who are there are ready, computers take the empty chairs; later the robot plays for whoever stays away.
void PrivateKind::waitForOthers() {
  others_.stop();
  auto thinks = [](auto* user) { return user && user->peer && user->record.cbUserStatus != df::US_READY; };
  if (!open_ || !table.players() || std::ranges::any_of(table.chairs(), thinks)) return;
  if (open_->begun()) {
    others_.after(AbsentIsReady / table.room.speed, [this] { table.start(); });
  } else if (!table.full() && table.computers() < table.room.computers) {
    auto wait = table.computers() ? NextComputerComes : FirstComputerComes;
    others_.after(wait / table.room.speed, [this] { table.sit(table.room.hire(), 0); });
  }
}

void PrivateKind::beforeScene(RoomUser& user) {
  if (!open_) return;
  user.tell(frame(df::SUB_GF_TABLE_PARAM, open_->terms()));
  user.tell(frame(df::SUB_GF_TABLE_PARAMEX, TableParamEx{ruleText(open_->info, open_->options)}));
}

void PrivateKind::afterScene(RoomUser& user) {
  if (!open_) return results_.empty() ? void() : user.tell(frame(df::SUB_GF_TABLE_BATTLE, results_));
  user.tell(frame(df::SUB_GF_TABLE_GRADE, open_->grades()));
  vote_.remind(user);
}

// ---- Hands

void PrivateKind::beforeHand() {
  others_.stop();
  if (!open_->begun()) {
    tables_.begin(*open_);
    tellWealth();
  }
  log_ = HandLog{{}, open_->grades(), {}};
  for (auto* user : table.chairs()) log_->users.push_back(user->record);
}

void PrivateKind::tellWealth() const {
  for (auto* user : table.chairs())
    if (user && user->account) user->tell({df::MDM_GR_USER, df::SUB_GR_USER_WEALTH_EX, user->account->wealth()});
}

void PrivateKind::told(Chair chair, const CCmd_Data& message) {
  if (log_) log_->messages.push_back({chair, message});
}

void PrivateKind::settle(const HandScores& scores) {
  for (auto* user : table.chairs()) table.addScore(*user, scores[user->record.wChairID]);
  tables_.addHand(*open_, scores, *std::exchange(log_, {}));
  table.tellAll(frame(df::SUB_GF_TABLE_GRADE, open_->grades()));
  table.tellAll(frame(df::SUB_GF_TABLE_PARAM, open_->terms()));
}

// Only the end of a hand ends a table: one whose time runs out between two hands plays one more.
void PrivateKind::afterHand() { open_->playedOut() ? tables_.close(*open_) : waitForOthers(); }

// ---- The end

void PrivateKind::launchVote(const RoomUser& user) {
  if (open_ && !open_->hands.empty()) vote_.launch(user);
}

void PrivateKind::ended(const PrivateTable& last) {
  open_ = nullptr;
  others_.stop();
  vote_.stop();
  if (last.hands.empty()) {
    tellWealth();
    for (auto* user : table.chairs())
      if (user) user->tell(frame(df::SUB_GF_SYSTEM_MESSAGE, SystemMessage{df::SMT_CLOSE_GAME, 0, 0, "房间已被房主解散！"}));
  } else {
    results_ = last.players;
    table.tellAll(frame(df::SUB_GF_TABLE_BATTLE, results_));
  }
  table.release();
  if (!table.players()) table.close();
}
