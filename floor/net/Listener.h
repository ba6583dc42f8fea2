// Accepts TCP connections on this machine, for the practice servers.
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
  uint16_t listen(uint16_t port, Reply<Socket> came);  // port 0 picks a free one; returns the port, or 0 if it is in use
  void close();                                        // accepted connections stay open

 private:
  int descriptor_ = -1;
};
