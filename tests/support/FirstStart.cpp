/*
 * Puts the process back to the state of a client that was never started. OnTestStart provides an
 * empty data folder, a new phone and the first search folders, then has forgetEverything clear the
 * client's globals. The folder must come first because the profile is loaded from its path.
 */
#include "tests/support/FirstStart.h"

#include "client/AgentManage.h"
#include "client/GameListInfo.h"
#include "client/HuaWei.h"
#include "client/Profile.h"
#include "client/ServerInfo.h"
#include "floor/base/Chance.h"
#include "floor/base/Fault.h"
#include "floor/draw/Atlas.h"
#include "phone/APNsHelp.h"
#include "phone/IntentHelp.h"
#include "phone/LuaAgoraHelp.h"
#include "phone/Phone.h"
#include "plaza/link/BaseFrame.h"
#include "plaza/link/ServerNotify.h"
#include "plaza/media/VoiceControl.h"
#include "plaza/share/ShareHelp.h"
#include "plaza/station/Stations.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"

// What is left out here lasts into the next test, so a new global of the client belongs in this
// list.
void forgetEverything() {
  onFault = nullptr;
  APNsHelp::supported = IntentHelp::supported = LuaAgoraHelp::supported = false;
  df::STATION_ID.reset();
  df::STATION_INFO.clear();
  df::GPS_INFO.clear();
  HuaWei = {};
  GameListInfo = {};
  ServerInfo = {};
  AgentManage = {};
  GlobalUserItem = {};
  ServerManage = {};
  ServerNotify = {};
  BaseFrame::TIME_OVER = BaseFrame::LongWait;
  ShareHelp::reset();
  VoiceControl.reset();
  VoiceControl.loadData();
}

void FirstStart::OnTestStart(const testing::TestInfo&) {
  phone_.emplace();
  usePhone(std::make_unique<Phone>(Platform::Windows));
  // media_ was copied when the listener was made, so folders that a test added are dropped again.
  searchFolders() = media_;
  loadProfile({.data = phone_->path});
  forgetEverything();
  Atlas::the().empty();  // where a picture lies in it decides how a scaled one is rounded
  dice().seed(1);
}
