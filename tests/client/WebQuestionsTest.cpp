#include <gtest/gtest.h>

#include "client/Web.h"
#include "client/df.h"
#include "floor/base/Log.h"
#include "floor/store/Digest.h"
#include "tests/support/NetHelp.h"
#include "tests/support/Site.h"

using namespace funex;

TEST(WebQuestions, AreSignedAsTheyReadAndEscapeOnlyWhatWouldBreakTheForm) {
  df::PRIVATEKEY = "secret";
  WebAction order{"", sign({{"name", "a&b=网 +%"}, {"userid", 7}}, {Field{"type", 2}}) + Form{Field{"mode", 1}}};
  EXPECT_EQ(order.body(), "&name=a%26b=网 %2B%25&userid=7&type=2&token=" + md5("name=a&b=网 +%&userid=7") + "&mode=1");
  WebAction club{"", signGroup({{"groupid", 5}, {"typeid", 1}, {"servertime", 99}}, "Token")};
  EXPECT_EQ(club.body(), "&groupid=5&typeid=1&servertime=99&Token=" + md5("groupid=5&privatekey=secret&servertime=99"));
  WebAction face{"", {{"id", 1}, escaped("url", "a/b c")}};
  EXPECT_EQ(face.bare().body(), "id=1&url=a%2Fb%20c");
}

TEST(WebQuestions, FindTheDocumentInAPage) {
  struct Case {
    const char *page, *document;
  };
  for (auto [page, document] : {Case{"<p>lxstart{\"a\":1}lxend</p>", "{\"a\":1}"},
                                {"lxstart{}lxend lxend", "{}"},
                                {"lxstart{}", ""},
                                {"{}lxend", ""},
                                {"lxend lxstart{}", ""},
                                {"lxstartlxend", ""},
                                {"", ""}})
    EXPECT_EQ(markedText(page), document) << page;
}

TEST(WebQuestions, OnlyTrueIsSuccessAndNoQueryIsLogged) {
  std::string log;
  auto before = std::exchange(logging::sink, [&](const std::string& line) { log += line; });
  for (std::string told : {"true", "false", "-1", "2", R"("1")", R"("true")", "no JSON"}) {
    Site site(Site::page(R"({"Result":)" + told + "}"));
    Life life;
    std::optional<bool> worked;
    onHttpJsionTable({site.at("/token?secret=hush")}, life.bind([&](const WebResult& answer) { worked = answer.Result; }));
    turnUntil([&] { return worked.has_value(); });
    EXPECT_EQ(worked, told == "true") << told;
  }
  logging::sink = before;
  EXPECT_EQ(log.find("hush"), log.npos);
}
