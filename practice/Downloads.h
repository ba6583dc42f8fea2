// The files that the client keeps up to date: a folder as the build made it, and whatever is newer than that.
#pragma once
#include <map>
#include <optional>
#include <string>

#include "floor/store/Value.h"

class Downloads {
 public:
  explicit Downloads(std::string folder = {}) : folder_(std::move(folder)) {}

  // A module is "plaza" or a game, as "game/chess/sparrowkvmj"; a changed file is named from the root, as in "plaza/res/tip.txt".
  void publish(const std::string& module, const std::string& logic, const std::string& res) { versions_[module] = {logic, res}; }
  void change(const std::string& file, std::string content) { newer_[file] = std::move(content); }

  std::optional<std::string> file(const std::string& name) const;
  Value versions(const std::string& appLogic) const;  // what newest there is: the version file

  std::string appRes = "1";

 private:
  Value list(const std::string& module) const;
  std::optional<std::string> archive(const std::string& module) const;  // all of it, for a first install
  std::string folder_;
  std::map<std::string, std::pair<std::string, std::string>> versions_;
  std::map<std::string, std::string> newer_;
};
