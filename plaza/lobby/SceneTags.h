// The pages by tag, with their arguments. ClientScene.h does without it: a new page recompiles only the files that name pages.
#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "plaza/lobby/SceneTag.h"
#include "wire/MatchRecords.h"

namespace df {
enum Scene {
  SCENE_LOGON = 1,
  SCENE_GAMELIST,
  SCENE_ROOMLIST,
  SCENE_GAME,
  SCENE_USERINFO,
  SCENE_OPTION,
  SCENE_SYSTEM,
  SCENE_SERVICE,
  SCENE_MORE_GAMES,
  SCENE_SHOP,
  SCENE_BENEFIT,
  SCENE_BASEENSURE,
  SCENE_LUCKY_ROLL,
  SCENE_REDEEM_CODE,
  SCENE_RANK,
  SCENE_BATTLE_CREATE,
  SCENE_BATTLE_FIND,
  SCENE_BATTLE_LIST,
  SCENE_BATTLE_RECORD,
  SCENE_BATTLE_SCORE,
  SCENE_ROOM_HELP,
  SCENE_TEAHOUSE,
  SCENE_MATCHLIST,
  SCENE_MATCHWAIT,
  SCENE_MATCH,
};
}  // namespace df

enum class ShopTab : int { Bank = 1, Diamonds, Coins, Prizes, RoomCards };
struct ShopArgs {
  ShopTab index = ShopTab::Bank;
  std::optional<ShopTab> transIndex = {};  // replaces `index` where room cards are sold
};
struct BenefitArgs {
  bool bUpdate = false;  // asks the web how many spins are left
};
struct BattleFindArgs {
  std::string room;  // a number to look up at once
};
struct TeaHouseArgs {
  uint32_t group = 0;
};
struct MatchListArgs {
  std::optional<MatchRemind> target = {};  // the hall goes straight on to its waiting room
};
struct MatchWaitArgs {
  uint16_t wKindID = 0;
  std::optional<MS_MatchGroupItem> group = {};
};

inline constexpr SceneTag<> SCENE_LOGON{df::SCENE_LOGON}, SCENE_GAMELIST{df::SCENE_GAMELIST}, SCENE_ROOMLIST{df::SCENE_ROOMLIST},
    SCENE_GAME{df::SCENE_GAME}, SCENE_USERINFO{df::SCENE_USERINFO}, SCENE_OPTION{df::SCENE_OPTION},
    SCENE_SYSTEM{df::SCENE_SYSTEM}, SCENE_SERVICE{df::SCENE_SERVICE}, SCENE_MORE_GAMES{df::SCENE_MORE_GAMES},
    SCENE_BASEENSURE{df::SCENE_BASEENSURE}, SCENE_LUCKY_ROLL{df::SCENE_LUCKY_ROLL}, SCENE_REDEEM_CODE{df::SCENE_REDEEM_CODE},
    SCENE_BATTLE_LIST{df::SCENE_BATTLE_LIST}, SCENE_BATTLE_RECORD{df::SCENE_BATTLE_RECORD}, SCENE_ROOM_HELP{df::SCENE_ROOM_HELP},
    SCENE_RANK{df::SCENE_RANK}, SCENE_MATCH{df::SCENE_MATCH};
inline constexpr SceneTag<ShopArgs> SCENE_SHOP{df::SCENE_SHOP};
inline constexpr SceneTag<BenefitArgs> SCENE_BENEFIT{df::SCENE_BENEFIT};
inline constexpr SceneTag<BattleFindArgs> SCENE_BATTLE_FIND{df::SCENE_BATTLE_FIND};
inline constexpr SceneTag<TeaHouseArgs> SCENE_TEAHOUSE{df::SCENE_TEAHOUSE};
inline constexpr SceneTag<MatchListArgs> SCENE_MATCHLIST{df::SCENE_MATCHLIST};
inline constexpr SceneTag<MatchWaitArgs> SCENE_MATCHWAIT{df::SCENE_MATCHWAIT};
