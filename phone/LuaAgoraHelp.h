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
// The service's own numbers. The lobby needs none of them; they are for games that ask more of a channel.
enum VideoProfile {
  VIDEOPROFILE_INVALID = -1,
  AgoraRtc_VideoProfile_120P = 0,
  VIDEOPROFILE_240P = 20,
  VIDEOPROFILE_360P = 30,
  VIDEOPROFILE_480P = 40,
  VIDEOPROFILE_720P = 50,
  VIDEOPROFILE_1080P = 60,
  VIDEOPROFILE_1440P = 66,
  VIDEOPROFILE_4K = 70,
  VIDEOPROFILE_DEFAULT = VIDEOPROFILE_360P,
  // Square and narrow ones, on iOS only.
  VIDEOPROFILE_120P_3 = 2,
  VIDEOPROFILE_180P = 10,
  VIDEOPROFILE_180P_3 = 12,
  VIDEOPROFILE_180P_4 = 13,
  VIDEOPROFILE_240P_3 = 22,
  VIDEOPROFILE_240P_4 = 23,
  VIDEOPROFILE_360P_3 = 32,
  VIDEOPROFILE_480P_3 = 42,
};
enum ChannelProfile { CHANNEL_PROFILE_GAME_FREE_MODE = 2, CHANNEL_PROFILE_GAME_COMMAND_MODE };
enum ClientRole { CLIENT_ROLE_BROADCASTER = 1, CLIENT_ROLE_AUDIENCE };
enum AudioRoute {
  AUDIO_ROUTE_DEFAULT = -1,
  AUDIO_ROUTE_HEADSET,
  AUDIO_ROUTE_EARPIECE,
  AUDIO_ROUTE_SPEAKERPHONE = 3,
  AUDIO_ROUTE_BLUETOOTH = 5
};
enum UserOffline { USER_OFFLINE_QUIT, USER_OFFLINE_DROPPED, USER_OFFLINE_BECOME_AUDIENCE };

inline bool supported = false;             // set at the start
std::unique_ptr<CAgoraHelp> createMode();  // nullptr: this build has none
}  // namespace LuaAgoraHelp
