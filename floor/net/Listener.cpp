#include "floor/net/Listener.h"

#include <arpa/inet.h>
#include <unistd.h>

#include <utility>

#include "floor/loop/Loop.h"
#include "floor/net/Link.h"

uint16_t Listener::listen(uint16_t port, Reply<Socket> came) {
  close();
  descriptor_ = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  int yes = 1;
  setsockopt(descriptor_, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  sockaddr_in here{};
  here.sin_family = AF_INET;
  here.sin_port = htons(port);
  here.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof here;
  auto* address = reinterpret_cast<sockaddr*>(&here);
  if (bind(descriptor_, address, size) || ::listen(descriptor_, 64) || getsockname(descriptor_, address, &size)) {
    close();
    return 0;
  }
  Loop::the().watch(descriptor_, Loop::Readable, [door = descriptor_, came = std::move(came)](unsigned) {
    int guest = accept4(door, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (guest < 0) return;
    Socket socket;
    socket.link_ = std::make_shared<Socket::Link>(guest, Socket::Link::Linked);
    came(std::move(socket));
  });
  return ntohs(here.sin_port);
}

void Listener::close() {
  if (descriptor_ < 0) return;
  Loop::the().unwatch(descriptor_);
  ::close(std::exchange(descriptor_, -1));
}
