// The mahjong table in the moments of a hand.
#include "client/Profile.h"
#include "client/df.h"
#include "game/sparrowkvmj/protocol/CMD_Game.h"
#include "game/sparrowkvmj/view/ScoreView.h"
#include "plaza/table/view/DismissLayer.h"
#include "plaza/table/view/GameUserInfoLayer.h"
#include "plaza/table/view/GradePanel.h"
#include "plaza/talk/view/NewChatView.h"
#include "plaza/talk/view/SpeakControl.h"
#include "tests/gallery/Gallery.h"
#include "tests/support/TableFake.h"

using namespace table;
using Cards = std::vector<CardData>;

static const char* const File = "game/sparrowkvmj/view/GameClientView.cpp";

static GameClientView& seated(Driver& run, bool playing) {
  run.wall = 1'800'016'560;
  auto& view = run.show<TableStage>().view;
  SeatUser users[] = {{"云间鹤", 100388, 18600, true, false, "Head/face_x_13", ""},
                      {"青岚听雨客", 100217, 326500, false, false, "Head/face_x_00", ""},
                      {"渔舟唱晚", 100592, 42350, false, false, "Head/face_x_04", "Benefit/diamond_type_6"}};
  for (int v : Views) view.setUserInfo(v, &users[v - RightSeat]);
  view.setDeskNum(11);
  view.setCellScore(100);
  if (playing) view.moveToPlay();
  return view;
}

static GameClientView& inPlay(Driver& run) {
  auto& view = seated(run, true);
  view.setLastCard(26);
  view.setBankInfo(OwnSeat);
  view.onUpdataClockView(OwnSeat, 12);
  view.m_HandCard->setCardData({0x14, 0x15, 0x16, 0x23, 0x26, 0x27, 0x28}, 0x28);
  view.m_WeaveCard[OwnSeat]->melds.push_back({0x23, 0x23, 0x23});
  view.m_WeaveCard[LeftSeat]->melds.push_back({0x19, 0x19, 0x19, 0x19});
  view.m_WeaveCard[RightSeat]->melds.push_back({0x18, 0x18, 0x18});
  view.setUserCard(LeftSeat, 7, false);
  view.setUserCard(RightSeat, 7, false);
  for (CardData c : Cards{0x18, 0x29, 0x11, 0x22, 0x13, 0x21, 0x29, 0x14}) view.m_Discard[OwnSeat]->addCard(c);
  for (CardData c : Cards{0x29, 0x19, 0x21, 0x11, 0x26, 0x12, 0x19, 0x22}) view.m_Discard[LeftSeat]->addCard(c);
  for (CardData c : Cards{0x19, 0x29, 0x21, 0x16, 0x12, 0x27, 0x24, 0x11}) view.m_Discard[RightSeat]->addCard(c);
  return view;
}

static Exhibit freeTable{"table-free", File, [](Driver& run) {
                           auto& view = seated(run, false);
                           view.setUserInfo(LeftSeat, nullptr);
                           view.showTableButtons(true, true);
                           view.onUpdataClockView(OwnSeat, 18);
                         }};

static Exhibit playing{"table-play", File, [](Driver& run) {
                         auto& view = inPlay(run);
                         view.placeDiscardMarker(LeftSeat);
                         view.m_OutCard->setOutCard(LeftSeat, 0x22);
                         view.setChiHuFlag(RightSeat, GameClientView::CH_BAOHU);
                         view.setOperateNotify(cmd::WIK_GANG);
                         view.showTipsButton(true);
                         view.m_HandCard->SetTingCardFlag(0x23);
                         run.tap(Point{733, 60});
                         TipsItem tips{0x23, 2, {0x25, 0x28}, {2, 3}, {4, 2}};
                         view.showFanTips(7, tips);
                       }};

