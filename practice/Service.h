// A message server: each request has a name and a handler, and can be given a Misfortune by that name.
#pragma once
#include <deque>
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <random>
#include <string>

#include "floor/base/Log.h"
#include "floor/base/Signal.h"
#include "floor/net/Listener.h"
#include "floor/stage/Timer.h"
#include "practice/Misfortune.h"
#include "wire/Conversation.h"

class Service;

// One client connection.
class Peer {
 public:
  void tell(const CCmd_Data&);
  template <class... A>
  void tell(unsigned main, unsigned sub, A&&... record) {
    tell(CCmd_Data(main, sub, std::forward<A>(record)...));
  }
  void close();  // what was sent still arrives

  uint32_t dwUserID = 0;   // the authenticated user
  uint32_t dwNamedID = 0;  // the claimed user, unauthenticated: enough for notices and public lists
  uint32_t challenge = 0;  // the last number that it was sent to sign
  double since = 0;        // when it connected

 private:
  friend class Service;
  Peer(Service& service, std::string door) : service_(service), door_(std::move(door)) {}
  void hangUp();
  Service& service_;
  std::string door_, step_ = "push";
  Conversation line_;
  std::deque<CCmd_Data> late_;
  Timer clock_;
  Life life_;
};

class Service {
 public:
  Service(Misfortunes& luck, unsigned seed) : chance(seed), luck_(luck) {}
  virtual ~Service() = default;

  uint16_t open(const std::string& door, uint16_t port = 0);  // 0: any free port; returns the port
  void shut(const std::string& door) { doors_.erase(door); }  // stops listening
  void drop();                                                // closes every connection

  using Handler = std::function<void(Peer&, const CCmd_Data&)>;
  void on(unsigned main, unsigned sub, std::string step, Handler);  // replaces an earlier handler
  // With a record: a body that is not exactly one such record closes the connection.
  template <class R, class F>
  void on(unsigned main, unsigned sub, std::string step, F handler) {
    on(main, sub, std::move(step), [handler](Peer& peer, const CCmd_Data& message) {
      auto record = message.read<R>();
      if (record && bytesOf(*record).size() == message.body.size()) {
        say("Practice", peer.door_, peer.step_, describe(*record));
        return handler(peer, *record);
      }
      say("Practice", "a question of", message.body.size(), "bytes is no", message.main, message.sub);
      peer.close();
    });
  }
  template <class Desk, class R>  // on(…, "sit", this, &SeatDesk::sitDown): the function says which record it wants
  void on(unsigned main, unsigned sub, std::string step, Desk* desk, void (Desk::*answer)(Peer&, const R&)) {
    on<R>(main, sub, std::move(step), [desk, answer](Peer& peer, const R& asked) { (desk->*answer)(peer, asked); });
  }
  // The answer under Luck::Refuse, for a main code or one of its requests. Without one the connection is closed.
  void refuses(unsigned main, Handler how) { refuses(main, AnySub, std::move(how)); }
  void refuses(unsigned main, unsigned sub, Handler how) { refusals_[{main, sub}] = std::move(how); }
  void everybody(const std::function<void(Peer&)>&);

  Handler outdated;    // the answer under Luck::Outdated; without one, the refusal
  Signal<Peer&> left;  // disconnected
  std::mt19937 chance;

 private:
  friend class Peer;
  static constexpr unsigned AnySub = ~0U;
  struct Question {
    std::string step;
    Handler answer;
  };
  void came(const std::string& door, Socket);
  void leave(Peer&);
  void hear(Peer&, const CCmd_Data&);
  void refuse(Peer&, const CCmd_Data&);
  void postpone(Peer&, const CCmd_Data&);

  Misfortunes& luck_;
  std::map<std::pair<unsigned, unsigned>, Question> questions_;
  std::map<std::pair<unsigned, unsigned>, Handler> refusals_;
  std::map<std::string, Listener> doors_;
  std::list<std::shared_ptr<Peer>> peers_;
  Life life_;
};
