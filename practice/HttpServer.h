// Just enough HTTP/1.1 for the practice servers. Connections stay open for the next request, as on most hosts.
#pragma once
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "floor/net/Listener.h"
#include "floor/stage/Timer.h"

struct HttpRequest {
  std::string method, path;
  std::map<std::string, std::string> fields;  // of the address and of a posted form, decoded; names in small letters

  const std::string& operator[](const std::string& key) const;       // empty when it is missing
  int64_t number(const std::string& key) const;                      // 0 when it is none
  static std::optional<HttpRequest> read(const std::string& bytes);  // nothing: it is incomplete
};

struct HttpAnswer {
  int status = 200;
  std::string type = "text/html; charset=utf-8", body;
  std::string bytes() const;
};

class HttpServer {
 public:
  struct Visit {
    Socket socket;
    std::string heard;
    Timer clock;
    Life life;
    void answer(const HttpAnswer& answer) { socket.send(answer.bytes()); }
  };
  using Guest = std::shared_ptr<Visit>;
  explicit HttpServer(std::function<void(const HttpRequest&, const Guest&)> asked) : asked_(std::move(asked)) {}
  uint16_t open(uint16_t port);
  void close();
  void hangUp(const Guest&, const std::string& lastBytes = {});

 private:
  void hear(const Guest&, const std::string& bytes);
  std::function<void(const HttpRequest&, const Guest&)> asked_;
  std::list<Guest> guests_;
  Listener door_;
  Life life_;
};
