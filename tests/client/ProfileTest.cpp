/*
 * Loads profiles and reads the outcome from the globals appdf and df, which a load fills for the
 * platform, server and profile file it is given. Some tests then change a profile, or appdf
 * itself, and look at what is refused or derived from it. Where log lines matter, logging::sink is
 * pointed at a local string and must be set back before that string goes away.
 */
#include "client/Profile.h"

#include <gtest/gtest.h>

#include "client/df.h"
#include "floor/base/Log.h"
#include "floor/store/Files.h"
#include "tests/support/TestFolder.h"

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
    // A host given without a scheme gets http.
    EXPECT_TRUE(appdf.URL_LUA.starts_with("http://example:1/"));
  }
}

TEST(Profile, ARelativeFolderForDataHoldsFilesThatAreFound) {
  ASSERT_TRUE(loadProfile({.data = std::filesystem::relative(writableFolder())}));
  ASSERT_TRUE(writeFile(writable("head.png"), "x"));
  EXPECT_FALSE(findFile(writable("head.png")).empty());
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
  // Loading again without naming a profile must drop what the earlier ones switched on.
  EXPECT_TRUE(loadProfile());
  EXPECT_FALSE(df::LuckyRollSupport);
  // Checked before the load that is meant to fail, since that one may write to the log.
  EXPECT_EQ(said, "");
  EXPECT_FALSE(loadProfile({.profile = "nowhere.json"}));
  logging::sink = nullptr;
}

TEST(Profile, AMistakeStopsTheStartAndIsNamed) {
  auto edition = readFile("client/profiles/edition.json").value();
  TestFolder folder;
  std::string said, file = folder.path + "/own.json";
  logging::sink = [&](const std::string& line) { said += line; };
  struct Case {
    const char *before, *after, *words;
  };
  // Each case puts one mistake into an otherwise good profile: a missing setting, a wrong type, an
  // unknown name, broken JSON, or a file that names itself as its base.
  for (auto [before, after, words] : {
           Case{R"("ServiceHost": "{server}",)", "", "ServiceHost"},
           Case{R"("PRIVATEKEY": "dev001",)", "", "PRIVATEKEY"},
           Case{R"("STATION_ID": 2000,)", "", "STATION_ID"},
           Case{R"("CLIENT_VERSION": "1.1.0.0",)", "", "CLIENT_VERSION"},
           Case{R"("SecureLinks": false)", R"("SecureLinks": "yes")", "SecureLinks"},
           Case{R"("platform": "ios")", R"("platform": "Android")", "Android"},
           Case{R"("appdf ios")", R"("appdf iOS")", "appdf iOS"},
           Case{R"("platform": "ios",)", R"("platform": "ios",,)", "line 2"},
           Case{R"("platform": "ios",)", R"("platform": "ios", "base": "own.json",)", "base"},
       }) {
    SCOPED_TRACE(after);
    auto place = edition.find(before);
    // If the wording of the profile changes, this stops the test instead of letting a case run
    // without its mistake.
    ASSERT_NE(place, edition.npos);
    // Replaces in a copy, so that mistakes do not add up from case to case.
    writeFile(file, std::string(edition).replace(place, strlen(before), after));
    said.clear();
    EXPECT_FALSE(loadProfile({.profile = file}));
    EXPECT_TRUE(said.starts_with("Profile- " + file + ": ") && said.find(words) != said.npos) << said;
  }
  logging::sink = nullptr;
}

TEST(Profile, AHostKeepsTheSchemeThatItBrings) {
  ASSERT_TRUE(loadProfile({.server = "https://example"}));
  EXPECT_EQ(serviceUrl("page"), "https://example/page");
}

TEST(Profile, SharingDependsOnTheStation) {
  ASSERT_TRUE(loadProfile({.server = "example"}));
  EXPECT_EQ(df::URL_TEAHOUSE_SHARE, "http://example/Mobile/WxGroupShare.aspx");
  EXPECT_TRUE(df::anyOf(df::SHARE_KVMJ_LOGO, "none").starts_with("share_logo_"));
  appdf.STATION_ID = 2008;
  appdf.SecureLinks = true;
  // The links and logos are derived from appdf, so they follow a change made there by hand only
  // after loadEdition() has run.
  loadEdition();
  EXPECT_EQ(df::URL_TEAHOUSE_SHARE, "https://example/WxGroupShare.aspx");
  EXPECT_EQ(df::anyOf(df::SHARE_KVMJ_LOGO, "none"), "none");
}