static Exhibit dusk{"table-dusk", File, [](Driver& run) {
                      auto& view = inPlay(run);
                      view.changeBackGround(Daylight::Dusk);
                      view.setUserCard(LeftSeat, 0, false);
                      view.setTableCard(LeftSeat, {0x11, 0x11, 0x12, 0x13, 0x14, 0x22, 0x22}, 0x11);
                      view.setChiHuFlag(LeftSeat, GameClientView::CH_ZIMO);
                      view.m_WeaveCard[RightSeat]->melds.push_back({0xFF, 0xFF, 0xFF, 0x25});
                      view.onSetTrusteeFlag(OwnSeat, true);
                      view.onSetTrusteeFlag(RightSeat, true);
                      view.onUpdataClockView(RightSeat, 7);
                      run.pass(.4);
                      run.stage.scene()->after(1.3, [&view] {
                        view.startOperateAni(LeftSeat, GameClientView::ANI_ZIMO);
                        view.showNotifyAni(RightSeat, cmd::GAME_ACTION_RAIN);
                      });
                    }};

static Exhibit choosing{
    "table-picker", File, [](Driver& run) {
      auto& view = inPlay(run);
      view.onEventUserAction({{cmd::WIK_GANG, 0x28, 4, {}}, {cmd::WIK_JIA_GANG, 0x23, 1, {}}, {cmd::WIK_QING_HU, 0x15, 1, {}}});
    }};

static Exhibit talk{"table-chat", File, [](Driver& run) {
                      auto& view = inPlay(run);
                      static_cast<TableStage*>(run.stage.scene())->engine.battle = true;
                      view.setDeskNum(-1);
                      view.setCellScore(0);
                      view.setBattleInfo(5, {.dwMappedNum = 602318, .wPlayCount = 16, .wFinishCount = 10});
                      view.showChatView(LeftSeat, 6);
                      view.showChatViewEx(RightSeat, {"这把牌真不错，", "下一局再来"});
                      view.showSpeakAni(OwnSeat, 5);
                      view.waitOtherUserAction(true);
                    }};

static Exhibit waiting{"table-waiting", File, [](Driver& run) {
                         auto& view = seated(run, false);
                         view.showTableButtons(false, true);
                         view.showWait(GameClientView::WaitReady);
                         view.m_NotifyView->notifyMessage("系统消息：青岚杯今晚八点开始报名，欢迎参加！");
                         run.pass(3);
                       }};

static Exhibit phrases{"table-phrases", File, [](Driver& run) {
                         inPlay(run);
                         run.tap(GameTopInfoView::Talk);
                       }};

static Exhibit dice{"table-dice", File, [](Driver& run) {
                      auto& view = seated(run, true);
                      run.stage.scene()->after(.4, [&view] { view.drawSice(3, 5, {}); });
                      view.setLastCard(72);
                    }};

static Exhibit sheet{"score-sheet", "game/sparrowkvmj/view/ScoreView.cpp", [](Driver& run) {
                       auto& view = inPlay(run);
                       EndInfo info;
                       auto& own = info.rows[OwnSeat];
                       own.lGameScore = 2000;
                       own.szGameScore = ".2/000";
                       own.cbWeaveData = {{0xFF, 0xFF, 0xFF, 0x19}};
                       own.cbCardData = {0x11, 0x12, 0x13, 0x16, 0x16, 0x16, 0x17, 0x18};
                       own.cbChiHuCard = 0x16;
                       own.szZiMoScore = ".400";
                       own.ziMoCells = 2;
                       own.ziMoFan = {{3, 0, ".800"}};
                       own.windGained = {2, ".400"};
                       own.rainGained = {4, ".800"};
                       own.nType[5] = own.nType[18] = own.nType[23] = 1;
                       own.windPaid = {1, ".200"};
                       own.rainPaid = {1, ".200"};
                       own.lineCount = 7;  // the badges lie below the window
                       view.showScoreView(info);
                       view.onUpdataClockView(OwnSeat, 18);
                     }};

static Exhibit sharedSheet{"score-sheet-share", "game/sparrowkvmj/view/ScoreView.cpp", [](Driver& run) {
                             loadProfile();  // the edition has logos of its own
                             auto& view = seated(run, true);
                             auto& engine = static_cast<TableStage*>(run.stage.scene())->engine;
                             engine.share = true;
                             EndInfo info;
                             info.rows[OwnSeat].szGameScore = ".0";
                             info.rows[OwnSeat].cbCardData = {0x11, 0x12, 0x13, 0x28, 0x28, 0x29, 0x21, 0x22, 0x17, 0x17};
                             info.rows[OwnSeat].nType[26] = 1;
                             view.showScoreView(info);
                             run.tap(ScoreView::BT_GAME_SHARE);
                             engine.shared->onPreShare();
                           }};

