#include "client/GameListInfo.h"

#include <algorithm>
#include <utility>

#include "client/FileList.h"
#include "client/Profile.h"
#include "client/ServerInfo.h"
#include "client/Text.h"
#include "floor/loop/Loop.h"
#include "floor/store/Files.h"
#include "floor/store/Value.h"

std::string GameEntry::folder() const { return installed("game/" + path + "/"); }
std::string GameEntry::listFile() const { return folder() + name + "/res/filemd5List.json"; }

GameEntry* GameTable::find(int kind) {
  auto found = std::ranges::find_if(INFO, [&](auto& game) { return game.id == kind; });
  return found == INFO.end() ? nullptr : &*found;
}

GameEntry* GameTable::isGameSupport(int kind) {
  auto* game = find(kind);
  return game && game->show ? game : nullptr;
}

bool GameTable::isVideoSupport(int kind) {
  auto* game = isGameSupport(kind);
  return game && game->video;
}

bool GameTable::isStationGame(int station, int kind) const {
  auto own = STATION_GAME.find(station);
  return own != STATION_GAME.end() && own->second.contains(kind);
}

std::string GameTable::getGameName(int kind) {
  auto* game = find(kind);
  return game ? game->cn : "";
}

GameEntry editionGame() {
  return {.id = MahjongKind,
          .cn = "连环扣zezo",
          .name = "sparrowkvmj",
          .path = "chess",
          .video = true,
          .version = funex::VersionValue(1, 1, 0, 1)};
}

static std::string favourites() { return writable("gamefavourite.plist"); }

void GameTable::loadGameFavourite() {
  Favourite.clear();
  Value saved = Value::load(favourites());
  for (auto& game : INFO)
    if (auto& plays = saved[std::to_string(game.id)]) Favourite[game.id] = int(plays.number());
}

int GameTable::GetGameFavourite(int kind) const {
  auto plays = Favourite.find(kind);
  return plays == Favourite.end() ? 0 : plays->second * FavouriteTimes;
}

void GameTable::SetGameFavourite(int kind, std::optional<int> count) {
  int& plays = Favourite[kind];
  int before = std::exchange(plays, count.value_or(plays + 1));
  if (auto* game = isGameSupport(kind)) game->sort -= (plays - before) * FavouriteTimes;
  order();
  Value saved;
  for (auto& [played, times] : Favourite) saved.at(std::to_string(played)) = Value(times);
  saved.save(favourites());
}

void GameTable::order() {
  std::ranges::stable_sort(INFO, [](auto& a, auto& b) { return a.sort < b.sort; });
}

static Life checks;

void GameTable::onCheckGame(GameEntry& game, Reply<> done, bool noMD5) {
  auto list = FileList::load(game.listFile());
  game.step = fileExists(game.listFile());
  game.checking = true;
  auto intact = [list, noMD5, folder = game.folder()] { return list && (noMD5 || list->intact(folder)); };
  Loop::the().work<bool>(intact, checks.bind([kind = game.id, done](bool good) {
    if (auto* checked = GameListInfo.find(kind)) checked->md5 = good, checked->checking = false;
    done();
  }));
  if (!list || !list->logic || !list->res) return;
  game.logic = list->logic.text();
  game.res = list->res.text();
}

void GameTable::onCheckGame(bool noMD5) {
  checks.renew();
  for (auto& game : INFO) onCheckGame(game, {}, noMD5);
}

bool GameTable::isBaseNeedUpdate() const { return ServerInfo.checkBaseUpdate() == Update::Forced; }

bool GameTable::isPlazaNeedUpdate() const {
  auto& newest = ServerInfo.VersionInfo["plaza"]["logic"];
  auto list = FileList::load(lobbyList());
  return newest && list && list->logic != newest;
}

GameState GameTable::isGameNeedUpdate(int kind) {
  auto* game = find(kind);
  auto list = game && game->md5 ? FileList::load(game->listFile()) : std::nullopt;
  if (!list || !list->logic || !list->res) return GameState::Missing;
  for (auto& newest : ServerInfo.VersionInfo["game"].list())
    if (newest["id"].text() == std::to_string(kind))
      return newest["logic"] == list->logic && newest["res"] == list->res ? GameState::Current : GameState::Outdated;
  return GameState::Current;
}

std::string GameTable::placeOf(int kind, const std::string& folder, const std::string& name) const {
  auto number = std::to_string(kind);
  bool ownFolder = std::ranges::any_of(INFO, [&](auto& game) { return game.id == kind && game.show && game.model; });
  return (ownFolder ? "plaza/res/gameinfo/" + number + "/" : folder) + name + number;
}

static std::string ownOr(const std::string& common, const std::string& own, const std::string& ending = ".png") {
  return findFile(own + ending).empty() ? common : own;
}

std::string GameTable::getIconPath(int kind) const {
  return ownOr("plaza/res/Battle/record_icon_0", placeOf(kind, "plaza/res/Battle/", "record_icon_"));
}
std::string GameTable::getlogoPath(int kind) const {
  return ownOr("plaza/res/RoomList/gamelogo_0", placeOf(kind, "plaza/res/RoomList/", "gamelogo_"));
}
std::string GameTable::getMoreGamePath(int kind) const {
  return ownOr("plaza/res/General/moresub_game_def", placeOf(kind, "plaza/res/GameList/", "moresub_itme_"));
}
std::string GameTable::getGameButtonPath(int kind) const {
  std::string common = "plaza/general/bt_game_def", own = placeOf(kind, "plaza/res/GameList/", "bt_game_");
  return ownOr(common, own, "_0.png") == own ? ownOr(common, own, "_1.png") : common;
}
std::string GameTable::getShareIconPath(int kind) {
  std::string common = "plaza/res/gameshareicon/record_icon_0";
  return isGameSupport(kind) ? ownOr(common, "plaza/res/gameshareicon/record_icon_" + std::to_string(kind)) : common;
}
std::string GameTable::getGameRulePath(int kind) const { return placeOf(kind, "plaza/res/info/", "rule_help_"); }
