// The table's engine alone: what it shows, sends and refuses, step by step on the driver's clock.
#include <gtest/gtest.h>

#include <set>

#include "floor/base/Log.h"
#include "tests/support/EngineTable.h"
#include "tests/support/Hands.h"
#include "tools/evening/TouchPlayer.h"

#include "floor/store/Files.h"
#include "game/sparrowkvmj/engine/EndRows.h"
#include "game/sparrowkvmj/view/TableNotices.h"

using namespace cmd;

namespace {

constexpr Chair Own = 0, LeftChair = 1, RightChair = 2, Nobody = INVALID_CHAIR;
const std::string Pass(4, '\0');

struct TableEngineTest : testing::Test {
  Driver run;
  EngineSeat& seat = run.show<EngineSeat>(Own);

  // A running hand in which the own player holds these cards; the last one is drawn when it is his turn.
  PlayScene handWith(std::string_view cards, Chair current) {
    PlayScene scene;
    scene.wBankerUser = LeftChair;
    scene.wCurrentUser = current;
    scene.lCellScore = 10;
    scene.cbLeftCardCount = 30;
    auto list = cardsOf(cards);
    std::ranges::copy(list, scene.cbCardData[Own].begin());
    scene.cbCardCount[Own] = uint8_t(list.size());
    if (current == Own) scene.cbSendCardData = list.back();
    return scene;
  }
  void restore(const PlayScene& scene) {
    seat.onScene(GS_PLAYING, bytesOf(scene));
    seat.sent.clear();
  }
  bool offers(std::string_view word) { return run.sees(word); }
  CardData drawn() { return seat.view().m_HandCard->getCurCard(); }
  bool mayTouch(CardData card) {  // does letting it go send a request?
    auto before = seat.sent.size();
    for (auto& child : seat.view().m_HandCard->children())
      if (auto* face = dynamic_cast<CardFace*>(child.get()); face->card == card) {
        run.tap(face->toStage(face->middle()));
        run.tap(face->toStage(face->middle()));
        break;
      }
    return seat.sent.size() > before;
  }
};

}  // namespace

TEST(TableEngine, SeatsTheNextChairOnTheLeft) {
  Driver run;
  EXPECT_EQ(run.show<EngineSeat>(0).switchViewChairID(1), table::LeftSeat);
  EXPECT_EQ(run.show<EngineSeat>(2).switchViewChairID(0), table::LeftSeat);
  EXPECT_EQ(run.show<EngineSeat>(2).switchViewChairID(1), table::RightSeat);
  EXPECT_EQ(run.show<EngineSeat>(0).switchViewChairID(3), Nobody);
  EXPECT_EQ(run.show<EngineSeat>(Nobody).switchViewChairID(0), Nobody);
}

// ---- The queue

