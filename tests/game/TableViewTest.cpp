/*
 * Drives the table view and its score sheet by simulated taps, drags and elapsed time, then checks
 * what reaches the player's eyes and what the engine is told. The fixture's driver owns a stage
 * that joins the real view to a fake engine. Requests from the view pile up in the fake as short
 * strings, and reading them with heard() empties the list, so each expectation covers what
 * happened since the last reading. Time moves when the driver passes it, so checks on either side
 * of a deadline bracket how long something lasts. Layout, wind and score line rules are checked
 * directly through the functions that compute them.
 */
#include <gtest/gtest.h>

#include "floor/draw/Atlas.h"
#include "floor/draw/Painter.h"
#include "game/sparrowkvmj/view/ScoreLines.h"
#include "game/sparrowkvmj/view/ScoreView.h"
#include "game/sparrowkvmj/view/SeatView.h"
#include "tests/support/TableFake.h"

using namespace table;
using Cards = std::vector<CardData>;
using Calls = std::vector<std::string>;

// Members are initialised in the order they are declared: run must come first, then stage, because
// view and engine are references into the stage that run holds.
struct TableTest : testing::Test {
  Driver run;
  TableStage& stage = run.show<TableStage>();
  GameClientView& view = stage.view;
  TableFake& engine = stage.engine;
  int done = 0;
  // Makes a reply that adds one to done, so a test can tell a step that ended once from one that
  // never ended or ended twice.
  Reply<> counted() {
    return stage.bind([this] { ++done; });
  }
  static Point card(int slot) { return {handX(slot), 60}; }
  void dealOwn() {
    // Seven cards fill slots 4 to 10, against the right end, and the separate card takes slot 11.
    // So slot 4 holds 0x14, reported as 20, slot 11 holds 0x29, reported as 41, and slots 1 to 3
    // are empty.
    view.m_HandCard->setCardData({0x14, 0x15, 0x16, 0x23, 0x26, 0x27, 0x28}, 0x29);
    view.m_HandCard->setPositively(true);
  }
};

// ---- The own hand

TEST_F(TableTest, FirstTapRaisesAndAsksSecondTapPlays) {
  dealOwn();
  run.tap(card(4));
  EXPECT_EQ(engine.heard(), Calls{"tips 4 20"});
  run.tap(card(11));
  EXPECT_EQ(engine.heard(), Calls{"tips 11 41"});
  run.tap(card(11) + Point{0, 70});  // a raised card takes touches where it is drawn
  // The second tap reports the tips again before the card goes out, so three calls are heard. Tips
  // name the slot first and then the card, while a play names the card first: "out 41 11".
  EXPECT_EQ(engine.heard(), (Calls{"tips 11 41", "out 41 11", "no tips"}));
  run.tap(card(3));  // an empty place
  run.tap(Point{1063, 60});
  EXPECT_EQ(engine.heard(), Calls{});
}

TEST_F(TableTest, ATapNeverPlaysACardThatWasNotRaised) {
  dealOwn();
  run.tap(card(5));
  view.m_HandCard->setCardData({0x21, 0x22, 0x23, 0x24, 0x25, 0x26, 0x27});  // a claim has changed the hand meanwhile
  // Throws away the calls of the first tap, so that the next check sees the second tap alone.
  engine.heard();
  run.tap(card(5));
  // With the new hand slot 5 holds 0x22, which is 34. The tap must raise this card as a first tap
  // would, since the card raised before is gone.
  EXPECT_EQ(engine.heard(), Calls{"tips 5 34"});
}

TEST_F(TableTest, AQuickFlickPlaysAndASlowPullDoesNot) {
  dealOwn();
  // Both drags cover the same 200 points; the time alone, 4 seconds against .2, decides whether
  // the card is played. Without the right to play, even the quick one just shows the tips.
  run.drag(card(6), card(6) + Point{0, 200}, 4);
  EXPECT_EQ(engine.heard(), (Calls{"tips 6 22", "no tips"}));
  run.drag(card(6), card(6) + Point{0, 200}, .2);
  EXPECT_EQ(engine.heard(), (Calls{"tips 6 22", "out 22 6", "no tips"}));
  view.m_HandCard->setPositively(false);
  run.drag(card(6), card(6) + Point{0, 200}, .2);
  EXPECT_EQ(engine.heard(), (Calls{"tips 6 22", "no tips"}));
}

