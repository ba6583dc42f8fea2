#include "plaza/talk/view/ChatView.h"

#include <gtest/gtest.h>

#include "tests/support/SampleLobby.h"

TEST(ChatView, SendsTypedTextWithPausesAndShowsHowLongAMessageIs) {
  Driver run;
  const ChatRecord record{{"甲", false, {"好"}}, {"乙", false, {}, "short.amr", 5}, {"乙", false, {}, "long.amr", 19}};
  std::vector<std::string> sent;
  auto& window = sampleLobby(run).add<ChatView>(record, [&](auto& text) { sent.push_back(text); });
  run.pass(1);
  EXPECT_LT(run.find("5'")->parent()->width(), run.find("19'")->parent()->width());
  for (auto [text, pause, arrives] : {std::tuple("喝茶", 1., true), {"快", 2., false}, {"慢慢来", 0., true}}) {
    window.show();
    run.tap(ChatView::FIELD);
    run.type(text);
    run.tap(ChatView::BT_SEND);
    EXPECT_EQ(sent.size() && sent.back() == text, arrives) << text;
    EXPECT_EQ(run.awaits("请不要发送太频繁，亲~", .3), !arrives);
    run.pass(pause);
  }
  window.show();
  run.tap(Point{1200, 60});
  EXPECT_FALSE(run.find(ChatView::FIELD));
}