TEST(ActionQueue, PlaysOneStepAfterTheOther) {
  Driver run;
  std::string told;
  Reply<> late;
  std::function<void()> inside;
  std::map<int, Ending> endings{{AK_SendCard, {}},
                                {AK_GameAction, {Ending::Ends, .5}},
                                {AK_OutCard, ActionQueue::whenCalled()},
                                {AK_GameStart, ActionQueue::whenCalled(Ending::Again)},
                                {AK_MatchResult, {Ending::Held}}};
  std::unique_ptr<ActionQueue> queue;
  queue = std::make_unique<ActionQueue>(
      [&](ActionItem& item) {
        told += "(" + std::to_string(item.nKind);
        late = queue->called();
        if (inside) std::exchange(inside, nullptr)();
        return endings.at(item.nKind);
      },
      [&](ActionItem&) { told += ")"; });
  auto play = [&](std::initializer_list<ActionKind> kinds) {
    told.clear();
    for (auto kind : kinds) queue->add({kind});
    queue->begin();
    return told;
  };
  EXPECT_EQ(play({AK_SendCard, AK_GameAction, AK_SendCard}), "(8)(11");
  run.pass(.51);
  EXPECT_EQ(told, "(8)(11)(8)");

  EXPECT_EQ(play({AK_OutCard, AK_SendCard}), "(7");
  auto flight = late;
  flight();
  flight();
  EXPECT_EQ(told, "(7)(8)") << "a step ends once";

  EXPECT_EQ(play({AK_GameStart}), "(2");
  late();
  endings[AK_GameStart] = {};
  late();
  EXPECT_EQ(told, "(2(2(2)");

  EXPECT_EQ(play({AK_MatchResult, AK_SendCard}), "(18");
  endings[AK_MatchResult] = {};
  queue->begin();
  EXPECT_EQ(told, "(18(18)(8)");

  EXPECT_EQ(play({AK_OutCard, AK_SendCard}), "(7");
  auto dropped = late;
  queue->clear();
  play({AK_OutCard});
  dropped();
  EXPECT_EQ(told, "(7") << "the late end of a dropped step belongs to no other";
  run.pass(5.1);
  EXPECT_EQ(told, "(7)") << "a step that nobody ends holds the game for seconds, not for good";

  inside = [&] {
    queue->clear();
    queue->add({AK_SendCard});
    queue->begin();
  };
  EXPECT_EQ(play({AK_GameAction, AK_GameAction}), "(11(8)") << "a step may clear the queue it stands in";
  EXPECT_TRUE(queue->empty());
}

// ---- The beginning

TEST_F(TableEngineTest, WaitsForThreePlayersAndNeverForDice) {
  for (int dice : {0, 0x0305, 0x0900, 0x0007, -1, 0x7FFF0000}) {
    SCOPED_TRACE(dice);
    seat.resetGameEngine();
    seat.seated = 2;
    GameStart start{dice, Own, Own, Nobody, WIK_NULL, {}};
    auto hand = cardsOf("123456789s12t");
    std::ranges::copy(hand, start.cbCardData.begin());
    seat.hear(start);
    run.pass(2);
    EXPECT_EQ(seat.table().m_wBankerUser, Nobody);
    seat.seated = 3;
    ASSERT_TRUE(run.until([&] { return seat.idle(); }, .31 + 1.41 + 2.01));
    EXPECT_EQ(seat.table().m_cbLeftCardCount, 41);
    EXPECT_EQ(drawn(), 0x22);
    EXPECT_EQ(seat.clock.seconds, TableEngine::TIME_OPERATE_CARD);
    EXPECT_TRUE(mayTouch(0x22));
  }
  EXPECT_EQ(seat.queries, 6) << "it asks once who is missing, however long that takes";
  seat.resetGameEngine();
  seat.seated = 4;
  seat.hear(GameStart{});
  EXPECT_EQ(seat.left, std::vector<std::string>{"不支持4人模式！"});
}

TEST_F(TableEngineTest, AsksForReportsBeforeTheBankerPlays) {
  restore([&] {
    auto scene = handWith("123456789s12t", Own);
    scene.wBankerUser = Own;
    scene.wCurrBaoUser = LeftChair;
    return scene;
  }());
  EXPECT_FALSE(offers("报") || mayTouch(0x22));
  seat.hear(BaoHuNotify{Own, LeftChair, 1, 0});
  EXPECT_TRUE(offers("报"));
  EXPECT_EQ(seat.clock.seconds, TableEngine::TIME_BAO_JIAO);
  EXPECT_FALSE(mayTouch(0x22));
  seat.onCloseFanTips();
  run.tap("过");
  EXPECT_EQ(seat.sent.back(), std::pair(uint16_t{SUB_C_USER_BAO_HU}, std::string(2, '\0')));
  seat.hear(BaoHuNotify{Nobody, Own, 0, 0});
  EXPECT_TRUE(mayTouch(0x22));
}

// ---- A reported hand plays itself, unless there is something to decide

