/*
 * Pictures the match pages: the hall, its popups, the waiting room and the sheets between hands.
 * Helpers open a page in a sample lobby and feed it by calling its handlers or by setting shared
 * globals, with no match server behind it. The exhibits then add a popup, tap a button or fill a
 * list by hand. What a page reads from ServerManage is set before the page opens.
 */
#include "plaza/link/CMatchFrame.h"
#include "plaza/lobby/view/GlobalNotify.h"
#include "plaza/match/view/CMatchAlert.h"
#include "plaza/match/view/CMatchDetail.h"
#include "plaza/match/view/CMatchQuest.h"
#include "plaza/match/view/CMatchRank.h"
#include "plaza/match/view/CMatchRecordRank.h"
#include "plaza/match/view/CMatchWaiting.h"
#include "plaza/match/view/MatchSetting.h"
#include "plaza/user/ServerManage.h"
#include "tests/gallery/Gallery.h"
#include "tests/support/SampleLobby.h"
#include "tests/support/SampleMatches.h"

// Must stay above the exhibits: statics in one file are initialised from top to bottom, and the
// exhibits build their paths from this string.
static const std::string Folder = "plaza/match/view/";

// Other exhibits pick matches by position: 2 starts in three days and costs medals, 3 is due in
// 150 seconds and open for sign-up, 4 is already being played. Keep these places when adding an
// offer.
static MatchOptions offers() {
  MatchOptions all{sampleTimedMatch(7200), sampleMatch(), sampleTimedMatch(3 * 24 * 3600), sampleTimedMatch(150), sampleMatch()};
  all[2]->szMatchName = "湖心亭周末大师赛";
  all[2]->cbOptionStatus = df::OPTION_STATUS_NONE;
  all[2]->cbFeeType = df::FEE_TYPE_MEDAL;
  all[2]->lSignupFee = 100;
  all[3]->szMatchName = "棋舟月度总决赛";
  all[3]->cbMatchStatus = df::MS_SIGNUP;
  all[4]->cbMatchStatus = df::MS_MATCHING;
  return all;
}

// Brings the hall to the state it has once a connection is up: it reports the entry as finished,
// then hands the list to the quest view. An empty list gives the empty hall.
static Page& hall(Driver& run, const MatchOptions& matches = offers()) {
  auto& scene = sampleLobby(run);
  scene.onChangeView(SCENE_MATCHLIST);
  scene.gateway().onCloseSocket();  // there is none here: its failure is not to be reported
  scene.matchFrame().getViewFrame()->onEventMatchEnterFinish();
  scene.getCurScene()->child<CMatchQuest>()->updateMatchList(matches);
  return *scene.getCurScene();
}

static void letTheWebFail(Driver& run) {  // there is none here
  // Waits at most 30 seconds for the scene to stop waiting, which the failed request brings about.
  run.until([] { return !ClientScene::current()->isWaiting(); }, 30);
  run.pass(3);  // until its toast has gone
}

static MatchRecord finished() { return {"7", "青岚晨曦杯", "2027-05-14 20:00", "2027-05-14 20:42", 2, 57, 2, 96, {0, 20}}; }

static Exhibit list{"match-hall", Folder + "CMatchScene.cpp", [](Driver& run) { hall(run); }};
static Exhibit none{"match-hall-empty", Folder + "CMatchQuest.cpp", [](Driver& run) { hall(run, {}); }};
static Exhibit history{"match-history", Folder + "MatchRow.cpp", [](Driver& run) {
                         auto& quest = *hall(run).child<CMatchQuest>();
                         run.tap(CMatchQuest::CBT_MINE);
                         letTheWebFail(run);
                         // Filled only after the request has failed, so its outcome cannot disturb
                         // the sample rows. One row shows a match still running, the other a
                         // finished record, which covers both kinds.
                         quest.child<PagedList<MatchRow>>()->show({{offers()[4]}, {.record = finished()}});
                       }};

