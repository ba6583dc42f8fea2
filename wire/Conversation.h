// Framed messages over a Socket, with heartbeats: used by the client and by the practice servers.
#pragma once
#include "floor/net/Socket.h"
#include "floor/stage/Timer.h"
#include "wire/Frames.h"

class Conversation {
 public:
  struct Events {
    Reply<CCmd_Data> message = {};
    Reply<> lost = {};    // the other side has gone
    Reply<> broken = {};  // an invalid frame arrived; the link is closed
    Reply<> silent = {};  // heartbeats went unanswered, see keepAlive(); the link is closed
    Reply<> busy = {};    // no message yet, and no silence either: the phone has no network, or a part of a message came
  };
  Conversation() = default;
  Conversation(const Conversation&) = delete;

  void accept(Socket, Events);                                                                     // the server's side
  void connect(const std::string& host, uint16_t port, Reply<bool> linked, Events, double limit);  // the client's side
  void keepAlive();  // starts heartbeats on a connected link; they never reach `message`
  bool send(const CCmd_Data&);
  void sendRaw(std::string bytes) { socket_.send(std::move(bytes)); }  // for simulating broken servers
  void close();                                                        // queued messages are still sent; no callback follows
  bool linked() const { return socket_.linked(); }

 private:
  Socket::Events listen(Reply<bool> linked, Events);
  void take(const std::string& bytes);
  void beat();
  void end(Reply<> told);
  Socket socket_;
  Frames frames_;
  Events events_;
  Timer heartbeat_;
  int missed_ = 0;  // heartbeats since the last bytes came
  Life open_;
};