TEST_F(TableEngineTest, AReportedHandPlaysItself) {
  struct Case {
    const char* what;
    uint8_t mask;
    Chair current;
    std::vector<std::pair<uint16_t, std::string>> requests;
  };
  std::vector<std::pair<uint16_t, std::string>> letsGo{{SUB_C_OUT_CARD, {"\x22\0", 2}}}, passes{{SUB_C_OPERATE_CARD, Pass}};
  for (auto& [what, mask, current, requests] : std::vector<Case>{{"a plain draw", WIK_NULL, Own, letsGo},
                                                                 {"a fourth card for a pung", WIK_JIA_GANG, Own, letsGo},
                                                                 {"a gang", WIK_GANG, Own, {}},
                                                                 {"a win", WIK_CHI_HU, Own, {}},
                                                                 {"a pung on a discard", WIK_PENG, Nobody, passes},
                                                                 {"a win on a discard", WIK_CHI_HU, Nobody, {}}}) {
    SCOPED_TRACE(what);
    seat.resetGameEngine();
    auto scene = handWith(current == Own ? "123456789s12t" : "123456789s1t", current);
    scene.bUserBaoFlag[Own] = 1;
    scene.cbActionMask = mask;
    scene.cbActionCard = 0x22;
    restore(scene);
    EXPECT_FALSE(mayTouch(0x11));
    run.pass(5);
    EXPECT_EQ(seat.sent, requests);
  }
}

// ---- Offers that nobody answered

TEST_F(TableEngineTest, APrivateRoomTellsThatSomebodyIsWaitedFor) {
  for (bool privateRoom : {true, false}) {
    seat.battle = privateRoom;
    restore(handWith("123456789s1t", LeftChair));
    run.pass(TableEngine::TIME_OPERATE_CARD - 1);
    EXPECT_FALSE(run.sees("有玩家未出牌，"));
    run.pass(1.1);
    EXPECT_EQ(run.sees("有玩家未出牌，"), privateRoom);
    seat.hear(OutCardNotify{0, LeftChair, 0x29});
    run.pass(1);
    EXPECT_FALSE(run.sees("有玩家未出牌，"));
  }
}

TEST_F(TableEngineTest, AnOfferEndsWithTheNextDraw) {
  auto scene = handWith("123456789s1t", Nobody);
  scene.cbActionMask = WIK_PENG | WIK_CHI_HU;
  scene.cbActionCard = 0x21;
  restore(scene);
  EXPECT_TRUE(offers("胡") && offers("碰"));
  seat.hear(SendCardNotify{0, WIK_NULL, LeftChair, 0});
  EXPECT_FALSE(offers("胡"));
  seat.hear(ChiHuResult{LeftChair, LeftChair, WIK_EX_ZIMO, 0x29, 0, 0, 2, {0x29, 0x29}});
  EXPECT_FALSE(offers("胡")) << "that win is not his";
}

TEST_F(TableEngineTest, ALatePassDoesNotStopTheDrawnCard) {
  auto scene = handWith("123456789s1t", Nobody);
  scene.cbActionMask = WIK_PENG;
  scene.cbActionCard = 0x21;
  restore(scene);
  seat.hear(SendCardNotify{0x25, WIK_NULL, Own, 0});
  seat.onUserAction(WIK_NULL);  // the finger was already on the button
  run.pass(.3);
  EXPECT_TRUE(seat.idle());
  EXPECT_TRUE(mayTouch(0x25));
}

TEST_F(TableEngineTest, SomebodyElsesWinLeavesOnlyTheOwnWin) {
  auto scene = handWith("123456789s1t", Nobody);
  scene.cbActionMask = WIK_PENG | WIK_CHI_HU;
  scene.cbActionCard = scene.cbOutCardData = 0x21;
  scene.wOutCardUser = RightChair;
  restore(scene);
  seat.hear(ChiHuResult{LeftChair, RightChair, WIK_EX_CHI_HU, 0x21, 1, 0, 2, {0x21, 0x21}});
  EXPECT_TRUE(offers("胡"));
  EXPECT_FALSE(offers("碰"));
  EXPECT_EQ(seat.table().m_cbDiscard[RightChair], cardsOf("1t")) << "two may win with it";
}

