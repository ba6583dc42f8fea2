// Fault injection: what a server does to its client instead of answering properly.
#pragma once
#include <optional>
#include <random>
#include <string>
#include <string_view>
#include <vector>

enum class Luck {
  Good,
  // Applied to a request:
  Silent,    // no answer comes
  Refuse,    // the answer says no
  Outdated,  // the answer says that the client is too old
  Drop,      // the connection is closed instead
  Slow,      // the answer comes, but late
  // Applied to an outgoing message:
  Cut,         // the connection is closed in the middle of it
  Unanswered,  // the connection is closed before it, so the work is done but the client does not know
  Garbage,     // the right kind and length, filled with anything
  Twisted,     // now and then too short, too long, or with a few wrong bytes
  Noise,       // bytes that are no message at all
};

inline constexpr char Maintenance[] = "服务器维护中，请稍后再试。";  // the words of Luck::Refuse

struct Misfortune {
  std::string server;  // web, logon, gateway, room, agent; "room3" is one of the rooms
  std::string step;    // a request's name, or "push" for unrequested messages; empty: every one
  Luck luck = Luck::Good;
  int after = 0;   // so many are spared first
  int times = -1;  // so often; -1: until it is lifted
};

// "logon:silent", "room:sit:refuse", "room:cut@12" (the thirteenth message), "web:appversion.json:drop*1" (once).
std::optional<Misfortune> readMisfortune(std::string_view text);

std::string anything(std::mt19937&, std::size_t count);  // bytes without a meaning
std::string twisted(std::mt19937&, std::string bytes);   // changed in a few places

class Misfortunes {
 public:
  void add(Misfortune m) { all_.push_back(std::move(m)); }
  bool add(std::string_view text);  // false: the text cannot be parsed
  void lift() { all_.clear(); }

  Luck question(std::string_view server, std::string_view step) { return meet(server, step, false); }
  Luck message(std::string_view server, std::string_view step) { return meet(server, step, true); }

  double slowness = 3;  // seconds

 private:
  Luck meet(std::string_view server, std::string_view step, bool goingOut);
  std::vector<Misfortune> all_;
};