// Taps the tab even when it is the default one, so each exhibit takes the same path.
static void detail(Driver& run, std::shared_ptr<MatchOption> match, int tab = CMatchDetail::CBT_DETAIL) {
  hall(run).add<CMatchDetail>(match, [](auto&) {});
  run.tap(tab);
}
static Exhibit hours{"match-detail", Folder + "CMatchDetail.cpp", [](Driver& run) { detail(run, sampleMatch()); }};
static Exhibit soon{"match-detail-soon", Folder + "CMatchDetail.cpp", [](Driver& run) { detail(run, sampleTimedMatch(2405)); }};
static Exhibit later{"match-detail-later", Folder + "CMatchDetail.cpp", [](Driver& run) { detail(run, offers()[2]); }};
static Exhibit prizes{"match-prizes", Folder + "MatchPopup.cpp",
                      [](Driver& run) { detail(run, offers()[3], CMatchDetail::CBT_AWARD); }};
static Exhibit rules{"match-rules-loading", Folder + "MatchPopup.cpp",
                     [](Driver& run) { detail(run, sampleMatch(), CMatchDetail::CBT_RULE); }};
static Exhibit ranking{"match-ranking", Folder + "CMatchRank.cpp",
                       [](Driver& run) { hall(run).add<CMatchRank>(*sampleMatch(), sampleRunningMatch()); }};
static Exhibit finalRanking{
    "match-final-ranking", Folder + "CMatchRecordRank.cpp", [](Driver& run) {
      auto& popup = hall(run).add<CMatchRecordRank>(finished());
      letTheWebFail(run);
      // Shown by hand after the failure, as in the history above. The first name is very long and
      // two prizes are empty, to try both extremes in one table.
      popup.show({{1, 100592, "一蓑烟雨任平生的湖上来客", "100元话费"}, {2, 100217, "青岚", ""}, {3, 100388, "云间鹤", ""}});
    }};
static Exhibit reminder{"match-reminder", Folder + "CMatchRemind.cpp", [](Driver& run) {
                          auto& scene = sampleLobby(run);
                          scene.onChangeView(SCENE_GAMELIST);
                          MatchRemind match;
                          // 600 seconds, so the reminder speaks of a start ten minutes away.
                          match.dwSurplusTime = 600;
                          match.szMatchName = "青岚晨曦杯";
                          match.MatchStartTime.wHour = 20;
                          GlobalNotify::notifyMatchRemind(scene, match);
                        }};

// ---- The waiting room, without a connection

static CMatchWaiting& waitingRoom(Driver& run, std::shared_ptr<MatchOption> match, df::UserMatchStatus status = df::MUS_NULL) {
  // Opens the waiting room for one match. The match and the user's status in it are set before the
  // view change, because the page takes them from ServerManage when it opens.
  auto& scene = sampleLobby(run);
  ServerManage.MatchItem = match;
  match->cbUserMatchStatus = status;
  scene.onChangeView(SCENE_MATCHWAIT);
  // The page opens with an alert over it, which would cover the room in the picture. The pointer
  // is used unchecked, so this relies on that alert being there.
  scene.getCurScene()->child<CMatchAlert>()->remove();
  return static_cast<CMatchWaiting&>(*scene.getCurScene());
}
static Exhibit counting{"match-waiting", Folder + "CMatchWaiting.cpp",
                        [](Driver& run) { waitingRoom(run, sampleTimedMatch(756)); }};
static Exhibit dated{"match-waiting-date", Folder + "CMatchWaiting.cpp",
                     [](Driver& run) { waitingRoom(run, offers()[2], df::MUS_SIGNUP); }};
static Exhibit filling{"match-waiting-players", Folder + "CMatchWaiting.cpp",
                       [](Driver& run) { waitingRoom(run, sampleMatch()); }};
static Exhibit signedUp{"match-signed-up", Folder + "CMatchWaiting.cpp", [](Driver& run) {
                          auto& room = waitingRoom(run, sampleMatch(), df::MUS_SIGNUP);
                          // Repeats the event twice a second, which renews the message before it
                          // goes, so it is still up when the test takes its picture after 1.5
                          // seconds.
                          room.every(.5, [&room] { room.onEventSignupSuccess(); });  // it stays for a second only
                        }};
