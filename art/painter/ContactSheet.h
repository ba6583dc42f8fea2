// Everything that was painted, side by side at full size, for people to look at.
#pragma once

#include <filesystem>
#include <vector>

#include "Catalogue.h"

void makeContactSheets(const std::vector<Picture>&, const std::filesystem::path& media, const std::filesystem::path& folder);
