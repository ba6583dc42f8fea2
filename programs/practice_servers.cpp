// The practice servers as a program of their own.
#include <algorithm>
#include <cstdlib>
#include <functional>
#include <iostream>
#include <map>
#include <random>

#include "floor/stage/Stage.h"
#include "floor/store/Files.h"
#include "practice/PracticeServers.h"
#include "practice/Serve.h"

static constexpr char Usage[] =
    R"(practice_servers [--web 8080] [--logon 8100] [--gateway 8300] [--rooms 8400] [--state FILE] [--media FOLDER]
                 [--speed 1] [--seed N] [--slowness 3] [--misfortune SERVER:STEP:LUCK]...
  servers: web logon gateway room      luck: silent refuse outdated drop slow cut unanswered garbage twisted noise
  "logon:silent" meets every question; "room:cut@12" the 13th message; "web:appversion.json:drop*1" only once.
)";

int main(int count, char** words) {
  PracticeOptions options{.web = 8080, .logon = 8100, .gateway = 8300, .rooms = 8400, .media = shipped("media")};
  // Drawn anew at each start, so runs differ unless --seed overrides it. The number is printed
  // once the servers are up, and can be given to --seed later.
  options.seed = std::random_device{}();
  Misfortunes luck;
  // Settings come in pairs after the program's name, so the count must be odd: "--web 9000" makes
  // 3.
  bool good = count % 2;
  // Each setter keeps a reference to the field itself and writes straight into options, which must
  // therefore outlive the map.
  auto port = [](uint16_t& into) { return [&into](const char* text) { into = uint16_t(std::atoi(text)); }; };
  // Speed never falls below .01, which is also what a text that is no number gives. --misfortune
  // may be repeated, each one adding to luck.
  std::map<std::string_view, std::function<void(const char*)>> settings{
      {"--web", port(options.web)},
      {"--logon", port(options.logon)},
      {"--gateway", port(options.gateway)},
      {"--rooms", port(options.rooms)},
      {"--state", [&](const char* text) { options.state = text; }},
      {"--media", [&](const char* text) { options.media = text; }},
      {"--speed", [&](const char* text) { options.speed = std::max(.01, std::atof(text)); }},
      {"--seed", [&](const char* text) { options.seed = unsigned(std::atoll(text)); }},
      {"--slowness", [&](const char* text) { luck.slowness = std::atof(text); }},
      {"--misfortune", [&](const char* text) { good = luck.add(text) && good; }},
  };
  for (int i = 1; good && i + 1 < count; i += 2) {
    auto setting = settings.find(words[i]);
    // Set before the setter runs, because --misfortune may clear it again; either way the loop
    // ends at the first bad pair.
    good = setting != settings.end();
    if (good) setting->second(words[i + 1]);
  }
  if (!good) return std::cerr << Usage, 2;
  // Declared before the servers, so it is destroyed after them.
  Stage stage;
  PracticeServers servers(options);
  servers.luck = luck;
  // A port of zero means the server did not get one. That ends with code 1, wrong words with 2.
  if (!servers.logonPort || !servers.web.port())
    return std::cerr << "A port is taken: are practice servers running already?\n", 1;
  std::cout << "practice servers at " << servers.host() << ", log-on " << servers.logonPort << ", seed " << options.seed
            << std::endl;
  serve(stage, [] { return true; });
}
