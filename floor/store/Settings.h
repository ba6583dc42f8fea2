// The player's settings: setting("voicetype").number(2). One file, loaded once and saved whole.
#pragma once
#include <string_view>

#include "floor/store/Value.h"

const Value& setting(std::string_view name);
void keepSetting(std::string_view name, Value);  // saved after a short delay, together with other changes
void saveSettings();                             // saves at once, for when the process may end
