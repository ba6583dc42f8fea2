#include "client/Profile.h"

#include <gtest/gtest.h>

#include "client/df.h"
#include "floor/base/Log.h"

TEST(Profile, EachPhoneHasItsOwnBuild) {
  struct Case {
    const char *platform, *version;
    uint32_t source;
    bool market;
  };
  for (auto [platform, version, source, market] :
       {Case{"windows", "4.00", 0x100107d0, true}, {"android", "4.00", 0x100107d0, true}, {"ios", "1.11", 0x400107d0, false}}) {
    SCOPED_TRACE(platform);
    ASSERT_TRUE(loadProfile({.platform = platform, .server = "example:1"}));
    EXPECT_EQ(appdf.APP_VERSION, version);
    EXPECT_EQ(appdf.APP_SOURCE, source);
    EXPECT_EQ(bool(appdf.HUAWEI_SDK), market);
    EXPECT_EQ(bool(appdf.XIAOLIAO_SDK), !market);
    EXPECT_TRUE(appdf.URL_LUA.starts_with("http://example:1/"));
  }
}

TEST(Profile, EverySettingInAProfileIsRead) {
  std::string said;
  logging::sink = [&](const std::string& line) { said += line; };
  EXPECT_TRUE(loadProfile({.profile = "client/profiles/everything.json"}));
  EXPECT_TRUE(df::LuckyRollSupport && df::AccountSupport);
  EXPECT_TRUE(loadProfile());
  EXPECT_FALSE(df::LuckyRollSupport);
  EXPECT_EQ(said, "");
  EXPECT_FALSE(loadProfile({.profile = "nowhere.json"}));
  logging::sink = nullptr;
  loadProfile();
}
