#include "practice/match/Tournament.h"

#include "practice/world/MatchResults.h"

// These are for the player's eyes, so the servers' speed does not shorten them.
static constexpr double SeatingTime = 3, SheetTime = 8, VerdictTime = 4, ReviveTime = 25;

CCmd_Data matchNotice(const std::string& words, uint16_t type) {
  return {df::MDM_CM_SYSTEM, df::SUB_CM_SYSTEM_MESSAGE, SystemMessage{type, 0, 0, words}};
}

class Tournament::Table : public TableKind {
 public:
  Table(RoomTable& own, Tournament& match) : TableKind(own), match_(match) {}

 private:
  bool holdsChairs() const override { return true; }
  bool mayStart() const override { return false; }  // all tables start together
  void afterScene(RoomUser& user) override { match_.brief(*match_.find(user.record.dwUserID)); }
  void settle(const HandScores& scores) override {
    for (auto* user : table.chairs()) table.addScore(*user, scores[user->record.wChairID]);
  }
  void afterHand() override { match_.handEnded(table); }
  Tournament& match_;
};

static Account computer(const MatchGroupID& group, std::size_t number, std::mt19937& chance) {
  static constexpr const char* Names[] = {"云间鹤", "渔舟唱晚", "半夏", "阿宽", "听松", "南山客", "小荷", "一叶舟", "晚来秋"};
  static constexpr int64_t FirstID = 700000;
  Account who;
  who.dwUserID = uint32_t(FirstID + MatchResults::numberOf(group) % 10000 * MatchPlan::Entrants + int64_t(number));
  who.szNickName = Names[number];
  who.wFaceID = uint16_t(chance() % 20);
  who.cbGender = who.wFaceID < 10 ? df::GENDER_MANKIND : df::GENDER_FEMALE;
  return who;
}

Tournament::Tournament(Room& room, const MatchPlan& plan, const MatchGroupID& group, const std::vector<Account*>& players)
    : id(group), room_(room), plan_(plan) {
  for (auto* player : players) field_.push_back({*player, player});
  while (field_.size() < MatchPlan::Entrants) field_.push_back({computer(id, field_.size(), room.chance)});
  room.world.get<MatchResults>().played[MatchResults::numberOf(id)] = {id.dwMatchID, World::now(), {}};
  beginRound();
}

Tournament::Entrant* Tournament::find(uint32_t dwUserID) {
  auto found = std::ranges::find_if(field_, [=](const Entrant& one) { return one.who.dwUserID == dwUserID; });
  return found == field_.end() ? nullptr : &*found;
}

// ---- What the players are told

void Tournament::tell(Entrant& entrant, const CCmd_Data& message) {
  if (auto* user = room_.user(entrant.who.dwUserID); user && entrant.briefed) user->tell(message);
}

void Tournament::report(Entrant& entrant, unsigned sub, const auto& record) {
  entrant.standing = {df::MDM_GF_FRAME, sub, record};
  tell(entrant, *entrant.standing);
}

CCmd_Data Tournament::ranking() const {
  std::vector<tagMatchRankItem> rows;
  for (auto& one : field_) rows.push_back({one.rank, one.who.dwUserID, one.who.dwGameID(), one.score, one.who.szNickName});
  return {df::MDM_GF_FRAME, df::SUB_GF_MATCH_RANK, rows};
}

void Tournament::brief(Entrant& entrant) {
  auto data = plan_.rounds;
  data.id = id;
  data.wRoundID = round_;
  if (!std::exchange(entrant.briefed, true)) tell(entrant, {df::MDM_GF_FRAME, df::SUB_GF_MATCH_DATA, data});
  tell(entrant, {df::MDM_GF_FRAME, df::SUB_GF_MATCH_ROUND_SWITCH, MS_MatchRoundSwitch{round_}});
  tell(entrant, {df::MDM_GF_FRAME, df::SUB_GF_MATCH_SCORE, MS_MatchScore{0, round().lInitBaseScore, 0}});
  tell(entrant, ranking());
  if (entrant.standing) tell(entrant, *entrant.standing);
}

void Tournament::cameBack(RoomUser& user) {
  auto& entrant = *find(user.record.dwUserID);
  entrant.briefed = false;
  if (!user.table) brief(entrant);  // otherwise when the table is on his screen
}

// ---- A round

RoomUser& Tournament::present(Entrant& entrant) {
  auto* user = room_.user(entrant.who.dwUserID);
  if (!user) user = &room_.hire(entrant.who);
  user->account = entrant.account;
  user->record.lScore = entrant.score;
  room_.announceScore(*user);
  return *user;
}

void Tournament::beginRound() {
  ++round_;
  rank(false);
  while (tables_.size() * cmd::PLAYER_COUNT < field_.size())
    tables_.push_back(&room_.openTable<Table>(room_.freeTableID(), {.cell = round().lInitBaseScore}, *this).table);
  for (auto& entrant : field_) {
    entrant.tableRank = 0;
    entrant.standing.reset();
    tables_[entrant.rank % tables_.size()]->sit(present(entrant));  // the best meet last
  }
  clock_.after(SeatingTime, [this] {
    for (auto* table : tables_) table->start();
  });
}

void Tournament::rank(bool tablesFirst) {
  auto merit = [=](const Entrant& one) { return std::pair(tablesFirst ? one.tableRank : 0, -one.score); };
  field_.sort([&](auto& a, auto& b) { return merit(a) < merit(b); });
  for (uint16_t place = 1; auto& entrant : field_) entrant.rank = place++;
}

