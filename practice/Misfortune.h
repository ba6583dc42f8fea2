// Bad luck on order: what a server does to its client instead of answering properly.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

enum class Luck {
  Good,
  Silent,   // the question is taken, no answer comes
  Refuse,   // the answer says no
  Drop,     // the line is closed instead of answering
  Cut,      // the line is closed in the middle of a message
  Garbage,  // a message of the right kind and length, filled with anything
  Noise,    // bytes that are no message at all
  Slow,     // the answer comes, but late
};

struct Misfortune {
  std::string server;  // web, logon, gateway, room, agent
  std::string step;    // a question's name, "connect" or "push"; empty: every one
  Luck luck = Luck::Good;
  int after = 0;   // so many messages go out well first
  int times = -1;  // so often; -1: until it is lifted
};

// "logon:silent", "room:sit:refuse", "logon:accounts:cut@3" (three good messages first), "web:appversion.json:drop*1" (once).
std::optional<Misfortune> readMisfortune(std::string_view text);

class Misfortunes {
 public:
  void add(Misfortune m) { all_.push_back(std::move(m)); }
  bool add(std::string_view text);  // false: it says nothing we know
  void lift() { all_.clear(); }

  Misfortune meet(std::string_view server, std::string_view step);  // counts as one time

  double slowness = 3;  // seconds

 private:
  std::vector<Misfortune> all_;
};
