// What can happen between a phone and servers that are well.
#pragma once
#include <list>
#include <map>
#include <vector>

#include "floor/net/Listener.h"

struct NoNetwork {  // while it lives, the system refuses every new connection as it does without a network
  NoNetwork();
  ~NoNetwork();
};

struct SilentNameServer {  // while it lives, a look-up takes several seconds and finds nothing
  SilentNameServer();
  ~SilentNameServer();
};

struct SilentAddress {  // while it lives, 127.0.0.2 neither takes nor refuses a connection at this port: its queue is full
  explicit SilentAddress(uint16_t port);
  ~SilentAddress();

 private:
  int door_, queued_;
};

struct TwoAddresses {  // while it lives, every name leads to 127.0.0.2 first and then to 127.0.0.1
  TwoAddresses();
  ~TwoAddresses();
};

// Stands between the client and its servers.
class Relay {
 public:
  ~Relay();
  uint16_t doorTo(uint16_t port);  // a port that leads there
  void takeAll();                  // from now on, every new connection runs through it
  void release();                  // hands on what it held
  void hangUp();                   // ends every connection, at both ends

  bool holds = false;  // it still acknowledges, but the client hears nothing
  double rate = 0;     // bytes per second each way; 0: no limit
  double delay = 0;    // seconds each way, when there is a rate

 private:
  struct Line {
    Socket client, server;
    Life life;
  };
  struct Door {
    Listener listener;
    uint16_t port = 0;
  };
  void came(Socket guest, uint16_t port);
  Socket::Events from(Line&, Socket& other);
  void handOn(Line&, Socket& to, const std::string& bytes);

  std::map<uint16_t, Door> doors_;
  std::list<Line> lines_;
  std::vector<Reply<>> held_;
  double freeAt_[2] = {};  // when the last byte has left, up and down
  Life life_;
};
