#include "wire/Conversation.h"

#include <gtest/gtest.h>

#include "floor/net/Listener.h"
#include "tests/support/NetHelp.h"

namespace {
struct Pair {
  Life life;
  Listener door;
  Conversation here, there;
  std::vector<CCmd_Data> heard;
  std::string story;

  void open() {
    auto port = door.listen(0, life.bind([this](Socket guest) {
      there.accept(std::move(guest),
                   {.message = life.bind([this](const CCmd_Data& m) { there.send({m.main, m.sub + 100U, m.body}); })});
    }));
    here.connect("127.0.0.1", port, life.bind([this](bool yes) { story += yes ? "linked;" : "no link;"; }),
                 {.message = life.bind([this](const CCmd_Data& m) { heard.push_back(m); }),
                  .lost = life.bind([this] { story += "lost;"; }),
                  .broken = life.bind([this] { story += "broken;"; }),
                  .busy = life.bind([this] { story += "busy;"; })},
                 10);
    ASSERT_TRUE(turnUntil([this] { return !story.empty(); }));
  }
};
}  // namespace

TEST(Conversation, CarriesMessagesOfAnySizeUpToTheLimit) {
  Pair talk;
  talk.open();
  std::string most(Frames::Most - Frames::Head, 'x');
  EXPECT_TRUE(talk.here.send({1, 2, most}));
  EXPECT_TRUE(talk.here.send({1, 3}));
  EXPECT_FALSE(talk.here.send({1, 4, most + "x"}));
  ASSERT_TRUE(turnUntil([&] { return talk.heard.size() == 2; }));
  EXPECT_EQ(talk.heard[0].body, most);
  EXPECT_EQ(talk.heard[1].sub, 103);
}

TEST(Conversation, TellsThatAPartOfAMessageHasCome) {
  Pair talk;
  talk.open();
  auto message = framed({7, 7, "long"});
  talk.there.sendRaw(message.substr(0, message.size() - 1));
  ASSERT_TRUE(turnUntil([&] { return talk.story == "linked;busy;"; }));
  talk.there.sendRaw(message.substr(message.size() - 1));
  ASSERT_TRUE(turnUntil([&] { return talk.heard.size() == 1; }));
}

TEST(Conversation, EndsAtTheFirstBytesThatAreNoMessage) {
  Pair talk;
  talk.open();
  talk.there.sendRaw(framed({7, 7}) + std::string(8, '\xFF') + framed({7, 8}));
  ASSERT_TRUE(turnUntil([&] { return talk.story == "linked;broken;"; }));
  EXPECT_EQ(talk.heard.size(), 1U);
  EXPECT_FALSE(talk.here.linked());
}
