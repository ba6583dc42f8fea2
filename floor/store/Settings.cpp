#include "store/Settings.h"

#include <utility>

#include "store/Files.h"

static Value& loaded() {
  static std::string file;
  static Value settings;
  if (auto now = writable("settings.plist"); now != file) settings = Value::load(file = now);
  return settings;
}

const Value& setting(std::string_view name) { return std::as_const(loaded())[name]; }

void keepSetting(std::string_view name, Value value) {
  auto& settings = loaded();
  if (setting(name) == value) return;
  settings.at(name) = std::move(value);
  settings.save(writable("settings.plist"));
}
