// Encrypts a connection and verifies the host's certificate.
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>

struct ssl_st;

class Tls {
 public:
  explicit Tls(const std::string& host);
  bool ready() const;  // the handshake is complete
  void send(std::string_view plain);
  std::optional<std::string> take(std::string_view arrived);  // the plain text; nothing on a TLS or certificate error
  bool ended() const;                                         // the other side has closed the connection
  void close();                                               // tells the other side; its last words can still be read
  std::string outgoing();                                     // encrypted bytes to send now

 private:
  std::unique_ptr<ssl_st, void (*)(ssl_st*)> ssl_;
};
