// One TCP link. Everything is heard on the main thread, never inside the call that asked for it.
#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "floor/base/Life.h"

inline bool secureLinks = false;  // TLS for all that connect; set at the start

class Socket {
 public:
  struct Events {
    Reply<bool> linked;      // once: did connect() reach the other side?
    Reply<std::string> got;  // bytes as they came, in any pieces
    Reply<> lost;            // once: a link that stood has ended, and not by close()
    Reply<> offline = {};    // the phone has no network just now: connect() tries again until its limit
  };
  Socket();
  Socket(Socket&&) noexcept;
  Socket& operator=(Socket&&) noexcept;
  ~Socket();  // closes

  void connect(const std::string& host, uint16_t port, Events, double limit = 20);  // ends what was before
  void hear(Events);                                                                // for a link that a Listener handed over
  bool send(const std::string&);                                                    // refused while there is no link
  void close();  // still sends what was given before; nothing is heard any more
  bool linked() const;

 private:
  friend class Listener;
  struct Link;
  std::shared_ptr<Link> link_;
};
