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
  for (std::string platform : {"ios", "android"}) {
    EXPECT_TRUE(loadProfile({.profile = "client/profiles/practice.json", .platform = platform}));
    EXPECT_EQ(df::HuaWeiRechargeSupport, platform == "android");
  }
  EXPECT_TRUE(loadProfile());
  EXPECT_FALSE(df::LuckyRollSupport);
  EXPECT_EQ(said, "");
  EXPECT_FALSE(loadProfile({.profile = "nowhere.json"}));
  logging::sink = nullptr;
  loadProfile();
}

TEST(Profile, SharingDependsOnTheStation) {
  ASSERT_TRUE(loadProfile({.server = "example"}));
  EXPECT_EQ(df::URL_TEAHOUSE_SHARE, "http://example/Mobile/WxGroupShare.aspx");
  EXPECT_TRUE(df::anyOf(df::SHARE_KVMJ_LOGO, "none").starts_with("share_logo_"));
  appdf.STATION_ID = 2008;
  appdf.SecureLinks = true;
  loadEdition();
  EXPECT_EQ(df::URL_TEAHOUSE_SHARE, "https://example/WxGroupShare.aspx");
  EXPECT_EQ(df::anyOf(df::SHARE_KVMJ_LOGO, "none"), "none");
  loadProfile();
}
