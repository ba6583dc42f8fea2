// On the web: coins for diamonds, and prizes for medals.
#include <algorithm>

#include "practice/PracticeServers.h"
#include "practice/world/Orders.h"

namespace {

// Offers are prices in diamonds, and a purchase must match one of them exactly. Each diamond
// brings CoinsForADiamond coins, so the offer of 50 pays 50 * 100 = 5000 coins.
constexpr int64_t CoinsForADiamond = 100, Offers[] = {10, 50, 100, 500, 1000, 5000};

// The price is in medals for one piece. The stock is the quantity at the start and stays constant;
// what is left of it comes from inventory().
struct Award {
  int64_t id;
  const char* name;
  int64_t price, stock;
};
constexpr Award Awards[] = {{1, "小鹭书签", 20, 500},
                            {2, "10元话费", 100, 200},
                            {3, "青岚茶杯", 150, 30},
                            {4, "竹制麻将", 1200, 8},
                            {5, "乌篷船模型", 5000, 3}};

HttpAnswer GetIngotList(const HttpRequest&) {
  Value list;
  for (auto price : Offers) list.add(Value::Map{{"PresentScore", price * CoinsForADiamond}, {"Price", price}});
  return Web::yes(Value::Map{{"list", list}});
}

class ExchangeDesk {
 public:
  explicit ExchangeDesk(PracticeServers& servers) : world_(servers.world), parcels_(world_.get<Orders>().parcels) {
    servers.web.on("GetIngotList", GetIngotList);
    servers.web.onPlayer("ConvertScore", [this](auto& request, Account& player) { return ConvertScore(request, player); });
    servers.web.onPlayer("GetAwardList", [this](auto&, Account& player) { return GetAwardList(player); });
    servers.web.onPlayer("ConvertAward", [this](auto& request, Account& player) { return ConvertAward(request, player); });
  }

 private:
  // Both balances change before the single save, so the stored world holds the whole exchange. The
  // answer carries the new balances.
  HttpAnswer ConvertScore(const HttpRequest& request, Account& player) {
    if (!Web::isSigned(request, {"password", "price", "privatekey", "servertime", "userid"})) return Web::no(BadSignature);
    auto price = request.number("price");
    // This also keeps out zero and negative prices. With -10 the balance check below would pass
    // and the exchange would run backwards, from coins to diamonds.
    if (!std::ranges::count(Offers, price)) return Web::no("没有这项兑换！");
    if (price > player.lUserIngot) return Web::no("您的钻石不足！");
    player.lUserIngot -= price;
    player.lUserScore += price * CoinsForADiamond;
    world_.save();
    return Web::yes(Value::Map{{"Score", player.lUserScore}, {"Ingot", player.lUserIngot}}, "兑换成功！");
  }

  // Nothing stores the remaining number: it is the stock less the counts of all parcels for this
  // prize. With 30 cups and parcels of 2 and 1, 27 are left. Dropping old parcels from the list
  // would therefore put their prizes back in stock.
  int64_t inventory(const Award& award) const {
    auto left = award.stock;
    for (auto& sent : parcels_) left -= sent.prize == award.id ? sent.count : 0;
    return left;
  }

  HttpAnswer GetAwardList(const Account& player) {
    Value data;
    for (auto& one : Awards)
      data.at("list").add(
          Value::Map{{"AwardID", one.id}, {"AwardName", one.name}, {"Price", one.price}, {"Inventory", inventory(one)}});
    // The address of an earlier parcel goes along with the list; a player without parcels gets no
    // userinfo at all.
    for (auto& sent : parcels_)  // the last one counts
      if (sent.dwUserID == player.dwUserID)
        data.at("userinfo") = Value::Map{
            {"Compellation", sent.name}, {"MobilePhone", sent.phone}, {"QQ", sent.qq}, {"DwellingPlace", sent.address}};
    return Web::yes(data);
  }

  HttpAnswer ConvertAward(const HttpRequest& request, Account& player) {
    if (!Web::isSigned(request, {"awardcount", "awardid", "compellation", "dwellingplace", "mobilephone", "password",
                                 "privatekey", "qq", "servertime", "userid"}))
      return Web::no(BadSignature);
    auto count = request.number("awardcount");
    auto award = std::ranges::find(Awards, request.number("awardid"), &Award::id);
    // The test for the end comes first because inventory() needs a real award. The count then lies
    // between 1 and the stock, which keeps the product below small and positive.
    if (award == std::end(Awards) || count < 1 || count > inventory(*award)) return Web::no("奖品库存不足！");
    if (count * award->price > player.lUserMedal) return Web::no("您的奖牌不足！");
    player.lUserMedal -= count * award->price;
    // The parcel is the order to send and the deduction from the stock in one, so it must be added
    // together with the payment: 5 pieces of award 2 cost 500 medals and lower its inventory by 5.
    parcels_.push_back({player.dwUserID, award->id, count, request["compellation"], request["mobilephone"], request["qq"],
                        request["dwellingplace"]});
    world_.save();
    Value data;
    data.at("userinfo").at("UserMedal") = player.lUserMedal;
    return Web::yes(data, "兑换成功，奖品将在72小时内发出！");
  }

  World& world_;
  std::vector<Parcel>& parcels_;
};

const bool known = Desks<PracticeServers>::add<ExchangeDesk>();

}  // namespace
