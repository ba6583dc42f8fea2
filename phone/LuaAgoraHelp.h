// Live voice and video at the table, through the phone's own service. Most builds have none.
#pragma once
#include <cstdint>
#include <memory>
#include <string>

class CAgoraHelp {  // one connection to a channel
 public:
  void joinAV(const std::string& channel, uint32_t dwUserID);  // leaves the channel that it was in
  void leaveAV();

 private:
  bool joined_ = false;
};

namespace LuaAgoraHelp {
inline bool supported = false;             // set at the start
std::unique_ptr<CAgoraHelp> createMode();  // nullptr: this build has none
}  // namespace LuaAgoraHelp
