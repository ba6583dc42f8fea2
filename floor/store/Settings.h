// What the player chose: setting("voicetype").number(2). One file, loaded once and saved whole.
#pragma once
#include <string_view>

#include "floor/store/Value.h"

const Value& setting(std::string_view name);
void keepSetting(std::string_view name, Value);  // written a moment later, with what else has changed by then
void saveSettings();                             // now: before the process may end
