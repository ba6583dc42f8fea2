#include "tools/evening/PrivateRoomSteps.h"

#include "plaza/battle/view/BattleRecordLayer.h"
#include "plaza/battle/view/NBattleCreateLayer.h"
#include "plaza/home/view/GameListLayer.h"
#include "plaza/kit/NumberPad.h"
#include "plaza/lobby/SceneTags.h"
#include "tools/evening/Touches.h"

static bool reachTable(Evening& evening) {
  return evening.reach("private-table", [&] { return evening.table() && evening.shows(df::SCENE_GAME); });
}

bool openCreatePage(Evening& evening) {
  return openPage(evening, GameListLayer::BT_BATTLECREATE, "create-room", df::SCENE_BATTLE_CREATE);
}

bool createPrivateRoom(Evening& evening, const std::vector<std::string>& choices) {
  return openCreatePage(evening) && choose(evening, choices) &&
         evening.touch("the create button", evening.run.tap(NBattleCreateLayer::BT_CREATE)) && reachTable(evening);
}

bool openJoinPage(Evening& evening) {
  return openPage(evening, GameListLayer::BT_BATTLEENTER, "join-room", df::SCENE_BATTLE_FIND);
}

bool confirmRoomNumber(Evening& evening, uint32_t number) {
  auto push = [&](int key) { return evening.run.tap(NumberPad::BT_NUMBER + key); };
  for (std::size_t i = 0; i < NumberPad::Length; ++i) push(NumberPad::DeleteKey);  // the last room's number may be filled in
  for (char digit : std::to_string(number)) push(digit == '0' ? NumberPad::ZeroKey : digit - '0');
  return evening.touch("the number pad", push(NumberPad::ConfirmKey));
}

bool joinPrivateRoom(Evening& evening, uint32_t number) {
  return openJoinPage(evening) && confirmRoomNumber(evening, number) && reachTable(evening);
}

bool openOwnRooms(Evening& evening) {
  return openPage(evening, GameListLayer::BT_BATTLELIST, "own-rooms", df::SCENE_BATTLE_LIST);
}
bool openRecords(Evening& evening) { return openPage(evening, GameListLayer::BT_BATTLE, "records", df::SCENE_BATTLE_RECORD); }

// Of the buttons with this tag, the one in the top row.
static bool tapFirstRecord(Evening& evening, int tag) {
  Node* top = nullptr;
  for (auto* button : seenNodes<Button>(*evening.lobby()))
    if (button->tag == tag && (!top || button->toStage({}).y > top->toStage({}).y)) top = button;
  return evening.touch("the newest record", top && evening.run.tap(*top));
}

bool openSummary(Evening& evening) {
  return tapFirstRecord(evening, BattleRecordLayer::BT_SHARE) && evening.reachPage("record-summary", df::SCENE_BATTLE_SCORE);
}

bool openReplays(Evening& evening) {
  return tapFirstRecord(evening, BattleRecordLayer::BT_VIDEO) && evening.reachWords("replays", "第1局");
}
