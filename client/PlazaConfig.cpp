#include "client/PlazaConfig.h"

#include <algorithm>
#include <iterator>
#include <map>

#include "client/AgentManage.h"
#include "client/Application.h"
#include "client/ErrorReport.h"
#include "client/GameListInfo.h"
#include "client/Profile.h"
#include "client/df.h"
#include "floor/base/Log.h"
#include "floor/store/Files.h"
#include "floor/store/Value.h"
#include "phone/Phone.h"

namespace PlazaConfig {

// Definitions first, then registries, then what reads both; saved settings last. An unregistered name is skipped.
static constexpr const char* Order[] = {
    "df",
    "GlobalUserItem",
    "ShareHelp",
    "VoiceControl",
    "ServerManage",
    "AgentManage",
    "GameList",
    "HeadControl",
    "ImageDownload",
    "WeChatHelp",
    "VideoControl",
    "addresses",
    "station",
    "GlobalUserItem.loadData",
    "VoiceControl.loadData",
};

static std::map<std::string, std::function<void()>>& steps() {
  static std::map<std::string, std::function<void()>> all;
  return all;
}

bool step(const std::string& name, std::function<void()> begin) {
  if (std::ranges::find(Order, name) == std::end(Order)) say("PlazaConfig", name, "has no place in the order and never begins");
  steps()[name] = std::move(begin);
  return true;
}

// With stations chosen by place, the last choice holds until the log-on page finds another.
static void restoreStation() {
  df::STATION_ID = appdf.STATION_ID;
  if (!df::StationSupport) return;
  Value saved = Value::load(writable("gpsStationInfo.plist"));
  df::STATION_ID = saved["id"] ? std::optional(int(saved["id"].number())) : std::nullopt;
}

static void beginOwn() {
  step("df", [] {
    loadEdition();
    deBugInfo::install();
  });
  step("AgentManage", [] { AgentManage = {}; });
  step("GameList", [] {
    GameListInfo = {};
    GameListInfo.INFO = {editionGame()};
    GameListInfo.loadGameFavourite();
    GameListInfo.onCheckGame();
  });
  step("addresses", useServerAddresses);
  step("station", restoreStation);
}

void Load() {
  beginOwn();
  appdf.MatchVersion = "1.00";
  for (auto* name : Order)
    if (auto found = steps().find(name); found != steps().end()) found->second();
  android(MainActivity, "onInitWXInfo", {df::WECHAT_SECRET, df::WECHAT_APPID});
  MyApp::enterScene("plaza.src.views.ClientScene", 1);
}

}  // namespace PlazaConfig