static Exhibit talkOverSheet{"score-sheet-chat", File, [](Driver& run) {
                               sheet.open(run);
                               auto& view = static_cast<TableStage*>(run.stage.scene())->view;
                               view.showChatView(LeftSeat, 5);
                               view.showSpeakAni(RightSeat, 4);
                               view.showChatViewEx(OwnSeat, {"承让承让，", "再来一局"});
                             }};

static Exhibit lostSheet{"score-sheet-lost", "game/sparrowkvmj/view/ScoreView.cpp", [](Driver& run) {
                           auto& view = seated(run, true);
                           EndInfo info;
                           info.bBattle = true;
                           auto& own = info.rows[OwnSeat];
                           own.lGameScore = -7350;
                           own.szGameScore = ".7/350";
                           own.cbWeaveData = {{0x25, 0x25, 0x25}, {0x17, 0x17, 0x17, 0x17}};
                           own.cbCardData = {0x11, 0x12, 0x13, 0x28};
                           own.dianPao = {{7, 2, ".6/400"}, {2, 0, ".200"}};
                           own.szBeiZiMoScore = ".100";
                           own.ziMoCells = 1;
                           own.beiZiMoFan = {{3, 0, ".400"}};
                           own.rainPaid = {2, ".200"};
                           own.windGained = {1, ".100"};
                           own.tingType = 1;
                           own.scoreTing = ".50";
                           own.lineCount = 8;
                           view.showScoreView(info);
                           view.onUpdataClockView(OwnSeat, 9);
                         }};

static Exhibit privateRoom{"table-private", File, [](Driver& run) {
                             auto& view = seated(run, false);
                             SeatUser owner{
                                 .szNickName = "一个名字特别特别长的玩家", .dwGameID = 100217, .lScore = -1200, .ready = true};
                             view.setUserInfo(OwnSeat, &owner, true);
                             view.setDeskNum(-1);
                             view.setCellScore(0);
                             view.setBattleInfo(5, {.dwMappedNum = 602318, .wPlayCount = 8, .wFinishCount = 2});
                             view.showTableButtons(true, false, true);
                             view.showSpeakAni(OwnSeat, 5);
                           }};

static Exhibit matchTable{"table-match", File, [](Driver& run) {
                            auto& view = inPlay(run);
                            view.SetMatchFreeView();
                            MatchRoundInfo round{
                                .game = 3, .games = 8, .lBaseScore = 1000, .lEliminateScore = 500, .wPromoteCount = 12};
                            view.setMatchInfo(&round);
                          }};
static Exhibit matchByTable{
    "table-match-2", File, [](Driver& run) {
      auto& view = inPlay(run);
      view.SetMatchFreeView();
      MatchRoundInfo round{.game = 3, .games = 8, .lBaseScore = 1000, .cbPromoteMode = MatchRoundInfo::FixedTable, .last = true};
      view.setMatchInfo(&round);
    }};

static const ChatRecord Chatter{
    {"云间鹤", false, {"这把牌真不错，下一局再来"}},
    {"一蓑烟雨任平生的老船长", false, {"刚才那张五筒我等了整整三圈，结果被你一个", "碰给截走了，下局可要小心"}},
    {"云间鹤", false, {}, "voice.amr", 5},
    {"青岚听雨客", true, {"喝口茶，慢慢来"}}};
static void chatWindow(Driver& run, int tab) {
  inPlay(run).add<NewChatView>(Chatter, [](auto&) {});
  run.tap(tab);
}
static const char* const ChatFile = "plaza/talk/view/NewChatView.cpp";
static Exhibit chatHistory{"chat-history", ChatFile, [](Driver& run) { chatWindow(run, NewChatView::TAB_HISTORY); }};
static Exhibit noChat{"chat-history-empty", "plaza/talk/view/ChatHistory.cpp", [](Driver& run) {
                        static const ChatRecord nothing;
                        inPlay(run).add<NewChatView>(nothing, [](auto&) {});
                        run.tap(NewChatView::TAB_HISTORY);
                      }};
static Exhibit chatOnePage{"chat-one-page", "plaza/talk/view/ChatView.cpp",
                           [](Driver& run) { inPlay(run).add<ChatView>(Chatter, [](auto&) {}); }};
