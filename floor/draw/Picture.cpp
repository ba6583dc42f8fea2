#include "floor/draw/Picture.h"

#include <cstdio>
#include <deque>
#include <unordered_map>
#include <utility>

#include "floor/base/Log.h"
#include "floor/store/Digest.h"
#include "floor/store/Files.h"
#include "floor/store/Value.h"

namespace {
struct Entry {
  std::string name, file;
  uint32_t base = 0;  // the picture that this one is cut from
  int x = 0, y = 0, w = 0, h = 0, across = 0;
  Atlas::Slot slot;
};
struct Hash {  // allows look-up by string_view, without allocating in every frame
  using is_transparent = void;
  std::size_t operator()(std::string_view s) const { return std::hash<std::string_view>()(s); }
};
struct Store {
  std::deque<Entry> all{Entry{}};  // 0: no picture
  std::unordered_map<std::string, uint32_t, Hash, std::equal_to<>> byName;
  uint32_t lastBase = 0;  // strips are cut cell after cell: keep the last one decoded
  Image lastImage;
  bool sharp = false;
};
Store& store() {
  static Store s;
  return s;
}

template <class Make>
uint32_t knownOr(std::string_view key, Make make) {
  Store& s = store();
  auto known = s.byName.find(key);
  if (known != s.byName.end()) return known->second;
  Entry e = make();
  s.all.push_back(std::move(e));
  return s.byName[std::string(key)] = uint32_t(s.all.size() - 1);
}

std::string fileOf(std::string_view name) {
  std::string n(name);
  if (n.ends_with(".png") || n.ends_with(".jpg")) return findFile(n);
  for (const char* ending : {".png", ".jpg"})
    if (auto file = findFile(n + ending); !file.empty()) return file;
  return {};
}

void measure(Entry& e) {
  e.file = fileOf(e.name);
  ImageSize size = e.file.empty() ? ImageSize{} : imageSize(e.file);
  e.w = size.w;
  e.h = size.h;
}

void look(Entry& e) {
  measure(e);
  if (!e.w) sayOnce("Picture", e.file.empty() ? "missing:" : "broken:", e.name);
}

Image pixels(uint32_t id) {
  Store& s = store();
  Entry& e = s.all[id];
  if (!e.base) {
    if (!fileExists(e.file)) look(e);  // its folder was removed: search the others
    Image twin = s.sharp ? loadImage(findFile("sharp/" + getFileMd5(e.file) + ".png")) : Image();
    return twin ? std::move(twin) : loadImage(e.file);
  }
  if (s.lastBase != e.base) {
    s.lastImage = pixels(e.base);
    s.lastBase = e.base;
  }
  if (e.across) return rounded(s.lastImage, e.across * (s.sharp ? 2 : 1));
  int k = s.lastImage.w == 2 * s.all[e.base].w ? 2 : 1;
  return part(s.lastImage, e.x * k, e.y * k, e.w * k, e.h * k);
}
}  // namespace

Picture::Picture(std::string_view name) {
  if (name.empty()) return;
  id_ = knownOr(name, [&] {
    Entry e;
    e.name = name;
    look(e);
    return e;
  });
}

Size Picture::size() const {
  const Entry& e = store().all[id_];
  return {double(e.w), double(e.h)};
}

static std::unordered_map<std::string, std::string>& written() {
  static std::unordered_map<std::string, std::string> all;
  return all;
}
void Picture::say(std::string_view name, std::string words) { written()[std::string(name)] = std::move(words); }
std::string_view Picture::words() const {
  auto said = written().find(store().all[id_].name);
  return said == written().end() ? std::string_view() : std::string_view(said->second);
}

bool Picture::exists(std::string_view name) { return !fileOf(name).empty(); }

Picture Picture::cell(int i, Size cell) const {
  int w = int(cell.w), h = int(cell.h);
  const Entry& strip = store().all[id_];
  if (i < 0 || w <= 0 || h <= 0 || (i + 1) * w > strip.w || h > strip.h) return {};
  char key[64];
  std::snprintf(key, sizeof key, "\x01%u/%d/%d/%d", id_, i, w, h);
  Picture p;
  p.id_ = knownOr(key, [&] { return Entry{strip.name, "", id_, i * w, 0, w, h, 0, {}}; });
  return p;
}

Picture Picture::round(int across) const {
  if (!*this) return {};
  char key[64];
  std::snprintf(key, sizeof key, "\x01%u o%d", id_, across);
  Picture p;
  p.id_ = knownOr(key, [&] { return Entry{store().all[id_].name, "", id_, 0, 0, across, across, across, {}}; });
  return p;
}

Picture Picture::framed(std::string_view sheet, std::string_view name) {
  Picture p;
  p.id_ = knownOr("\x01" + std::string(sheet) + "#" + std::string(name), [&] {
    std::string list = findFile(std::string(sheet) + ".plist");
    std::string frame = list.empty() ? "" : Value::load(list)["frames"][name]["frame"].text();
    int x = 0, y = 0, w = 0, h = 0;
    if (std::sscanf(frame.c_str(), "{{%d,%d},{%d,%d}}", &x, &y, &w, &h) != 4) {
      sayOnce("Picture", "missing:", name, "in sheet", sheet);
      return Entry{};
    }
    return Entry{std::string(name), "", Picture(sheet).id_, x, y, w, h, 0, {}};
  });
  return p;
}

void Picture::dropAll() {
  Store& s = store();
  s.lastBase = 0;
  for (uint32_t id = 1; id < s.all.size(); ++id) {
    if (!s.all[id].base) measure(s.all[id]);  // without a log line: it may never be shown again
    s.all[id].slot = {};
  }
}

void Picture::drop(std::string_view name) {
  Store& s = store();
  auto known = s.byName.find(std::string(name));
  if (known == s.byName.end()) return;
  look(s.all[known->second]);
  s.lastBase = 0;
  for (uint32_t id = 1; id < s.all.size(); ++id)
    if (id == known->second || s.all[id].base == known->second) s.all[id].slot = {};
}

void Picture::useSharp(bool on) {
  if (std::exchange(store().sharp, on) == on) return;
  store().lastBase = 0;
  Atlas::the().empty();
}

const Atlas::Slot& Picture::slot() const {
  Entry& e = store().all[id_];
  if (id_ && e.w > 0 && !Atlas::the().holds(e.slot)) {
    e.slot = Atlas::the().put(pixels(id_));
    if (e.slot.page < 0) {
      sayOnce("Picture", "broken:", e.name);
      e.w = e.h = 0;  // not loaded again
    }
  }
  return e.slot;
}
