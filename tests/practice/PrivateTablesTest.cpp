/*
 * Tries private tables against practice servers that run in the same process, from the request for
 * a table to the result on disk. Requests travel as records to the gateway port, or go straight to
 * PrivateTables where the reply is not the point; a PrivateGuest then takes a chair and plays. The
 * checks read the servers' own accounts and tables, so a change made over the network shows there
 * without another request.
 */
#include "practice/world/PrivateTables.h"

#include "practice/PracticeServers.h"
#include "practice/table/Scripts.h"
#include "practice/world/Results.h"
#include "tests/support/PrivateGuest.h"
#include "tests/support/TestFolder.h"

namespace {

constexpr auto Battle = df::MDM_GA_BATTLE_SERVICE, Frame = df::MDM_GF_FRAME;

struct PrivateTablesTest : testing::Test {
  // The order of these members matters: the servers need the folder's path, and the references
  // below point into the servers.
  Driver run;
  TestFolder folder;
  PracticeServers servers{{.state = folder / "world.json", .speed = 10}};
  PrivateTables& tables = servers.world.get<PrivateTables>();
  Account &owner = *servers.accounts.byName("qinglan"), &other = *servers.accounts.byName("qizhou");

  Talk ask(unsigned sub, auto record) { return {run, servers.house.gatewayPort, {Battle, sub, record}}; }
  TH_TableInfo create(uint16_t payer = df::PAY_TYPE_OWNER) {
    return ask(df::SUB_GA_CREATE_TABLE, fourHands(owner, payer)).wait<TH_TableInfo>(Battle, df::SUB_GA_TABLE_ITEM);
  }
  // True only for result code 1; a refusal also arrives as a TH_DismissResult, with another code.
  bool dismiss(const Account& who, const TH_TableInfo& table) {
    TH_DismissTable asked{Mahjong, table.dwMappedNum, who.dwUserID, who.szLogonPass.c_str()};
    return ask(df::SUB_GA_DISMISS_TABLE, asked).wait<TH_DismissResult>(Battle, df::SUB_GA_DISMISS_RESULT).cbResultCode == 1;
  }
};

TEST_F(PrivateTablesTest, NothingIsChargedForWhatIsRefused) {
  using Change = void (*)(TH_CreateTable&);
  for (auto change : std::initializer_list<Change>{[](auto& r) { r.szLogonPass = "wrong"; }, [](auto& r) { r.wPlayCount = 5; },
                                                   [](auto& r) { r.lBaseScore = 101; }, [](auto& r) { r.dwGroupID = 1; },
                                                   [](auto& r) { r.wPlayCount = 16; }}) {
    // Set anew for each case, so that a charge in one cannot be hidden by the next.
    owner.lUserRoomCard = 8;
    auto asked = fourHands(owner);
    change(asked);
    EXPECT_NE(ask(df::SUB_GA_CREATE_TABLE, asked).wait<TH_OperateFailed>(Battle, df::SUB_GA_OPERATE_FAILED).szDescribe, "");
    EXPECT_EQ(owner.lUserRoomCard, 8);
  }
}

TEST_F(PrivateTablesTest, OnlyTheOwnerDismissesAndGetsThePriceBack) {
  auto table = create();
  EXPECT_EQ(owner.lUserRoomCard, 7);
  // He sits at the table without owning it: his dismissal must fail, and he must be told when the
  // owner's succeeds.
  PrivateGuest waiting(run, other, table);
  EXPECT_FALSE(dismiss(other, table));
  EXPECT_TRUE(dismiss(owner, table));
  // The price of 3 comes back: 10 - 3 = 7 after creating, 7 + 3 = 10 now.
  EXPECT_EQ(owner.lUserRoomCard, 10);
  EXPECT_EQ(waiting.wait<SystemMessage>(Frame, df::SUB_GF_SYSTEM_MESSAGE).wType, df::SMT_CLOSE_GAME);
}

TEST_F(PrivateTablesTest, AChairNeedsThePasswordAndMustBeFree) {
  auto table = create(), guessed = table;
  guessed.szPassword = "guess";
  // This guest is a temporary and is gone after the statement, so he takes no chair from the next
  // one.
  EXPECT_TRUE(PrivateGuest(run, other, guessed).find(df::MDM_GR_USER, df::SUB_GR_REQUEST_FAILURE));
  PrivateGuest first(run, owner, table);
  ASSERT_TRUE(first.beginHand());
  auto refusal = PrivateGuest(run, other, table).wait<RequestFailure>(df::MDM_GR_USER, df::SUB_GR_REQUEST_FAILURE);
  EXPECT_EQ(refusal.szDescribe, "该房间人数已满！");
  // Once a hand has begun, even the owner can no longer dismiss the table.
  EXPECT_FALSE(dismiss(owner, table));
}

TEST_F(PrivateTablesTest, TheRobotPlaysOnForWhoStaysAwayAndTheResultIsKept) {
  auto table = create(df::PAY_TYPE_USER);
  // When each player pays for himself, creating costs nothing yet; his 1 card is counted at the
  // end of this test.
  EXPECT_EQ(owner.lUserRoomCard, 10);
  int logs = 0;
  // Declared after the counter that the listener writes to, so that it ends first.
  Life life;
  tables.handPlayed.listen(life.bind([&](const PrivateTable&, const HandLog& log) {
    logs += log.messages.front().data.sub == cmd::SUB_S_GAME_START && log.messages.back().data.sub == cmd::SUB_S_GAME_END;
  }));
  // The guest leaves with this statement, after one hand of four; the other three are played in
  // his absence, while his account stays locked to the room.
  ASSERT_TRUE(PrivateGuest(run, owner, table).playHand());
  run.pass(1);
  EXPECT_EQ(owner.wLockServerID, table.wServerID);
  ASSERT_TRUE(run.until([&] { return !tables.byNumber(table.dwMappedNum); }, 600));
  EXPECT_EQ(owner.wLockServerID, df::INVALID_ITEM);
  EXPECT_EQ(logs, 4);
  run.pass(1);
  EXPECT_TRUE(servers.room(9).tables.empty());

  // This table is never played. It has to be found again by the second servers, which read the
  // same state file while the first still run.
  auto waiting = create();
  PracticeServers next{{.state = folder / "world.json"}};
  auto& result = next.world.get<Results>().all().front();
  int64_t sum = 0;
  for (auto& hand : result.hands) sum += hand.scores.at(owner.dwUserID);
  EXPECT_EQ(result.hands.size(), 4U);
  EXPECT_EQ(result.player(owner.dwUserID)->lScore, sum);
  // The hands' scores stay in the result and leave the account's own score alone.
  EXPECT_EQ(next.accounts.byName("qinglan")->lUserScore, 200000);
  // 1 card for his share in the played table, 3 for the waiting one.
  EXPECT_EQ(next.accounts.byName("qinglan")->lUserRoomCard, 10 - 1 - 3);
  // The stored table must carry the port of the new room, not the one it was created with.
  EXPECT_EQ(next.world.get<PrivateTables>().byNumber(waiting.dwMappedNum)->info.wServerPort, next.room(9).item.wServerPort);
}

TEST_F(PrivateTablesTest, TheTableHonoursTheChosenRules) {
  // Options: the limit (64, 32, 16), what is left out (1 reports, 2 requested wins), the cells that a self-drawn win adds.
  auto deal = [&](std::vector<uint8_t> options, const char* script, auto look) {
    auto asked = fourHands(owner, df::PAY_TYPE_USER);
    asked.options = options;
    auto& table = *tables.create(asked).table;
    PrivateGuest guest(run, owner, table.info);
    auto hand = *scriptedHand(script, 0);
    servers.room(9).table(table.info.wTableID)->game.script(hand.wall, hand.banker);
    guest.beginHand();
    auto seen = look(guest);
    tables.close(table);
    return seen;
  };
  auto mayReport = [](PrivateGuest& guest) {
    return guest.wait<cmd::GameStart>(df::MDM_GF_GAME, cmd::SUB_S_GAME_START).wCurrBaoUser != cmd::INVALID_CHAIR;
  };
  EXPECT_TRUE(deal({0, 0, 1}, "report", mayReport));
  EXPECT_FALSE(deal({0, 1, 1}, "report", mayReport));

  auto winsAtOnce = [](PrivateGuest& guest) {
    guest.line.send({df::MDM_GF_GAME, cmd::SUB_C_OPERATE_CARD, cmd::OperateCardRequest{cmd::WIK_CHI_HU, {}}});
    guest.hears(df::MDM_GF_GAME, cmd::SUB_S_GAME_END);
    auto sheet = guest.wait<cmd::GameEnd>(df::MDM_GF_GAME, cmd::SUB_S_GAME_END);
    // Chair 1 loses, so its numbers are negative and are turned round: -16 and -4 cells become
    // (16, 4).
    return std::pair<int64_t, int64_t>(-sheet.SettlementInfo[0].nChiHuFanShu[1], -sheet.lZiMoAddScore[0][1] / sheet.lCellScore);
  };
  // Shows that the hand is worth more than 16, so that the 16 below can only come from the limit.
  EXPECT_GT(deal({0, 1, 1}, "heavenly", winsAtOnce).first, 16);
  EXPECT_EQ(deal({2, 1, 4}, "heavenly", winsAtOnce), (std::pair<int64_t, int64_t>(16, 4)));
}

TEST_F(PrivateTablesTest, ATimedTableEndsWithTheHandInWhichItsTimeRunsOut) {
  auto asked = fourHands(owner);
  asked.cbSettleKind = df::SETTLE_KIND_TIME, asked.wPlayCount = 0, asked.dwPlayTime = 900;
  PrivateGuest guest(run, owner, tables.create(asked).table->info);
  ASSERT_TRUE(guest.playHand());
  EXPECT_FALSE(guest.hears(Frame, df::SUB_GF_TABLE_BATTLE, 1));
  // Uses up all 900 seconds between two hands; the table still plays the second and sends its
  // summary only after it.
  run.wall += 900;
  ASSERT_TRUE(guest.playHand());
  EXPECT_TRUE(guest.hears(Frame, df::SUB_GF_TABLE_BATTLE, 1));
}

}  // namespace
