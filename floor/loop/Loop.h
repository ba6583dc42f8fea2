// What comes from outside the one thread: ready descriptors, finished work, posts of other threads.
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

  // The only code off the thread: unpacking, decoding, digests. It touches nothing but its own arguments.
  template <class T>
  void work(std::function<T()> heavy, Reply<T> done) {
    auto result = std::make_shared<T>();
    workThen([heavy = std::move(heavy), result] { *result = heavy(); },
             [done = std::move(done), result] { done(std::move(*result)); });
  }
  void workThen(std::function<void()> heavy, std::function<void()> done);
  void post(std::function<void()>);  // from any thread; runs on the main one in the next turn

  enum Ready : unsigned { Readable = 1, Writable = 2, Broken = 4 };
  void watch(int descriptor, unsigned forWhat, std::function<void(unsigned)>);  // again: replaces; 0: ends
  void unwatch(int descriptor);

  void wait(double seconds);  // until something is ready, at most that long
  bool turn(double seconds);  // waits at most that long, hands out what is ready; was there anything?
  bool busy() const;          // work or posts are under way: their end comes by itself
  bool watching() const;      // something outside may still speak
  int descriptor() const;     // readable when turn() has something to hand out

 private:
  struct Inside;
  std::unique_ptr<Inside> in_;
};
