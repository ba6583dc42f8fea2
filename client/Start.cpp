#include "client/Start.h"

#include <filesystem>

#include "client/HuaWei.h"
#include "client/df.h"
#include "floor/net/Socket.h"
#include "floor/store/Files.h"
#include "phone/APNsHelp.h"
#include "phone/IntentHelp.h"
#include "phone/LuaAgoraHelp.h"
#include "phone/SimPhone.h"

// The desktop build unpacks nothing: it works on a copy of the build's own files.
static void layFiles(const std::string& media) {
  namespace fs = std::filesystem;
  std::error_code missing;
  for (auto* folder : {"plaza", "game"}) {
    createDirectory(installed(folder));
    fs::copy(media + "/" + folder, installed(folder), fs::copy_options::recursive | fs::copy_options::update_existing, missing);
  }
}

bool prepareClient(const StartOptions& start, const std::string& media) {
  if (!loadProfile(start)) return false;
  if (appdf.platform == Platform::Windows) layFiles(media);
  // The package's own files, then what was unpacked and updated; the build's folder serves until then.
  searchFolders() = {media + "/client/res", media + "/client"};
  for (auto& root : {installed(), media + "/"})
    for (const char* folder : {"plaza/res", "plaza/general", ""}) searchFolders().push_back(root + folder);
  secureLinks = appdf.SecureLinks;
  usePhone(std::make_unique<SimPhone>(appdf.platform));
  HuaWei = {};
  IntentHelp::supported = appdf.IntentVersionEX ||
                          (appdf.platform == Platform::iOS && appdf.STATION_ID == MainStation && appdf.APP_VERSION == "1.11");
  APNsHelp::supported = appdf.APNsVersion.has_value();
  LuaAgoraHelp::supported = appdf.Agora_Version.has_value();
  IntentHelp::servicePage = df::ServiceUrl;
  return true;
}
