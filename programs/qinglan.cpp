// The client as a program with a window.
#include <cstdlib>
#include <functional>
#include <iostream>
#include <map>
#include <set>

#include "client/Application.h"
#include "client/Start.h"
#include "floor/app/App.h"
#include "floor/store/Files.h"
#include "phone/SimPhone.h"
#include "plaza/user/GlobalUserItem.h"

static constexpr char Usage[] =
    R"(qinglan [--platform ios|android|windows] [--profile FILE] [--server HOST:PORT] [--data FOLDER] [--media FOLDER] [--zoom 1]
        [--account NAME:PASSWORD]   what a phone that remembers nobody logs on with
        [--link CODE]               the room, club or replay whose link was touched to open the client
)";

// Puts the given account in place for an automatic log-on, but only where none is stored yet. The
// data is loaded first, because the check for a stored account depends on it. The name ends at the
// first colon, so a password may hold more of them: "a:b:c" gives "a" and "b:c". A text without a
// colon, such as the empty default, changes nothing.
static void rememberAccount(const std::string& account) {
  auto colon = account.find(':');
  GlobalUserItem.loadData();
  if (colon == account.npos || !GlobalUserItem.szAccount.empty()) return;
  GlobalUserItem.szAccount = account.substr(0, colon);
  GlobalUserItem.szPassword = account.substr(colon + 1);
  GlobalUserItem.bAutoLogon = true;
  GlobalUserItem.onSaveAccountConfig();
}

int main(int count, char** words) {
  StartOptions start;
  std::string media = shipped("media"), account, link;
  double zoom = 1;
  const std::map<std::string_view, std::function<void(const char*)>> settings{
      {"--platform", [&](const char* text) { start.platform = text; }},
      {"--profile", [&](const char* text) { start.profile = text; }},
      {"--server", [&](const char* text) { start.server = text; }},
      {"--data", [&](const char* text) { start.data = text; }},
      {"--media", [&](const char* text) { media = text; }},
      {"--zoom", [&](const char* text) { zoom = std::atof(text); }},
      {"--account", [&](const char* text) { account = text; }},
      {"--link", [&](const char* text) { link = text; }},
  };
  for (int i = 1; i < count; i += 2) {
    auto setting = settings.find(words[i]);
    // A name without a value is refused like an unknown one, before anything of the client has
    // been started.
    if (setting == settings.end() || i + 1 == count) return std::cerr << Usage, 2;
    setting->second(words[i + 1]);
  }
  // The empty text is allowed too, so a platform left empty goes on to prepareClient().
  const std::set<std::string> platforms{"", "ios", "android", "windows"};
  if (!platforms.contains(start.platform)) return std::cerr << Usage, 2;
  if (!prepareClient(start, media)) return 1;
  // A zoom text that is no number is read as 0, and zero or less falls back to 1.
  App app("青岚棋舟苑", zoom > 0 ? zoom : 1);
  if (!app.good()) return std::cerr << "There is no display to open a window on.\n", 3;
  // Has to come before MyApp::run(), so that the client finds the account when it starts.
  rememberAccount(account);
  // The cast checks nothing: the phone in use must really be a SimPhone here.
  auto& sim = static_cast<SimPhone&>(phone());
  sim.copied = App::copy;
  sim.opened = App::openAddress;
  // Both spellings get the same answer, which is empty without --link.
  sim.answers["getMapNum"] = sim.answers["GetMapNum"] = link;
  MyApp::run();
  return app.run({.paused = [] { phone().background(false); }, .resumed = [] { phone().background(true); }});
}