TEST_F(TableEngineTest, ARobbedGangIsAPungAgain) {
  auto scene = handWith("123456789s1t", Nobody);
  auto& melds = scene.WeaveItemArray[LeftChair];
  melds = {gangOf(0x28, RightChair, false), pungOf(0x25, Own), {}};
  scene.cbWeaveCount[LeftChair] = 2;
  restore(scene);
  seat.hear(ChiHuResult{RightChair, LeftChair, WIK_EX_CHI_HU, 0x28, 0, 0, 2, {0x28, 0x28}});
  EXPECT_EQ(seat.view().m_WeaveCard[table::LeftSeat]->melds, (std::vector{cardsOf("888t"), cardsOf("555t")}));
}

TEST_F(TableEngineTest, AGangThatIsForbiddenLeavesTheOffer) {
  auto scene = handWith("1111s3456789s", Own);
  scene.cbActionMask = WIK_GANG;
  scene.cbNoGangCard = {0x11, 0, 0};
  restore(scene);
  run.tap("杠");
  EXPECT_TRUE(seat.sent.empty() && offers("杠") && offers("过"));
  run.tap("过");
  EXPECT_TRUE(seat.sent.empty());
  EXPECT_TRUE(mayTouch(0x19));
}

// ---- The drawn card slides in, and the hand feels nothing meanwhile

TEST_F(TableEngineTest, ACardRaisedWhileOthersPlayNeedsOneMoreTap) {
  restore(handWith("123456789s1t", LeftChair));
  Point lastCard{table::handX(table::Places), 60};
  run.tap(lastCard);
  run.tap(lastCard);
  EXPECT_TRUE(seat.sent.empty());
  seat.hear(SendCardNotify{0x25, WIK_NULL, Own, 0});
  run.pass(.3);
  run.tap(lastCard);
  EXPECT_EQ(seat.sent.size(), 1u);
}

TEST_F(TableEngineTest, ALineLostWhileTheCardSlidesInLeavesALiveHand) {
  restore(handWith("123456789s1t", LeftChair));
  seat.hear(SendCardNotify{0x22, WIK_NULL, Own, 0});
  seat.resetGameEngine();
  restore(handWith("123456789s12t", Own));
  EXPECT_TRUE(mayTouch(0x22));
}

// ---- What the hand waits for

TEST_F(TableEngineTest, CountsTheCardsThatAreLeft) {
  restore(handWith("112233444s5t", RightChair));
  auto& tips = seat.table().m_FanTips;
  ASSERT_EQ(tips.size(), 1u);
  EXPECT_EQ(tips[0].cbLastCount[0], 3);
  run.tap(GameClientView::BT_TIPS);
  EXPECT_TRUE(findNode<FanTipsView>(seat)->visible);
  seat.hear(OutCardNotify{0, RightChair, 0x25});
  EXPECT_EQ(tips[0].cbLastCount[0], 2);
  run.pass(.4);
  EXPECT_FALSE(findNode<FanTipsView>(seat)->visible);
  seat.hear(SendCardNotify{0x26, WIK_NULL, Own, 0});
  run.pass(.3);
  EXPECT_EQ(tips.size(), 4u) << "one for each discard that leaves it waiting";
  seat.hear(ChiHuResult{Own, Own, WIK_EX_ZIMO, 0x26, 0, 0, 0, {}});
  EXPECT_FALSE(run.find(GameClientView::BT_TIPS));
}

// ---- Trustee, phrases and rules of the room

TEST_F(TableEngineTest, TrusteeWaitsForTheServersWord) {
  seat.onTrustee(true);
  EXPECT_TRUE(seat.sent.empty()) << "nobody plays";
  restore(handWith("123456789s12t", Own));
  seat.onTrustee(true);
  seat.onTrustee(false);
  EXPECT_EQ(seat.sent.size(), 1u) << "one wish at a time";
  EXPECT_FALSE(mayTouch(0x22));
  seat.hear(TrusteeNotify{1, Own});
  run.tap(GameClientView::BT_TRUSTEE);
  EXPECT_EQ(seat.sent.size(), 2u);
  EXPECT_TRUE(seat.table().m_bTrustee);
  seat.hear(TrusteeNotify{0, Own});
  EXPECT_TRUE(mayTouch(0x22));
}

