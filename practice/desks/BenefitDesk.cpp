// On the web: the prize wheel, the daily check-in and prepaid cards.
#include <algorithm>
#include <span>
#include <utility>

#include "floor/stage/Calendar.h"
#include "practice/PracticeServers.h"
#include "practice/world/Benefits.h"

namespace {

// Values from zero up are indexes into the purses array in give, so the two orders must agree.
// Physical is negative because it has no purse.
enum PrizeType { Physical = -1, Coins, Diamonds, RoomCards, Medals };
// A memberOrder of zero means that the prize brings no membership, and memberDays is then ignored.
struct Prize {
  PrizeType type;
  int64_t count;
  uint8_t memberOrder = 0;
  uint32_t memberDays = 0;
};
// The position in this array is the slot that spin draws, and the client sees it as ItemIndex,
// counted from one. {Coins, 50000, 6, 3} is 50000 coins plus member order 6 for three days.
constexpr Prize Wheel[] = {{Coins, 2000},        {Diamonds, 5}, {Coins, 20000}, {RoomCards, 2},
                           {Coins, 50000, 6, 3}, {Medals, 10},  {Coins, 8000},  {Diamonds, 20, 9, 3},
                           {Coins, 200000},      {Physical, 1}, {RoomCards, 5}, {Medals, 30}};
// Indexed by the days already checked in. Its length also decides in takenToday when a run of days
// starts again.
constexpr Prize Week[] = {{Coins, 1000}, {Coins, 2000},  {Diamonds, 2},  {Coins, 12000},
                          {Diamonds, 5}, {Coins, 30000}, {Coins, 120000}};
constexpr int FreeSpins = 3, MemberSpins = 2, MemberFactor = 2;
constexpr uint32_t Day = 86400;

// There is no upper bound, so a later moment also counts as today. takenToday uses this when it
// adds a day to the last check-in.
bool isToday(uint32_t moment) { return moment >= startOfDay(World::now()); }
HttpAnswer listed(Value list) { return Web::yes(Value::Map{{"list", std::move(list)}}); }

Value::Map describe(std::size_t place, const Prize& prize) {
  return {{"ItemIndex", place + 1},           {"ItemType", int(prize.type)},
          {"ItemCount", prize.count},         {"ItemMCount", prize.count * MemberFactor},
          {"MemberOrder", prize.memberOrder}, {"MemberDay", prize.memberDays}};
}

HttpAnswer config(std::span<const Prize> prizes) {
  Value list = Value::List();
  for (std::size_t i = 0; i < prizes.size(); ++i) list.add(describe(i, prizes[i]));
  return listed(list);
}

// The prize itself and the membership are independent: a physical prize changes no purse, but
// would still bring its membership if it had one.
void give(Account& player, const Prize& prize) {
  int64_t* purses[] = {&player.lUserScore, &player.lUserIngot, &player.lUserRoomCard, &player.lUserMedal};
  if (prize.type != Physical) *purses[prize.type] += prize.count;
  if (!prize.memberOrder) return;
  player.cbMemberOrder = std::max(player.memberOrder(), prize.memberOrder);
  // The days are added to whichever is later, the present end or now. With two days left, a
  // three-day prize ends in five days; after a lapse it ends in three.
  player.dwMemberOver = std::max(player.dwMemberOver, World::now()) + prize.memberDays * Day;
}

class BenefitDesk {
 public:
  explicit BenefitDesk(PracticeServers& servers)
      : world_(servers.world), accounts_(servers.accounts), web_(servers.web), benefits_(world_.get<Benefits>()) {
    web_.on("LotteryConfig", [](auto&) { return config(Wheel); });
    web_.on("CheckInConfig", [](auto&) { return config(Week); });
    web_.on("paycard", [this](auto& request) { return redeem(request); });
    onSigned("LotteryUserInfo", {"password", "privatekey", "servertime", "userid"}, &BenefitDesk::tellSpins);
    onSigned("CheckInUserInfo", {"password", "privatekey", "servertime", "stationid", "userid"}, &BenefitDesk::tellDays);
    for (auto [action, handler] :
         {std::pair("LotteryStart", &BenefitDesk::spin), std::pair("CheckInStart", &BenefitDesk::checkIn)})
      onSigned(action, {"machineid", "password", "privatekey", "servertime", "stationid", "userid"}, handler);
  }

 private:
  using Taken = Benefits::Player;

  // The signature is checked before the handler runs, and the counters are brought up to date on
  // the way. The handlers can therefore take spins and daysInARow as valid for today.
  void onSigned(const char* action, std::vector<const char*> keys, HttpAnswer (BenefitDesk::*handler)(Account&, Taken&)) {
    web_.onPlayer(action, [=, this](const HttpRequest& request, Account& player) {
      return Web::isSigned(request, keys) ? (this->*handler)(player, takenToday(player)) : Web::no(BadSignature);
    });
  }

