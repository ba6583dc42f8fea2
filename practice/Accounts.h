// The players that the practice servers know, in memory or in one small file.
#pragma once
#include <list>
#include <string>

#include "wire/AccountRecords.h"

struct Account {
  uint32_t dwUserID = 0;
  SizedText<1> szAccount, szNickName, szLogonPass, szInsurePass;  // digests in capitals, as the client sends them
  SizedText<1> szMobilePhone, szUserUin;                          // bound phone; identity at another platform
  SizedText<1> szPassportID, szCompellation;
  uint16_t wFaceID = 1;
  uint32_t dwCustomID = 0;
  uint8_t cbGender = df::GENDER_SECRET;
  int64_t lUserScore = 20000, lUserInsure = 0, lUserIngot = 100, lUserMedal = 0, lUserRoomCard = 10;
  uint32_t dwWinCount = 0, dwLostCount = 0, dwDrawCount = 0, dwFleeCount = 0, dwExperience = 0;
  uint8_t cbTakedTimes = 0;  // subsidies on that day
  int32_t lTakedDay = 0;
  void wire(auto& io) {
    io(dwUserID, szAccount, szNickName, szLogonPass, szInsurePass, szMobilePhone, szUserUin, szPassportID, szCompellation);
    io(wFaceID, dwCustomID, cbGender, lUserScore, lUserInsure, lUserIngot, lUserMedal, lUserRoomCard);
    io(dwWinCount, dwLostCount, dwDrawCount, dwFleeCount, dwExperience, cbTakedTimes, lTakedDay);
  }

  uint16_t wLockServerID = df::INVALID_ITEM;  // the room where a hand of this player still runs

  uint32_t dwGameID() const { return dwUserID + 100000; }
  UserWealth wealth() const;
};

class Accounts {
 public:
  explicit Accounts(std::string file = {});  // without a file nothing is kept

  Account& add(const std::string& name, const std::string& digest);
  Account* byID(uint32_t dwUserID);
  Account* byID(uint32_t dwUserID, const std::string& digest);  // only with the right log-on digest
  Account* byName(const std::string& szAccount);
  Account* byPhone(const std::string& szMobilePhone);
  Account* byUin(const std::string& szUserUin);
  void save() const;

 private:
  template <class F>
  Account* first(F fits);
  std::string file_;
  std::list<Account> all_;  // others keep pointers
};
