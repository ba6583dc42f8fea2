// The gateway: notices that run over the lobby. Private tables and clubs answer that they are not open yet.
#pragma once
#include <string>
#include <vector>

#include "practice/Service.h"

class Gateway : public Service {
 public:
  Gateway(Misfortunes&, unsigned seed);
  void push(const std::string& notice);  // "0xFF0000#red words#words", to everybody who is there

  std::vector<std::string> notices{"0xFFD700#青岚棋舟苑#祝您好运连连！", "连环扣房间已开放，快来试试手气！"};

 private:
  void refuse(Peer&, const CCmd_Data&) override;
};