TEST_F(TableTest, DealFillsFromTheLeftAndRefusesTheTwelfth) {
  auto& hand = *view.m_HandCard;
  EXPECT_TRUE(hand.addCardData({0x11, 0x12, 0x13, 0x14}));
  EXPECT_TRUE(hand.addCardData({0x15, 0x16, 0x17, 0x18}));
  // A group is taken whole or not at all. Eight cards lie there, and three more are refused
  // without leaving any behind: the 0x21 added next lands in slot 9, where the tap reports 33. The
  // eleventh card has to come by itself, and getCurCard then returns it.
  EXPECT_FALSE(hand.addCardData({0x21, 0x22, 0x23}));
  EXPECT_TRUE(hand.addCardData({0x21, 0x22}));
  EXPECT_TRUE(hand.addCardData({0x23}));
  EXPECT_FALSE(hand.addCardData({0x24}));
  run.pass(.2);
  run.tap(card(9));
  EXPECT_EQ(engine.heard(), Calls{"tips 9 33"});
  EXPECT_EQ(hand.getCurCard(), 0x23);
}

// ---- Steps that the engine waits for

TEST_F(TableTest, ADiscardFliesLandsAndEndsOnce) {
  view.userOutCard(LeftSeat, 0x22, 0, 0, counted());
  run.pass(.3);
  // At .3 seconds the card already counts as part of the pile while the flying card is still
  // shown. The reply comes later, so the engine must not take the filled pile for the end of the
  // step.
  EXPECT_EQ(view.m_Discard[LeftSeat]->cards, Cards{0x22});
  EXPECT_TRUE(view.m_OutCard->visible);
  EXPECT_EQ(done, 0);
  run.pass(.1);
  view.userOutCard(OwnSeat, 0x23, 4, 1, counted());  // goes on to a meld
  run.pass(2);
  EXPECT_TRUE(view.m_Discard[OwnSeat]->cards.empty());
  EXPECT_EQ(done, 2);
  EXPECT_EQ(engine.heard(), (Calls{"sound/ak_out_card.wav", "sound/ak_out_card.wav"}));
}

TEST_F(TableTest, NothingOnTheTableCanHoldUpAStepButAReset) {
  dealOwn();
  // The reply has to come even though the hand is touched, dimmed and released while the card is
  // still on its way. An engine left without its reply would wait for ever.
  view.drawCard(0x17, counted());
  run.tap(card(5));                                      // lowers and raises every card
  view.onEventUserAction({{0x04, 0x11}, {0x04, 0x12}});  // dims them
  view.onEventUserAction();
  run.pass(.3);
  EXPECT_EQ(done, 1);
  view.drawSice(0, 9, counted());  // no such dice: the hand starts all the same
  // A seat that does not exist gets its reply almost at once too, which brings done from 1 to 3
  // within .01 seconds.
  view.userOutCard(cmd::INVALID_CHAIR, 0x11, 0, 0, counted());
  run.pass(.01);
  EXPECT_EQ(done, 3);
  view.drawSice(3, 5, counted());
  view.dispathCard(RightSeat, {}, 4, counted());
  view.userOutCard(RightSeat, 0x11, 0, 0, counted());
  // Three steps are under way here. The reset drops their replies, so done stays at 3, and the
  // card that was flying never reaches the pile. A late reply would otherwise push on a hand that
  // is already over.
  view.resetGameView();
  run.pass(3);
  EXPECT_EQ(done, 3);
  EXPECT_TRUE(view.m_Discard[RightSeat]->cards.empty());
}

