// A web server that shares nothing with ours: it says the same to everybody and notes what it was asked.
#pragma once
#include <list>
#include <string>

#include "floor/net/Listener.h"

struct Site {
  explicit Site(std::string says = {}) : answer(std::move(says)) {
    port = door.listen(0, life.bind([this](Socket guest) {
      auto& link = guests.emplace_back(std::move(guest));
      link.hear({{}, life.bind([this, &link](std::string s) { reply(link, s); }), {}});
    }));
  }
  void reply(Socket& link, const std::string& question) {
    asked += question;
    if (!answer.empty() && answers-- > 0) link.send(answer);
    if (answer.ends_with("cut")) link.close();
  }
  std::string host() const { return "127.0.0.1:" + std::to_string(port); }
  std::string at(const std::string& path) const { return "http://" + host() + path; }
  static std::string page(const std::string& body) {
    return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
  }

  std::string answer, asked;
  int answers = 1000;  // so many more, then it is silent
  uint16_t port;
  Listener door;
  std::list<Socket> guests;
  Life life;
};
