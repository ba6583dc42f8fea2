// How a message stands on the line: a dword with the length of all of it, its two codes, its body.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "wire/CmdData.h"

std::string framed(const CCmd_Data&);

// Puts the pieces that a link delivers together again.
class Frames {
 public:
  static constexpr std::size_t Head = 8, Most = 1 << 20;

  void add(std::string_view bytes) { bytes_ += bytes; }
  std::optional<CCmd_Data> next();         // nothing: the rest has not come yet, or the line is broken
  bool broken() const { return broken_; }  // a length that no message can have: nothing after it can be trusted

 private:
  std::string bytes_;
  std::size_t read_ = 0;
  bool broken_ = false;
};
