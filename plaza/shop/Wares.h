// What the shop sells, as the web host and the market describe it, and the rules for what the player types.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "floor/store/Value.h"

enum class Goods { Diamonds, RoomCards };

struct Product {  // for money
  Goods goods = Goods::Diamonds;
  std::string productID = {};
  std::optional<int64_t> count = {};  // none: the market's description does not say
  double lPrice = 0;                  // yuan
  std::string name = {}, description = {};
  int cardType = 1;              // its corner badge, 1 to 4; 0: none
  std::string marketPrice = {};  // as the market writes it, where that is no plain number of yuan
  int64_t wholePrice() const { return int64_t(lPrice); }
};
using Products = std::vector<Product>;

struct Offer {  // coins for diamonds
  int64_t lScore = 0, lIngot = 0;
};

struct Prize {  // for medals
  std::string id = {}, name = {};
  int64_t price = 0, inventory = 0;
};

// An exchange that got no answer may have been carried out all the same.
inline constexpr char OutcomeUnknown[] = "网络连接失败，请先刷新余额，确认是否已兑换！";

struct Delivery {
  std::string name = {}, mobile = {}, qq = {}, address = {};
};

Products readProducts(const Value& list, Goods);
Products readHuaWeiProducts(const Value& list);
std::vector<Offer> readOffers(const Value& list);
std::vector<Prize> readPrizes(const Value& list);
Delivery readDelivery(const Value& userinfo);
bool allowsWeChatPay(const Value& payConfig);

std::optional<int64_t> wholeCoins(std::string_view typed);  // a plain decimal number, rounded down
std::string complaintAbout(const Delivery&);                // empty: it can be sent
