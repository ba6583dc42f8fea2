#include <gtest/gtest.h>

#include "client/Web.h"
#include "floor/store/Digest.h"

using namespace funex;

TEST(WebQuestions, AreSignedAsTheyReadAndSentEscaped) {
  auto form = sign({{"name", "a&b=网"}, {"userid", 7}});
  form.emplace_back("mode", 1);
  EXPECT_EQ(encoded(form), "&name=a%26b%3D%E7%BD%91&userid=7&token=" + md5("name=a&b=网&userid=7") + "&mode=1");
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
