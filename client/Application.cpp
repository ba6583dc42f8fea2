#include "client/Application.h"

#include <map>

#include "floor/app/App.h"
#include "floor/base/Log.h"

namespace MyApp {

std::function<void()> quit = App::quit;

static std::map<std::string, SceneMaker>& scenes() {
  static std::map<std::string, SceneMaker> all;
  return all;
}

bool announce(const std::string& name, SceneMaker make) {
  scenes()[name] = std::move(make);
  return true;
}

Scene* enterScene(const std::string& name, double fade) {
  auto known = scenes().find(name);
  if (known != scenes().end()) return &Stage::the().enterScene(fade, known->second());
  say("MyApp", "AppBase:createView() - not found view \"" + name + "\"");
  return nullptr;
}

}  // namespace MyApp