TEST_F(TableTest, AfterAResetTheTableLooksLikeNew) {
  // Taken before anything is touched, as the measure for the last line. The calls below bring up
  // as many parts of the view as they can; a part that gains something to show needs a call here,
  // or a reset that forgets it goes unnoticed.
  Image fresh = run.look();
  SeatUser user{.szNickName = "云间鹤", .ready = true};
  for (int v : Views) {
    view.setUserInfo(v, &user, true);
    view.m_WeaveCard[v]->melds.push_back({0x11, 0x11, 0x11});
    view.setUserCard(v, 7, true);
    view.setTableCard(v, {0x12, 0x13}, 0x14);
    view.setChiHuFlag(v, GameClientView::CH_HU);
    view.onSetTrusteeFlag(v, true);
    view.showChatView(v, 1);
    view.userOutCard(v, 0x15, 0, 0, {});
  }
  dealOwn();
  view.moveToPlay(true);
  run.pass(.3);
  view.setLastCard(20);
  view.setOperateNotify(0x42);
  view.onEventUserAction({{0x04, 0x11}, {0x04, 0x12}});
  view.showFanTips(5, TipsItem{0x11, 1, {0x12}, {1}, {1}});
  view.showTipsButton(true);
  view.showTableButtons(true, true, true);
  view.showWait(1);
  view.changeBackGround(Daylight::Dusk);
  view.setBankInfo(LeftSeat);
  view.onUpdataClockView(LeftSeat, 9);
  view.drawSice(1, 2, {});
  view.showScoreView(EndInfo());
  view.resetGameView();
  view.m_ClockView->visible = false;  // the engine's to hide
  EXPECT_EQ(run.look().pixels, fresh.pixels);
}

// ---- Where things lie

TEST_F(TableTest, DiscardsLieInThreeWideningRows) {
  struct {
    int view, place;
    // Own places fit a count from 1 in rows of 6, 8 and 10, with 46 between cards: place 15 opens
    // the third row at x 460, and place 24 ends it at 460 + 9 * 46 = 874. Later places stay on the
    // last one, as 30 shows. Heights grow upwards, so the left pile runs down by 37 a card and the
    // right one up.
    Point at;
  } places[] = {{OwnSeat, 6, {782, 328}},  {OwnSeat, 7, {506, 278}},   {OwnSeat, 15, {460, 228}},
                {OwnSeat, 24, {874, 228}}, {OwnSeat, 30, {874, 228}},  {LeftSeat, 7, {449, 602}},
                {LeftSeat, 8, {449, 565}}, {RightSeat, 7, {883, 344}}, {RightSeat, 8, {883, 381}}};
  for (auto& p : places) EXPECT_EQ(view.m_Discard[p.view]->getCardPos(p.place), p.at) << p.view << " " << p.place;
  // Holds for an empty pile, where no last card exists to give a position.
  EXPECT_EQ(view.m_Discard[OwnSeat]->getLastPos(), view.m_Discard[OwnSeat]->getNextCardPos());
}

TEST_F(TableTest, MeldsHandsAndBacksKeepTheirPlaces) {
  EXPECT_EQ(view.m_WeaveCard[OwnSeat]->getCardPos(1, 4), (Point{272, 84}));
  EXPECT_EQ(view.m_WeaveCard[LeftSeat]->getCardPos(2, 3), (Point{162, 495}));
  EXPECT_EQ(view.m_WeaveCard[LeftSeat]->getCardPos(2, 4), (Point{162, 545}));
  EXPECT_EQ(view.m_WeaveCard[RightSeat]->getCardPos(1, 1), (Point{1178, 255}));
  EXPECT_EQ(view.m_WeaveCard[RightSeat]->getCardPos(1, 3), (Point{1178, 327}));
  // Place 11 belongs to the drawn card. For the right seat it lies 660 - 588 = 72 above place 10
  // with open cards, but 700 - 647 = 53 above it with backs.
  EXPECT_EQ(view.m_Tablecard[RightSeat]->getCardPos(10), (Point{1178, 588}));
  EXPECT_EQ(view.m_Tablecard[RightSeat]->getCardPos(11), (Point{1178, 660}));
  EXPECT_EQ(view.m_Tablecard[OwnSeat]->getCardPos(11), (Point{1129, 60}));
  SideHand left(LeftSeat), right(RightSeat);
  EXPECT_EQ(left.getCardPos(11), (Point{150, 305}));
  EXPECT_EQ(right.getCardPos(11), (Point{1160, 700}));
  EXPECT_EQ(right.getCardPos(10), (Point{1160, 647}));
}

