/*
 * Pictures the settings, system and service pages, and the view of the last error. One helper
 * starts practice servers, loads a profile that points to them, sets the user's name and sound
 * choices, and then opens the page and, if asked, a tab. The order matters, since the page opens
 * on these shared values.
 */
#include "client/Profile.h"
#include "client/df.h"
#include "floor/store/Files.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/logon/view/LogonLayer.h"
#include "plaza/media/VoiceControl.h"
#include "plaza/settings/view/OptionLayer.h"
#include "plaza/settings/view/ServiceLayer.h"
#include "plaza/settings/view/SystemLayer.h"
#include "plaza/user/GlobalUserItem.h"
#include "practice/PracticeServers.h"
#include "tests/gallery/Gallery.h"
#include "tests/support/SampleLobby.h"
#include "tests/support/SimulatedPhone.h"

template <class A>
static Exhibit page(const char* name, const char* file, SceneTag<A> tag, int tab = 0, bool stations = false) {
  return {name, file, [=](Driver& run) {
            // Lives until the lambda returns, so the notice and its picture have to arrive before
            // that.
            PracticeServers servers({.media = shipped("media")});
            loadProfile({.platform = "ios", .server = servers.host()});
            // Written for each page, even when false, so that the exhibit with stations does not
            // affect those that follow in the same process.
            df::StationSupport = stations;
            GlobalUserItem.szNickName = "青岚听雨客";
            VoiceControl.setVoiceType(VoiceService::Dialect);
            VoiceControl.setMusicVolume(60);
            VoiceControl.setEffectsVolume(100);
            VoiceControl.setMediaVolume(40);
            // Switched off while its volume stays at 40, so the picture has a disabled sound
            // beside enabled ones.
            VoiceControl.setMediaAble(false);
            run.show<ClientScene>().onChangeView(tag);
            run.pass(.1);
            // A tab of 0 means that the page is pictured as it opens.
            if (tab) run.tap(tab);
            run.until([&] { return !run.sees("正在打开…"); });
            run.pass(1);  // for a notice's picture
          }};
}
static constexpr const char *System = "plaza/settings/view/SystemLayer.cpp", *Service = "plaza/settings/view/ServiceLayer.cpp";
static Exhibit pages[] = {
    page("settings-dialog", "plaza/settings/view/OptionLayer.cpp", SCENE_OPTION),
    page("settings-log-on", "plaza/settings/view/OptionLayer.cpp", SCENE_LOGON, LogonLayer::BT_OPTION),
    page("system", System, SCENE_SYSTEM),
    page("system-account", System, SCENE_SYSTEM, SystemLayer::BT_EXCHANGE),
    page("system-stations", System, SCENE_SYSTEM, SystemLayer::BT_SERVICE, true),
    page("service", Service, SCENE_SERVICE),
    page("service-notices", Service, SCENE_SERVICE, ServiceLayer::CBT_NOTICE),
    page("service-about", Service, SCENE_SERVICE, ServiceLayer::CBT_ABOUTUS),
};

static Exhibit lastError{"settings-last-error", "plaza/settings/view/LastErrorView.cpp", [](Driver& run) {
                           auto& scene = sampleLobby(run, Switches::Edition, "android");
                           // The cast is unchecked and relies on sampleLobby having put a
                           // simulated phone in place. The answer is set before the page opens and
                           // names an existing source file, whose text serves as the crash report.
                           static_cast<SimPhone&>(phone()).answers["getLastCrashFile"] = "plaza/settings/view/OptionLayer.cpp";
                           scene.onChangeView(SCENE_OPTION);
                           // Casting to a reference throws if the current page is not an
                           // OptionLayer, so a wrong page ends the test at once.
                           dynamic_cast<OptionLayer&>(*scene.getCurScene()).showLastError();
                         }};
