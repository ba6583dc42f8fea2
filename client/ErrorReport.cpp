#include "client/ErrorReport.h"

#include "client/Profile.h"
#include "client/Web.h"
#include "client/df.h"
#include "floor/stage/Agenda.h"
#include "phone/Phone.h"

namespace deBugInfo {

void sendDebugInfo(const std::string& text) {
  if (text.empty()) return;
  funex::Form form{funex::servertime("ServerTime"), funex::escaped("Content", text)};
  funex::onHttpJsionTable({serviceUrl("Ashx/TestUpgrade.ashx?action=UploadMatchError"), form},
                          Always.bind([](funex::WebResult) {}));
}

void install() {
  if (appdf.STATION_ID == MainStation) return;
  onFault = [](const std::string& what) {
    sendDebugInfo(std::to_string(appdf.STATION_ID) + "home " + (df::TEST_SERVER ? "[TEST_SERVER]" : "") + what);
  };
}

}  // namespace deBugInfo
