#include "tools/evening/PrivateRoomSteps.h"

#include "plaza/battle/view/BattleRecordLayer.h"
#include "plaza/battle/view/NBattleCreateLayer.h"
#include "plaza/home/view/GameListLayer.h"
#include "plaza/kit/NumberPad.h"
#include "tools/evening/TouchPlayer.h"
#include "tools/evening/Touches.h"

static bool reachTable(Evening& evening) {
  return evening.reach("private-table", [&] { return evening.table() && evening.shows(df::SCENE_GAME); });
}

bool openCreatePage(Evening& evening) {
  return openPage(evening, GameListLayer::BT_BATTLECREATE, "create-room", df::SCENE_BATTLE_CREATE);
}

bool createPrivateRoom(Evening& evening, const std::vector<std::string>& choices) {
  if (!openCreatePage(evening)) return false;
  for (auto& choice : choices)
    if (!evening.touch(choice, evening.run.tap(choice))) return false;
  return evening.touch("the create button", evening.run.tap(NBattleCreateLayer::BT_CREATE)) && reachTable(evening);
}

bool openJoinPage(Evening& evening) {
  return openPage(evening, GameListLayer::BT_BATTLEENTER, "join-room", df::SCENE_BATTLE_FIND);
}

bool confirmRoomNumber(Evening& evening, uint32_t number) {
  auto press = [&](int key) { return evening.run.tap(NumberPad::BT_NUMBER + key); };
  for (std::size_t i = 0; i < NumberPad::Length; ++i) press(NumberPad::DeleteKey);  // the last room's number may stand there
  for (char digit : std::to_string(number)) press(digit == '0' ? NumberPad::ZeroKey : digit - '0');
  return evening.touch("the number pad", press(NumberPad::ConfirmKey));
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
  return evening.touch("the newest record", top && evening.run.tap(top->toStage(top->middle())));
}

bool openSummary(Evening& evening) {
  return tapFirstRecord(evening, BattleRecordLayer::BT_SHARE) &&
         evening.reach("record-summary", [&] { return evening.shows(df::SCENE_BATTLE_SCORE); });
}

bool openReplays(Evening& evening) {
  return tapFirstRecord(evening, BattleRecordLayer::BT_VIDEO) &&
         evening.reach("replays", [&] { return evening.run.sees("第1局"); });
}
