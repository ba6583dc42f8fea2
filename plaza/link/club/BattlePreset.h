// A club's preset for its private tables. The gateway keeps it as a JSON text.
#pragma once
#include <optional>

#include "wire/ClubRecords.h"

std::optional<tagCreateConfig> readPreset(const tagIMBattleConfig&);
