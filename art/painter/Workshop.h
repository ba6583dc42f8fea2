// The folder of finished pictures, and what it knows about them: only what changed is painted again.
#pragma once

#include <filesystem>
#include <vector>

#include "Catalogue.h"

struct Work {
  int painted = 0, removed = 0;
};

Work bringUpToDate(const std::vector<Picture>&, const std::filesystem::path& folder, std::vector<Trouble>& troubles);
