/*
 * Invents finished rooms for a club. invent() sets the members' joining times and plans the rooms
 * from the oldest to the newest; add() seats members, fills in a table and lets addHand() play out
 * its scores. Each room goes to the front of the list, so the newest comes first, and the members'
 * counts and last battle times are updated along with it.
 */
#include "practice/world/ClubPast.h"

#include <algorithm>

#include "floor/stage/Calendar.h"
#include "practice/world/House.h"

static constexpr uint32_t FirstRecord = 9'000'001;  // far from the numbers of real results
static constexpr uint16_t InHundredths = 95, Unlisted = 12;

struct ClubPast::Plan {
  double ended;
  uint16_t kind = Mahjong;
  std::size_t players = 3;
  bool timed = false, twoWinners = false;
};

void ClubPast::invent(Club& club) {
  constexpr int RoomsToday = 14, RoomsLastWeek = 5;
  // Today's rooms must all end after midnight, so the pause shrinks early in the day. At 01:00 it
  // is 3600 / 15 = 240 seconds and the oldest room ended 13.2 * 240 = 3168 seconds ago; from 02:30
  // on it is the full 600.
  double now = World::now(), pause = std::min(600., (now - startOfDay(now)) / (RoomsToday + 1));
  // Both times are equal, which stands for never having played, until add() seats the member. The
  // joining times move closer member by member, from 60 steps back to 20, where they stay.
  for (int days = 60; auto& [user, member] : club.members)
    member.JoinDateTime = member.BattleDateTime = SystemTime::of(Date::at(now - 83'210. * std::max(days--, 20)));
  for (int day = 0; day < RoomsLastWeek; ++day) add(club, {startOfDay(startOfWeek(now, -1), day) + 20 * 3600 + 97 * day});
  for (int left = RoomsToday; left > 0; --left)
    add(club, {.ended = now - pause * (left - .8),
               .kind = left == 9    ? InHundredths
                       : left == 11 ? Unlisted
                                    : Mahjong,
               .players = left == 9    ? 4u
                          : left == 11 ? 5u
                                       : 3u,
               .timed = left == 2,
               .twoWinners = left == 3});
}

static UserScoreItem lineOf(const Account& account, std::size_t chair) {
  UserScoreItem line;
  line.wChairID = uint16_t(chair), line.dwUserID = account.dwUserID, line.dwGameID = account.dwGameID();
  line.szNickName = account.szNickName, line.wFaceID = account.wFaceID, line.cbGender = account.cbGender;
  return line;
}

// The winners share what the others lose.
static void addHand(PrivateTable& table, std::size_t winners, int64_t stake, std::mt19937& chance) {
  auto& hand = table.hands.emplace_back(PlayedHand{0, uint32_t(100'000 + chance() % 900'000), 0, {}});
  // The last digit is the hand, so a table can have at most nine before its numbers run into the
  // next record's.
  hand.dwVideoNumber = table.dwRecordID * 10 + uint32_t(table.hands.size());
  // Four hands of 300 seconds fill the 1200 seconds between start and end that add() sets.
  hand.dwEndTime = table.dwStartTime + 300 * uint32_t(table.hands.size());
  auto count = table.players.size();
  // Two winners are the first two chairs; a single one is picked by chance.
  std::size_t first = winners > 1 ? 0 : chance() % count;
  for (std::size_t chair = 0; chair < count; ++chair) {
    auto& player = table.players[chair];
    bool won = chair >= first && chair < first + winners;
    player.lScore += hand.scores[player.dwUserID] = won ? stake * int64_t(count - winners) : -stake * int64_t(winners);
    ++(won ? player.lWinCount : player.lLostCount);
  }
}

void ClubPast::add(Club& club, const Plan& plan) {
  std::vector<uint32_t> users;
  for (auto& [user, member] : club.members) users.push_back(user);
  // One member more than the chairs is needed, because the last one is left out below.
  if (users.size() <= plan.players) return;
  users.pop_back();
  std::mt19937 chance(club.id() + unsigned(all_.size()));  // of its own: the world's chance deals the tests' cards
  std::ranges::shuffle(users.begin() + std::ptrdiff_t(all_.size() % 2), users.end(),
                       chance);  // the first sits in every second room

  auto& table = all_.emplace_front();
  auto& info = table.info;
  // The new table already counts in the size, so the first record is 9,000,002.
  table.dwRecordID = FirstRecord + uint32_t(all_.size());
  table.dwEndTime = uint32_t(plan.ended), table.dwStartTime = table.dwEndTime - 1200;
  info.dwGroupID = club.id(), info.dwOwnerID = users[0], info.dwMappedNum = uint32_t(100'000 + chance() % 900'000);
  info.wKindID = plan.kind, info.wPlayCount = 4, info.lBaseScore = 1 + int64_t(chance() % 5);
  if (plan.timed) info.cbSettleKind = df::SETTLE_KIND_TIME, info.dwPlayTime = 1200;
  info.cbCurrencyKind = club.item.GroupBattleRule.cbCurrencyKind, info.lConsumeCount = 2;
  ++club.members[users[0]].dwCreateCount;
  for (std::size_t chair = 0; chair < plan.players; ++chair) {
    // Every member needs an account here: the result of byID() is used without a check.
    table.players.push_back(lineOf(*world_.get<Accounts>().byID(users[chair]), chair));
    auto& member = club.members[users[chair]];
    ++member.dwBattleCount;
    member.BattleDateTime = SystemTime::of(Date::at(plan.ended));
  }
  for (int hand = 0; hand < info.wPlayCount; ++hand)
    addHand(table, plan.twoWinners ? 2 : 1, info.lBaseScore * (plan.kind == InHundredths ? 125 : 1) << chance() % 4, chance);
}