TEST_F(TableEngineTest, AnswersTheRoomsRules) {
  seat.hear(GameRuleSetting{500});
  EXPECT_EQ(seat.sent.back(), std::pair(uint16_t{SUB_C_GAME_RULE_SETTING}, bytesOf(GameRuleReply{3, 0, 500})));
  seat.hear(GameRuleNotify{0, 1, 3, 500});
  EXPECT_TRUE(seat.left.empty());
  seat.hear(GameRuleNotify{1, 0, 4, 500});
  seat.hear(GameRuleNotify{0, 0, 4, 500});
  EXPECT_EQ(seat.left, (std::vector<std::string>{"对不起,您携带的分数不够,不能参与游戏!", "暂不支持4人桌游戏!"}));
  seat.onQuickChat(8);
  EXPECT_EQ(seat.sent.size(), 1u);
}

TEST_F(TableEngineTest, IgnoresWhatMakesNoSense) {
  logging::sink = [](const std::string&) {};
  restore(handWith("123456789s12t", Own));
  auto before = lookAt(seat.view());
  for (uint16_t sub = 99; sub < 120; ++sub)
    for (const std::string& body : {std::string(), std::string(3, '\xFF'), std::string(455, '\xEE')}) seat.onMessage(sub, body);
  seat.hear(OutCardNotify{1, 7, 0x11});
  seat.hear(SendCardNotify{0x11, 0, 3, 0});
  run.pass(10);
  logging::sink = nullptr;
  EXPECT_EQ(lookAt(seat.view()), before);
  EXPECT_TRUE(seat.left.empty());
}

// ---- Between hands

TEST_F(TableEngineTest, AFreeTableWaitsTwentySeconds) {
  struct Case {
    const char* what;
    uint8_t status;
    bool battle, match, start, change, leaves;
  };
  for (auto& [what, status, battle, match, start, change, leaves] :
       std::vector<Case>{{"public", df::US_SIT, false, false, true, true, true},
                         {"ready already", df::US_READY, false, false, false, true, false},
                         {"still listed as playing", df::US_PLAYING, false, false, false, false, true},
                         {"private", df::US_SIT, true, false, true, false, false},
                         {"match", df::US_SIT, false, true, false, false, false}}) {
    SCOPED_TRACE(what);
    seat.users[Own].cbUserStatus = status;
    seat.battle = battle;
    seat.match = match;
    seat.left.clear();
    seat.onScene(GAME_SCENE_FREE, bytesOf(FreeScene{}));
    EXPECT_EQ(run.find(GameClientView::BT_START) != nullptr, start);
    EXPECT_EQ(run.find(GameClientView::BT_CHANGE_DESK) != nullptr, change);
    EXPECT_EQ(run.find(GameClientView::BT_INVITED) != nullptr, battle);
    run.pass(21);
    EXPECT_EQ(!seat.left.empty(), leaves);
  }
}

TEST_F(TableEngineTest, AFreeTableFollowsTheOwnStatus) {
  auto shown = [&] {
    return std::string(run.find(GameClientView::BT_START) ? "start " : "") +
           (run.find(GameClientView::BT_CHANGE_DESK) ? "change " : "") + (seenNodes<ReadyBanner>(seat).empty() ? "" : "banner ") +
           (seat.clock.id == TableEngine::IDI_GAME_START ? "clock" : "");
  };
  auto become = [&](uint8_t status) {
    seat.users[Own].cbUserStatus = status;
    seat.onUpdateUser();
    return shown();
  };
  become(df::US_OFFLINE);
  seat.onScene(GAME_SCENE_FREE, bytesOf(FreeScene{}));
  EXPECT_EQ(become(df::US_SIT), "start change clock");
  EXPECT_EQ(become(df::US_READY), "change banner ");
  seat.onRefused();
  EXPECT_EQ(shown(), "change banner ") << "a refused change of table";
  EXPECT_EQ(become(df::US_SIT), "start change clock");

  become(df::US_PLAYING);
  restore(handWith("123456789s12t", Own));
  seat.hear(GameEnd{});
  EXPECT_EQ(become(df::US_SIT), "") << "the end of the hand is still being shown";
  seat.hear(GameStart{});
  run.pass(2.5);
  EXPECT_EQ(shown(), "") << "the server has started the next hand by itself";
}

