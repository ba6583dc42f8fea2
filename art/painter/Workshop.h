// The folder of finished pictures, and what it knows about them: only what changed is painted again.
#pragma once

#include <filesystem>
#include <vector>

#include "Catalogue.h"

struct Work {
  int painted = 0, removed = 0;
};

Work bringUpToDate(const std::vector<Picture>&, const std::filesystem::path& folder, std::vector<Trouble>& troubles);

// Twins of twice the size for large windows, named by the MD5 of the small picture's file. Scenery and large panels get none.
Work sharpen(const std::vector<Picture>&, const std::filesystem::path& folder);
