// One TCP connection. Callbacks run on the main thread, never inside the call that caused them.
#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "floor/base/Life.h"

inline bool secureLinks = false;             // TLS for all that connect; set at the start
inline constexpr double OfflinePause = .25;  // between two attempts while there is no network
bool saysOffline(int error);                 // of errno: the phone has no network just now

class Socket {
 public:
  struct Events {
    Reply<bool> linked;      // once: did connect() reach the other side?
    Reply<std::string> got;  // bytes as they came, in any pieces
    Reply<> lost;            // once: an established connection has ended, and not by close()
    Reply<> offline = {};    // no network just now: connect() retries until its limit
  };
  Socket();
  Socket(Socket&&) noexcept;
  Socket& operator=(Socket&&) noexcept;
  ~Socket();  // closes

  void connect(const std::string& host, uint16_t port, Events, double limit = 20);  // closes an earlier connection
  void hear(Events);                                                                // for a connection accepted by a Listener
  bool send(const std::string&);                                                    // false while not connected
  void close();  // queued bytes are still sent; no callback follows
  bool linked() const;

 private:
  friend class Listener;
  struct Link;
  std::shared_ptr<Link> link_;
};
