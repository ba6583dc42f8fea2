// What the home page shows to whom.
#pragma once
#include <optional>
#include <vector>

#include "client/GameListInfo.h"
#include "client/df.h"
#include "plaza/user/ServerManage.h"

namespace home {

inline std::vector<int> listedGames() {  // in their order
  std::vector<int> kinds;
  for (auto& game : GameListInfo.INFO)
    if (game.show && !game.disableNormal) kinds.push_back(game.id);
  return kinds;
}

enum GameTab { AllGames = 1, CardGames, MahjongGames };  // of the more-games page
inline std::vector<int> gamesOf(int tab) {
  auto kinds = listedGames();
  auto isMahjong = [](int kind) { return GameListInfo.find(kind)->name.find("sparrow") != std::string::npos; };
  if (tab != AllGames) std::erase_if(kinds, [&](int kind) { return isMahjong(kind) != (tab == MahjongGames); });
  return kinds;
}

// The rows of the column, from above. Many games have a page of their own, and two of the station's own stay beside the way
// there. The first station owns them all.
inline constexpr int MoreGames = 0;  // in place of a kind
inline std::vector<int> gameColumn() {
  auto kinds = listedGames();
  bool many = df::MoreGameSupport && kinds.size() > 3;
  if (many) {
    std::erase_if(
        kinds, [](int kind) { return df::STATION_ID != 1000 && !GameListInfo.isStationGame(df::STATION_ID.value_or(0), kind); });
    if (kinds.size() > 2) kinds.resize(2);
  }
  if (many || kinds.size() < 2) kinds.push_back(MoreGames);  // a game alone has a promise beside it
  return kinds;
}

inline bool offersClubs() {
  if (df::TeaHouseConfig.empty() || !df::STATION_ID) return !df::TeaHouseVersion.empty();
  auto offers = df::TeaHouseConfig.find(*df::STATION_ID);
  return offers != df::TeaHouseConfig.end() && offers->second;
}

enum Entry { Shop, Bank, Benefits, Records, Club, Match };
inline std::vector<Entry> bottomBar(bool club) {  // from the left
  return club ? std::vector{Shop, Benefits, Records, Club, Match} : std::vector{Shop, Bank, Benefits, Records, Match};
}

// Is there still something to claim today? Without today's record, assume so.
inline bool benefitsWait(const std::optional<ServerTableOfGames::Benefit>& today) {
  return !today || today->roll || today->dibao;
}

}  // namespace home
