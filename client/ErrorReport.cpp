#include "client/ErrorReport.h"

#include "client/Profile.h"
#include "client/QueryDialog.h"
#include "client/Web.h"
#include "client/df.h"
#include "floor/base/Log.h"
#include "floor/stage/Agenda.h"
#include "floor/stage/Stage.h"
#include "phone/Phone.h"

namespace deBugInfo {

void sendDebugInfo(const std::string& text) {
  if (text.empty()) return;
  funex::Form form{funex::servertime("ServerTime"), funex::escaped("Content", text)};
  funex::onHttpJsionTable({serviceUrl("Ashx/TestUpgrade.ashx?action=UploadMatchError"), form},
                          Always.bind([](funex::WebResult) {}));
}

static std::string info;  // a line break before each line

void pushInfo(const std::string& line) { info += "\n" + line; }
void reset() { info.clear(); }

void sendToServer() {
  if (info.empty()) return say("deBugInfo", "sendToServer no info");
  auto text = info.substr(1);
  say("deBugInfo", "sendToServer:", text);
  sendDebugInfo(text);
}

// One at a time: a timer that throws would pile them up.
static void messageBox(const std::string& text) {
  static constexpr int Tag = 9900;
  auto* scene = Stage::the().scene();
  if (!scene || scene->child(Tag)) return;
  auto place = at(0, 0, BottomLeft).tagged(Tag).above(Layers::OverWait);
  scene->add<FirmQuery>(place, text, Reply<bool>(), QueryDialog::ConfirmAlone);
}

void install() {
  if (appdf.STATION_ID == MainStation) return;
  onFault = [](const std::string& what) {
    auto text = (df::TEST_SERVER ? "[TEST_SERVER]" : "") + what;
    appdf.platform == Platform::Windows ? messageBox(text) : sendDebugInfo(std::to_string(appdf.STATION_ID) + "home " + text);
  };
}

}  // namespace deBugInfo