TEST_F(TableEngineTest, MatchHandsFollowEachOther) {
  seat.match = true;
  restore(handWith("123456789s12t", Own));
  seat.hear(GameEnd{});
  run.pass(2.1);
  ASSERT_TRUE(seat.view().scoreSheetOpen());
  seat.onSubMatchResult(false);
  EXPECT_TRUE(seat.matchResults.empty()) << "the sheet is read first";
  run.pass(3);
  EXPECT_FALSE(seat.view().scoreSheetOpen() || seat.ready);
  EXPECT_EQ(seat.matchResults, std::vector<bool>{false});

  seat.hear(GameEnd{});
  run.pass(2.1);
  seat.hear(GameStart{0, LeftChair, LeftChair, Nobody, WIK_NULL, {}});  // faster than the pause
  run.pass(5);
  EXPECT_FALSE(seat.view().scoreSheetOpen());
  EXPECT_EQ(seat.table().m_wCurrentUser, LeftChair) << "the pause's end must not clear the new hand";
}

TEST_F(TableEngineTest, AHandIsShownToItsEndWhoeverHasLeftHisSeat) {
  restore(handWith("123456789s12t", Own));
  seat.hear(OutCardNotify{1, Own, 0x11});
  seat.hear(GameEnd{});
  seat.own = Nobody;  // the room has taken the seat back, or the link is reconnecting
  run.pass(3);
  EXPECT_TRUE(seat.view().scoreSheetOpen());
}

// ---- The score sheet's lines

TEST(EndRows, ExplainTheScore) {
  for (auto [fan, level] : {std::pair(1, 1), {3, 2}, {7, 3}, {8, 4}, {31, 5}, {63, 6}, {64, 7}, {100, 7}, {0, 1}, {-5, 1}})
    EXPECT_EQ(fanLevel(fan), level) << fan;

  // Chair 0 fed chair 1 and chair 2, who had both won on its discards; chair 2 ganged.
  GameEnd end;
  TableModel table;
  end.wProvideUser = {Nobody, 0, 0, Nobody};
  end.cbUserCardType = {TYPE_NOT_READY, TYPE_WON, TYPE_WON, 0};
  end.SettlementInfo[1].nChiHuFanShu = {-4, 4, 0, 0};
  end.SettlementInfo[2].nChiHuFanShu = {-64, 0, 64, 0};
  end.SettlementInfo[0].nWindFanShu = {0, -2};
  end.dwChiHuRight[1][0] = CHR_DUI_DUI_HU | CHR_GANG_PAO | CHR_BAO_JIAO | CHR_HAI_DI_PAO;
  end.cbUserGengCount[1] = 1;
  end.lGameScore = {-1500, 40, 640, 0};
  table.m_cbChiHuCard = {0, 0x11, 0x12, 0};
  table.m_dwUserHuKind = {0, WIK_EX_CHI_BAO_HU, WIK_EX_CHI_BAO_HU | WIK_EX_CHI_QING_HU, 0};

  auto loser = endRow(end, table, 10, 0);
  EXPECT_EQ(loser.szGameScore, ".1/500");
  ASSERT_EQ(loser.dianPao.size(), 2u);
  EXPECT_EQ(std::tuple(loser.dianPao[0].level, loser.dianPao[0].capture, loser.dianPao[0].score), std::tuple(3, 2, ".40"));
  EXPECT_EQ(std::tuple(loser.dianPao[1].level, loser.dianPao[1].capture, loser.dianPao[1].score), std::tuple(7, 1, ".640"));
  EXPECT_EQ(loser.windPaid.score, ".20");
  EXPECT_EQ(loser.nType[26], 1);
  EXPECT_EQ(loser.lineCount, 4);
  auto winner = endRow(end, table, 10, 1);
  EXPECT_EQ(winner.paoHu->level, 3);
  EXPECT_EQ(winner.lineCount, 1 + 2) << "five badges stand in two lines";

  // An empty wall: chair 1 is ready and paid for it; what chair 0 pays is what nothing else explains.
  end = {};
  end.cbUserCardType = {TYPE_NOT_READY, TYPE_READY, TYPE_NOT_READY, 0};
  end.cbCheckJiaoBeiShu = {0, 8, 0, 0};
  end.lGameScore = {-80, 160, -80, 0};
  EXPECT_EQ(endRow(end, {}, 10, 0).scoreTing, ".80");
  EXPECT_EQ(endRow(end, {}, 10, 1).scoreTing, "80");
  EXPECT_EQ(endRow(end, {}, 10, 0).nType[26], 0);

  // Chair 0 drew its win itself. What each payer adds is a rule of the table.
  for (auto [cell, bonus, cells] : {std::tuple(10, 20, 2), {5, 5, 1}, {0, 5, 0}}) {
    end = {};
    end.lZiMoAddScore[0] = {2 * bonus, -bonus, -bonus, 0};
    for (Chair chair : {Own, LeftChair}) EXPECT_EQ(endRow(end, {}, cell, chair).ziMoCells, cells) << cell;
  }
}

