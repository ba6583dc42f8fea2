// What can happen between a phone and servers that are well.
#pragma once
#include <list>

#include "floor/net/Listener.h"

struct NoNetwork {  // while it lives, the system refuses every new connection as it does without a network
  NoNetwork();
  ~NoNetwork();
};

struct SilentNameServer {  // while it lives, a look-up takes several seconds and finds nothing
  SilentNameServer();
  ~SilentNameServer();
};

// An agent in front of a server's port. When it hangs it still acknowledges, but hands nothing on.
class Relay {
 public:
  explicit Relay(uint16_t to);
  uint16_t port = 0;
  bool hangs = false;

 private:
  struct Line {
    Socket client, server;
  };
  Reply<std::string> handOnTo(Socket&);
  Listener door_;
  std::list<Line> lines_;
  Life life_;
};
