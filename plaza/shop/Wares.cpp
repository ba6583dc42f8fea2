/*
 * Reads the server's lists into the shop's records and checks what the player types. Each list
 * goes through readEach with a reader for one entry. The helpers amount and yuan keep the numbers
 * they read between 0 and Most.
 */
#include "plaza/shop/Wares.h"

#include <algorithm>

#include "client/Text.h"
#include "floor/base/Number.h"
#include "phone/Device.h"
#include "wire/LogonRecords.h"

static constexpr char Figures[] = "0123456789";
static constexpr int64_t Most = 1'000'000'000'000;  // keeps sums and products of a server's numbers in range

static int64_t amount(const Value& number) { return std::clamp<int64_t>(number.number(), 0, Most); }
static double yuan(const Value& price) { return price.real() > 0 ? std::min(price.real(), double(Most)) : 0; }

static Product readDiamonds(const Value& one) {
  // Types 1 to 4 are kept and everything else becomes 1, so 7 is read as 1.
  auto type = one["CardTypeID"].number();
  return {.productID = one["ProductID"].text(),
          .count = amount(one["PresentIngot"]),
          .lPrice = yuan(one["Price"]),
          .name = one["ProductName"].text(),
          .description = one["Description"].text(),
          .cardType = type >= 1 && type <= 4 ? int(type) : 1};
}

static Product readRoomCards(const Value& one) {
  auto cards = amount(one["PresentCard"]);
  return {Goods::RoomCards, one["CardID"].text(), cards, yuan(one["Price"]), "房卡", std::to_string(cards), 0};
}

// Huawei's entries carry texts meant for display. "¥12.00" loses its sign and gives the price 12
// with an empty marketPrice; a price that does not read as a positive number is kept word for word
// in marketPrice. The count is the first run of digits in the description, so "60 diamonds" gives
// 60.
static Product readHuaWeiProduct(const Value& one) {
  static constexpr std::string_view Sign = "¥";
  auto priced = one["Price"].text(), price = priced, count = one["ProductDesc"].text();
  for (std::size_t at; (at = price.find(Sign)) != price.npos;) price.erase(at, Sign.size());
  count.erase(0, count.find_first_of(Figures));
  count.resize(std::min(count.size(), count.find_first_not_of(Figures)));
  return {.productID = one["ProductId"].text(),
          .count = asNumber<int64_t>(count),
          .lPrice = yuan(price),
          .marketPrice = yuan(price) > 0 ? "" : priced};
}

Products readProducts(const Value& list, Goods goods) {
  return readEach(list, goods == Goods::Diamonds ? readDiamonds : readRoomCards);
}
Products readHuaWeiProducts(const Value& list) { return readEach(list, readHuaWeiProduct); }

std::vector<Offer> readOffers(const Value& list) {
  return readEach(list, [](const Value& one) { return Offer{amount(one["PresentScore"]), amount(one["Price"])}; });
}

std::vector<Prize> readPrizes(const Value& list) {
  return readEach(list, [](const Value& one) {
    return Prize{one["AwardID"].text(), one["AwardName"].text(), amount(one["Price"]), amount(one["Inventory"])};
  });
}

Delivery readDelivery(const Value& info) {
  return {info["Compellation"].text(), info["MobilePhone"].text(), info["QQ"].text(), info["DwellingPlace"].text()};
}

bool allowsWeChatPay(const Value& config) { return config["AllowWxPay"].number() == 1 && config["AllowWxUserPay"].number() == 1; }

// Takes digits with at most one point and drops the fraction: "12.5" gives 12 and ".5" gives 0. An
// empty text, a lone point, a minus sign or a second point gives nothing.
std::optional<int64_t> wholeCoins(std::string_view typed) {
  auto point = std::min(typed.find_first_not_of(Figures), typed.size());
  bool plain = point == typed.size() || (typed[point] == '.' && typed.find_first_not_of(Figures, point + 1) == typed.npos);
  if (!plain || typed.find_first_of(Figures) == typed.npos) return {};
  return point ? asNumber<int64_t>(typed.substr(0, point)) : 0;
}

// Returns the first complaint, or an empty text when there is none. The QQ number may be left out:
// length 0 passes, while 1 to 4 is refused.
std::string complaintAbout(const Delivery& to) {
  int name = funex::gbkTextLen(to.name), qq = funex::gbkTextLen(to.qq);
  if (name < 2 || name > 15) return "姓名必须为2~15个字符，请重新输入！";
  if (!dc::accountFilter(to.name)) return "输入的姓名含非法字符，请重新输入！";
  if (funex::gbkTextLen(to.mobile) != 11) return "手机号码必须为11位，请重新输入！";
  if (qq >= 1 && qq <= 4) return "请输入正确的QQ号码！";
  if (funex::gbkTextLen(to.address) < 5) return "请输入详细地址！";
  return {};
}