TEST(Compass, TheDealerIsEastAndTheWindsGoAgainstTheClock) {
  std::string words[5];
  // Each word lists the winds on plates 1 to 4 for one dealer, with windOf counting E, S, W, N
  // from 0. "SENW" thus puts East on plate 2 when the right seat deals. The array is indexed by
  // view number, so its size must exceed the greatest of them.
  for (int dealer : Views)
    for (int plate = 1; plate <= 4; ++plate) words[dealer] += "ESWN"[ClockView::windOf(dealer, plate)];
  EXPECT_EQ(words[RightSeat], "SENW");
  EXPECT_EQ(words[OwnSeat], "WSEN");
  EXPECT_EQ(words[LeftSeat], "NWSE");
}

// ---- Offers

TEST_F(TableTest, OffersAreButtonsFromTheRight) {
  struct {
    uint8_t mask;
    Calls words;
  } cases[] = {{0x52, {"过", "报"}}, {0x42, {"过", "碰", "胡"}}, {0x0C, {"过", "杠"}}, {0x81, {}}, {0, {}}};
  for (auto& c : cases) {
    view.setOperateNotify(c.mask);
    Calls seen;
    for (auto& t : run.texts())
      if (t.size() == 3 && std::string("过报胡碰杠请").find(t) != std::string::npos) seen.push_back(t);
    EXPECT_EQ(seen, c.words) << int(c.mask);
  }
  view.setOperateNotify(0x4E);
  EXPECT_EQ(run.find("胡")->pos.x, 1019);
  EXPECT_EQ(run.find("杠")->pos.x, 719);
  run.tap("杠");
  run.tap("过");
  // The shared button answers with the bits that were offered: 0x4E & 0x0C is 12. Passing answers
  // 0.
  EXPECT_EQ(engine.heard(), (Calls{"action 12", "action 0"}));
}

TEST_F(TableTest, ATouchOnTheTipsClosesThemAndGoesNoFurther) {
  TipsItem waits;
  waits.cbTipsCount = 3;
  view.setOperateNotify(cmd::WIK_CHI_HU);
  view.showFanTips(Drawn + 1, waits);
  run.tap("过");
  // The tap lay on a button, but the open tips used it up. The same offer still stands for the
  // next tap, which sends 0x40 as 64.
  EXPECT_EQ(engine.heard(), Calls{});
  run.tap("胡");
  EXPECT_EQ(engine.heard(), Calls{"action 64"});
}

TEST_F(TableTest, AChoiceIsPressedAndReleasedOnTheSameCard) {
  view.onEventUserAction({{0x04, 0x11}, {0x08, 0x12}, {0x10, 0x13}});
  // Pressed on one card and let go on another, so neither is chosen.
  run.drag({550, 210}, {694, 210});
  EXPECT_EQ(engine.heard(), Calls{});
  run.tap(Point{694, 210});
  EXPECT_EQ(engine.heard(), Calls{"choice 8 18"});
  view.onEventUserAction({{0x04, 0x11}});  // one way is no choice
  run.tap(Point{667, 210});
  EXPECT_EQ(engine.heard(), Calls{});
}

TEST_F(TableTest, PhrasesLieOverTheHandAndATouchBesideThemReachesIt) {
  dealOwn();
  run.tap(GameTopInfoView::Talk);
  run.tap(QuickPhrases[7]);
  EXPECT_EQ(engine.heard(), Calls{"phrase 7"});
  run.tap(GameTopInfoView::Talk);
  // Unlike the tips over the offers, the open list lets this touch through: one tap closes the
  // list and raises the card beneath.
  run.tap(card(11));
  EXPECT_FALSE(run.sees(QuickPhrases[0]));
  EXPECT_EQ(engine.heard(), Calls{"tips 11 41"});
  for (bool sheet : {false, true}) {
    run.tap(GameTopInfoView::Talk);
    sheet ? view.showScoreView({}) : view.clearTable();
    EXPECT_FALSE(run.sees(QuickPhrases[0])) << "they outlive their hand";
  }
}

