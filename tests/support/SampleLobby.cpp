/*
 * Writes a logged-on player straight into the client's global state, so that the lobby can be
 * shown with no server to answer it. The steps build on each other: the old state goes first, the
 * profile is loaded before the phone is made for its platform, and the scene comes last, when the
 * player and his rooms already stand in the globals.
 */
#include "tests/support/SampleLobby.h"

#include "client/Profile.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"
#include "tests/support/FirstStart.h"
#include "tests/support/InstalledGame.h"
#include "tests/support/SimulatedPhone.h"

static GameServerItem room(uint16_t id, int64_t cell, int64_t least, int64_t most, unsigned type = 0) {
  GameServerItem item;
  item.wKindID = 57;
  item.wServerID = id;
  item.lCellScore = cell;
  item.lMinEnterScore = least;
  item.lMaxEnterScore = most;
  item.wServerType = uint16_t(type);
  return item;
}

ClientScene& sampleLobby(Driver& run, Switches switches, const std::string& platform) {
  forgetEverything();
  auto profile = shipped(switches == Switches::Everything ? "profiles/everything.json" : "profiles/edition.json");
  loadProfile({.profile = profile, .platform = platform});
  simulated(appdf.platform);
  GlobalUserItem.szNickName = "青岚听雨客";
  GlobalUserItem.dwUserID = 1001;
  GlobalUserItem.dwGameID = 1088266;
  GlobalUserItem.wFaceID = 3;
  GlobalUserItem.lUserIngot = 1280;
  GlobalUserItem.lUserScore = 326500;
  GlobalUserItem.lUserRoomCard = 12;
  // The key repeats the wKindID that room() writes into each item, so the two have to change
  // together.
  ServerManage.roomlist[57] = {room(1, 100, 1000, 50000), room(2, 500, 5000, 200000),
                               room(3, 1000, 20000, 500000, df::TABLE_GENRE_DISTRIBUTE), room(4, 5000, 100000, 0),
                               room(5, 10000, 500000, 0, df::TABLE_GENRE_DISTRIBUTE)};
  installGame();
  GameListInfo.INFO[0].show = true;
  return run.show<ClientScene>();
}
