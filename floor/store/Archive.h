// Zip archives and compressed bytes; the input may be broken or malicious.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "floor/base/Life.h"

// Unpacks on a worker thread; `part` runs from 0 to 1. An archive with a path out of the folder is refused before any write.
void unZipAsync(const std::string& archive, const std::string& folder, Reply<bool> done, Reply<double> part = {});
std::string zipped(const std::vector<std::pair<std::string, std::string>>& filesWithContent);

std::optional<std::string> inflated(std::string_view packed, std::size_t largest = 16 << 20);  // zlib or gzip
std::string deflated(std::string_view);
