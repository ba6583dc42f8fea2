#include "client/FileList.h"

#include <algorithm>
#include <filesystem>
#include <unordered_map>

#include "floor/base/Log.h"
#include "floor/store/Digest.h"
#include "floor/store/Files.h"

static void keepLastOfEachPlace(std::vector<FileList::File>& files) {
  std::unordered_map<std::string, int> left;
  for (auto& file : files) ++left[file.place()];
  std::erase_if(files, [&](auto& file) { return --left[file.place()] > 0; });
}

std::optional<FileList> FileList::read(std::string_view json, const std::string& file) {
  auto module = std::filesystem::path(file).parent_path().parent_path().filename().string() + "/";
  Value all = Value::fromJson(json);
  if (!all["listdata"].isList()) return std::nullopt;
  FileList list{all["logic"], all["res"], all["name"], all["kind"]};

  for (auto& entry : all["listdata"].list()) {
    bool complete = entry["path"] && entry["name"] && entry["md5"];
    if (!complete && !entry["allcount"]) list.whole = false;
    if (!entry["path"]) continue;
    list.files.push_back({entry["path"].text(), entry["name"].text(), entry["md5"].text(), entry["size"].number()});
    auto place = list.files.back().place();
    if (!place.starts_with(module) || !staysInside(place)) list.safe = false;
  }
  keepLastOfEachPlace(list.files);
  return list;
}

std::optional<FileList> FileList::load(const std::string& file) {
  auto text = readFile(file);
  auto list = text ? read(*text, file) : std::nullopt;
  if (text && !list) sayOnce("FileList", "broken:", file);
  return list;
}

bool FileList::intact(const std::string& folder) const {
  return whole && safe && std::ranges::all_of(files, [&](auto& file) { return getFileMd5(folder + file.place()) == file.md5; });
}

std::vector<FileList::File> FileList::missing(const std::string& folder, const std::optional<FileList>& old) const {
  std::unordered_map<std::string, std::string> known;
  if (old)
    for (auto& file : old->files) known.emplace(file.place(), file.md5);
  std::vector<File> wanted;
  for (auto& file : files) {
    auto before = known.find(file.place());
    bool same = before != known.end() && before->second == file.md5;
    if (!same || getFileMd5(folder + file.place()) != file.md5) wanted.push_back(file);
  }
  return wanted;
}