// ---- Texts and times

TEST_F(TableTest, BubblesLastAsLongAsTheirOwnWords) {
  view.showChatView(LeftSeat, 9);
  view.showChatView(LeftSeat, 1);
  run.pass(1);
  view.showChatViewEx(LeftSeat, {"一", "二"});
  // The words set at 1 second are still there at 3.5 and gone at 4.1. They last about three
  // seconds from their own start; the timer of the bubble they replaced must not end them early.
  run.pass(2.5);
  EXPECT_TRUE(run.sees("二"));
  EXPECT_FALSE(run.sees(QuickPhrases[0]));
  run.pass(.6);
  EXPECT_FALSE(run.sees("二"));
  view.showScoreView(EndInfo());  // players talk over the score sheet too
  view.showSpeakAni(RightSeat, 5);
  run.pass(5.5);
  // A spoken message given as 5 seconds stays a little longer than that: seen after 5.5 and gone
  // by 6.1.
  EXPECT_TRUE(run.sees("5"));
  run.pass(.6);
  EXPECT_FALSE(run.sees("5"));
}

TEST_F(TableTest, APrivateRoomCountsDownFromItsFirstHandOn) {
  TableParam room{.dwMappedNum = 123456, .cbSettleKind = df::SETTLE_KIND_TIME, .dwPlayTime = 1200, .dwElapsedTime = 90};
  view.setBattleInfo(5, room);
  run.pass(2);
  // 1200 - 90 leaves 1110 seconds, or 18.30, and two seconds later it still reads so because no
  // hand is finished. With one finished, 1200 - 1198 leaves 2 seconds, which run down and stop at
  // 0.00 instead of going below.
  EXPECT_TRUE(run.sees("18.30"));
  room.wFinishCount = 1;
  room.dwElapsedTime = 1198;
  view.setBattleInfo(5, room);
  run.pass(1);
  EXPECT_TRUE(run.sees("0.01"));
  run.pass(5);
  EXPECT_TRUE(run.sees("0.00"));
  engine.battle = true;
  view.waitOtherUserAction(true);
  run.pass(300);
  // The wait for other players runs for 300 seconds, shows its zero and disappears a second later.
  EXPECT_TRUE(run.sees("00 : 00"));
  run.pass(1);
  EXPECT_FALSE(run.sees("00 : 00"));
}

TEST_F(TableTest, MessagesCrossOneAfterTheOther) {
  for (const char* text : {"甲消息", "乙消息"}) view.m_NotifyView->notifyMessage(text);
  // A message needs about ten seconds to cross. The second one waits its turn, and the view hides
  // itself when none is left.
  run.pass(9.9);
  EXPECT_TRUE(run.sees("甲消息") && !run.sees("乙消息"));
  run.pass(1);
  EXPECT_TRUE(!run.sees("甲消息") && run.sees("乙消息"));
  run.pass(10);
  EXPECT_FALSE(view.m_NotifyView->visible);
}

// ---- The score sheet

TEST(ScoreLines, EachGroupHasItsReasonLevelAndAmount) {
  EndInfo::Row row;
  row.dianPao = {{7, 2, ".6/400"}, {1, 0, ".100"}};
  row.szBeiZiMoScore = ".100";
  row.ziMoCells = 1;
  row.beiZiMoFan = {{3, 0, ".400"}};
  row.rainPaid = {2, ".200"};
  row.lTransferScore = -5;
  row.szTransferScore = ".5";
  row.scoreTing = ".300";
  row.tingType = 1;
  std::string all;
  // Writes each line as reason, level picture or units, and amount, with "|" where a group closes
  // and "/" where it goes on. The first 13 characters of the paths are cut off; min() is needed
  // because a line that continues a group can have an empty reason, and substr throws when it
  // starts beyond the end.
  for (auto& l : scoreLines(row))
    all += l.reason.substr(std::min<std::size_t>(l.reason.size(), 13)) + " " +
           (l.level ? fanPicture(l.level, l.won).substr(13) : l.units) + " " + l.amount + (l.closes ? "|" : "/");
  EXPECT_EQ(all,
            "dianpaoex_2 6fanfd_lose .6/400/dianpao 1fan_lose .100|beizimo .1 .100/ 3fan_lose .400|"
            "beixiayu .2 .200|transfer_lose  .5|wuting_lose  .300|");
  row.nType[2] = row.nType[25] = row.nType[26] = 1;
  row.nType[24] = 4;  // more than there are pictures for
  // The count of 4 is held at the last picture, ka3. The badges follow the order of the indices,
  // not the order in which they were set.
  EXPECT_EQ(scoreBadges(row), (Calls{"fantype/gameend_type_duiduihu", "fantype/gameend_type_ka3", "fantype/gameend_type_gou1",
                                     "fantype/gameend_type_ting0"}));
}

