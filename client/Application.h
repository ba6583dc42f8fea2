// Scenes are entered by their names, so whoever asks for one includes none.
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "floor/stage/Stage.h"

namespace MyApp {

using SceneMaker = std::function<std::unique_ptr<Scene>()>;
bool announce(const std::string& name, SceneMaker);  // at the end of the scene's own file

Scene* enterScene(const std::string& name, double fade = 0);  // none, and a line in the log, when nobody has that name
inline Scene* run() { return enterScene("WelcomeScene"); }
extern std::function<void()> quit;  // the process ends; tests only look on

}  // namespace MyApp
