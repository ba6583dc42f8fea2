// The list that belongs to the lobby and to every game: which files, with which content, in which version.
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
  bool whole = true;  // everything in it is understood
  bool safe = true;   // nothing in it leads out of its folder

  static std::optional<FileList> read(std::string_view json);
  static std::optional<FileList> load(const std::string& file);

  // These read every file: work for the worker.
  bool intact(const std::string& folder) const;
  std::vector<File> missing(const std::string& folder, const std::optional<FileList>& old) const;
};
