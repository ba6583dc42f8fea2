// A message on the wire: a dword with the total length, the two codes, the body.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "wire/CmdData.h"

std::string framed(const CCmd_Data&);

// Reassembles messages from the pieces that a socket delivers.
class Frames {
 public:
  static constexpr std::size_t Head = 8, Most = 1 << 20;

  void add(std::string_view bytes) { bytes_ += bytes; }
  std::optional<CCmd_Data> next();                 // nothing: incomplete so far, or broken()
  bool partly() const { return !bytes_.empty(); }  // the rest of a message is still to come
  bool broken() const { return broken_; }          // a length that no message can have: nothing after it can be trusted

 private:
  std::string bytes_;
  std::size_t read_ = 0;
  bool broken_ = false;
};
