// Enciphers a link and proves that the other side is the host that was called.
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>

struct ssl_st;

class Tls {
 public:
  explicit Tls(const std::string& host);
  bool ready() const;  // the host has proved itself
  void send(std::string_view plain);
  std::optional<std::string> take(std::string_view arrived);  // its words; nothing: not the host, or somebody in between
  std::string outgoing();                                     // what the line must carry now

 private:
  std::unique_ptr<ssl_st, void (*)(ssl_st*)> ssl_;
};
