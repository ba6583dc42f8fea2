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

  void openDoor();   // log-on and registration
  void openLists();  // games, rooms, agents
  void openBank();
  void openSubsidy();
  void openPhone();
  void openProfile();

  void welcome(Peer&, Account*, const char* otherwise);
  void tellRooms(Peer&, uint16_t kind);
  void tellLists(Peer&);
  void tellAgents(Peer&, uint16_t kind);
  static void no(Peer&, unsigned question, const char* why);  // each desk has its own
  void bank(Peer&, unsigned sub, Account*, int64_t toInsure, const char* done);
  bool proved(const std::string& phone, const std::string& digest);

  Accounts& accounts_;
  const House& house_;
  std::map<std::string, std::string> codes_;  // sent to a phone, not used yet
};
