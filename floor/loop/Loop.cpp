#include "floor/loop/Loop.h"

#include <poll.h>
#include <sys/epoll.h>
#include <sys/eventfd.h>
#include <unistd.h>

#include <array>
#include <cmath>
#include <condition_variable>
#include <cstring>
#include <deque>
#include <exception>
#include <mutex>
#include <thread>
#include <unordered_map>
#include <vector>

#include "floor/base/Fault.h"
#include "floor/base/Log.h"

using Call = std::function<void()>;

struct Loop::Inside {
  static constexpr std::size_t Workers = 4;  // a slow name look-up holds one of them, the others go on
  static constexpr uint64_t WakeUp = 0;      // the serial number of our own eventfd
  struct Watch {
    int descriptor;
    std::shared_ptr<std::function<void(unsigned)>> ready;
  };

  int epoll = epoll_create1(EPOLL_CLOEXEC), bell = eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC);
  uint64_t serial = WakeUp;  // descriptor numbers are reused, so events are told apart by serial
  uint64_t changes = 0;
  std::unordered_map<uint64_t, Watch> watches;
  std::unordered_map<int, uint64_t> serials;

  mutable std::mutex lock;
  std::condition_variable wake;
  std::vector<Call> posts;
  std::deque<Call> jobs;
  std::vector<std::thread> workers;
  std::size_t idle = 0, underWay = 0;  // underWay: jobs whose end is not yet among the posts
  bool ending = false;

  void ring() const {
    uint64_t one = 1;
    [[maybe_unused]] auto written = write(bell, &one, sizeof one);
  }
  bool answerBell() {
    uint64_t rings;
    [[maybe_unused]] auto got = read(bell, &rings, sizeof rings);
    std::vector<Call> due;
    {
      std::lock_guard guard(lock);
      due.swap(posts);
    }
    for (auto& call : due) guarded("a posted callback", std::exchange(call, nullptr));
    return !due.empty();
  }
  void labour() {
    std::unique_lock guard(lock);
    for (;;) {
      ++idle;
      wake.wait(guard, [this] { return ending || !jobs.empty(); });
      --idle;
      if (ending) return;
      auto job = std::move(jobs.front());
      jobs.pop_front();
      guard.unlock();
      job();
      job = nullptr;
      guard.lock();
    }
  }
};

Loop& Loop::the() {
  static auto* loop = new Loop;  // never freed: a worker stuck in a DNS look-up must not block the exit
  return *loop;
}

Loop::Loop() : in_(std::make_unique<Inside>()) {
  epoll_event event{.events = EPOLLIN, .data = {.u64 = Inside::WakeUp}};
  epoll_ctl(in_->epoll, EPOLL_CTL_ADD, in_->bell, &event);
}

Loop::~Loop() {
  {
    std::lock_guard guard(in_->lock);
    in_->ending = true;
  }
  in_->wake.notify_all();
  for (auto& worker : in_->workers) worker.join();
  close(in_->bell);
  close(in_->epoll);
}

void Loop::workThen(Call heavy, Call done) {
  auto job = [in = in_.get(), heavy = std::move(heavy), done = std::move(done)]() mutable {
    std::exception_ptr fault;
    try {
      heavy();
    } catch (...) {
      fault = std::current_exception();
    }
    heavy = nullptr;
    std::lock_guard guard(in->lock);
    --in->underWay;
    if (fault) in->posts.emplace_back([fault] { reportFault("work off the thread", fault); });
    in->posts.push_back(std::move(done));  // also after a failure: whoever waits gets an empty result
    in->ring();
  };
  std::lock_guard guard(in_->lock);
  ++in_->underWay;
  in_->jobs.emplace_back(std::move(job));
  if (in_->idle < in_->jobs.size() && in_->workers.size() < Inside::Workers)
    in_->workers.emplace_back([in = in_.get()] { in->labour(); });
  in_->wake.notify_one();
}

void Loop::post(Call call) {
  std::lock_guard guard(in_->lock);
  in_->posts.push_back(std::move(call));
  in_->ring();
}

void Loop::watch(int descriptor, unsigned forWhat, std::function<void(unsigned)> ready) {
  unwatch(descriptor);
  if (!forWhat || descriptor < 0) return;
  epoll_event event{};
  event.events = (forWhat & Readable ? EPOLLIN : 0u) | (forWhat & Writable ? EPOLLOUT : 0u);
  event.data.u64 = ++in_->serial;
  if (epoll_ctl(in_->epoll, EPOLL_CTL_ADD, descriptor, &event))
    return say("Loop", "cannot watch", descriptor, std::strerror(errno));
  in_->serials[descriptor] = in_->serial;
  in_->watches[in_->serial] = {descriptor, std::make_shared<std::function<void(unsigned)>>(std::move(ready))};
}

void Loop::unwatch(int descriptor) {
  ++in_->changes;
  auto found = in_->serials.find(descriptor);
  if (found == in_->serials.end()) return;
  epoll_ctl(in_->epoll, EPOLL_CTL_DEL, descriptor, nullptr);
  in_->watches.erase(found->second);
  in_->serials.erase(found);
}

// With ppoll, because epoll counts whole milliseconds and a test waits for less.
void Loop::wait(double seconds) {
  if (seconds <= 0) return;
  pollfd all{.fd = in_->epoll, .events = POLLIN, .revents = 0};
  double whole = std::floor(seconds);
  timespec limit{.tv_sec = std::time_t(whole), .tv_nsec = long((seconds - whole) * 1e9)};
  ppoll(&all, 1, seconds > 1e6 ? nullptr : &limit, nullptr);
}

bool Loop::turn(double seconds) {
  wait(seconds);
  std::array<epoll_event, 256> events;
  int count = epoll_wait(in_->epoll, events.data(), int(events.size()), 0);
  bool any = false;
  for (int i = 0; i < count; ++i) {
    const auto& event = events[std::size_t(i)];
    uint64_t watch = event.data.u64;  // a copy: the record is packed, so a reference would be misaligned
    if (watch == Inside::WakeUp) {
      any |= in_->answerBell();
      continue;
    }
    auto found = in_->watches.find(watch);
    if (found == in_->watches.end()) continue;  // an earlier callback of this turn ended it
    auto ready = found->second.ready;
    unsigned what = (event.events & EPOLLIN ? Readable : 0u) | (event.events & EPOLLOUT ? Writable : 0u) |
                    (event.events & (EPOLLERR | EPOLLHUP) ? Broken : 0u);
    guarded("the handler of an answer", [&] { (*ready)(what); });
    any = true;
  }
  return any;
}

bool Loop::busy() const {
  std::lock_guard guard(in_->lock);
  return in_->underWay || !in_->posts.empty();
}
bool Loop::watching() const { return !in_->watches.empty(); }
uint64_t Loop::changes() const { return in_->changes; }
int Loop::descriptor() const { return in_->epoll; }
