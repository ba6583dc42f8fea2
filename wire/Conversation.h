// Messages instead of bytes on a link that somebody else has opened: both sides of every server conversation.
#pragma once
#include "floor/net/Socket.h"
#include "floor/stage/Timer.h"
#include "wire/Frames.h"

class Conversation {
 public:
  struct Events {
    Reply<CCmd_Data> message = {};
    Reply<> lost = {};     // the other side has gone
    Reply<> broken = {};   // it sent what is no message; the link is closed
    Reply<> silent = {};   // no sign of life any more, see keepAlive(); the link is closed
    Reply<> offline = {};  // connect() waits for the phone's network
  };
  Conversation() = default;
  Conversation(const Conversation&) = delete;

  void accept(Socket, Events);                                                                     // the server's side
  void connect(const std::string& host, uint16_t port, Reply<bool> linked, Events, double limit);  // the client's side
  void keepAlive();  // on a link that stands: heartbeats, which the other side answers and no owner sees
  bool send(const CCmd_Data&);
  void sendRaw(std::string bytes) { socket_.send(std::move(bytes)); }  // servers that misbehave on order
  void close();                                                        // what was sent still goes out; nothing is heard any more
  bool linked() const { return socket_.linked(); }

 private:
  Socket::Events listen(Reply<bool> linked, Events);
  void take(const std::string& bytes);
  void beat();
  void end(Reply<> told);
  Socket socket_;
  Frames frames_;
  Events events_;
  Timer pulse_;
  int missed_ = 0;  // heartbeats since the last bytes came
  Life open_;
};
