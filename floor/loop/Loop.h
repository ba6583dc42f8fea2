// The main thread's event loop: ready descriptors, finished background work, and posts from other threads.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>

#include "floor/base/Life.h"

class Loop {
 public:
  static Loop& the();
  Loop();
  ~Loop();

  // Runs `heavy` on a worker thread (unpacking, decoding, digests). It must touch nothing but its own arguments.
  template <class T>
  void work(std::function<T()> heavy, Reply<T> done) {
    auto result = std::make_shared<T>();
    workThen([heavy = std::move(heavy), result] { *result = heavy(); },
             [done = std::move(done), result] { done(std::move(*result)); });
  }
  void workThen(std::function<void()> heavy, std::function<void()> done);
  void post(std::function<void()>);  // from any thread; runs on the main one in the next turn

  enum Ready : unsigned { Readable = 1, Writable = 2, Broken = 4 };
  void watch(int descriptor, unsigned forWhat, std::function<void(unsigned)>);  // replaces an earlier watch; 0 removes it
  void unwatch(int descriptor);

  void wait(double seconds);  // until something is ready, at most that long
  bool turn(double seconds);  // waits at most that long and runs what is ready; false: nothing was
  bool busy() const;          // background work or posts are pending
  bool watching() const;      // a descriptor is being watched
  uint64_t changes() const;   // how often a watch was set or removed; every send and every request does so
  int descriptor() const;     // readable when turn() has something to run

 private:
  struct Inside;
  std::unique_ptr<Inside> in_;
};
