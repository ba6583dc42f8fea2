#include "floor/net/Socket.h"

#include <gtest/gtest.h>

#include "floor/drive/Driver.h"
#include "floor/net/Listener.h"
#include "tests/support/BadLine.h"
#include "tests/support/NetHelp.h"

namespace {
struct Talk {
  Life life;
  Socket here, there;
  Listener door;
  std::string heardHere, heardThere, story;

  uint16_t open() {
    return door.listen(0, life.bind([this](Socket guest) {
      there = std::move(guest);
      there.hear({{}, life.bind([this](std::string s) { heardThere += s; }), life.bind([this] { story += "there lost;"; })});
    }));
  }
  Socket::Events events() {
    return {life.bind([this](bool yes) { story += yes ? "linked;" : "no link;"; }),
            life.bind([this](std::string s) { heardHere += s; }), life.bind([this] { story += "lost;"; })};
  }
};
}  // namespace

TEST(Socket, TalksAndStillSendsWhatWasGivenBeforeClose) {
  Talk t;
  auto port = t.open();
  t.here.connect("127.0.0.1", port, t.events());
  EXPECT_FALSE(t.here.send("too early"));
  EXPECT_EQ(t.story, "");  // never inside the call
  ASSERT_TRUE(turnUntil([&] { return t.story == "linked;"; }));
  ASSERT_TRUE(t.there.send("hello"));
  ASSERT_TRUE(turnUntil([&] { return t.heardHere == "hello"; }));

  std::string much(5 << 20, 'x');  // more than the system takes at once
  ASSERT_TRUE(t.here.send(much));
  t.here.close();
  EXPECT_FALSE(t.here.send("late"));
  t.there.send("nobody hears this");
  ASSERT_TRUE(turnUntil([&] { return t.story == "linked;there lost;"; }));
  EXPECT_EQ(t.heardThere.size(), much.size());
  EXPECT_EQ(t.heardHere, "hello");
}

TEST(Socket, TellsOnceWhenALinkFailsOrBreaks) {
  Talk t;
  auto port = t.open();
  t.here.connect("localhost", port, t.events());  // a name, looked up off the thread
  ASSERT_TRUE(turnUntil([&] { return t.story == "linked;"; }));
  t.there.close();
  ASSERT_TRUE(turnUntil([&] { return t.story == "linked;lost;"; }));

  t.door.close();
  t.here.connect("127.0.0.1", port, t.events());
  ASSERT_TRUE(turnUntil([&] { return t.story == "linked;lost;no link;"; }));
  t.here.connect("no such host", port, t.events());
  ASSERT_TRUE(turnUntil([&] { return t.story == "linked;lost;no link;no link;"; }));
}

TEST(Socket, GivesUpOnASilentAddressByTheStagesClock) {
  Driver run;
  Talk t;
  auto port = t.open();
  SilentAddress silent(port);
  t.here.connect("127.0.0.2", port, t.events(), 20);
  run.pass(19);
  EXPECT_EQ(t.story, "");
  run.pass(1.1);
  EXPECT_EQ(t.story, "no link;");

  TwoAddresses both;
  t.here.connect("localhost", port, t.events(), 20);
  run.pass(11);
  EXPECT_EQ(t.story, "no link;linked;") << "the silent address leaves time for the next one";
}
