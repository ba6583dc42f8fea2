#include "InstalledGame.h"
#include "TestFolder.h"
#include "client/Profile.h"
#include "client/ServerInfo.h"
#include "client/df.h"
#include "gallery/Gallery.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"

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

static ClientScene& guest(Driver& run) {
  static TestFolder data;
  loadProfile({.platform = "ios", .data = data.path});
  ServerInfo.VersionInfo = {};
  GlobalUserItem = {};
  GlobalUserItem.szNickName = "青岚听雨客";
  GlobalUserItem.dwGameID = 1088266;
  GlobalUserItem.wFaceID = 3;
  GlobalUserItem.lUserIngot = 1280;
  GlobalUserItem.lUserScore = 326500;
  GlobalUserItem.lUserRoomCard = 12;
  ServerManage = {};
  ServerManage.roomlist[57] = {room(1, 100, 1000, 50000), room(2, 500, 5000, 200000),
                               room(3, 1000, 20000, 500000, df::TABLE_GENRE_DISTRIBUTE), room(4, 5000, 100000, 0),
                               room(5, 10000, 500000, 0, df::TABLE_GENRE_DISTRIBUTE)};
  installGame();
  GameListInfo.INFO[0].show = true;
  return run.show<ClientScene>();
}

static Exhibit homePage{"home", "plaza/home/view/GameListLayer.cpp", [](Driver& run) { guest(run).onChangeView(SCENE_GAMELIST); },
                        df::SCENE_GAMELIST};
static Exhibit rich{"home-rich", "plaza/home/view/GameColumn.cpp", [](Driver& run) {
                      auto& scene = guest(run);
                      GlobalUserItem.szBindMobilePhone.reset();
                      GlobalUserItem.cbMemberOrder = 12;
                      GlobalUserItem.lUserIngot = 1234567;
                      GlobalUserItem.lUserScore = 98765432100;
                      GlobalUserItem.szNickName = "一个名字特别长的湖上来客";
                      df::StationSupport = true;
                      df::STATION_ID = appdf.STATION_ID;
                      for (int kind : {28, 29, 30}) GameListInfo.INFO.push_back({.id = kind, .show = true});
                      scene.onChangeView(SCENE_GAMELIST);
                    }};
static Exhibit rooms{"room-list", "plaza/rooms/view/RoomListLayer.cpp",
                     [](Driver& run) { guest(run).onChangeView(SCENE_ROOMLIST); }, df::SCENE_ROOMLIST};
static Exhibit closed{"room-list-closed", "plaza/rooms/view/RoomListLayer.cpp", [](Driver& run) {
                        auto& scene = guest(run);
                        ServerManage.roomlist.clear();
                        scene.onChangeView(SCENE_ROOMLIST);
                      }};
static Exhibit share{"share", "plaza/home/view/SharePanel.cpp", [](Driver& run) {
                       guest(run).onChangeView(SCENE_GAMELIST);
                       run.pass(.1);
                       run.tap(12);
                     }};