  // Nothing runs at midnight: old counters are cleared when the player next asks. A player who has
  // no record yet gets one here.
  Taken& takenToday(const Account& player) {
    auto& taken = benefits_.players[player.dwUserID];
    if (!isToday(taken.lastSpin)) taken.spins = 0;
    // A check-in at 23:00 yesterday plus a day is 23:00 today, so the run goes on. One from the
    // day before lands on yesterday and breaks it.
    bool missedADay = !isToday(taken.lastCheckIn + Day);
    // A full week is cleared only on a later day, so that the seventh check-in still shows as 7
    // until midnight.
    bool weekIsOver = !isToday(taken.lastCheckIn) && taken.daysInARow >= std::ssize(Week);
    if (missedADay || weekIsOver) taken.daysInARow = 0;
    return taken;
  }

  // Three spins, or five with a member order, less those used. The result can be negative: five
  // used and no order gives -2, which is why spin tests for <= 0.
  static int spinsLeft(const Account& player, const Taken& taken) {
    return FreeSpins + (player.memberOrder() ? MemberSpins : 0) - taken.spins;
  }

  HttpAnswer tellSpins(Account& player, Taken& taken) {
    return listed(Value::Map{{"FreeCount", FreeSpins},
                             {"MAppendCount", MemberSpins},
                             {"GameCount", 0},
                             {"AlreadyCount", taken.spins},
                             {"PlayTimeCount", 0},
                             {"AllowCount", spinsLeft(player, taken)}});
  }

  HttpAnswer spin(Account& player, Taken& taken) {
    if (spinsLeft(player, taken) <= 0) return Web::no("今天的抽奖次数已用完，明天再来吧！");
    // A slot set in advance is used once and cleared by the exchange. The argument of value_or is
    // evaluated in either case, so chance() is drawn even when its number is not used.
    auto slot = std::exchange(benefits_.nextSlot, {}).value_or(world_.chance() % std::size(Wheel));
    give(player, Wheel[slot]);
    ++taken.spins, taken.lastSpin = World::now();
    world_.save();
    // The balances are added after give, so the client gets the new totals along with the prize.
    auto won = describe(slot, Wheel[slot]);
    won.insert({{"Score", player.lUserScore},
                {"Ingot", player.lUserIngot},
                {"RoomCard", player.lUserRoomCard},
                {"UserMedal", player.lUserMedal}});
    return listed(won);
  }

  HttpAnswer tellDays(Account&, Taken& taken) {  // this handler writes its numbers as texts
    return listed(Value::Map{{"IsCheck", isToday(taken.lastCheckIn) ? "1" : "0"}, {"LxCount", std::to_string(taken.daysInARow)}});
  }

  HttpAnswer checkIn(Account& player, Taken& taken) {
    if (isToday(taken.lastCheckIn)) return Web::no("今天已经签到过了，明天再来吧！");
    // The old count picks the gift and then goes up: a count of 3 gives Week[3], 12000 coins, and
    // becomes 4. The index stays below seven because takenToday clears a full week and a second
    // check-in today is refused above.
    auto gift = Week[taken.daysInARow++];
    // gift is a copy, so doubling it leaves the table alone. A member's 12000 coins become 24000.
    if (player.memberOrder()) gift.count *= MemberFactor;
    give(player, gift);
    taken.lastCheckIn = World::now();
    world_.save();
    // Week holds only coins and diamonds, so these two fields cover every gift, and one of them is
    // zero.
    return listed(Value::Map{{"PresentScore", gift.type == Coins ? gift.count : 0},
                             {"PresentIngot", gift.type == Diamonds ? gift.count : 0},
                             {"LxCount", taken.daysInARow},
                             {"Score", player.lUserScore},
                             {"Ingot", player.lUserIngot}});
  }

  HttpAnswer redeem(const HttpRequest& request) {
    if (!Web::isSigned(request, {"accounts", "cardid", "password", "privatekey", "servertime"})) return Web::no(BadSignature);
    auto* player = accounts_.byName(request["accounts"]);
    if (!player) return Web::no(NotYou);
    auto card = request.number("cardid");
    if (card < Benefits::FirstCard || card > Benefits::LastCard || request["password"] != md5(Benefits::CardPassword))
      return Web::no("卡号或密码错误！练习卡号 8001 至 8099，密码 123456");
    // One emplace both tests and marks the card, and a number already present keeps its first
    // user. It comes after the other checks, so a mistyped password does not use up the card.
    if (!benefits_.usedCards.emplace(uint32_t(card), player->dwUserID).second) return Web::no("这张卡已经用过了！");
    player->lUserScore += Benefits::CardValue;
    world_.save();
    return Web::yes({}, "获得" + std::to_string(Benefits::CardValue) + "金币！");
  }

  World& world_;
  Accounts& accounts_;
  Web& web_;
  Benefits& benefits_;
};

const bool known = Desks<PracticeServers>::add<BenefitDesk>();

}  // namespace
