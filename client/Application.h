// Scenes are entered by name, so the caller need not include their headers.
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "floor/stage/Stage.h"

namespace MyApp {

using SceneMaker = std::function<std::unique_ptr<Scene>()>;
bool announce(const std::string& name, SceneMaker);  // called at the end of the scene's own file

Scene* enterScene(const std::string& name, double fade = 0);  // null, and a log line, for an unknown name
inline Scene* run() { return enterScene("WelcomeScene"); }
extern std::function<void()> quit;  // ends the process; tests replace it

}  // namespace MyApp
