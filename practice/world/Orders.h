// What the shop sells, and what was ordered. Every payment is credited once, however often its notice comes.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "practice/world/Accounts.h"

struct Merchandise {
  int64_t price, diamonds, roomCards;  // the price is in yuan
  std::string id() const { return (diamonds ? "com.qinglan.KVQZA" : "card") + std::to_string(price); }
};
inline constexpr Merchandise Shelf[] = {{6, 60, 0}, {30, 300, 0}, {60, 600, 0}, {128, 1280, 0}, {328, 3280, 0}, {618, 6180, 0},
                                        {6, 0, 3},  {18, 0, 10},  {50, 0, 30},  {98, 0, 60},    {188, 0, 120}};
const Merchandise* merchandise(const std::string& id);
const Merchandise* merchandise(int64_t price, bool roomCards);

struct Order {
  uint32_t dwUserID = 0;
  std::string merchandise;
  bool paid = false;
  void keep(auto& io) { io("user", dwUserID, "merchandise", merchandise, "paid", paid); }
};

struct Parcel {  // prizes on their way to a player
  uint32_t dwUserID = 0;
  int64_t prize = 0, count = 0;
  std::string name, phone, qq, address;
  void keep(auto& io) {
    io("user", dwUserID, "prize", prize, "count", count, "name", name, "phone", phone, "qq", qq, "address", address);
  }
};

class Orders {
 public:
  static constexpr char Name[] = "orders";
  explicit Orders(World& world) : world_(world) {}
  void keep(auto& io) { io("all", all, "parcels", parcels); }

  std::string place(const Account&, const Merchandise&);                              // its number
  bool settle(const std::string& number, int64_t price);                              // false: no such order, or another price
  bool redeem(const std::string& receipt, uint32_t dwUserID, const std::string& id);  // bought in a store, without an order

  std::map<std::string, Order> all;
  std::vector<Parcel> parcels;

 private:
  World& world_;
};
