#include "client/Start.h"

#include "client/df.h"
#include "phone/IntentHelp.h"
#include "phone/SimPhone.h"
#include "store/Files.h"

bool prepareClient(const StartOptions& start, const std::string& media) {
  if (!loadProfile(start)) return false;
  // The package's own files, then what was unpacked and updated; the build's folder serves until then.
  searchFolders() = {media + "/client/res", media + "/client"};
  for (auto& root : {installed(), media + "/"})
    for (const char* folder : {"plaza/res", "plaza/general", ""}) searchFolders().push_back(root + folder);
  usePhone(std::make_unique<SimPhone>(appdf.platform));
  IntentHelp::supported = appdf.IntentVersionEX || (appdf.platform == Platform::iOS && appdf.STATION_ID == 2000 && appdf.APP_VERSION == "1.11");
  IntentHelp::servicePage = df::ServiceUrl;
  return true;
}
