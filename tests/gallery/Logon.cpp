/*
 * Opens the log-on page in each of its modes, and once for a first start. The shared helper loads
 * a profile, resets the user data and only then opens the page, so no user of an earlier exhibit
 * shows up.
 */
#include "client/Profile.h"
#include "floor/store/Settings.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/logon/view/LogonLayer.h"
#include "plaza/user/GlobalUserItem.h"
#include "tests/gallery/Gallery.h"
#include "tests/support/SimulatedPhone.h"

static LogonLayer& logonPage(Driver& run, const char* platform = "ios") {
  loadProfile({.platform = platform});
  // Reads the platform from appdf, so it comes after loadProfile.
  simulated(appdf.platform);
  GlobalUserItem = {};
  auto& scene = run.show<ClientScene>();
  scene.onChangeView(SCENE_LOGON);
  run.pass(.5);
  return static_cast<LogonLayer&>(*scene.getCurScene());
}
static Exhibit page(const char* name, const char* file, df::LogonMode mode) {
  // The braces construct the exhibit directly in the static variable that receives it, so the
  // address its constructor registers stays valid.
  return {name, file, [mode](Driver& run) { logonPage(run).onChangeView(mode); }};
}

static Exhibit chooser = page("log-on", "plaza/logon/view/LogonLayer.cpp", df::MODE_CHOOSE);
static Exhibit account = page("log-on-account", "plaza/logon/view/LogonView.cpp", df::MODE_ACCOUNT);
static Exhibit registration = page("log-on-register", "plaza/logon/view/RegisterView.cpp", df::MODE_REGISTER);
static Exhibit byPhone = page("log-on-phone", "plaza/logon/view/LogonPhoneView.cpp", df::MODE_PHONE);
static Exhibit reset = page("log-on-reset", "plaza/logon/view/LogonResetView.cpp", df::MODE_RESET);
static Exhibit firstNotice{"log-on-first", "plaza/logon/view/FirstNotice.cpp", [](Driver& run) {
                             // Set before the page opens, so that it finds the first notice not
                             // yet dealt with.
                             keepSetting("hw_first", false);
                             logonPage(run, "windows");
                           }};
