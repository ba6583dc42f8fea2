// The log-on server: who may come in, which games and rooms there are, and the desk for a player's own affairs.
#pragma once
#include <map>
#include <string>

#include "practice/Accounts.h"
#include "practice/House.h"
#include "practice/Service.h"

class LogonServer : public Service {
 public:
  LogonServer(Misfortunes&, unsigned seed, Accounts&, const House&);
  std::string codeFor(const std::string& phone) const;  // what the phone shows

 private:
  void refuse(Peer&, const CCmd_Data&) override;
  void outdated(Peer&, const CCmd_Data&) override;

  void openDoor();
  void logOn(Peer&, const LogonAccounts&);
  void logOnByPhone(Peer&, const LogonMobilePhone&);
  void logOnByPlatform(Peer&, const LogonOtherPlatform&);
  void enroll(Peer&, const RegisterAccounts&);
  void welcome(Peer&, Account*, const char* otherwise);

  void openLists();  // games, rooms, agents
  void tellRooms(Peer&, uint16_t kind);
  void tellLists(Peer&);
  void tellAgents(Peer&, uint16_t kind);

  static void no(Peer&, unsigned question, const char* why);  // each desk has its own

  void openBank();
  void moveCoins(Peer&, unsigned sub, Account*, int64_t toInsure, const char* words);
  Account* ownerOf(const BankOperate&);
  void tellBank(Peer&, const BankUpdate&);
  void deposit(Peer&, const BankOperate&);
  void withdraw(Peer&, const BankOperate&);
  template <class Query>
  void tellWealth(Peer&, const Query&);

  void openSubsidy();
  void tellSubsidy(Peer&, const BaseEnsureQuery&);
  void giveChallenge(Peer&, const GetValidateCode&);
  void paySubsidy(Peer&, const BaseEnsureTake&);

  void openPhone();
  bool proved(const std::string& phone, const std::string& digest);
  void sendCode(Peer&, const AcquireAuthCode&);
  void bindPhone(Peer&, const BindMobilePhone&);
  void unbindPhone(Peer&, const UnbindMobilePhone&);
  void resetPassword(Peer&, const ResetLogonPassword&);

  void openProfile();
  void changeGender(Peer&, const ModifyIndividual&);
  void changePassword(Peer&, const ModifyLogonPass&);
  void chooseFace(Peer&, const SystemFaceInfo&);
  void takePicture(Peer&, const CustomFaceInfo&);
  void tellFace(Peer&, const Account*);

  Accounts& accounts_;
  const House& house_;
  std::map<std::string, std::string> codes_;  // sent to a phone, not used yet
};
