#include "floor/draw/Picture.h"

#include <algorithm>
#include <cstdio>
#include <deque>
#include <list>
#include <memory>
#include <unordered_map>
#include <utility>

#include "floor/base/Log.h"
#include "floor/store/Digest.h"
#include "floor/store/Files.h"
#include "floor/store/Value.h"

namespace {
constexpr std::size_t MostSharpPixels = 10'000'000;  // that stay decoded for a large window, whose atlas holds one page only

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
struct Decoded {
  uint32_t id;
  std::shared_ptr<const Image> edged;
};
struct Store {
  std::deque<Entry> all{Entry{}};  // 0: no picture
  std::unordered_map<std::string, uint32_t, Hash, std::equal_to<>> byName;
  std::list<Decoded> decoded;  // the last used first: a page change and the next cell of a strip need the same again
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

// Decodes the picture, with the margin of one pixel that the atlas needs.
Image load(Entry& e) {
  if (!fileExists(e.file)) look(e);  // its folder was removed: search the others
  Image twin = store().sharp ? loadImage(findFile("sharp/" + getFileMd5(e.file) + ".png"), 1) : Image();
  return twin && twin.w <= Atlas::Width ? std::move(twin) : loadImage(e.file, 1);
}

Image cut(const Entry&);

const std::shared_ptr<const Image>& decoded(uint32_t id) {
  Store& s = store();
  auto known = std::ranges::find(s.decoded, id, &Decoded::id);
  if (known == s.decoded.end())
    known = s.decoded.insert(known, {id, s.all[id].base ? Atlas::edged(cut(s.all[id])) : Atlas::repeatEdge(load(s.all[id]))});
  s.decoded.splice(s.decoded.begin(), s.decoded, known);
  std::size_t pixels = 0;
  std::erase_if(s.decoded, [&](auto& one) {
    pixels += one.edged->pixels.size();
    return one.id != id && pixels > (s.sharp ? MostSharpPixels : 0);
  });
  return s.decoded.front().edged;
}

Image cut(const Entry& e) {
  const Image& base = *decoded(e.base);
  int k = base.w - 2 == 2 * store().all[e.base].w ? 2 : 1;
  if (e.across) return rounded(part(base, 1, 1, base.w - 2, base.h - 2), e.across * (store().sharp ? 2 : 1));
  return part(base, 1 + e.x * k, 1 + e.y * k, e.w * k, e.h * k);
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
  s.decoded.clear();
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
  std::erase_if(s.decoded, [&](auto& one) { return one.id == known->second; });
  for (uint32_t id = 1; id < s.all.size(); ++id)
    if (id == known->second || s.all[id].base == known->second) s.all[id].slot = {};
}

void Picture::useSharp(bool on) {
  if (std::exchange(store().sharp, on) == on) return;
  store().decoded.clear();
  Atlas::the().empty();
}

const Atlas::Slot& Picture::slot() const {
  Entry& e = store().all[id_];
  if (id_ && e.w > 0 && !Atlas::the().holds(e.slot)) {
    e.slot = e.base ? Atlas::the().put(cut(e)) : Atlas::the().put(decoded(id_));
    if (e.slot.page < 0) {
      sayOnce("Picture", "broken:", e.name);
      e.w = e.h = 0;  // not loaded again
    }
  }
  return e.slot;
}
