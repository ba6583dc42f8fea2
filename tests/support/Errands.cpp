/*
 * Builds the list of errands, each a preparing road and the act that it leads up to. Both are
 * functions on an Evening that return false when a step fails, so that a chain ends at its first
 * failure. The helpers to, then and taps join ready steps into such functions; other roads change
 * the practice world directly to save touches. Each prepare has to end on the page where its go
 * begins. The four group functions fill the table and errands() puts them together.
 */
#include "tests/support/Errands.h"

#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/home/view/GameListLayer.h"
#include "plaza/match/view/CMatchAlert.h"
#include "plaza/match/view/MatchSetting.h"
#include "plaza/table/view/DismissLayer.h"
#include "plaza/user/GlobalUserItem.h"
#include "practice/world/Benefits.h"
#include "practice/world/PrivateTables.h"
#include "practice/world/SampleClubs.h"
#include "tests/support/PrivateGuest.h"
#include "tools/evening/AccountSteps.h"
#include "tools/evening/ClubManagementSteps.h"
#include "tools/evening/ClubSteps.h"
#include "tools/evening/MatchSteps.h"
#include "tools/evening/PrivateRoomSteps.h"
#include "tools/evening/PrivateTableSteps.h"
#include "tools/evening/ReplaySteps.h"
#include "tools/evening/ShopSteps.h"

using Touches = std::function<bool(Evening&)>;

// Looks the start up only when the errand runs. It keeps the pointer and not the text, so start
// must outlive the errand, as a literal does.
static Touches to(const char* start) {
  return [start](Evening& e) { return deepStart(start).go(e); };
}
// The second road is not tried when the first fails. Both are captured by value because the result
// outlives this call.
static Touches then(Touches first, Touches second) {
  return [=](Evening& e) { return first(e) && second(e); };
}
// Waits for each button's words, lets half a second pass and presses them, stopping at the first
// that fails. A result, if given, must then appear as well. With no buttons it only waits:
// taps({}, "已签到") presses nothing and succeeds once those words are there.
static Touches taps(std::vector<std::string> buttons, std::string result = {}) {
  return [=](Evening& e) {
    auto once = [&](auto& words) { return e.reachWords(words, words, 5) && (e.run.pass(.5), press(e, words)); };
    return std::ranges::all_of(buttons, once) && (result.empty() || e.reachWords(result, result));
  };
}
// The account is dereferenced unchecked, so the practice world must have one of this name.
static Account& player(Evening& e) { return *e.servers.accounts.byName("qinglan"); }

// ---- Private rooms and replays

static bool finishedRoom(Evening& e) {
  // Makes, seats, plays and closes the room inside the servers without a touch, so that Records
  // has something to open. Closing comes last, after the hand is added.
  auto& tables = e.servers.world.get<PrivateTables>();
  auto& table = *tables.create(fourHands(player(e))).table;
  UserScoreItem he;
  he.dwUserID = player(e).dwUserID;
  tables.seat(table, he);
  tables.addHand(table, {}, {});
  tables.close(table);
  return true;
}

static bool dismissOwnRoom(Evening& e) {
  return openOwnRooms(e) && e.reachWords("own-rooms", "号房") && pressNamed(e, "/Card") && taps({"解散房间"}, "解散成功")(e);
}

static bool agreeToDissolve(Evening& e) {
  // The vote is over when the table is still there but its DismissLayer is gone. The table is
  // tested first because it may be null.
  auto voted = [&] { return e.table() && !e.table()->child<DismissLayer>(); };
  return press(e, "同意", DismissLayer::BT_AGREE) && e.reach("dissolved", voted, 5) && reachSummary(e);
}

static std::vector<Errand> privateRooms() {
  // The vote is launched only after a whole hand; playHand() gives an optional, and an empty one
  // fails the preparation.
  auto afterAHand = then(to("private table"), [](Evening& e) { return e.playHand().has_value(); });
  return {
      {"CreateRoom", to("home"), to("private table")},
      {"DismissRoom", then(to("own room"), goHome), dismissOwnRoom, {"logon:wealth"}},
      {"LaunchVote", afterAHand, launchVote},
      {"Ballot", to("asked to vote"), agreeToDissolve},
      {"Records", finishedRoom, [](Evening& e) { return openRecords(e) && openReplays(e); }},
      {"ReplayCode", openRecords, findAnyReplay},
  };
}

