/*
 * Makes the network misbehave from inside the process. Its own connect and getaddrinfo stand in
 * for the C library's and consult flags that small objects set while they live, while a Relay
 * passes bytes between client and server and can hold, slow or cut them. The flags are not
 * counted: with two objects of a kind, the first to go ends the effect for both.
 */
#include "tests/support/BadLine.h"

#include <arpa/inet.h>
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <netdb.h>
#include <sys/socket.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstring>

#include "floor/stage/Stage.h"

static std::atomic<bool> gone = false;
NoNetwork::NoNetwork() { gone = true; }
NoNetwork::~NoNetwork() { gone = false; }

// Not owned; the relay's destructor clears it, so that connect never asks one that has gone.
static Relay* onlyWay = nullptr;

// Takes the place of the C library's, for our sockets and curl's alike.
extern "C" int connect(int descriptor, const sockaddr* to, socklen_t length) {
  if (gone) {
    errno = ENETUNREACH;
    return -1;
  }
  // Stands outside the block because the system call below still reads it through the pointer.
  sockaddr_in through{};
  if (onlyWay && to->sa_family == AF_INET) {
    std::memcpy(&through, to, sizeof through);
    through.sin_port = htons(onlyWay->doorTo(ntohs(through.sin_port)));
    to = reinterpret_cast<sockaddr*>(&through);
  }
  // Goes to the kernel directly, since a call by name would end up here again.
  return int(syscall(SYS_connect, descriptor, to, length));
}

static std::atomic<bool> silent = false;
SilentNameServer::SilentNameServer() { silent = true; }
SilentNameServer::~SilentNameServer() { silent = false; }

SilentAddress::SilentAddress(uint16_t port) : door_(socket(AF_INET, SOCK_STREAM, 0)), queued_(socket(AF_INET, SOCK_STREAM, 0)) {
  sockaddr_in here{AF_INET, htons(port), {htonl(INADDR_LOOPBACK + 1)}, {}};
  auto* address = reinterpret_cast<sockaddr*>(&here);
  // With a queue of 0, one connection that nobody accepts fills it. The connect is the one above,
  // so a NoNetwork or a relay that takes all must come later.
  EXPECT_FALSE(bind(door_, address, sizeof here) || listen(door_, 0) || connect(queued_, address, sizeof here));
}
SilentAddress::~SilentAddress() {
  close(queued_);
  close(door_);
}

static std::atomic<bool> twofold = false;
TwoAddresses::TwoAddresses() { twofold = true; }
TwoAddresses::~TwoAddresses() { twofold = false; }

extern "C" int getaddrinfo(const char* host, const char* service, const addrinfo* wish, addrinfo** found) {
  static auto* real = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
  bool named = !wish || !(wish->ai_flags & AI_NUMERICHOST);
  if (twofold && named) {
    int error = real("127.0.0.2", service, wish, found);
    // Hangs the second answer on the first, so that the caller reads one list and frees it as one.
    return error ? error : real("127.0.0.1", service, wish, &(*found)->ai_next);
  }
  if (!silent || !named) return real(host, service, wish, found);
  // 3 seconds at most; it ends early when the SilentNameServer goes.
  for (int i = 0; i < 300 && silent; ++i) usleep(10000);
  return EAI_AGAIN;
}

Relay::~Relay() {
  if (onlyWay == this) onlyWay = nullptr;
}

void Relay::takeAll() { onlyWay = this; }

uint16_t Relay::doorTo(uint16_t port) {
  auto& door = doors_[port];
  // Port 0 marks a door that does not listen yet; later calls get the same door.
  if (!door.port) door.port = door.listener.listen(0, life_.bind([this, port](Socket guest) { came(std::move(guest), port); }));
  return door.port;
}

void Relay::came(Socket guest, uint16_t port) {
  if (gone) return;
  // The callbacks keep references to the line, which a list leaves in place as it grows.
  auto& line = lines_.emplace_back();
  line.client = std::move(guest);
  auto events = from(line, line.client);
  events.linked =
      line.life.bind([this, &line](bool reached) { reached ? line.client.hear(from(line, line.server)) : line.client.close(); });
  // Otherwise the relay's own connection would be led back to its own door.
  auto* way = std::exchange(onlyWay, nullptr);
  line.server.connect("127.0.0.1", port, std::move(events));
  onlyWay = way;
}

Socket::Events Relay::from(Line& line, Socket& other) {
  return {.linked = {},
          .got = line.life.bind([this, &line, &other](const std::string& bytes) { handOn(line, other, bytes); }),
          .lost = line.life.bind([this, &line, &other] { handOn(line, other, {}); })};
}

// No bytes: the other end has gone.
void Relay::handOn(Line& line, Socket& to, const std::string& bytes) {
  static constexpr std::size_t Piece = 1000;
  bool down = &to == &line.client;
  auto& stage = Stage::the();
  // An empty string still goes round once, so that the closing queues behind the bytes before it.
  for (std::size_t at = 0; at == 0 || at < bytes.size(); at += Piece) {
    auto piece = bytes.substr(at, Piece);
    Reply<> arrive = line.life.bind([&to, piece] { piece.empty() ? to.close() : void(to.send(piece)); });
    if (holds && down) {
      held_.push_back(arrive);
    } else if (rate > 0) {
      // At 1000 bytes per second and a delay of .5, 2500 bytes sent at 10 arrive at 11.5, 12.5 and
      // 13. All lines share this time in each direction.
      freeAt_[down] = std::max(freeAt_[down], stage.now()) + double(piece.size()) / rate;
      stage.agenda.add(line.life.token(), freeAt_[down] + delay - stage.now(), false, arrive);
    } else {
      arrive();
    }
  }
}

void Relay::release() {
  holds = false;
  // Emptied before the first piece goes out, in the order in which they were held.
  for (auto& arrive : std::exchange(held_, {})) arrive();
}

void Relay::hangUp() {
  holds = false;
  // Goes before the lines, as the held pieces refer to their sockets. The doors stay open for new
  // connections.
  held_.clear();
  lines_.clear();
}
