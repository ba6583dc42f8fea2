// A desk adds its handlers to a server. It is one file under practice/desks/ that no header names, and ends in a line like
//
//   const bool known = Desks<PracticeServers>::add<BankDesk>();  // a class that is made from the servers and lives with them
//   const bool known = Desks<Room>::add(openChatDesk);           // or a function; this one is called for every room
#pragma once
#include <functional>
#include <memory>
#include <vector>

template <class Host>
class Desks {
 public:
  template <class Desk>
  static bool add() {
    makers().push_back([](Host& host) { return std::make_shared<Desk>(host); });
    return true;
  }
  static bool add(void (*open)(Host&)) {
    makers().push_back([open](Host& host) { return open(host), nullptr; });
    return true;
  }

  void open(Host& host) {  // in no order that a desk may rely on
    for (auto& make : makers()) open_.push_back(make(host));
  }

 private:
  static auto& makers() {
    static std::vector<std::function<std::shared_ptr<void>(Host&)>> all;
    return all;
  }
  std::vector<std::shared_ptr<void>> open_;
};