// ---- Voices

TEST(GameSounds, NameTheirFiles) {
  std::mt19937 chance(1);
  Speaker man{true, true}, woman{false, false};
  EXPECT_EQ(actionVoice(man, WIK_PENG, chance), "sound/p_1_peng.wav");
  EXPECT_EQ(actionVoice(woman, WIK_EX_ZIMO, chance), "sound/s_0_zimo.wav");
  EXPECT_EQ(actionVoice(man, WIK_EX_QING_HU, chance), "");
  EXPECT_EQ(cardVoice(woman, 0x25), "sound/s_0_t_5.wav");
  EXPECT_EQ(cardVoice(woman, CARD_BACK), "");
  EXPECT_EQ(phraseVoice(man, 7), "sound/p_1_item_7.wav");
  std::set<std::string> ways;
  for (int i = 0; i < 50; ++i) ways.insert(actionVoice(woman, WIK_PENG, chance));
  EXPECT_EQ(ways, (std::set<std::string>{"sound/s_0_peng_0.wav", "sound/s_0_peng_1.wav", "sound/s_0_peng_2.wav"}));
}

TEST(GameSounds, AreAllThere) {
  std::set<std::string> files{"sound/ak_game_warn.wav",    "sound/ak_game_start.wav",   "sound/ak_draw_sice.wav",
                              "sound/ak_send_card.wav",    "sound/ak_out_card.wav",     "sound/ak_game_end.wav",
                              "sound/game_voice_wind.wav", "sound/game_voice_rain.wav", "sound/game_playing_1.wav",
                              "sound/game_playing_2.wav"};
  std::mt19937 chance(1);
  for (Speaker who : {Speaker{true, true}, {true, false}, {false, true}, {false, false}}) {
    for (int card = 0; card < 256; ++card) files.insert(cardVoice(who, CardData(card)));
    for (int phrase = 0; phrase < PHRASE_COUNT; ++phrase) files.insert(phraseVoice(who, phrase));
    for (int code = 1; code < 0x10000; code *= 2)
      for (int i = 0; i < 50; ++i) files.insert(actionVoice(who, uint16_t(code), chance));
  }
  files.erase("");
  EXPECT_EQ(files.size(), 152u);
  for (auto& file : files) EXPECT_FALSE(findFile(res(file)).empty()) << file;
}
