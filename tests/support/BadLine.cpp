#include "tests/support/BadLine.h"

#include <dlfcn.h>
#include <netdb.h>
#include <sys/socket.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>

static std::atomic<bool> gone = false;
NoNetwork::NoNetwork() { gone = true; }
NoNetwork::~NoNetwork() { gone = false; }

// Takes the place of the C library's, for our sockets and curl's alike.
extern "C" int connect(int descriptor, const sockaddr* to, socklen_t length) {
  if (!gone) return int(syscall(SYS_connect, descriptor, to, length));
  errno = ENETUNREACH;
  return -1;
}

static std::atomic<bool> silent = false;
SilentNameServer::SilentNameServer() { silent = true; }
SilentNameServer::~SilentNameServer() { silent = false; }

extern "C" int getaddrinfo(const char* host, const char* service, const addrinfo* wish, addrinfo** found) {
  static auto* real = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
  if (!silent || (wish && wish->ai_flags & AI_NUMERICHOST)) return real(host, service, wish, found);
  for (int i = 0; i < 300 && silent; ++i) usleep(10000);
  return EAI_AGAIN;
}

Relay::Relay(uint16_t to) {
  port = door_.listen(0, life_.bind([this, to](Socket guest) {
    auto& line = lines_.emplace_back(Line{std::move(guest), {}});
    auto linked = [this, &line](bool) { line.client.hear({{}, handOnTo(line.server), {}}); };
    line.server.connect("127.0.0.1", to, {life_.bind(linked), handOnTo(line.client), {}});
  }));
}

Reply<std::string> Relay::handOnTo(Socket& other) {
  return life_.bind([this, &other](const std::string& bytes) {
    if (!hangs) other.send(bytes);
  });
}
