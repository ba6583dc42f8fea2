/*
 * Keeps the accounts in one list and finds them by number, name, phone or outside identity. The
 * lookups share first(), which returns a pointer into the list, or null if nothing fits.
 */
#include "practice/world/Accounts.h"

#include <algorithm>

UserWealth Account::wealth() const { return {15, lUserIngot, lUserMedal, lUserScore, lUserRoomCard}; }

Account& Accounts::add(const std::string& name, const std::string& digest) {
  // Numbers start at 1001 and go on from the last account, so the list has to stay in ascending
  // order.
  auto id = all_.empty() ? 1001 : all_.back().dwUserID + 1;
  auto& account = all_.emplace_back();
  account.dwUserID = id;
  account.szAccount = account.szNickName = name;
  account.szLogonPass = account.szInsurePass = digest;
  return account;
}

template <class F>
Account* Accounts::first(F fits) {
  auto found = std::ranges::find_if(all_, fits);
  return found == all_.end() ? nullptr : &*found;
}
Account* Accounts::byID(uint32_t id) {
  return first([&](auto& a) { return a.dwUserID == id; });
}
Account* Accounts::byID(uint32_t id, const std::string& digest) {
  return first([&](auto& a) { return a.dwUserID == id && a.szLogonPass == digest; });
}
Account* Accounts::byName(const std::string& name) {
  return first([&](auto& a) { return a.szAccount == name; });
}
// An empty phone finds nobody; otherwise it would match the first account without one. byUin()
// does the same.
Account* Accounts::byPhone(const std::string& phone) {
  return first([&](auto& a) { return !phone.empty() && a.szMobilePhone == phone; });
}
Account* Accounts::byUin(const std::string& uin) {
  return first([&](auto& a) { return !uin.empty() && a.szUserUin == uin; });
}
