#include "client/Start.h"

#include <filesystem>
#include <fstream>

#include "client/HuaWei.h"
#include "client/df.h"
#include "floor/net/Socket.h"
#include "floor/store/Files.h"
#include "phone/APNsHelp.h"
#include "phone/IntentHelp.h"
#include "phone/LuaAgoraHelp.h"
#include "phone/SimPhone.h"

namespace fs = std::filesystem;

static int64_t builtAt(const std::string& file) {
  std::error_code missing;
  auto time = fs::last_write_time(file, missing);
  return missing ? 0 : int64_t(time.time_since_epoch().count());
}

// A package that carries other base versions, or was built anew, brings its files anew.
Value ownVersions() {
  Value own;
  own.at("logic") = appdf.BASE_LOGIC_VERSION;
  own.at("res") = appdf.BASE_RES_VERSION;
  for (auto* archive : {"plaza.zip", "game.zip"}) own.at(archive) = builtAt(findFile(archive));
  return own;
}

// The desktop build unpacks nothing: it works on a copy of the build's own files, made anew when its archives have changed. Only
// the contents are copied: the build's files may be read-only.
static void layFiles(const std::string& media) {
  if (Value::load(installed("version.plist")) == ownVersions()) return;
  std::error_code missing;
  for (std::string folder : {"plaza", "game"}) {
    removeDirectory(installed(folder));
    for (auto& file : fs::recursive_directory_iterator(media + "/" + folder, missing)) {
      if (!file.is_regular_file()) continue;
      fs::path copy = installed(file.path().lexically_relative(media));
      createDirectory(copy.parent_path());
      std::ofstream(copy, std::ios::binary) << std::ifstream(file.path(), std::ios::binary).rdbuf();
    }
  }
}

bool prepareClient(const StartOptions& start, const std::string& media) {
  if (!loadProfile(start)) return false;
  // The package's own files, then what was unpacked and updated; the build's folder serves until then.
  searchFolders() = {media + "/client/res", media + "/client"};
  for (auto& root : {installed(), media + "/"})
    for (const char* folder : {"plaza/res", "plaza/general", ""}) searchFolders().push_back(root + folder);
  if (appdf.platform == Platform::Windows) layFiles(media);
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
