// Platform, build settings and server addresses, read once from a profile file.
#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "phone/Platform.h"

struct BuildSettings {
  using Feature = std::optional<std::string>;  // a feature of the build is on when it has any value

  Platform platform = Platform::iOS;
  int STATION_ID = 0;
  std::string APP_VERSION, BASE_LOGIC_VERSION, BASE_RES_VERSION;
  uint16_t MARKET_ID = 0;
  uint8_t DEVICE_TYPE = 0;
  uint32_t APP_SOURCE = 0;

  // Where the servers are; replaced by what the service host answers.
  std::string ServiceHost, DomainGetLogon, WebAddress, URL_LUA, URL_APP;
  std::string VideoHost;                                       // serves the replays; never replaced by the service host
  std::string MobileHost, TestHost;                            // serve the pages that invitations link to
  std::string StationHost;                                     // looks up stations and street addresses by position
  std::string WeChatHost;                                      // WeChat's own web API
  std::string TestWeChatName, TestWeChatUin, TestWeChatImage;  // the stand-in WeChat user of the desktop build
  uint16_t PortGetLogon = 0;
  bool SecureLinks = false;  // the service host, log-on, gateway and rooms speak TLS

  Feature VideoVersion, MediaVersion, GPSVersion, BDGPSSupport, IntentVersionEX, VIDEO_SHARE_START, MatchVersion;
  Feature HUAWEI_SDK, XIAOLIAO_SDK, MOSTONE_SDK, IMPL_SDK, Agora_Version, APNsVersion, AliPayVersionNew;
  Feature VERT, ENTERPRISE_LEVEL, ENTERPRISE_WECHAT, GameListSpecial;

  double latitude = 0, longitude = 0;  // the last known position

  char letter() const { return platform == Platform::iOS ? 'i' : platform == Platform::Android ? 'a' : 'w'; }
};
inline BuildSettings appdf;
inline constexpr int MainStation = 2000;
inline constexpr int RoomCardStation = 2008;  // its shop puts room cards first

struct StartOptions {
  std::string profile = {};   // a file; else the edition that the client ships with
  std::string platform = {};  // "windows", "android" or "ios"; else the profile's
  std::string server = {};    // host:port of the web services; else the profile's
  std::string data = {};      // the writable folder; else the user's own
};

// Fills appdf, and df with the edition's switches. False, with a line in the log, when the profile cannot be read.
bool loadProfile(const StartOptions& = {});
void loadEdition();         // resets df to the profile's values, at every start of the lobby
void useServerAddresses();  // copies the server addresses from appdf to df

std::string serviceUrl(const std::string& page);      // a page on the service host
std::string trialUrl(const std::string& page);        // like serviceUrl, but on the test host in a test build
std::string installed(const std::string& file = {});  // where the lobby's and the games' files lie in the writable folder
std::string lobbyList();                              // the path of the lobby's FileList
