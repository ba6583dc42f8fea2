// The players that the practice servers know. Sockets and web read and change the same wealth, here.
#pragma once
#include <list>
#include <string>

#include "practice/world/World.h"
#include "wire/AccountRecords.h"

struct Account {
  uint32_t dwUserID = 0;
  std::string szAccount, szNickName, szLogonPass, szInsurePass;  // digests in capitals, as the client sends them
  std::string szMobilePhone, szUserUin;                          // bound phone; identity at another platform
  std::string szPassportID, szCompellation;
  uint16_t wFaceID = 1;
  uint32_t dwCustomID = 0;
  uint8_t cbGender = df::GENDER_SECRET;
  int64_t lUserScore = 20000, lUserInsure = 0, lUserIngot = 100, lUserMedal = 0, lUserRoomCard = 10;
  uint32_t dwWinCount = 0, dwLostCount = 0, dwDrawCount = 0, dwFleeCount = 0, dwExperience = 0;
  uint8_t cbTakedTimes = 0;  // subsidies on that day
  int32_t lTakedDay = 0;
  uint8_t cbMemberOrder = 0;  // until dwMemberOver
  uint32_t dwMemberOver = 0;
  void keep(auto& io) {
    io("id", dwUserID, "account", szAccount, "nickname", szNickName, "logonPass", szLogonPass, "insurePass", szInsurePass);
    io("phone", szMobilePhone, "uin", szUserUin, "passport", szPassportID, "realName", szCompellation);
    io("face", wFaceID, "customFace", dwCustomID, "gender", cbGender);
    io("coins", lUserScore, "bank", lUserInsure, "diamonds", lUserIngot, "medals", lUserMedal, "roomCards", lUserRoomCard);
    io("wins", dwWinCount, "losses", dwLostCount, "draws", dwDrawCount, "flights", dwFleeCount, "experience", dwExperience);
    io("subsidies", cbTakedTimes, "subsidyDay", lTakedDay, "member", cbMemberOrder, "memberOver", dwMemberOver);
  }

  uint16_t wLockServerID = df::INVALID_ITEM;  // the room where a hand of this player still runs

  uint32_t dwGameID() const { return dwUserID + 100000; }
  uint8_t memberOrder() const { return World::now() < dwMemberOver ? cbMemberOrder : uint8_t(0); }
  UserWealth wealth() const;
};

inline constexpr char NotYou[] = "登录信息有误，请重新登录！";  // for whoever fails to prove an account

class Accounts {
 public:
  static constexpr char Name[] = "accounts";
  explicit Accounts(World& world) : world_(world) {}
  void keep(auto& io) { io("all", all_); }

  Account& add(const std::string& name, const std::string& digest);
  Account* byID(uint32_t dwUserID);
  Account* byID(uint32_t dwUserID, const std::string& digest);  // only with the right log-on digest
  Account* byName(const std::string& szAccount);
  Account* byPhone(const std::string& szMobilePhone);
  Account* byUin(const std::string& szUserUin);
  const std::list<Account>& all() const { return all_; }
  void save() const { world_.save(); }

 private:
  template <class F>
  Account* first(F fits);
  World& world_;
  std::list<Account> all_;  // others keep pointers
};
