// The gateway: it knows the user of each connection and sends the lobby's notices. Tables, clubs and matches are desks on it.
#pragma once
#include <string>
#include <vector>

#include "practice/Service.h"
#include "practice/world/Accounts.h"

class Gateway : public Service {
 public:
  Gateway(Misfortunes&, unsigned seed, Accounts&);

  Account* prove(Peer&, uint32_t dwUserID, const std::string& digest);  // logs the connection on; nullptr: wrong credentials
  void tell(uint32_t dwUserID, const CCmd_Data&);                       // to every connection that he is logged on with
  void push(const std::string& notice);                                 // "0xFF0000#red words#words", to all who have entered

  std::vector<std::string> notices{"0xFFD700#青岚棋舟苑#0xFFF4D6#祝您好运连连！", "0xFFF4D6#连环扣房间已开放，快来试试手气！"};

 private:
  template <class Request>
  void enter(Peer&, const Request&);

  Accounts& accounts_;
};
