#include "game/sparrowkvmj/engine/GameClientEngine.h"

#include "client/QueryDialog.h"
#include "game/sparrowkvmj/view/CardStrip.h"
#include "phone/Device.h"
#include "plaza/lobby/Dialogs.h"
#include "plaza/media/VoiceControl.h"

TableView* GameClientEngine::onCreateView() {
  openTable(*this);
  return this;
}

std::optional<ControlButton> GameClientEngine::getControlButton(TableControl::Slot slot) const {
  static const std::map<TableControl::Slot, ControlButton> buttons{
      {TableControl::Vote, {res("bt_dismiss_0"), res("bt_dismiss_1"), {50, 640}, .8}},
      {TableControl::Speak, {res("bt_speak_0"), res("bt_speak_1"), {1284, 54}}},
      {TableControl::Chat, {res("bt_chat_0"), res("bt_chat_1"), {1284, 150}}},
      {TableControl::Grades, {res("game_battle_gradebtn_0"), res("game_battle_gradebtn_1"), {1282, 698}}},
      {TableControl::MatchRank, {res("bt_rank_1"), res("bt_rank_2"), {50, 640}, .8}},
      {TableControl::FastDesk, {res("bt_fast_change_desk"), res("bt_fast_change_desk"), {52, 56}}},
  };
  auto found = buttons.find(slot);
  return found == buttons.end() ? std::nullopt : std::optional(found->second);
}

bool GameClientEngine::notifyMessage(const std::string& text) {
  view_->m_NotifyView->notifyMessage(text);
  return true;
}

void GameClientEngine::onShowOptions() { Dialogs::open(*this, OPTIONS); }

void GameClientEngine::onQueryExitGame() {
  if (auto* covered = child<QueryDialog>()) covered->remove();  // a vote that has come since lies over it
  std::string question = "是否确定退出游戏？";
  if (isMatchMode() && !isVideoMode())
    question = "比赛已经开始，退出将由憨憨机器人代打哦！\n 是否确定退出？";
  else if (getGameStatus() != cmd::GAME_SCENE_FREE)
    question = "游戏已经开始，退出将由憨憨机器人代打哦！\n 是否确定退出游戏？";
  auto leave = [this](bool yes) {
    if (yes) onExitGame();
  };
  add<QueryDialog>(question, bind(leave), QueryDialog::Both, 26).style.back = BackKey::Swallowed;  // the key has asked it
}

void GameClientEngine::sendGame(uint16_t sub, std::string body) { sendSocketData(sub, body); }

int GameClientEngine::getBattery() const { return dc::getBattery(); }

void GameClientEngine::playSound(std::string_view file) { VoiceControl.playSound(res(file)); }