void Tournament::handEnded(RoomTable& table) {
  auto seated = table.chairs();
  std::ranges::stable_sort(seated, std::greater{}, [](auto* user) { return user->record.lScore; });
  for (uint16_t place = 1; auto* user : seated) {
    auto& entrant = *find(user->record.dwUserID);
    entrant.score = user->record.lScore;
    entrant.tableRank = place++;
  }
  rank(false);
  auto playing = uint16_t(std::ranges::count_if(tables_, &RoomTable::playing));
  for (auto& entrant : field_) {
    tell(entrant, ranking());
    if (entrant.tableRank)
      report(entrant, df::SUB_GF_MATCH_WAIT, MS_MatchWait{df::MASK_WAIT_RANKING, entrant.tableRank, cmd::PLAYER_COUNT, playing});
  }
  auto personPlays = [](RoomTable* other) { return other->playing() && other->players(); };
  if (table.players() && std::ranges::none_of(tables_, personPlays)) clock_.after(SheetTime, [this] { endRound(); });
}

// ---- Between rounds

void Tournament::endRound() {
  for (auto* table : tables_) table->game.playOut();  // no person is kept waiting for a table of computers
  for (auto* table : std::exchange(tables_, {})) table->close();
  rank(round().cbPromoteMode == df::PROMOTE_MODE_FIXED_TABLE);
  bool last = round_ == plan_.rounds.wRoundCount;
  for (auto next = field_.begin(); next != field_.end();) {
    auto& entrant = *next++;
    bool revivable =
        entrant.account && room_.user(entrant.who.dwUserID) && entrant.revives < plan_.rounds.MatchData.cbReviveTimes;
    if (!last && entrant.rank <= round().wPromoteCount)
      promote(entrant);
    else if (!last && revivable)
      offerRevive(entrant);
    else
      dismiss(entrant);
  }
  goOn();
}

void Tournament::promote(Entrant& entrant) {
  auto rank = round().cbPromoteMode == df::PROMOTE_MODE_FIXED_TABLE ? entrant.tableRank : entrant.rank;
  report(entrant, df::SUB_GF_MATCH_PROMOTE, MS_MatchPromote{rank, round().wPromoteCount, entrant.score});
}

void Tournament::offerRevive(Entrant& entrant) {
  entrant.mayRevive = true;
  report(entrant, df::SUB_GF_MATCH_ELIMINATE, MS_MatchEliminate{entrant.rank, MatchPlan::Entrants, true, entrant.revives});
}

void Tournament::goOn() {
  if (std::ranges::any_of(field_, &Entrant::mayRevive))
    return clock_.after(ReviveTime, [this] {
      dismiss(*std::ranges::find_if(field_, &Entrant::mayRevive));
      goOn();
    });
  if (std::ranges::any_of(field_, &Entrant::account)) return clock_.after(VerdictTime, [this] { beginRound(); });
  clock_.stop();
  while (!field_.empty()) dismiss(field_.front());  // nobody would watch the computers play on: they keep their ranks
}

// A revived player takes the place of the last computer that was promoted.
void Tournament::revive(RoomUser& user) {
  auto* entrant = find(user.record.dwUserID);
  if (!entrant || !std::exchange(entrant->mayRevive, false)) return;
  auto& terms = plan_.rounds.MatchData;
  auto& money = purse(*entrant->account, terms.cbFeeType);
  auto displaced = std::find_if(field_.rbegin(), field_.rend(), [](const Entrant& one) { return !one.account; });
  if (money < terms.lReviveFee || displaced == field_.rend()) {
    user.tell(matchNotice(money < terms.lReviveFee ? "您的余额不足，无法复活！" : "已经没有复活名额了！"));
    dismiss(*entrant);
    return goOn();
  }
  money -= terms.lReviveFee;
  ++entrant->revives;
  user.tell({df::MDM_GR_USER, df::SUB_GR_USER_WEALTH_EX, entrant->account->wealth()});
  std::swap(entrant->rank, displaced->rank);
  std::swap(entrant->tableRank, displaced->tableRank);
  dismiss(*displaced);
  promote(*entrant);
  goOn();
}

void Tournament::left(RoomUser& user) {
  auto* entrant = find(user.record.dwUserID);
  if (!entrant || !entrant->mayRevive) return;
  dismiss(*entrant);
  goOn();
}

// The client adds the prize to its purse by itself, so the new wealth is not sent.
void Tournament::dismiss(Entrant& entrant) {
  auto userID = entrant.who.dwUserID;
  auto prize = plan_.prizeFor(entrant.rank);
  MS_MatchResult result{entrant.rank, entrant.who.szNickName, prize, plan_.option.szMatchName, SystemTime::of(Date::now())};
  if (auto* account = entrant.account) {
    account->lUserScore += prize.lRewardGold;
    account->lUserMedal += prize.lRewardMedal;
    account->lUserIngot += prize.lRewardIngot;
  }
  room_.world.get<MatchResults>().played[MatchResults::numberOf(id)].places.push_back({userID, entrant.who.dwGameID(), result});
  room_.world.save();
  if (entrant.rank <= plan_.option.rewards().back().wEndRankID)
    report(entrant, df::SUB_GF_MATCH_RESULT, result);
  else
    report(entrant, df::SUB_GF_MATCH_ELIMINATE, MS_MatchEliminate{entrant.rank, MatchPlan::Entrants, false, entrant.revives});
  field_.remove_if([=](const Entrant& one) { return one.who.dwUserID == userID; });
  playerOut(userID);
}