TEST_F(TableTest, TheSheetHasTheButtonsOfItsRoom) {
  EndInfo info;
  info.rows[LeftSeat].szGameScore = ".77";
  info.rows[LeftSeat].lineCount = 8;
  // Collects the tags of the buttons present, in the fixed order of the loop: "213" means change
  // desk, continue and exit, without share.
  auto buttons = [&] {
    std::string tags;
    for (int t : {ScoreView::BT_CHANGE_DESK, ScoreView::BT_GAME_CONTINUE, ScoreView::BT_GAME_SHARE, ScoreView::BT_GAME_EXIT})
      if (run.find(t)) tags += char('0' + t);
    return tags;
  };
  view.showScoreView(info);
  EXPECT_EQ(buttons(), "213");
  EXPECT_FALSE(run.find(ScoreView::MORE_BELOW));
  // A tap at the right edge turns to the next player's result. Its eight lines do not fit, so the
  // mark for more below appears along with that player's .77.
  run.tap(Point{1278, 360});
  EXPECT_TRUE(run.find(ScoreView::MORE_BELOW));
  EXPECT_TRUE(run.sees(".77"));
  view.onUpdataClockView(OwnSeat, 7);
  EXPECT_TRUE(run.sees("07"));
  run.tap(ScoreView::BT_GAME_CONTINUE);
  EXPECT_EQ(engine.heard(), Calls{"start 1"});
  info.bBattle = true;
  view.showScoreView(info);
  EXPECT_EQ(buttons(), "1");
  EXPECT_FALSE(run.sees(".77"));  // the own result comes first again

  engine.share = true;
  view.showScoreView(info);
  EXPECT_EQ(buttons(), "14");
  run.tap(ScoreView::BT_GAME_SHARE);
  ASSERT_TRUE(engine.shared);
  // The buttons go away before the picture is shared and return with the result, whatever becomes
  // of the sharing in between.
  engine.shared->onPreShare();
  EXPECT_EQ(buttons(), "");
  engine.shared->onShareResult();
  EXPECT_EQ(buttons(), "14");

  info.bMatch = true;
  view.showScoreView(info);
  EXPECT_EQ(buttons(), "");
  engine.match = true;
  // In a match the sheet has no buttons to press, so the view itself tells the engine to go on.
  view.showScoreView();
  EXPECT_EQ(engine.heard(), Calls{"go on"});
}

TEST_F(TableTest, AFullTableIsAHandfulOfDrawCalls) {
  dealOwn();
  for (int v : Views) {
    // 24 cards fill the three rows of a pile, and i % 9 runs through 0x11 to 0x19, so many
    // different pictures are in use.
    for (int i = 0; i < 24; ++i) view.m_Discard[v]->addCard(CardData(0x11 + i % 9));
    view.setUserCard(v, 10, true);
    view.m_WeaveCard[v]->melds.push_back({0x21, 0x21, 0x21, 0x21});
  }
  view.onUpdataClockView(OwnSeat, 12);
  view.setOperateNotify(0x4E);
  // Starts from an empty atlas, so the result does not depend on pictures that earlier tests have
  // left in it.
  Atlas::the().empty();
  Frame frame;
  for (int i = 0; i < 2; ++i) Painter(frame).tree(stage);
  EXPECT_LE(frame.runs.size(), 3u);
}
