// The wait layer is shown while any WaitHold lives. Most code needs no hold of its own: ask() has one.
//
//   wait_ = scene_.hold({.cancel = bind([this] { giveUp(); }), .delay = 3});  // until wait_.end(), a new hold or the owner's end
#pragma once
#include <string>
#include <utility>

#include "floor/base/Life.h"

struct Wait {
  bool dimmed = true;
  Reply<> cancel = {};  // what the close button does; without it the button only takes the layer away, after 20 seconds
  double delay = 0;     // seconds until the close button appears
  std::string message = {};
};

class WaitHold {
 public:
  WaitHold() = default;
  explicit WaitHold(Reply<> release) : release_(std::move(release)) {}
  WaitHold(WaitHold&& other) noexcept : release_(std::exchange(other.release_, {})) {}
  WaitHold& operator=(WaitHold other) noexcept {
    std::swap(release_, other.release_);
    return *this;
  }
  ~WaitHold() { end(); }

  void end() { std::exchange(release_, {})(); }
  explicit operator bool() const { return bool(release_); }  // false once it has ended or the player has cancelled it

 private:
  Reply<> release_;
};
