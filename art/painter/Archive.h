// The two archives that a freshly installed client unpacks, each with the list of its files that updates compare.
#pragma once

#include <filesystem>
#include <string>

// Packs the files in `media`, whoever made it; does nothing when the archives already hold it.
void packArchives(const std::filesystem::path& versions, const std::filesystem::path& media);

std::string md5(const std::string& bytes);
