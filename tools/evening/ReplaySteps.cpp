#include "tools/evening/ReplaySteps.h"

#include "plaza/battle/view/BattleRecordLayer.h"
#include "plaza/club/view/records/CTeaHouseBattleDetail.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/table/view/VideotapeLayer.h"
#include "plaza/video/view/OtherVideoDlg.h"
#include "practice/world/ClubPast.h"
#include "tools/evening/Touches.h"

static bool awaitAndTap(Evening& evening, const std::string& what, auto button) {
  bool there = evening.reach(what, [&] { return evening.run.find(button); });
  evening.run.pass(.5);  // its dialog may still slide in
  return there && evening.touch(what, evening.run.tap(button));
}

bool reachReplay(Evening& evening) {
  return evening.reach("replay",
                       [&] { return evening.shows(df::SCENE_GAME) && evening.run.find(VideotapeLayer::BT_VIDEO_STOP); });
}

bool watchFirstHand(Evening& evening) {
  return evening.touch("the first hand", tapInRow(evening.run, "第1局", BattleRecordLayer::BT_START_VIDEO)) &&
         reachReplay(evening);
}

bool enterReplayCode(Evening& evening, const std::string& code) {
  if (!awaitAndTap(evening, "records", "查看他人回放") || !awaitAndTap(evening, "replay-code", "请输入他人分享的回放码"))
    return false;
  evening.run.type(code);
  return evening.touch("the look-up button", evening.run.tap("确定"));
}

bool findAnyReplay(Evening& evening) {
  auto code = evening.servers.world.get<ClubPast>().all().back().hands.front().dwPlayBackCode;
  return enterReplayCode(evening, std::to_string(code)) && evening.reachWords("replay-found", "观看");
}

bool watchFoundReplay(Evening& evening) {
  return awaitAndTap(evening, "replay-found", int{OtherVideoDlg::BT_SHOW}) && reachReplay(evening);
}

bool watchClubHand(Evening& evening) {
  return evening.touch("a hand's button", evening.run.tap(CTeaHouseBattleDetail::BT_REPLAY)) && reachReplay(evening);
}

bool skipToEnd(Evening& evening) {
  for (int jumps = 0; jumps < 100 && !evening.sheet(); ++jumps) evening.run.tap(VideotapeLayer::BT_VIDEO_FORWARD);
  return evening.reach("replay-end", [&] { return evening.sheet(); });
}

bool leaveReplay(Evening& evening, int page) {
  return evening.touch("the replay's exit", evening.run.tap(VideotapeLayer::BT_EXIT)) &&
         awaitAndTap(evening, "replay-exit", "确定") && evening.reachPage("after-replay", page);
}
