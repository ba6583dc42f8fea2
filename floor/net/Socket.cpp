#include "floor/net/Socket.h"

#include <netdb.h>
#include <netinet/tcp.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>

#include "floor/loop/Loop.h"
#include "floor/net/Link.h"
#include "floor/stage/Stage.h"

static constexpr double LingerTime = 5;  // how long the other side may take to read the last bytes
static constexpr std::size_t Bite = 1 << 20;

Socket::Socket() = default;
Socket::Socket(Socket&&) noexcept = default;
Socket& Socket::operator=(Socket&& other) noexcept {
  close();
  link_ = std::move(other.link_);
  return *this;
}
Socket::~Socket() { close(); }

void Socket::connect(const std::string& host, uint16_t port, Events events, double limit) {
  close();
  link_ = std::make_shared<Link>();
  link_->events = std::move(events);
  link_->seek(host, port, limit);
}

void Socket::hear(Events events) {
  if (!link_) return;
  link_->events = std::move(events);
  link_->hear();
}

bool Socket::send(const std::string& bytes) {
  if (!linked()) return false;
  link_->send(bytes);
  return true;
}

void Socket::close() {
  if (auto link = std::move(link_)) link->leave();
}

bool Socket::linked() const { return link_ && link_->state == Link::Linked; }

static LookUp lookUp(const std::string& host, uint16_t port, int flags) {
  addrinfo wish{}, *found = nullptr;
  wish.ai_flags = flags | AI_NUMERICSERV;
  wish.ai_socktype = SOCK_STREAM;
  if (host.empty()) return {};
  if (int error = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wish, &found)) return {{}, error == EAI_AGAIN};
  std::vector<Address> all;
  for (auto* one = found; one; one = one->ai_next) {
    Address address;
    std::copy_n(reinterpret_cast<const char*>(one->ai_addr), one->ai_addrlen, reinterpret_cast<char*>(&address.bytes));
    address.length = one->ai_addrlen;
    all.push_back(address);
  }
  freeaddrinfo(found);
  std::ranges::reverse(all);
  return {std::move(all)};
}

void Socket::Link::seek(const std::string& host, uint16_t port, double limit) {
  host_ = host;
  port_ = port;
  deadline_ = Stage::the().now() + limit;
  lookUpHost();
}

void Socket::Link::lookUpHost() {
  auto take = [this](LookUp found) {
    addresses_ = std::move(found.addresses);
    offline_ = found.offline;
    tryNext();
  };
  timer_.after(deadline_ - Stage::the().now(), [this] { fail(); });
  if (auto numeric = lookUp(host_, port_, AI_NUMERICHOST); !numeric.addresses.empty()) return take(std::move(numeric));
  Loop::the().work<LookUp>([host = host_, port = port_] { return lookUp(host, port, 0); }, life_.bind(take));
}

