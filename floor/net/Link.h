// The state behind a Socket. It may outlive the Socket to send the remaining bytes.
#pragma once
#include <netinet/in.h>
#include <sys/socket.h>

#include <string>
#include <vector>

#include "floor/net/Socket.h"
#include "floor/net/Tls.h"
#include "floor/stage/Timer.h"

struct Address {
  sockaddr_storage bytes{};
  socklen_t length = 0;
};

struct LookUp {
  std::vector<Address> addresses;  // in reverse order of preference
  bool offline = false;            // no name server could be asked
};

struct Socket::Link : std::enable_shared_from_this<Link> {
  enum State { Seeking, Greeting, Linked, Leaving, Over };

  Link() = default;
  Link(int descriptor, State state) : descriptor(descriptor), state(state) {}
  ~Link() { end(); }
  void seek(const std::string& host, uint16_t port, double limit);
  void hear();
  void send(const std::string&);
  void flush();
  void leave();

  int descriptor = -1;
  State state = Seeking;
  Events events;
  std::string queue;

 private:
  void stand();
  void lookUpHost();
  void tryNext();
  void noteFailure(int error);
  void awaitNetwork();
  void reached();
  void receive();
  void watch(unsigned forWhat);
  void ready(unsigned what);
  void fail();
  void end();
  void drop();

  std::string host_;
  uint16_t port_ = 0;
  bool offline_ = false, refused_ = false;  // errors seen since the last DNS look-up
  std::unique_ptr<Tls> tls_;
  std::vector<Address> addresses_;  // still to try, from the back
  double deadline_ = 0;
  unsigned watched_ = 0;
  Timer timer_;
  Life life_;
};