static Exhibit withdrawing{"match-withdraw", Folder + "CMatchAlert.cpp", [](Driver& run) {
                             waitingRoom(run, sampleTimedMatch(756), df::MUS_SIGNUP);
                             run.tap(CMatchWaiting::BT_UNSIGNUP);
                           }};
static Exhibit longMessage{"match-alert-long", Folder + "CMatchAlert.cpp", [](Driver& run) {
                             std::string message;
                             // Eight lines make the message long enough to try the alert's
                             // handling of tall text.
                             for (int i = 1; i <= 8; ++i) message += "第" + std::to_string(i) + "条：请在开赛前回到比赛场\n";
                             CMatchAlert::show(waitingRoom(run, sampleMatch()), message);
                           }};
static Exhibit waitingPrizes{"match-waiting-prizes", Folder + "CMatchDetail.cpp", [](Driver& run) {
                               waitingRoom(run, sampleMatch());
                               run.tap(CMatchWaiting::BT_REWARD);
                             }};

// ---- Between hands

using Twist = void (*)(RunningMatch&);
// Shared by two exhibits: one pictures the offer itself, the other goes on to accept it.
static void offerRevive(RunningMatch& match) { match.MatchEliminate.bEnableRevive = true; }

// Shows a sheet for the given state. The twist changes the sample match before MatchSetting is
// built from it, and may be null when the sample serves as it is.
static void showSheet(Driver& run, MatchLayer state, Twist twist) {
  auto& scene = sampleLobby(run);
  auto match = sampleRunningMatch();
  if (twist) twist(*match);
  ServerManage.MatchItem = sampleTimedMatch(0);
  scene.add<MatchSetting>(match, state, MatchOwner{[] {}, [] {}});
}
// The lambda copies its values, as the parameters are gone by the time the exhibit opens. Twists
// must be lambdas without captures, since Twist is a plain function pointer.
static Exhibit sheet(const char* name, const char* file, MatchLayer state, Twist twist = nullptr) {
  return {name, Folder + file, [=](Driver& run) { showSheet(run, state, twist); }};
}
// A plain array, whose elements are built in place and do not move, so the addresses the exhibits
// register remain good. A vector that grows would break them.
static Exhibit sheets[] = {
    sheet("match-between-hands", "RoundSheet.cpp", MATCH_LAYER_WAITING),
    sheet("match-by-table", "RoundSheet.cpp", MATCH_LAYER_WAITING, [](RunningMatch& match) { match.wCurrRoundID = 3; }),
    sheet("match-promoted", "RoundSheet.cpp", MATCH_LAYER_SUCCESS),
    sheet("match-out", "EndSheet.cpp", MATCH_LAYER_FAILED),
    sheet("match-revive", "ReviveOffer.cpp", MATCH_LAYER_FAILED, offerRevive),
    sheet("match-out-plain", "EndSheet.cpp", MATCH_LAYER_FAILED, [](RunningMatch& match) { match.cbMatchType = 7; }),
    sheet("match-champion", "EndSheet.cpp", MATCH_LAYER_END,
          [](RunningMatch& match) { match.MatchResult = {1, "", {50000}, "", {}}; }),
    sheet("match-prize-thing", "EndSheet.cpp", MATCH_LAYER_END,
          [](RunningMatch& match) { match.MatchResult = {12, "", {0, 0, 0, "100元话费"}, "", {}}; }),
};
static Exhibit reviving{"match-reviving", Folder + "ReviveOffer.cpp", [](Driver& run) {
                          showSheet(run, MATCH_LAYER_FAILED, offerRevive);
                          // Takes the same sheet as the revive offer one step further, to what
                          // follows the button.
                          run.tap(MatchSetting::BT_REVIVE);
                        }};
static Exhibit record{"match-record", Folder + "MatchSetting.cpp", [](Driver& run) { hall(run).add<MatchSetting>(finished()); }};