// ---- Clubs

static bool toOwnClub(Evening& e) { return openClubs(e) && enterClub(e, OwnClub); }
// The argument is a place in the regulars list, not an ID. at() throws beyond its end, and the
// account found must exist.
static uint32_t gameIdOf(Evening& e, std::size_t regular) {
  return e.servers.accounts.byID(e.servers.world.get<Clubs>().regulars.at(regular))->dwGameID();
}

// Withdrawing only changes the application's state; deleting takes it off the list. The last words
// appear on an empty list, so the start must hold just one application.
static bool withdrawApplication(Evening& e) {
  return pressNamed(e, "CTeaHouse/Button 4") && pressNamed(e, "740 撤销") && e.reachWords("withdrawn", "已撤销") &&
         pressNamed(e, "741 删除") && e.reachWords("no-applications", "您还没有申请过茶馆");
}

static bool changePresets(Evening& e) {
  // Reads the first entry of the config, which must not be empty. The last wait tests clubPage(e)
  // before calling this because the page is dereferenced here.
  auto shortest = [&] { return clubPage(e)->getBattleConfig()->begin()->second.wPlayCount; };
  return taps({"玩法预设", "删除"}, "已设：1个")(e) && taps({"修改", "16局", "确认设置"})(e) && reachClub(e, OwnClub) &&
         e.reach("changed-preset", [&] { return clubPage(e) && shortest() == 16; });
}

// Admit relies on regular 23 having applied to the own club, and RemoveMember on regular 0 being a
// member of it.
static std::vector<Errand> clubs() {
  auto ownTable = then(toOwnClub, [](Evening& e) { return openClubTable(e) != 0; });
  return {
      {"EnterClub", to("home"), to("joined club")},
      {"FoundClub", openClubs, [](Evening& e) { return foundClub(e, "竹林小院") != 0; }},
      {"Apply", openClubs, [](Evening& e) { return applyToClub(e, OtherClub); }},
      {"WithdrawApplication", to("applications"), withdrawApplication},
      {"Admit", toOwnClub, [](Evening& e) { return admitApplicant(e, gameIdOf(e, 23)); }},
      {"RemoveMember", toOwnClub, [](Evening& e) { return removeMember(e, gameIdOf(e, 0)); }, {"web:getgroupbattleinfo"}},
      {"DissolveClub", toOwnClub, dissolveClub},
      {"ClubWealth", toOwnClub, [](Evening& e) { return putIntoClub(e, 1); }},
      {"AddPreset", toOwnClub, [](Evening& e) { return addClubPreset(e, {"8局"}); }},
      {"ChangePresets", toOwnClub, changePresets},
      {"ClubTable", toOwnClub, [](Evening& e) { return openClubTable(e) != 0; }},
      {"DismissClubTable", ownTable, [](Evening& e) { return pressNamed(e, "Button 解散") && taps({"确定"}, "解散成功")(e); }},
      {"ClubReplay", toOwnClub, watchAnyClubHand},
      {"ClubStatistics",
       to("owner's records"),
       then(taps({"统计"}), [](Evening& e) { return pressNamed(e, "791 统计") && pressNamed(e, "793 战绩"); }),
       {"web:getgroupbattleinfo"}},
      {"LatestResults", to("owner's records"), then(taps({"最新"}), [](Evening& e) { return pressNamed(e, "762 隐藏"); })},
  };
}

// ---- Matches

static bool toSignUp(Evening& e) { return openMatchHall(e) && enterWaitingRoom(e, TimedMatch); }
static bool toSharedMatch(Evening& e) { return openMatchHall(e) && enterWaitingRoom(e, SharedMatch); }

static bool toRevival(Evening& e) {
  if (!toSignUp(e) || !signUpForMatch(e) || !awaitMatchHand(e)) return false;
  // Set after the hand has begun and before the round is played on, so that the player ends it far
  // behind and is offered the revival.
  e.seat()->record.lScore = -1000000;
  return playMatchRound(e);
}
static bool revive(Evening& e) { return press(e, "复活", MatchSetting::BT_REVIVE) && e.reachWords("revived", "恭喜晋级", 10); }

