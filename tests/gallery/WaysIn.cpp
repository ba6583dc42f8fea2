#include "client/GameListInfo.h"
#include "client/Profile.h"
#include "floor/store/Settings.h"
#include "plaza/home/HomeRules.h"
#include "plaza/home/view/GameListLayer.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/settings/view/SystemLayer.h"
#include "plaza/station/Stations.h"
#include "tests/gallery/Gallery.h"
#include "tests/support/SampleLobby.h"
#include "tests/support/ScriptedWeb.h"
#include "tests/support/SimulatedPhone.h"

static Exhibit market{"log-on-market", "plaza/logon/view/LogonModeView.cpp", [](Driver& run) {
                        auto& scene = sampleLobby(run, Switches::Everything, "android");
                        keepSetting("hw_first", true);
                        df::STATION_ID = MainStation;
                        scene.onChangeView(SCENE_LOGON);
                      }};

static Exhibit stations(const char* name, bool answers) {
  return {name, "plaza/station/view/CStationConfirm.cpp", [=](Driver& run) {
            auto& scene = sampleLobby(run);
            ScriptedWeb web;
            if (answers)
              web.answers = {{"getaddress", R"({"Result":true,"Data":{"Address":"青岚市棋舟路1号"}})"},
                             {"getstationid", R"({"Result":true,"Data":{"list":[{"StationName":"青岚","StationID":2000},
                                                                               {"StationName":"棋舟","StationID":1000}]}})"}};
            simulated(Platform::iOS).outcomes["startGPSValue"] =
                answers ? Value::Map{{"latitude", 26}, {"longitude", 106}} : Value::Map();
            appdf.StationHost = web.host;
            df::StationSupport = true;
            df::STATION_ID = MainStation;
            scene.onChangeView(SCENE_GAMELIST);
            run.tap(GameListLayer::BT_STATION);
            run.pass(.2);
          }};
}
static Exhibit found = stations("stations", true), lost = stations("stations-without-position", false);

static Exhibit games(const char* name, home::GameTab tab) {
  return {name, "plaza/home/view/MoreGameLayer.cpp", [=](Driver& run) {
            auto& scene = sampleLobby(run);
            for (int kind = 1; kind < 10; ++kind) GameListInfo.INFO.push_back({.id = kind, .name = "sparrow", .show = true});
            keepSetting("moregames", int(tab));
            scene.onChangeView(SCENE_MORE_GAMES);
          }};
}
static Exhibit all = games("more-games", home::AllGames), none = games("more-games-none", home::CardGames);

static Exhibit events(const char* name, const char* tab) {
  return {name, "plaza/notice/view/ActiveLayer.cpp", [=](Driver& run) {
            sampleLobby(run, Switches::Everything).onChangeView(SCENE_GAMELIST);
            run.pass(.3);
            run.tap(tab);
          }};
}
static Exhibit festival = events("events", "中秋豪礼"), bugs = events("events-second", "有奖找BUG");

static Exhibit certification(const char* name, const char* state) {
  return {name, "plaza/settings/view/CertificationLayer.cpp", [=](Driver& run) {
            auto& scene = sampleLobby(run, Switches::Everything);
            ScriptedWeb web;
            web.answers["GetUserCertify"] = state;
            df::WEBADDRESS = web.host;
            GlobalUserItem.szAccount = "qinglan";
            scene.onChangeView(SCENE_SYSTEM);
            run.tap(SystemLayer::BT_CERTIFICATION);
            run.pass(.2);
          }};
}
static Exhibit form = certification("certification", R"({"Result":true,"Data":{"Certify":0}})");
static Exhibit certified = certification(
    "certification-done", R"({"Result":true,"Data":{"Certify":"1","Compellation":"林**","PassportID":"1101**********002X"}})");
