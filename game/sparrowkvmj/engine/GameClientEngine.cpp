#include "game/sparrowkvmj/engine/GameClientEngine.h"

#include "client/QueryDialog.h"
#include "game/sparrowkvmj/view/CardStrip.h"
#include "phone/Device.h"
#include "sound/Sound.h"
#include "store/Files.h"

static const bool known = registerGame<GameClientEngine>(57);

TableView* GameClientEngine::onCreateView() {
  openTable(*this);
  return this;
}

void GameClientEngine::onInitFinish() {
  if (getTableID() != df::INVALID_TABLE) showPopWait();  // until the first scene
}

bool GameClientEngine::notifyMessage(const std::string& text) {
  view_->m_NotifyView->notifyMessage(text);
  return true;
}

void GameClientEngine::onQueryExitGame() {
  if (child(EXIT_DIALOG)) return;
  std::string question = "是否确定退出游戏？";
  if (isMatchMode())
    question = "比赛已经开始，退出将由憨憨机器人代打哦！\n 是否确定退出？";
  else if (getGameStatus() != cmd::GAME_SCENE_FREE)
    question = "游戏已经开始，退出将由憨憨机器人代打哦！\n 是否确定退出游戏？";
  auto leave = [this](bool yes) {
    if (yes) onExitGame();
  };
  auto& dialog = add<QueryDialog>(question, bind(leave), QueryDialog::Both, 26);
  dialog.tag = EXIT_DIALOG;
  dialog.z = 98;
}

void GameClientEngine::sendGame(uint16_t sub, std::string body) {
  sendSocketData(sub, body);
}

int GameClientEngine::getBattery() const { return dc::getBattery(); }

// Ten faces for men, ten for everybody else.
std::string GameClientEngine::getHeadPath(const ClientUserItem& user) const {
  const int face = user.wFaceID % 10 + (user.cbGender == df::GENDER_MANKIND ? 0 : 10);
  return std::string("Head/face_x_") + char('0' + face / 10) + char('0' + face % 10);
}

// ---- Sound

void GameClientEngine::playSound(std::string_view file) { ::playSound(findFile(res(file))); }
void GameClientEngine::playMusic(std::string_view file) {
  ::playTune(findFile(file.starts_with("plaza/") ? std::string(file) : res(file)));
}
bool GameClientEngine::mandarin() const { return false; }
