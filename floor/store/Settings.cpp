#include "floor/store/Settings.h"

#include <utility>

#include "floor/stage/Timer.h"
#include "floor/store/Files.h"

static constexpr double Moment = .5;  // a dragged slider changes its setting with every step

static std::string file;
static Value settings;
static bool unsaved = false;

static Value& loaded() {
  if (auto now = writable("settings.plist"); now != file) {
    saveSettings();
    settings = Value::load(file = now);
  }
  return settings;
}

const Value& setting(std::string_view name) { return std::as_const(loaded())[name]; }

void keepSetting(std::string_view name, Value value) {
  static Timer later;
  auto& all = loaded();
  if (setting(name) == value) return;
  all.at(name) = std::move(value);
  unsaved = true;
  later.after(Moment, saveSettings);
}

void saveSettings() {
  if (unsaved) unsaved = !settings.save(file);
}