void Socket::Link::tryNext() {
  drop();
  state = Seeking;
  while (!addresses_.empty()) {
    double share = (deadline_ - Stage::the().now()) / double(addresses_.size());
    Address address = addresses_.back();
    addresses_.pop_back();
    descriptor = socket(address.bytes.ss_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (descriptor < 0) continue;
    if (!::connect(descriptor, reinterpret_cast<sockaddr*>(&address.bytes), address.length) || errno == EINPROGRESS) {
      timer_.after(share, [this] { tryNext(); });  // one silent address must not eat all the time
      return watch(Loop::Writable);
    }
    noteFailure(errno);
    drop();
  }
  bool waits = offline_ && !refused_ && Stage::the().now() + OfflinePause < deadline_;
  Reply<> later = life_.bind([=, this] { waits ? awaitNetwork() : fail(); });
  Loop::the().post(later);
}

bool saysOffline(int error) {
  return error == ENETUNREACH || error == ENETDOWN || error == EHOSTUNREACH || error == EADDRNOTAVAIL;
}

// A missing network is no failure yet: it is back within seconds when the phone changes from Wi-Fi to mobile.
void Socket::Link::noteFailure(int error) { (saysOffline(error) ? offline_ : refused_) = true; }

void Socket::Link::awaitNetwork() {
  timer_.after(OfflinePause, [this] { lookUpHost(); });
  events.offline();
}

void Socket::Link::reached() {
  int error = 0;
  socklen_t size = sizeof error;
  getsockopt(descriptor, SOL_SOCKET, SO_ERROR, &error, &size);
  if (error) {
    noteFailure(error);
    return tryNext();
  }
  hear();
  if (!secureLinks) return stand();
  state = Greeting;
  tls_ = std::make_unique<Tls>(host_);
  flush();
}

void Socket::Link::stand() {
  state = Linked;
  timer_.stop();
  events.linked(true);
}

void Socket::Link::hear() {
  auto set = [this](int level, int option, int value) { setsockopt(descriptor, level, option, &value, sizeof value); };
  set(IPPROTO_TCP, TCP_NODELAY, 1);  // commands are small and wait for answers
  set(SOL_SOCKET, SO_KEEPALIVE, 1);  // detects a dead connection within half a minute
  set(IPPROTO_TCP, TCP_KEEPIDLE, 15);
  set(IPPROTO_TCP, TCP_KEEPINTVL, 5);
  set(IPPROTO_TCP, TCP_KEEPCNT, 3);
  set(IPPROTO_TCP, TCP_USER_TIMEOUT, 30000);
  watch(Loop::Readable);
}

void Socket::Link::send(const std::string& bytes) {
  if (tls_)
    tls_->send(bytes);
  else
    queue += bytes;
  flush();
}

void Socket::Link::flush() {
  if (tls_) queue += tls_->outgoing();
  while (!queue.empty()) {
    auto sent = ::send(descriptor, queue.data(), queue.size(), MSG_NOSIGNAL);
    if (sent <= 0) break;  // a broken link is noticed when it is read
    queue.erase(0, std::size_t(sent));
  }
  if (queue.empty() && state == Leaving) shutdown(descriptor, SHUT_WR);
  watch(queue.empty() ? Loop::Readable : Loop::Readable | Loop::Writable);
}

void Socket::Link::receive() {
  char buffer[16384];
  std::string bytes;
  bool over = false;
  while (!over && bytes.size() < Bite) {
    auto count = recv(descriptor, buffer, sizeof buffer, 0);
    if (count > 0)
      bytes.append(buffer, std::size_t(count));
    else if (count < 0 && errno == EAGAIN)
      break;
    else if (count == 0 || errno != EINTR)
      over = true;
  }
  if (tls_) {
    auto words = tls_->take(bytes);
    over = over || !words || tls_->ended();
    bytes = words.value_or("");
    flush();
    if (state == Greeting && tls_->ready()) stand();
  }
  if (!bytes.empty()) events.got(std::move(bytes));
  if (over) fail();
}

void Socket::Link::watch(unsigned forWhat) {
  if (forWhat == watched_) return;
  watched_ = forWhat;
  if (forWhat)
    Loop::the().watch(descriptor, forWhat, [self = shared_from_this()](unsigned what) { self->ready(what); });
  else
    Loop::the().unwatch(descriptor);
}

void Socket::Link::ready(unsigned what) {
  if (state == Seeking) return reached();
  if (what & Loop::Writable) flush();
  if (what & (Loop::Readable | Loop::Broken)) receive();
}

void Socket::Link::leave() {
  events = {};
  if (state != Linked) return end();
  state = Leaving;
  timer_.after(LingerTime, [this] { end(); });
  if (tls_) tls_->close();
  flush();
}

void Socket::Link::fail() {
  State before = state;
  Events heard = std::move(events);
  end();
  if (before == Seeking || before == Greeting) heard.linked(false);
  if (before == Linked) heard.lost();
}

void Socket::Link::end() {
  if (state == Over) return;
  state = Over;
  timer_.stop();
  life_.renew();
  drop();
}

void Socket::Link::drop() {
  watched_ = 0;
  tls_.reset();
  queue.clear();
  if (descriptor < 0) return;
  int last = std::exchange(descriptor, -1);
  Loop::the().unwatch(last);  // may free this
  ::close(last);
}
