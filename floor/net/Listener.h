// Takes links on this machine: the door of the practice servers.
#pragma once
#include <cstdint>

#include "floor/base/Life.h"
#include "floor/net/Socket.h"

class Listener {
 public:
  Listener() = default;
  Listener(const Listener&) = delete;
  Listener& operator=(const Listener&) = delete;
  ~Listener() { close(); }
  uint16_t listen(uint16_t port, Reply<Socket> came);  // 0 picks a free port; answers which, or 0 if it is taken
  void close();                                        // links that were handed over stay

 private:
  int descriptor_ = -1;
};
