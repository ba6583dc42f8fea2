#include "floor/loop/Loop.h"

#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <array>
#include <stdexcept>
#include <thread>

TEST(Loop, HandsOutWorkAndPostsOnTheThreadThatTurnsIt) {
  Loop loop;
  Life life, gone;
  auto here = std::this_thread::get_id();
  int done = 0, posted = 0;
  for (int i = 0; i < 20; ++i)
    loop.work<std::thread::id>([] { return std::this_thread::get_id(); }, life.bind([&](std::thread::id there) {
      done += there != here && std::this_thread::get_id() == here;
    }));
  loop.work<int>([]() -> int { throw std::runtime_error("broken"); }, life.bind([&](int empty) { done += empty == 0; }));
  loop.work<int>([] { return 1; }, gone.bind([&](int) { ADD_FAILURE(); }));
  gone.renew();
  std::thread other([&] { loop.post([&] { posted += std::this_thread::get_id() == here; }); });
  other.join();
  loop.post([] { throw 1; });
  EXPECT_EQ(done, 0);
  while (loop.busy()) loop.turn(1);  // exact: nothing is left afterwards
  EXPECT_EQ(done, 21);
  EXPECT_EQ(posted, 1);
  EXPECT_FALSE(loop.turn(0));
}

TEST(Loop, AReadyDescriptorThatWasEndedInTheSameTurnStaysSilent) {
  Loop loop;
  std::array<int, 2> one, two;
  ASSERT_FALSE(socketpair(AF_UNIX, SOCK_STREAM, 0, one.data()) || socketpair(AF_UNIX, SOCK_STREAM, 0, two.data()));
  int heard = 0;
  auto endBoth = [&](unsigned) {
    ++heard;
    loop.unwatch(one[0]);
    loop.unwatch(two[0]);
    close(two[0]);
    two[0] = dup(one[1]);  // the number comes back at once, with another meaning
    loop.watch(two[0], Loop::Readable, [&](unsigned) { heard += 100; });
  };
  loop.watch(one[0], Loop::Readable, endBoth);
  loop.watch(two[0], Loop::Readable, endBoth);
  EXPECT_FALSE(loop.turn(0));
  ASSERT_EQ(write(one[1], "x", 1) + write(two[1], "x", 1), 2);
  EXPECT_TRUE(loop.turn(0));
  EXPECT_EQ(heard, 1);
  EXPECT_TRUE(loop.watching());
  loop.unwatch(two[0]);
  EXPECT_FALSE(loop.watching());
  for (int descriptor : {one[0], one[1], two[0], two[1]}) close(descriptor);
}
