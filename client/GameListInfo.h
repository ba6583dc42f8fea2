// The games this client knows: which are offered, installed, intact and current, what they are called and where their
// pictures lie.
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "floor/base/Life.h"

inline constexpr int MahjongKind = 57;  // the game that comes with this edition

struct GameEntry {
  int id = 0;                      // the game kind
  std::string cn = {}, name = {};  // display name; folder name
  std::string path = {};           // the folder of its family
  std::string logic = "0", res = "0";
  bool step = false;      // installed
  bool md5 = false;       // the installed files match their digests
  bool checking = false;  // the check is running: md5 is not known yet
  bool show = false;      // the log-on server offers it
  int64_t sort = 0;
  bool video = false;  // has replays
  uint32_t version = 0;
  bool disableNormal = false;  // not on the home page
  bool model = false;          // its pictures and rules lie in a folder of its own; no game of this edition has one

  std::string folder() const;    // the family's folder, which paths in lists and archives are relative to
  std::string listFile() const;  // the path of its FileList
};

enum class GameState { Current, Outdated, Missing };

struct GameTable {
  static constexpr int FavouriteTimes = 10;  // places that one play moves a game forward

  std::vector<GameEntry> INFO;                // in the order of the home page
  std::map<int, int> Favourite;               // plays by kind
  std::map<int, std::set<int>> STATION_GAME;  // kinds that are a station's own: they come first there

  GameEntry* find(int kind);
  GameEntry* isGameSupport(int kind);  // only what the log-on server offers
  bool isVideoSupport(int kind);
  bool isStationGame(int station, int kind) const;
  std::string getGameName(int kind);

  void loadGameFavourite();
  int GetGameFavourite(int kind) const;
  void SetGameFavourite(int kind, std::optional<int> count = {});  // one more play; nothing in this edition sets the count
  void order();                                                    // stable sort by `sort`

  // Checks the game's files, or every game's, on a worker thread. With `noMD5`, which nothing in this edition asks for, the list
  // of the files is enough.
  void onCheckGame(GameEntry&, Reply<> done = {}, bool noMD5 = false);
  void onCheckGame(bool noMD5 = false);
  bool isBaseNeedUpdate() const;
  bool isPlazaNeedUpdate() const;
  GameState isGameNeedUpdate(int kind);

  // Names of pictures and pages; a game without its own has the common ones.
  std::string getIconPath(int kind) const, getlogoPath(int kind) const, getMoreGamePath(int kind) const;
  std::string getShareIconPath(int kind);
  std::string getGameButtonPath(int kind) const;  // a button's picture: _0 and _1 follow
  std::string getGameRulePath(int kind) const;    // the rules page, without file extension

 private:
  std::string placeOf(int kind, const std::string& folder, const std::string& name) const;
};
inline GameTable GameListInfo;

GameEntry editionGame();  // the one game that comes with this edition
