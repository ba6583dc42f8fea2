// The manifest of the lobby or of a game: its files, their digests and its version.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "floor/store/Value.h"

struct FileList {
  struct File {
    std::string path, name, md5;
    int64_t size = 0;
    std::string place() const { return path + name; }
  };
  Value logic = {}, res = {};  // versions; compared for equality only
  Value name = {}, kind = {};  // of a game
  std::vector<File> files = {};
  bool whole = true;  // every entry could be read
  bool safe = true;   // every file lies in the folder of the list's own module

  // `file` is the list's own place, "MODULE/res/filemd5List.json": beside MODULE lies what no update may replace.
  static std::optional<FileList> read(std::string_view json, const std::string& file);
  static std::optional<FileList> load(const std::string& file);

  // These two read every file: call them on a worker thread.
  bool intact(const std::string& folder) const;
  std::vector<File> missing(const std::string& folder, const std::optional<FileList>& old) const;
};
