#include "practice/HttpServer.h"

#include <algorithm>
#include <utility>

#include "floor/base/Number.h"
#include "floor/store/Digest.h"

static constexpr std::size_t MostHeard = 1 << 20;

static std::string small(std::string text) {
  for (auto& c : text)
    if (c >= 'A' && c <= 'Z') c = char(c + 32);
  return text;
}

static void readFields(std::string_view text, std::map<std::string, std::string>& into) {
  while (!text.empty()) {
    auto pair = text.substr(0, text.find('&'));
    text.remove_prefix(std::min(text.size(), pair.size() + 1));
    auto equals = pair.find('=');
    if (!pair.empty())
      into[small(percentDecoded(pair.substr(0, equals)))] = equals == pair.npos ? "" : percentDecoded(pair.substr(equals + 1));
  }
}

static std::size_t bodyLength(const std::string& bytes) {
  auto head = small(bytes);
  static constexpr std::string_view Name = "\r\ncontent-length:";
  auto at = head.find(Name);
  return at == head.npos ? 0 : std::strtoul(head.c_str() + at + Name.size(), nullptr, 10);
}

const std::string& HttpRequest::operator[](const std::string& key) const {
  static const std::string Nothing;
  auto field = fields.find(key);
  return field == fields.end() ? Nothing : field->second;
}

int64_t HttpRequest::number(const std::string& key) const { return asNumber<int64_t>((*this)[key]).value_or(0); }

std::optional<HttpRequest> HttpRequest::read(const std::string& bytes) {
  auto end = bytes.find("\r\n\r\n");
  if (end == bytes.npos) return {};
  auto body = std::string_view(bytes).substr(end + 4);
  if (body.size() < bodyLength(bytes.substr(0, end))) return {};
  auto line = std::string_view(bytes).substr(0, bytes.find("\r\n"));
  auto first = line.find(' '), last = line.rfind(' ');
  if (first == line.npos || last <= first) return HttpRequest{};
  auto address = line.substr(first + 1, last - first - 1);
  auto question = std::min(address.find('?'), address.size());
  HttpRequest request{std::string(line.substr(0, first)), percentDecoded(address.substr(0, question)), {}};
  readFields(address.substr(std::min(question + 1, address.size())), request.fields);
  readFields(body, request.fields);
  return request;
}

std::string HttpAnswer::bytes() const {
  return "HTTP/1.1 " + std::to_string(status) + (status == 200 ? " OK" : " No") + "\r\nContent-Type: " + type +
         "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

uint16_t HttpServer::open(uint16_t port) {
  return door_.listen(port, life_.bind([this](Socket socket) {
    auto guest = guests_.emplace_back(std::make_shared<Visit>());
    std::weak_ptr<Visit> known = guest;
    guest->socket = std::move(socket);
    guest->socket.hear({.linked = {},
                        .got = guest->life.bind([this, known](std::string bytes) { hear(known.lock(), bytes); }),
                        .lost = guest->life.bind([this, known] { guests_.remove(known.lock()); })});
  }));
}

void HttpServer::close() {
  door_.close();
  guests_.clear();
}

void HttpServer::hear(const Guest& guest, const std::string& bytes) {
  guest->heard += bytes;
  if (guest->heard.size() > MostHeard) return hangUp(guest);
  auto request = HttpRequest::read(guest->heard);
  if (!request) return;
  asked_(*request, guest);
  guest->heard.clear();
}

void HttpServer::hangUp(const Guest& guest, const std::string& lastBytes) {
  guest->socket.send(lastBytes);
  guest->socket.close();
  guests_.remove(Guest(guest));
}
