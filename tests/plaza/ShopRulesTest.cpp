// The shop's requests byte for byte, and its rules for what servers and players write.
#include <gtest/gtest.h>

#include "client/Profile.h"
#include "floor/store/Digest.h"
#include "plaza/shop/ShopActions.h"
#include "plaza/shop/view/WareGrid.h"
#include "plaza/user/GlobalUserItem.h"
#include "tests/support/SampleLobby.h"
#include "tests/support/SimulatedPhone.h"

// One sample player asks for everything, so the expected bodies differ only in what the requests
// themselves add. The clock and the player's number recur as 1800000000 and 1001 in the texts
// below, and a changed sample lobby would break the cases together.
TEST(ShopRules, BodiesAreWhatTheWebHostExpects) {
  Driver run;
  sampleLobby(run, Switches::Edition, "android");
  df::WEBADDRESS = "web:1";
  // This differs from the 2000 in the other expected bodies, so the one request that reads
  // df::STATION_ID, offerList, can be told apart from them.
  df::STATION_ID = 2004;
  df::PRIVATEKEY = "secret";
  GlobalUserItem.szAccount = "lan";
  GlobalUserItem.szLogonPass = "AB12";
  // The fraction is cut off in an order: 30.5 goes out as orderamount=30. Room cards add PayType=2
  // behind the token, while diamonds add nothing there.
  Product diamonds{.productID = "d30", .lPrice = 30.5}, cards{.goods = Goods::RoomCards, .productID = "7", .lPrice = 18};
  // The switch stays on once this has run. The braces below are evaluated from top to bottom, so
  // the two ordinary WeChat orders are already built by then; a case without PlatformID=1 must not
  // be placed after this one.
  auto enterprise = [&] {
    appdf.ENTERPRISE_WECHAT = "1";
    return shop::weChatOrder(diamonds);
  };
  // digestOf is the exact text whose MD5 is expected as the token, and end is what follows the
  // token and so stays outside the digest. An empty digestOf stands for a request without a token.
  struct Case {
    funex::WebAction sent;
    std::string action, body, digestOf = {}, end = {};
  };
  const std::string asker = "servertime=1800000000&userid=1001", build = "&stationid=2000&deviceid=16&version=1.5";
  // Field order is part of the digest. The WeChat texts put productid before privatekey, which is
  // not alphabetical, so sorting the fields would give another token.
  const std::string alipay = "accounts=lan&orderamount=30&privatekey=secret&servertime=1800000000",
                    alipayCards = "accounts=lan&orderamount=18&privatekey=secret&servertime=1800000000",
                    weChat = "accounts=lan&productid=d30&privatekey=secret&servertime=1800000000&stationid=2000",
                    weChatCards = "accounts=lan&productid=7&privatekey=secret&servertime=1800000000&stationid=2000",
                    convert = "password=AB12&price=1000&privatekey=secret&servertime=1800000000&userid=1001",
                    award = "awardcount=2&awardid=3&compellation=青岚&dwellingplace=",
                    awardEnd = "&mobilephone=13800138000&password=AB12&privatekey=secret&qq=&servertime=1800000000&userid=1001";
  // The leading ampersand belongs to the expected bytes: offerList and prizeList go without it,
  // the others have it. prizeList also sends the password ahead of the station, where payConfig
  // puts it last.
  const Case cases[] = {
      {shop::productList(Goods::Diamonds, 16), "GetLuaAppList", "&" + asker + build},
      {shop::productList(Goods::RoomCards, 16), "getroomcardlist", "&" + asker + build},
      {shop::payConfig(), "PayWxConfig", "&" + asker + build + "&password=AB12"},
      {shop::offerList(), "GetIngotList", asker + "&stationid=2004&deviceid=16&version=1.5"},
      {shop::prizeList(), "GetAwardList", asker + "&password=AB12" + build},
      {shop::alipayOrder(diamonds), "requestzfborder", "&" + alipay, alipay},
      {shop::alipayOrder(cards), "requestzfborder", "&" + alipayCards + "&PayType=2", alipayCards, "&stationid=2000"},
      {shop::weChatOrder(diamonds), "RequestLuaWXOrder", "&" + weChat, weChat},
      {shop::weChatOrder(cards), "RequestLuaWXOrder", "&" + weChatCards + "&PayType=2", weChatCards},
      {enterprise(), "RequestLuaWXOrder", "&" + weChat, weChat, "&PlatformID=1"},
      {shop::convertScore({100000, 1000}), "ConvertScore", "&" + convert, convert},
      {shop::convertAward({.id = "3"}, 2, {"青岚", "13800138000", "", "A&B 1+1%"}), "ConvertAward",
       "&" + award + "A%26B 1%2B1%25" + awardEnd, award + "A&B 1+1%" + awardEnd},
  };
  for (auto& one : cases) {
    EXPECT_EQ(one.sent.url, "http://web:1/Ashx/ProService.ashx?action=" + one.action);
    // For the prize order the body and the digest text differ: the address is sent as "A%26B
    // 1%2B1%25", with its blank left alone, but hashed as the plain "A&B 1+1%". Hashing the
    // escaped form would change the token.
    EXPECT_EQ(one.sent.body(), one.body + (one.digestOf.empty() ? "" : "&token=" + md5(one.digestOf)) + one.end);
  }
}

