#include "tools/evening/Evening.h"

#include <algorithm>

#include "client/Application.h"
#include "client/Start.h"
#include "floor/base/Log.h"
#include "floor/store/Files.h"
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "game/sparrowkvmj/view/ScoreView.h"
#include "plaza/home/view/GameColumn.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/logon/view/LogonModeView.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/RoomGroups.h"
#include "tools/evening/Agreement.h"
#include "tools/evening/TouchPlayer.h"
#include "tools/evening/Touches.h"
#include "tools/evening/WaysInSteps.h"

Evening::Evening(const EveningPlan& plan)
    : run(plan.day * 86400.),
      servers({.state = plan.world, .media = shipped("media"), .seed = plan.seed}),
      plan_(plan),
      quitBefore_(MyApp::quit),
      logBefore_(logging::sink) {
  MyApp::quit = [this] { ++quits; };
  logging::sink = [this](const std::string& line) {
    log += line + "\n";
    if (line.starts_with("Fault-")) faults.push_back(line);
    lostLines += line.find("- error ") != line.npos;
  };
}

Evening::~Evening() {
  logging::sink = logBefore_;
  MyApp::quit = quitBefore_;
}

void Evening::startAgain(const std::string& data) {
  if (!data.empty()) plan_.data = data;
  searchFolders().clear();
  prepareClient({.profile = plan_.profile, .platform = plan_.platform, .server = servers.host(), .data = plan_.data});
  MyApp::run();
}

// ---- What can be seen

ClientScene* Evening::lobby() const { return dynamic_cast<ClientScene*>(run.stage.scene()); }
GameClientEngine* Evening::table() const { return lobby() ? dynamic_cast<GameClientEngine*>(lobby()->getCurScene()) : nullptr; }
bool Evening::shows(int page) const { return lobby() && lobby()->shows(page) && !lobby()->isWaiting() && run.stage.fade == 0; }
bool Evening::sheet() const { return table() && findNode<ScoreView>(*table()); }

bool Evening::reach(const std::string& place, const std::function<bool()>& there, double limit) {
  if (run.until(there, limit)) return picture(place), true;
  trouble_ = "never came to " + place + "; the player reads:";
  for (auto& text : run.texts()) trouble_ += " [" + text + "]";
  picture("instead-of-" + place);
  return false;
}

bool Evening::reachPage(const std::string& place, int page) {
  return reach(place, [&] { return shows(page); });
}

bool Evening::reachWords(const std::string& place, std::string_view words, double limit) {
  return reach(place, [&] { return run.sees(words); }, limit);
}

bool Evening::fail(const std::string& why) {
  trouble_ = why;
  return false;
}

bool Evening::touch(const std::string& what, bool done) { return done || fail(what + " could not be touched"); }

void Evening::picture(const std::string& name) {
  if (plan_.pictures.empty() || !pictures_.insert(name).second) return;
  run.pass(.6);  // what has just come slides in
  auto number = std::to_string(pictures_.size());
  run.shot(plan_.pictures + "/" + (number.size() < 2 ? "0" : "") + number + "-" + name + ".png");
}

// ---- The road

bool Evening::reachLogon() {
  picture("start-up");
  return reach("log-on", [this] { return shows(df::SCENE_LOGON); }, 120);
}

bool Evening::logOn(const std::string& account, const std::string& password) {
  run.pass(.5);
  auto* ways = findNode<LogonModeView>(*run.stage.scene());
  if (ways && !ways->child(LogonModeView::BT_BY_ACCOUNT)) return logOnByMarketAs(*this, account);
  return logOnByAccount(*this, account, password);
}

bool Evening::arriveAs(const std::string& knownPlayer) {
  start();
  return reachLogon() && logOn(knownPlayer, knownPlayer + "123");
}

bool Evening::openRooms() { return openPage(*this, GameColumn::GAME_TAG + Mahjong, "rooms", df::SCENE_ROOMLIST); }

bool Evening::sitDown() {
  auto& room = servers.house.rooms.front();
  return touch("the first room", run.tap(entryLimit(room.lMinEnterScore, room.lMaxEnterScore))) &&
         reach("table", [this] { return table() && shows(df::SCENE_GAME) && run.find(GameClientView::BT_START); });
}

bool Evening::leave() {
  run.stage.keyBack();
  run.pass(.5);
  run.tap(1);  // the question's yes
  return reachPage("rooms", df::SCENE_ROOMLIST);
}

// ---- A hand

RoomUser* Evening::seat() {
  for (auto& room : servers.rooms)
    if (auto* user = room.user(GlobalUserItem.dwUserID); user && user->table) return user;
  return nullptr;
}

int64_t Evening::score() { return seat() ? seat()->record.lScore : 0; }

std::string Evening::compare() {
  auto* seat = this->seat();
  if (!seat) return "no such player";
  auto scene = readRecord<cmd::PlayScene>(seat->table->game.scene(seat->record.wChairID));
  return scene ? difference(table()->table(), *scene, seat->record.wChairID) : "no hand";
}

std::optional<HandResult> Evening::playHand() {
  if (!touch("the start of a hand", run.tap(sheet() ? int(ScoreView::BT_GAME_CONTINUE) : int(GameClientView::BT_START))))
    return {};
  if (!reach("hand", [this] { return table() && table()->getGameStatus() == cmd::GS_PLAYING; }, 30)) return {};
  int64_t before = score();
  TouchPlayer player(run, *table(), *table(), table()->getMeChairID(), plan_.seed);
  std::string differs;
  int turns = 0;
  for (double end = run.stage.now() + 3600; !sheet(); run.pass(.5)) {
    if (!table() || run.stage.now() > end) return reach("the end of the hand", [] { return false; }, 0), std::nullopt;
    if (lobby()->isWaiting() || !player.mustAct()) continue;
    if (differs.empty()) differs = compare();
    if (++turns == 4) picture("mid-hand");
    if (!player.act()) return touch("what the player wanted to play", false), std::nullopt;
  }
  picture("score-sheet");
  auto made = result(before);
  if (!differs.empty()) made.disagreement = differs;
  return made;
}

void Evening::playOn() {
  if (!table() || lobby()->isWaiting() || table()->getMeChairID() >= cmd::PLAYER_COUNT) return;
  TouchPlayer player(run, *table(), *table(), table()->getMeChairID(), plan_.seed);
  if (player.mustAct()) player.act();
}

HandResult Evening::result(int64_t before) {
  HandResult made;
  for (auto& row : findNode<ScoreView>(*table())->info().rows) {
    made.players.push_back({row.szNickName, row.lGameScore});
    if (row.dwUserID == GlobalUserItem.dwUserID && row.lGameScore != score() - before) made.disagreement = "score";
  }
  std::ranges::sort(made.players, [](auto& a, auto& b) { return a.score > b.score; });
  return made;
}
