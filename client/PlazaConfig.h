// How the lobby begins: its registries and services, afresh and in a fixed order, and then its scene.
#pragma once
#include <functional>
#include <string>

namespace PlazaConfig {

// What begins with the lobby says so at the end of its own file: its name, and what gives it its first values.
bool step(const std::string& name, std::function<void()> begin);
void Load();

}  // namespace PlazaConfig