static std::vector<Errand> matches() {
  return {
      {"MatchHall", to("home"), then(to("waiting room"), [](Evening& e) { return !findNode<CMatchAlert>(*e.lobby()); })},
      {"PaidSignUp", toSignUp, signUpForMatch},
      {"SharedSignUp", toSharedMatch, signUpForMatch, {"room10:signup"}},
      {"Withdrawal", then(toSignUp, signUpForMatch), withdrawFromMatch},
      {"Revival", toRevival, revive},
      {"MatchRanking", then(to("match end"), leaveMatch), openLatestMatchRanking},
  };
}

// ---- Benefits and payments

static bool toWheel(Evening& e) { return e.servers.world.get<Benefits>().nextSlot = 0, openBenefits(e); }
// The score is zeroed in the server's account and in the client's copy alike, before the page
// opens, so that both sides agree that he is poor.
static bool toSubsidy(Evening& e) { return GlobalUserItem.lUserScore = player(e).lUserScore = 0, openBenefits(e); }
static bool toBank(Evening& e) { return openShop(e, ShopTab::Bank); }
static bool toDiamonds(Evening& e) { return openShop(e, ShopTab::Diamonds); }
static bool shareForReward(Evening& e) {
  return press(e, "分享", GameListLayer::BT_SHARE) && taps({"朋友圈"}, "获得2000金币")(e);
}

// More diamonds alone are not enough: the phone must also have been asked to consume the purchase.
// The old amount has to be read before the press.
static bool buyDiamonds(Evening& e) {
  auto before = GlobalUserItem.lUserIngot;
  return toDiamonds(e) && pressNamed(e, "ShopLayer/Button 101") &&
         e.reach("diamonds", [&] { return GlobalUserItem.lUserIngot > before && device().last("consumeOwnedPurchase"); });
}

static std::vector<Errand> money() {
  constexpr char PayService[] = "web:notify_url.aspx", Refresh[] = "logon:wealth";
  // The fourth column spares questions to the servers, the fifth picks another edition, as Alipay
  // and Market do with Android ones. TakeOut first banks 5 so that there is something to take 1
  // from; a negative amount means out of the bank.
  return {
      {"Wheel", toWheel, then(openWheel, spinWheel)},
      {"CheckIn", then(toWheel, openWheel), then(checkIn, taps({}, "已签到"))},
      {"Subsidy", toSubsidy, [](Evening& e) { return openSubsidy(e) && (e.run.pass(1), claimSubsidy(e)); }},
      {"PrepaidCard", then(openBenefits, openCardPage), [](Evening& e) { return redeemCard(e, Benefits::FirstCard); }},
      {"ShareReward", to("home"), shareForReward},
      {"Leaderboards", to("home"), then(openLeaderboards, taps({}, "ID:10"))},
      {"Diamonds", to("home"), then(toDiamonds, taps({"微信支付", "6"}, "支付成功")), {PayService}},
      {"RoomCards", toBank, buyRoomCards, {PayService, Refresh, "web:RequestLuaWXOrder"}},
      {"Alipay", toDiamonds, taps({"支付宝", "6"}, "支付成功"), {PayService, Refresh}, {"everything", "android"}},
      {"AppStore", then(to("pop-up shop"), taps({"苹果支付"})), taps({"6"}, "交易成功"), {Refresh}},
      {"Market", toBank, buyDiamonds, {Refresh}, {"edition", "android"}},
      {"PrizeList", toBank, taps({"礼品兑换"}, "青岚茶杯")},
      {"Exchange", toBank, exchangeDiamonds},
      {"Prize", to("prize sheet"), taps({"确定"}, "兑换成功")},
      {"Deposit", toBank, [](Evening& e) { return bankCoins(e, 1); }},
      {"TakeOut", then(toBank, [](Evening& e) { return bankCoins(e, 5); }), [](Evening& e) { return bankCoins(e, -1); }},
  };
}

// Builds a new list at each call, in the order of the groups.
std::vector<Errand> errands() {
  std::vector<Errand> all;
  for (auto& group : {privateRooms(), clubs(), matches(), money()}) all.insert(all.end(), group.begin(), group.end());
  return all;
}
