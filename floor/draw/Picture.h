// A picture by its name: "bt_ok" is bt_ok.png or .jpg in the search folders. Its size is known at once, its pixels come when
// it is first drawn.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "floor/base/Geometry.h"
#include "floor/draw/Atlas.h"

class Picture {
 public:
  Picture() = default;
  Picture(const char* name) : Picture(std::string_view(name)) {}
  Picture(const std::string& name) : Picture(std::string_view(name)) {}
  Picture(std::string_view name);
  Size size() const;
  explicit operator bool() const { return size().w > 0; }  // a missing one draws nothing and is named once in the log
  bool operator==(const Picture&) const = default;

  Picture cell(int i, Size) const;                                       // of a row of equal cells, from 0; none outside it
  Picture round(int across) const;                                       // scaled and cut to a circle, for avatars
  static Picture framed(std::string_view sheet, std::string_view name);  // of a sheet with its list of frames
  static bool exists(std::string_view name);
  static void drop(std::string_view name);  // the file is read again at its next use
  static void dropAll();                    // after an update
  // For large windows: use double-size versions where they exist. They are named "sharp/<MD5 of the picture's file>.png", so a
  // picture that an update has replaced has none.
  static void useSharp(bool);
  const Atlas::Slot& slot() const;  // twice as large as size() for a double-size version

  std::string_view words() const;  // the text on the picture, if say() has registered one
  static void say(std::string_view name, std::string words);

 private:
  uint32_t id_ = 0;
};

struct Caps {  // corners that keep their size
  double left = 0, right = 0, top = 0, bottom = 0;
  bool operator==(const Caps&) const = default;
};
inline constexpr Caps PlateCaps{24, 24, 24, 24};  // for stretching ui/row, ui/well, ui/slice_dark and their like
