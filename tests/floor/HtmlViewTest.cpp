#include "floor/widget/HtmlView.h"

#include <gtest/gtest.h>

#include "floor/drive/Driver.h"
#include "floor/widget/HtmlGuard.h"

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
      {times(250,
             "<p style='margin:0 0 10px 0;line-height:1.6'><span "
             "style='font-size:16px;color:#c00'>山水之间，以棋会友。</span></p>"),
       true},
      {times(1000, "<p>本协议是您与平台之间的约定，请在登录之前仔细读完每一条。</p>"), true},
      {times(3, "<table><tr><td>") + times(6, "<div>") + "deep enough", true},
      {times(40, "<table><tr><td>") + "for ever", false},
      {times(4, "<div style='display:inline-block'>") + "for ever", false},
      {times(3000, "<div>") + "no way back", false},
      {times(50000, "<b>") + "no way back either", false},
      {"<table><svg><td><foreignObject><select></table>", false},
      {"<table><svg><desc><![CDATA[a]]>b", false},
      {"<style>p{--a:var(--a);color:var(--a)}</style><p>a", false},
      {times(30, "<div style='float:left'>a"), false},
      {"<table><tr><td rowspan=100><td>a", false},
      {"<table><tr>" + times(1500, "<td>") + times(1500, "<tr>"), false},
      {"<p style='font-size:30000px'>青岚abc</p>", false},
      {times(10, "<div style='font-size:300%'>") + "青岚", false},
  };
  Driver run;
  auto& scene = run.show<Scene>();
  for (auto& [html, good] : pages)
    EXPECT_EQ(scene.add<HtmlView>(Middle, Size{600, 400}, html).good(), good) << html.substr(0, 60);
}

TEST(HtmlView, WhatIsUnknownIsLeftOutOfAnOrdinaryPage) {
  EXPECT_EQ(
      harmlessPage("<title>t</title><script>if (a<b) go()</SCRIPT><!-- <p> -->"
                   "<style>@media print{p{color:red}} P.a , a[href], *:after {/* ; */ position:fixed; COLOR: rgb(1,2,3)}</style>"
                   "<form><input value='>'><P onclick=x class=a>1 < 2<font color=#ff0000>红</font><img src=/dev/stdin></form>"
                   "<table><td rowspan=0 colspan=2>"),
      "<!DOCTYPE html><style>p.a{color:rgb(1,2,3);}</style>"
      "<p class=\"a\">1 &lt; 2<span style=\"color:#ff0000;\">红</span><img src=\"/dev/stdin\"><table><td colspan=\"2\">");
}
