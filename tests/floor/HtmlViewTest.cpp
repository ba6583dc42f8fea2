#include "floor/widget/HtmlView.h"

#include <gtest/gtest.h>

#include "floor/drive/Driver.h"

TEST(HtmlView, LinksAreTappedAndLongPagesScroll) {
  Driver run;
  std::string html = "<body><p><a href='http://example/agreement'>用户协议</a></p>", address;
  for (int i = 0; i < 60; ++i) html += "<p>山水之间，以棋会友。</p>";
  auto& view = run.show<Scene>().add<HtmlView>(Middle, Size{600, 400}, html + "</body>");
  view.linked = [&](const std::string& a) { address = a; };
  run.tap(Point{667 - 300 + 40, 375 + 200 - 45});
  EXPECT_EQ(address, "http://example/agreement");
  EXPECT_GT(view.furthest(), 1000);
  run.drag({667, 300}, {667, 500});
  run.pass(2);
  EXPECT_GT(view.offset(), 150);
}

TEST(HtmlView, APageMadeToHurtIsNoPage) {
  auto times = [](int count, std::string_view part) {
    std::string all;
    while (count-- > 0) all += part;
    return all;
  };
  std::pair<std::string, bool> pages[] = {
      {"<table><tr><td>" + times(50, "<div>") + "deep enough", true},
      {times(40, "<table><tr><td>") + "for ever", false},
      {"<style>div{display:table}</style>" + times(40, "<div>") + "for ever", false},
      {times(3000, "<div>") + "no way back", false},
      {times(50000, "<b>") + "no way back either", false},
      {"<style>" + times(2000, "h2 p; ") + "{color:red}</style>text", false},
  };
  Driver run;
  auto& scene = run.show<Scene>();
  for (auto& [html, good] : pages)
    EXPECT_EQ(scene.add<HtmlView>(Middle, Size{600, 400}, html).good(), good) << html.substr(0, 60);
}
