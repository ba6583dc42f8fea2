#include "practice/Accounts.h"

#include <algorithm>

#include "floor/base/Log.h"
#include "floor/store/Files.h"

struct SavedAccounts {
  static constexpr uint32_t Form = 0x51410001;  // grows when an account gets other fields
  uint32_t form = Form;
  std::vector<Account> all;
  void wire(auto& io) { io(form, all); }
  bool sound() const { return form == Form; }
};

UserWealth Account::wealth() const { return {15, lUserIngot, lUserMedal, lUserScore, lUserRoomCard}; }

Accounts::Accounts(std::string file) : file_(std::move(file)) {
  auto bytes = readFile(file_);
  if (!bytes) return;
  auto saved = readRecord<SavedAccounts>(*bytes);
  if (saved)
    all_.assign(saved->all.begin(), saved->all.end());
  else
    say("Practice", file_, "cannot be read: a fresh start");
}

void Accounts::save() const {
  if (!file_.empty() && !writeFile(file_, bytesOf(SavedAccounts{.all = {all_.begin(), all_.end()}})))
    say("Practice", file_, "cannot be written");
}

Account& Accounts::add(const std::string& name, const std::string& digest) {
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
Account* Accounts::byPhone(const std::string& phone) {
  return first([&](auto& a) { return !phone.empty() && a.szMobilePhone == phone; });
}
Account* Accounts::byUin(const std::string& uin) {
  return first([&](auto& a) { return !uin.empty() && a.szUserUin == uin; });
}
