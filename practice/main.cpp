// The practice servers as a program of their own.
#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <iostream>

#include "loop/Loop.h"
#include "practice/PracticeServers.h"
#include "stage/Stage.h"

static constexpr char Usage[] = R"(practice_servers [--web 8080] [--logon 8100] [--gateway 8300] [--state FILE] [--media FOLDER]
                 [--seed 1] [--slowness 3] [--misfortune SERVER:STEP:LUCK]...
  servers: web logon gateway room      luck: silent refuse outdated drop slow cut garbage noise
  "logon:silent" meets every question; "room:cut@12" the 13th message; "web:appversion.json:drop*1" only once.
)";

static double clockNow() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

static void serve(Stage& stage) {
  for (double start = clockNow();;) {
    stage.advance(clockNow() - start);
    stage.turnEnded();
    Loop::the().turn(std::clamp(stage.agenda.next() - (clockNow() - start), 0., 60.));
  }
}

int main(int count, char** words) {
  PracticeOptions options{.web = 8080, .logon = 8100, .gateway = 8300, .media = "build/media"};
  Misfortunes luck;
  for (int i = 1; i < count; i += 2) {
    std::string_view name = words[i];
    const char* value = i + 1 < count ? words[i + 1] : "";
    auto port = static_cast<std::uint16_t>(std::atoi(value));
    if (name == "--web")
      options.web = port;
    else if (name == "--logon")
      options.logon = port;
    else if (name == "--gateway")
      options.gateway = port;
    else if (name == "--state")
      options.state = value;
    else if (name == "--media")
      options.media = value;
    else if (name == "--seed")
      options.seed = static_cast<unsigned>(std::atoi(value));
    else if (name == "--slowness")
      luck.slowness = std::atof(value);
    else if (name != "--misfortune" || !luck.add(value))
      return std::cerr << Usage, 2;
  }
  Stage stage;
  PracticeServers servers(options);
  servers.luck = luck;
  if (!servers.logonPort || !servers.web.port())
    return std::cerr << "A port is taken: are practice servers running already?\n", 1;
  std::cout << "practice servers at " << servers.host() << ", log-on " << servers.logonPort << std::endl;
  serve(stage);
}
