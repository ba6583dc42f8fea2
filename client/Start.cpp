#include "client/Start.h"

#include "client/df.h"
#include "phone/IntentHelp.h"
#include "phone/SimPhone.h"
#include "store/Files.h"

bool prepareClient(const StartOptions& start, const std::string& media) {
  searchFolders().clear();
  for (const char* folder : {"/client/res", "/client", "/plaza/res", "/plaza/general", ""}) searchFolders().push_back(media + folder);
  if (!loadProfile(start)) return false;
  usePhone(std::make_unique<SimPhone>(appdf.platform));
  IntentHelp::supported = appdf.IntentVersionEX || (appdf.platform == Platform::iOS && appdf.STATION_ID == 2000 && appdf.APP_VERSION == "1.11");
  IntentHelp::servicePage = df::ServiceUrl;
  return true;
}