static Exhibit chatPhrases{"chat-phrases", ChatFile, [](Driver& run) { chatWindow(run, NewChatView::TAB_PHRASES); }};
static Exhibit chatImages{"chat-emoticons", ChatFile, [](Driver& run) { chatWindow(run, NewChatView::TAB_IMAGES); }};
static Exhibit recording{"chat-recording", "plaza/talk/view/SpeakControl.cpp", [](Driver& run) {
                           inPlay(run).add<RecordingSign>(at(667, 440), 20);
                           run.pass(5);
                         }};

// ---- Private rooms

static Node& privateHand(Driver& run) {
  auto& view = inPlay(run);
  view.setDeskNum(-1);
  view.setCellScore(0);
  view.setBattleInfo(5, {.dwMappedNum = 602318, .wPlayCount = 8, .wFinishCount = 2});
  return *run.stage.scene();
}

static std::vector<ClientUserItem> neighbours(std::size_t count) {
  const char* names[] = {"一蓑烟雨任平生的老船长与他的渔舟唱晚", "云间鹤", "青岚听雨客", "阿福", "半夏"};
  const double north[] = {0, .0004, .032, .008, 12};
  std::vector<ClientUserItem> users(count);
  for (std::size_t i = 0; i < count; ++i) {
    users[i].dwUserID = uint32_t(i + 1), users[i].wFaceID = uint16_t(i * 4), users[i].szNickName = names[i];
    users[i].dGlobalPosLat = -26.57 - north[i], users[i].dGlobalPosLng = 106.71;  // in the south no address is asked for
  }
  return users;
}

static void grades(Driver& run, GradePanel::Width width, const std::vector<GradeLine>& lines) {
  privateHand(run).add<GradePanel>(at(1330, 632, TopRight), width).show(lines);
}
static const char* const GradeFile = "plaza/table/view/GradePanel.cpp";
static const std::vector<GradeLine> Grades{
    {"青岚听雨客", 1280, 326500}, {"云间鹤", 0}, {"一蓑烟雨任平生的老船长", -1234567, 980}};
static Exhibit narrowGrades{"private-grades", GradeFile, [](Driver& run) { grades(run, GradePanel::Narrow, Grades); }};
static Exhibit wideGrades{"private-grades-wide", GradeFile, [](Driver& run) { grades(run, GradePanel::Wide, Grades); }};
static Exhibit noGrades{"private-grades-empty", GradeFile, [](Driver& run) { grades(run, GradePanel::Narrow, {}); }};

static void vote(Driver& run, uint16_t players, df::DismissVote second) {
  DismissLayer::Vote all{{1, 90, players}, neighbours(players), 2};
  privateHand(run).add<DismissLayer>(all, DismissStates{{0, df::USER_DISMISS_AGREE}, {1, second}}, Reply<bool>());
  run.pass(1);
}
static const char* const VoteFile = "plaza/table/view/DismissLayer.cpp";
static Exhibit launchVote{"private-vote-launch", VoteFile,
                          [](Driver& run) { privateHand(run).add<StartDismissLayer>(Reply<>()); }};
static Exhibit openVote{"private-vote", VoteFile, [](Driver& run) { vote(run, 3, df::USER_DISMISS_AGREE); }};
static Exhibit failedVote{"private-vote-failed", VoteFile, [](Driver& run) { vote(run, 4, df::USER_DISMISS_REJECT); }};

static void distances(Driver& run, std::size_t seats, std::size_t taken) {
  auto users = neighbours(taken);
  SeatedUsers seated(seats);
  for (std::size_t i = 0; i < taken; ++i) seated[i] = &users[i];
  privateHand(run).add<GameUserInfoLayer>(seated);
}
static const char* const DistanceFile = "plaza/table/view/GameUserInfoLayer.cpp";
static Exhibit threeApart{"private-distances", DistanceFile, [](Driver& run) { distances(run, 3, 3); }};
static Exhibit alone{"private-distances-alone", DistanceFile, [](Driver& run) { distances(run, 3, 1); }};
static Exhibit fourApart{"private-distances-4", DistanceFile, [](Driver& run) { distances(run, 4, 4); }};
static Exhibit fiveApart{"private-distances-5", DistanceFile, [](Driver& run) { distances(run, 5, 5); }};
