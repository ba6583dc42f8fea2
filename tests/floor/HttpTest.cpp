#include "floor/net/Http.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <optional>
#include <sstream>

#include "practice/HttpServer.h"
#include "tests/support/BadLine.h"
#include "tests/support/NetHelp.h"
#include "tests/support/Site.h"
#include "tests/support/TestFolder.h"

TEST(Http, AnswersOnceWithTextOrTrouble) {
  struct Case {
    const char *name, *answer, *text;
    int status;
  };
  Case cases[] = {
      {"good", "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello", "hello", 200},
      {"refused", "HTTP/1.1 404 No\r\nContent-Length: 4\r\n\r\nnone", "none", 404},
      {"cut in the middle", "HTTP/1.1 200 OK\r\nContent-Length: 50\r\n\r\ncut", "cut", 0},
      {"garbage", "\x01\x02\x03 no web server\r\n\r\ncut", "", 0},
      {"another protocol", "HTTP/1.1 302 Over there\r\nLocation: file:///etc/passwd\r\nContent-Length: 0\r\n\r\n", "", 0},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.name);
    Site site(c.answer);
    Life life;
    std::vector<Answer> answers;
    httpPost(site.at("/a?b=c"), "&name=x", life.bind([&](Answer a) { answers.push_back(a); }));
    EXPECT_TRUE(answers.empty());  // never inside the call
    ASSERT_TRUE(turnUntil([&] { return !answers.empty(); }));
    turnAll();
    ASSERT_EQ(answers.size(), 1u);
    EXPECT_EQ(answers[0].status, c.status) << answers[0].trouble;
    EXPECT_EQ(answers[0].text, c.text);
    EXPECT_EQ(answers[0].good(), c.status == 200);
    EXPECT_EQ(answers[0].trouble.empty(), c.status != 0);
    EXPECT_TRUE(site.asked.starts_with("POST /a?b=c") && site.asked.ends_with("\r\n\r\n&name=x")) << site.asked;
  }
}

TEST(Http, EndsWhenTheServerFallsSilentByTheStagesClock) {
  Stage stage;
  Site site;
  Life life;
  TestFolder folder;
  int answers = 0;
  httpDownload(site.at("/"), folder / "file", life.bind([&](Answer) { answers += 10; }), {}, 60);
  httpGet(site.at("/"), life.bind([&](Answer a) { answers += a.status == 0 ? 1 : 100; }));
  ASSERT_TRUE(turnUntil([&] { return site.asked.rfind("GET") > 0 && !site.asked.empty(); }));
  stage.advance(19);
  turnAll();
  EXPECT_EQ(answers, 0);
  stage.advance(21);
  EXPECT_EQ(answers, 1);
  stage.advance(61);
  EXPECT_EQ(answers, 11);
}

TEST(Http, GoesOnAfterThePhoneHadPutTheClientAside) {
  Stage stage;
  Site site("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nhalf");
  Life life;
  std::string text;
  httpGet(site.at("/"), life.bind([&](Answer a) { text = a.text + a.trouble; }));
  ASSERT_TRUE(turnUntil([&] { return !site.asked.empty(); }));
  turnAll();
  site.guests.front().send("half");
  stage.turn(60);
  EXPECT_TRUE(turnUntil([&] { return text == "halfhalf"; })) << text;
}

TEST(Http, WaitsForANetworkThatIsBackWithinSeconds) {
  Site site(Site::page("good"));
  for (double seconds : {1.5, 5.}) {
    Stage stage;
    Life life;
    std::string text;
    std::optional<NoNetwork> gone(std::in_place);
    httpPost(site.at("/"), "a=b", life.bind([&](const Answer& a) { text = a.text + a.trouble; }));
    for (double now = 0; now < seconds; stage.turn(now += .1)) Loop::the().turn(.01);
    EXPECT_EQ(text.empty(), seconds < 3) << text;
    gone.reset();
    stage.turn(seconds + 1);
    ASSERT_TRUE(turnUntil([&] { return !text.empty(); }));
    EXPECT_EQ(text == "good", seconds < 3) << text;
  }
}

