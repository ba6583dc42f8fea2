/*
 * Finds goods on the shelf and turns payments into diamonds or room cards on the buyer's account.
 * An order is stored unpaid under its number and later settled against the price that was paid. A
 * store receipt becomes an order on the spot and takes the same path through settling.
 */
#include "practice/world/Orders.h"

#include <algorithm>
#include <utility>

template <class Fits>
static const Merchandise* first(Fits fits) {
  auto found = std::ranges::find_if(Shelf, fits);
  return found == std::end(Shelf) ? nullptr : found;
}
const Merchandise* merchandise(const std::string& id) {
  return first([&](auto& one) { return one.id() == id; });
}
const Merchandise* merchandise(int64_t price, bool roomCards) {
  return first([&](auto& one) { return one.price == price && (one.roomCards > 0) == roomCards; });
}

std::string Orders::place(const Account& buyer, const Merchandise& wanted) {
  // Counts on from the size of the map, so the first number is QL100001. Entries must stay in the
  // map, or a number would come again and overwrite an older order.
  auto number = "QL" + std::to_string(100001 + all.size());
  all[number] = {buyer.dwUserID, wanted.id()};
  world_.save();
  return number;
}

bool Orders::settle(const std::string& number, int64_t price) {
  auto order = all.find(number);
  if (order == all.end()) return false;
  auto* bought = merchandise(order->second.merchandise);
  auto* buyer = world_.get<Accounts>().byID(order->second.dwUserID);
  if (!bought || !buyer || bought->price != price) return false;
  // A repeated notice finds the flag set and reports success without a second credit.
  if (std::exchange(order->second.paid, true)) return true;
  buyer->lUserIngot += bought->diamonds;
  buyer->lUserRoomCard += bought->roomCards;
  world_.save();
  return true;
}

bool Orders::redeem(const std::string& receipt, uint32_t dwUserID, const std::string& id) {
  auto* bought = merchandise(id);
  if (!bought || receipt.empty() || !world_.get<Accounts>().byID(dwUserID)) return false;
  auto number = "receipt " + receipt;
  // Keeps an order that this receipt already has, and with it the paid flag.
  all.try_emplace(number, Order{dwUserID, id});
  return settle(number, bought->price);
}
