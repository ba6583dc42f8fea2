#include "practice/Downloads.h"

#include <filesystem>
#include <set>

#include "floor/store/Archive.h"
#include "floor/store/Digest.h"
#include "floor/store/Files.h"
#include "practice/world/House.h"

static constexpr std::string_view ListName = "/res/filemd5List.json", Archives = "gamezip/";
static constexpr char Lobby[] = "plaza", Table[] = "game/chess/sparrowkvmj";

std::optional<std::string> Downloads::file(const std::string& name) const {
  if (!staysInside(name)) return {};
  if (name.ends_with(ListName)) {
    auto files = list(name.substr(0, name.size() - ListName.size()));
    return files ? std::optional(files.toJson()) : std::nullopt;
  }
  if (name.starts_with(Archives) && name.ends_with(".zip"))
    return archive("game/" + name.substr(Archives.size(), name.size() - Archives.size() - 4));
  auto changed = newer_.find(name);
  return changed != newer_.end() ? changed->second : readFile(folder_ + "/" + name);
}

// A list names its files from the folder above its module.
Value Downloads::list(const std::string& module) const {
  auto base = module.substr(0, module.rfind('/') + 1);
  auto built = readFile(folder_ + "/" + module + std::string(ListName));
  Value whole = Value::fromJson(built.value_or(""));
  if (auto version = versions_.find(module); version != versions_.end()) {
    whole.at("logic") = version->second.first;
    whole.at("res") = version->second.second;
  }
  Value::List files;
  for (auto& entry : whole["listdata"].list())
    if (!newer_.contains(base + entry["path"].text() + entry["name"].text())) files.push_back(entry);
  for (auto& [name, content] : newer_) {
    if (!name.starts_with(module + "/")) continue;
    auto slash = name.rfind('/') + 1;
    Value entry;
    entry.at("path") = name.substr(base.size(), slash - base.size());
    entry.at("name") = name.substr(slash);
    entry.at("md5") = md5(content);
    entry.at("size") = content.size();
    files.push_back(entry);
  }
  if (whole || !files.empty()) whole.at("listdata") = files;
  return whole;
}

std::optional<std::string> Downloads::archive(const std::string& module) const {
  auto base = module.substr(0, module.rfind('/') + 1);
  Value files = list(module);
  std::vector<std::pair<std::string, std::string>> packed{{module.substr(base.size()) + std::string(ListName), files.toJson()}};
  for (auto& entry : files["listdata"].list())
    if (auto name = entry["path"].text() + entry["name"].text(); !name.empty())
      packed.emplace_back(name, file(base + name).value_or(""));
  return packed.size() > 1 ? std::optional(zipped(packed)) : std::nullopt;
}

Value Downloads::versions(const std::string& appLogic) const {
  Value all;
  all.at("app").at("logic") = appLogic;
  all.at("app").at("res") = appRes;
  std::set<std::string> modules{Lobby, Table};
  std::error_code none;
  for (auto& game : std::filesystem::directory_iterator(folder_ + "/game/chess", none))
    modules.insert("game/chess/" + game.path().filename().string());
  for (auto& module : modules) {
    auto files = list(module);
    if (!files["logic"]) continue;
    Value version;
    version.at("logic") = files["logic"];
    version.at("res") = files["res"];
    if (module == Lobby) {
      all.at("plaza") = version;
    } else {
      version.at("id") = files["kind"].text(std::to_string(Mahjong));
      all.at("game").add(version);
    }
  }
  return all;
}
