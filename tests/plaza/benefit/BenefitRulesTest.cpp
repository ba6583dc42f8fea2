// What the benefit pages and the leaderboards send, and the words and pictures for what comes back.
#include <gtest/gtest.h>

#include "plaza/benefit/BenefitActions.h"
#include "plaza/benefit/Lottery.h"
#include "plaza/rank/Charts.h"
#include "plaza/user/GlobalUserItem.h"
#include "tests/support/SampleLobby.h"

using namespace benefit;

// The tokens were computed outside this program.
TEST(BenefitRules, BodiesAreByteForByteWhatTheHandlersSign) {
  Driver run;
  sampleLobby(run);
  // These values go into the bodies below letter for letter, and another key would give other
  // tokens.
  df::WEBADDRESS = "web", df::URL_RECHARGE_CARD = "web/Ashx/ProService.ashx", df::PRIVATEKEY = "KEY";
  GlobalUserItem.szAccount = "qinglan", GlobalUserItem.szLogonPass = "PASS", GlobalUserItem.szMachine = "PHONE";
  constexpr char Config[] = "&servertime=1800000000&stationid=2000&deviceid=64&version=1.5";
  // Both start actions share this body, token included, so the action's name is not among the
  // signed fields.
  constexpr char Start[] =
      "&machineid=PHONE&password=PASS&privatekey=KEY&servertime=1800000000&stationid=2000&userid=1001&token="
      "b8dd6fe5cfd69aec99b32f19ffacc3b0";
  auto charts = Chart::ofThisEdition();
  // Signed bodies keep their fields in alphabetical order up to the token. The extra stationid
  // alone gives the two UserInfo bodies different tokens. The chart bodies have neither a token
  // nor a leading ampersand. The raw ampersand of "a&b" must not reach the body, where it would
  // start a new field.
  const std::tuple<const char*, funex::WebAction, const char*> cases[] = {
      {"LotteryConfig", LotteryConfig(), Config},
      {"CheckInConfig", CheckInConfig(), Config},
      {"LotteryUserInfo", LotteryUserInfo(),
       "&password=PASS&privatekey=KEY&servertime=1800000000&userid=1001&token=dae7c14b9288c7c075fc5000ba491dc5"},
      {"CheckInUserInfo", CheckInUserInfo(),
       "&password=PASS&privatekey=KEY&servertime=1800000000&stationid=2000&userid=1001&token=c05cdb59946acbf53ae3beb1b244b339"},
      {"LotteryStart", LotteryStart(), Start},
      {"CheckInStart", CheckInStart(), Start},
      {"paycard", paycard("8001", "a&b"),
       "&accounts=qinglan&cardid=8001&password=b991be41a5f5fe36655b10abb6d6d42f&privatekey=KEY&servertime=1800000000&token="
       "7e3a69d2e74b5290bab68544f4d7e8ae"},
      {"GetChartsUserMedal", charts[0].request(), "servertime=1800000000&stationid=2000&UserID=1001&Password=PASS&Top=50"},
      {"GetChartsBattleMedal", charts[1].request(),
       "servertime=1800000000&stationid=2000&kindid=57&UserID=1001&Password=PASS&Top=50"}};
  for (auto& [name, action, body] : cases) {
    EXPECT_EQ(action.url, std::string("http://web/Ashx/ProService.ashx?action=") + name);
    EXPECT_EQ(action.body(), body) << name;
  }
}

TEST(BenefitRules, EveryPrizeHasWordsAndAPicture) {
  // A missing ItemType counts as 0, and a count may come as text. For type 0 the count picks the
  // picture: 20000 still gives _0_1, while 20001 gives _0_2. An ItemIndex like "../x" must not
  // become part of a picture's path, so it falls back to icon_4 and the bare count, as type 4
  // does.
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {R"({"ItemType":0,"ItemCount":10000})", "10000金币", "luckyroll_0_0"},
      {R"({"ItemType":0,"ItemCount":"20000"})", "20000金币", "luckyroll_0_1"},
      {R"({"ItemType":0,"ItemCount":20001})", "20001金币", "luckyroll_0_2"},
      {R"({"ItemCount":100001,"MemberOrder":7,"MemberDay":1})", "100001金币和1天蓝钻会员", "luckyroll_0_3"},
      {R"({"ItemType":1,"ItemCount":5,"MemberOrder":12,"MemberDay":3})", "5钻石和3天铂钻会员", "luckyroll_1_0"},
      {R"({"ItemType":2,"ItemCount":2})", "2房卡", "luckyroll_2_0"},
      {R"({"ItemType":3,"ItemCount":9})", "9奖牌", "luckyroll_3_0"},
      {R"({"ItemType":-1,"ItemCount":1,"ItemIndex":10})", "1个100话费", "luckyroll_10_0"},
      {R"({"ItemType":-1,"ItemCount":1,"ItemIndex":"../x"})", "1", "icon_4"},
      {R"({"ItemType":4,"ItemCount":6})", "6", "icon_4"}};
  for (auto [json, words, picture] : cases) {
    auto prize = Prize::read(Value::fromJson(json));
    EXPECT_EQ(prize.announcement(), std::string("恭喜！您获得了") + words + "。");
    EXPECT_EQ(prize.wheelPicture(), std::string("Benefit/") + picture) << json;
  }
}

TEST(BenefitRules, ACheckInNamesWhatItGave) {
  // Two zeros are both named; otherwise a zero amount is left out, and 和 joins the two when both
  // are there.
  EXPECT_EQ(checkInText(0, 0), "签到成功！恭喜您获得0金币！0钻石！");
  EXPECT_EQ(checkInText(500, 0), "签到成功！恭喜您获得500金币！");
  EXPECT_EQ(checkInText(0, 5), "签到成功！恭喜您获得5钻石！");
  EXPECT_EQ(checkInText(500, 5), "签到成功！恭喜您获得500金币和5钻石！");
}
