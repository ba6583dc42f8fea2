// Starts the lobby: resets its registries and services in a fixed order, then enters its scene.
#pragma once
#include <functional>
#include <string>

namespace PlazaConfig {

// A registry or service registers its reset function here, at the end of its own file.
bool step(const std::string& name, std::function<void()> begin);
void Load();

}  // namespace PlazaConfig
