// The player who is logged on, and the account that the device remembers.
#pragma once
#include <optional>
#include <string>

#include "client/df.h"
#include "floor/base/Signal.h"
#include "floor/store/Value.h"
#include "wire/AccountRecords.h"
#include "wire/Proof.h"

enum class Wealth { Coins, Diamonds, Medals, RoomCards, Bank };
inline Signal<> WealthChanged;  // the current page gets it as onSocreUpdate()

struct LoggedOnUser : LogonSuccess {
  std::string szPassword;     // as typed; only for accounts that have one here
  std::string szMobilePhone;  // the phone that logged on
  std::string szMachine, szPushToken;
  std::optional<std::string> szBindMobilePhone, szUserUin;  // bound phone; identity at another platform
  int64_t lUserRoomCard = 0;
  uint32_t dwPayRight = 0;
  int nPlatform = df::ACCOUNT_TYPE_SELF;
  std::string szHeadUrlEx, szIconImage;  // avatars at WeChat and Huawei
  bool bAutoLogon = false;               // at the next start
  bool bHasLogon = false;                // somebody tried during this run of the lobby
  bool bSavePassword = false;

  void reset();                      // as the lobby begins
  void loadData();                   // the saved account
  void onSaveAccountConfig() const;  // what the account's kind needs to log on again
  void onLoadData(const LogonSuccess&);
  int64_t wealth(Wealth) const;
  void setWealth(Wealth, int64_t);  // the way to write it: every counter on the screen follows
  void apply(const UserWealth&);    // only what its mask names
};
inline LoggedOnUser GlobalUserItem;

uint32_t stationID();                              // the player's choice, else the build's own
std::optional<int64_t> readBalance(const Value&);  // from a web answer; nothing: no number, or one out of range
