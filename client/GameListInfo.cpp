#include "client/GameListInfo.h"

#include <algorithm>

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

void GameTable::SetGameFavourite(int kind) {
  Favourite[kind]++;
  if (auto* game = isGameSupport(kind)) game->sort -= FavouriteTimes;
  order();
  Value saved;
  for (auto& [played, times] : Favourite) saved.at(std::to_string(played)) = Value(times);
  saved.save(favourites());
}

void GameTable::order() {
  std::ranges::stable_sort(INFO, [](auto& a, auto& b) { return a.sort < b.sort; });
}

static Life checks;

void GameTable::onCheckGame(GameEntry& game, Reply<> done) {
  auto list = FileList::load(game.listFile());
  game.step = fileExists(game.listFile());
  game.checking = true;
  auto intact = [list, folder = game.folder()] { return list && list->intact(folder); };
  Loop::the().work<bool>(intact, checks.bind([kind = game.id, done](bool good) {
    if (auto* checked = GameListInfo.find(kind)) checked->md5 = good, checked->checking = false;
    done();
  }));
  if (!list || !list->logic || !list->res) return;
  game.logic = list->logic.text();
  game.res = list->res.text();
}

void GameTable::onCheckGame() {
  checks.renew();
  for (auto& game : INFO) onCheckGame(game);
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

static std::string ownOr(const std::string& common, const std::string& folder, int kind, const std::string& ending = ".png") {
  std::string own = folder + std::to_string(kind);
  return findFile(own + ending).empty() ? common : own;
}

std::string GameTable::getIconPath(int kind) const {
  return ownOr("plaza/res/Battle/record_icon_0", "plaza/res/Battle/record_icon_", kind);
}
std::string GameTable::getlogoPath(int kind) const {
  return ownOr("plaza/res/RoomList/gamelogo_0", "plaza/res/RoomList/gamelogo_", kind);
}
std::string GameTable::getMoreGamePath(int kind) const {
  return ownOr("plaza/res/General/moresub_game_def", "plaza/res/GameList/moresub_itme_", kind);
}
std::string GameTable::getGameButtonPath(int kind) const {
  static constexpr char Common[] = "plaza/general/bt_game_def", Folder[] = "plaza/res/GameList/bt_game_";
  auto normal = ownOr(Common, Folder, kind, "_0.png"), pressed = ownOr(Common, Folder, kind, "_1.png");
  return normal == pressed ? normal : Common;
}
std::string GameTable::getShareIconPath(int kind) {
  std::string common = "plaza/res/gameshareicon/record_icon_0";
  return isGameSupport(kind) ? ownOr(common, "plaza/res/gameshareicon/record_icon_", kind) : common;
}
std::string GameTable::getGameRulePath(int kind) const { return "plaza/res/info/rule_help_" + std::to_string(kind); }