TEST(Http, ADownloadAppearsWholeOrNotAtAll) {
  TestFolder folder;
  Life life;
  std::string body(300000, 'z');
  struct {
    const char* name;
    bool cut, good;
  } files[] = {{"new/whole", false, true}, {"half", true, false}, {"new", false, false}};  // the last: a folder stands there
  for (auto [name, cut, good] : files) {
    Site site("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size() + (cut ? 100 : 0)) + "\r\n\r\n" + body +
              (cut ? "cut" : ""));
    int answered = -1;
    double last = 0;
    httpDownload(site.at("/file"), folder / name, life.bind([&](Answer a) { answered = a.good(); }),
                 life.bind([&](double part) { last = part; }));
    ASSERT_TRUE(turnUntil([&] { return answered >= 0; }));
    EXPECT_EQ(answered, good) << name;
    EXPECT_EQ(last == 1, !cut) << name;
  }
  EXPECT_EQ(std::filesystem::file_size(folder / "new/whole"), body.size());
  EXPECT_EQ(std::distance(std::filesystem::recursive_directory_iterator(folder.path), {}), 2) << "nothing else is left";
}

TEST(Http, StopsWhenNobodyWaitsAnyMore) {
  Site site("HTTP/1.1 200 OK\r\nContent-Length: 50\r\n\r\nfirst");
  Life life;
  bool lost = false;
  httpGet(site.at("/"), life.bind([](Answer) { ADD_FAILURE(); }));
  ASSERT_TRUE(turnUntil([&] { return !site.asked.empty(); }));
  site.guests.front().hear({{}, {}, site.life.bind([&] { lost = true; })});
  life.renew();
  site.guests.front().send("more");
  EXPECT_TRUE(turnUntil([&] { return lost; }));
}

TEST(Http, PostsOnlyOnceWhenTheConnectionBreaks) {
  int posts = 0;
  HttpServer host([&](const HttpRequest& request, const HttpServer::Guest& guest) {
    if (request.method == "GET") return guest->answer({});
    if (request.path == "/moved")
      return void(guest->socket.send("HTTP/1.1 307 Over there\r\nLocation: /\r\nContent-Length: 0\r\n\r\n"));
    ++posts;
    host.hangUp(guest);
  });
  auto url = "http://127.0.0.1:" + std::to_string(host.open(0));
  Life life;
  std::vector<int> answers;
  Reply<Answer> note = life.bind([&](Answer a) { answers.push_back(a.status); });
  httpGet(url, note);  // leaves an idle connection
  ASSERT_TRUE(turnUntil([&] { return answers.size() == 1; }));
  for (std::string path : {"/", "/moved"}) {
    httpPost(url + path, "price=50", note);
    ASSERT_TRUE(turnUntil([&] { return answers.size() == 2; }));
    EXPECT_EQ(answers, (std::vector{200, 0}));
    EXPECT_EQ(std::exchange(posts, 0), 1) << path;
    answers.pop_back();
  }
}

TEST(Http, EndsAtOnceWhileTheNameIsStillLookedUp) {
  SilentNameServer silence;
  Stage stage;
  Life life;
  int answers = 0;
  httpGet("http://pictures.example/", life.bind([&](Answer) { ++answers; }));
  turnUntil([] { return false; }, .1);
  auto start = std::chrono::steady_clock::now();
  stage.advance(11);
  EXPECT_EQ(answers, 1);
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(1));
}

TEST(Http, LinksLeadFromTheirPageToTheWebAndNowhereElse) {
  const char* links[][2] = {{"n.png", "http://host/news/n.png"},
                            {"/n.png", "http://host/n.png"},
                            {"../a b.aspx?id=1&n=青", "http://host/a%20b.aspx?id=1&n=%e9%9d%92"},
                            {"//other/n.png", "http://other/n.png"},
                            {"https://other/n.png", "https://other/n.png"},
                            {"javascript:go()", ""},
                            {"file:///etc/passwd", ""}};
  for (auto [link, address] : links) EXPECT_EQ(linkedAddress("http://host/news/1.aspx", link), address);
  EXPECT_EQ(linkedAddress("", "http://host/"), "http://host/");
  EXPECT_EQ(linkedAddress("", "n.png"), "");
}
