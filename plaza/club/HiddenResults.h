// The latest results that the owner has hidden on this device. Each club and each range of time has its own, and a
// hidden result is forgotten when the hour after the one in which it was hidden has passed.
#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "floor/store/Value.h"

class HiddenResults {
 public:
  static constexpr int Ranges = 3;
  explicit HiddenResults(uint32_t group);

  bool hides(int range, const std::string& RecordID) const;
  void hide(int range, const std::string& RecordID);
  void showAll(int range);

  static int rememberedRange();  // the one that the window showed last, of any club
  static void rememberRange(int range);

 private:
  void save() const;
  uint32_t group_;
  std::array<std::string, 2> hours_;  // the keys of the current and the previous hour
  Value::List ranges_;                // for each: hour key, then record, to true
};