// An amount is digits with at most one point, and what follows the point is dropped rather than
// rounded, so "12.9" gives 12.
TEST(ShopRules, TheBankTakesPlainDecimalsOnly) {
  for (auto [typed, coins] : {std::pair{"12.9", 12}, {"0.5", 0}, {".5", 0}, {"7.", 7}, {"007", 7}})
    EXPECT_EQ(wholeCoins(typed), coins) << typed;
  // A lone point has no digit to read, and the twenty nines do not fit the number. Both give no
  // value at all, which is different from the 0 that "0.5" gives.
  for (auto* typed : {"", ".", "1.2.3", "nan", "inf", "0x10", "1e3", "-5", " 5", "99999999999999999999"})
    EXPECT_FALSE(wholeCoins(typed)) << typed;
}

// Name, phone number, QQ number and address are checked in that order. The rows that fail on one
// of the first three also have a bad address, so the complaint shows which check came first.
TEST(ShopRules, ADeliveryIsCheckedInOrder) {
  auto& sim = simulated(Platform::Android);
  const char *mobile = "13800138000", *address = "青岚1";
  // Where no complaint is expected the whole answer is compared and must be empty; otherwise just
  // its opening words are. An empty QQ number is accepted, but "1234" is not.
  for (auto& [to, complaint] : {std::pair<Delivery, std::string>{{"岚", mobile, "", address}, ""},
                                {{"岚", mobile, "10000", address}, ""},
                                {{"a", "", "1", ""}, "姓名必须"},
                                {{"青岚青岚青岚青岚", mobile, "", address}, "姓名必须"},
                                {{"岚", "1380013800", "1", ""}, "手机号码"},
                                {{"岚", mobile, "1234", ""}, "请输入正确的QQ"},
                                {{"岚", mobile, "", "abcd"}, "请输入详细地址"}})
    EXPECT_EQ(complaintAbout(to).substr(0, complaint.empty() ? complaint.npos : complaint.size()), complaint);
  // The phone's own word filter now refuses the name. The phone number is missing as well, so this
  // complaint shows that the filter is asked before the number is checked.
  sim.answers["onAccountFilter"] = false;
  EXPECT_EQ(complaintAbout({"岚"}), "输入的姓名含非法字符，请重新输入！");
}

// Prices arrive with currency signs and letters around them, and the amount is taken out of the
// text.
TEST(ShopRules, OddProductsAreReadForWhatTheySay) {
  auto market = readHuaWeiProducts(Value::fromJson(R"([{"Price":"¥6.00","ProductDesc":"送60钻石7天"},{"Price":"CNY 618.00"}])"));
  ASSERT_EQ(market.size(), 2U);
  EXPECT_EQ(market[0].lPrice, 6);
  // The description holds two numbers, 60 and 7, and the first is the count. The second row has no
  // description, so its count stays empty instead of becoming 0.
  EXPECT_EQ(market[0].count, 60);
  EXPECT_FALSE(market[1].count);
  // Joining the two labels shows that the server's price text appears exactly once between them,
  // neither lost nor doubled.
  EXPECT_EQ(waresOf(market)[1].price + waresOf(market)[1].marketPrice, "CNY 618.00");
  // Numbers may come as strings. The price of 30.5 counts as 30 when whole, and CardTypeID 5 is
  // read as card type 1.
  auto listed = readProducts(Value::fromJson(R"([{"Price":"30.5","PresentIngot":"300","CardTypeID":5}])"), Goods::Diamonds).at(0);
  EXPECT_EQ(std::tuple(listed.wholePrice(), listed.count, listed.cardType), std::tuple(30, 300, 1));
  EXPECT_EQ(readPrizes(Value::fromJson(R"([{"AwardID":"A-3"}])")).at(0).id, "A-3") << "it is ordered under this";
  // A number 1 is not enough to allow WeChat payment.
  EXPECT_FALSE(allowsWeChatPay(Value::Map{{"AllowWxPay", 1}}));
}
