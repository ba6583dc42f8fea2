// What the client and the log-on server say to each other: logging on, and the lobby's lists.
#pragma once
#include "floor/stage/Calendar.h"
#include "wire/Codes.h"
#include "wire/Wire.h"

using Digest = Hidden<df::LEN_MD5>;
using MachineID = Text<df::LEN_MACHINE_ID>;

constexpr bool isWealth(auto... amounts) {  // positive or negative, and small enough that sums cannot overflow
  constexpr int64_t Most = 1'000'000'000'000'000'000;
  return ((amounts > -Most && amounts < Most) && ...);
}

// ---- Logging on: MDM_MB_LOGON

struct LogonHead {
  uint16_t wKindID = df::INVALID_ITEM, wMarketID = 0;
  uint8_t cbDeviceType = 0;
  uint32_t dwAppVersion = 0, dwPlazaVersion = 0;
  constexpr void wire(auto& io) { io(wKindID, wMarketID, cbDeviceType, dwAppVersion, dwPlazaVersion); }
};

struct LogonAccounts {
  LogonHead head;
  uint32_t dwStationID = 0, dwReserved = 0;
  Digest szPassword;
  Text<df::LEN_ACCOUNTS> szAccounts;
  MachineID szMachineID;
  Text<df::LEN_MOBILE_PHONE> szMobilePhone;
  constexpr void wire(auto& io) { io(head, dwStationID, dwReserved, szPassword, szAccounts, szMachineID, szMobilePhone); }
};
static_assert(wireSize<LogonAccounts> == 249);

struct RegisterAccounts {
  LogonHead head;
  uint32_t dwStationID = 0;
  Digest szPassword;
  uint16_t wFaceID = 0;
  uint8_t cbGender = 0;
  Text<df::LEN_ACCOUNTS> szAccounts;
  Text<df::LEN_NICKNAME> szNickName;
  MachineID szMachineID;
  Text<df::LEN_MOBILE_PHONE> szMobilePhone;
  constexpr void wire(auto& io) {
    io(head, dwStationID, szPassword, wFaceID, cbGender, szAccounts, szNickName, szMachineID, szMobilePhone);
  }
};
static_assert(wireSize<RegisterAccounts> == 312);

struct LogonOtherPlatform {
  LogonHead head;
  uint8_t cbGender = 0;
  uint32_t dwStationID = 0, dwReserved = 0;
  uint8_t cbPlatformID = 0;
  Hidden<33> szUserUin;
  Text<df::LEN_NICKNAME> szNickName;
  Text<16> szSystem;
  MachineID szMachineID;
  Text<df::LEN_MOBILE_PHONE> szMobilePhone;
  constexpr void wire(auto& io) {
    io(head, cbGender, dwStationID, dwReserved, cbPlatformID, szUserUin, szNickName, szSystem, szMachineID, szMobilePhone);
  }
};
static_assert(wireSize<LogonOtherPlatform> == 283);

struct LogonMobilePhone {
  LogonHead head;
  uint32_t dwStationID = 0, dwReserved = 0;
  Digest szPassword;
  Text<df::LEN_MOBILE_PHONE> szMobilePhone;
  MachineID szMachineID;
  constexpr void wire(auto& io) { io(head, dwStationID, dwReserved, szPassword, szMobilePhone, szMachineID); }
};
static_assert(wireSize<LogonMobilePhone> == 185);

struct SystemTime {
  uint16_t wYear = 0, wMonth = 0, wDayOfWeek = 0, wDay = 0, wHour = 0, wMinute = 0, wSecond = 0, wMilliseconds = 0;
  constexpr void wire(auto& io) { io(wYear, wMonth, wDayOfWeek, wDay, wHour, wMinute, wSecond, wMilliseconds); }
  bool operator==(const SystemTime&) const = default;
  Date date() const { return {wYear, wMonth, wDay, wHour, wMinute, wSecond}; }
  static SystemTime of(const Date& d) {
    auto word = [](int number) { return uint16_t(number); };
    return {word(d.year), word(d.month), word(d.weekday()), word(d.day), word(d.hour), word(d.minute), word(d.second)};
  }
};

struct LogonSuccess {
  uint16_t wFaceID = 0;
  uint8_t cbGender = 0;
  uint32_t dwCustomID = 0, dwUserID = 0, dwGameID = 0, dwStationID = 0, dwExperience = 0, dwLoveLiness = 0;
  Text<df::LEN_NICKNAME> szNickName;
  Text<df::LEN_ACCOUNTS> szAccount;
  Digest szLogonPass, szInsurePass;
  int64_t lUserIngot = 0, lUserMedal = 0, lUserScore = 0, lUserInsure = 0;
  uint8_t cbMemberOrder = 0;
  SystemTime MemberOverDate;
  uint16_t wLockServerID = df::INVALID_ITEM;
  Blocks blocks;  // DTP_USER_UIN, DTP_BIND_MOBILEPHONE
  constexpr void wire(auto& io) {
    io(wFaceID, cbGender, dwCustomID, dwUserID, dwGameID, dwStationID, dwExperience, dwLoveLiness, szNickName, szAccount);
    io(szLogonPass, szInsurePass, lUserIngot, lUserMedal, lUserScore, lUserInsure, cbMemberOrder, MemberOverDate, wLockServerID);
    io(blocks);
  }
  bool sound() const { return dwUserID && isWealth(lUserIngot, lUserMedal, lUserScore, lUserInsure); }
};
static_assert(wireSize<LogonSuccess> == 338);

struct OperateResult {  // also every refusal that has a code and words
  int32_t lResultCode = 0;
  RestText szDescribe;
  constexpr void wire(auto& io) { io(lResultCode, szDescribe); }
};
using LogonFailure = OperateResult;

struct LogonFinish {
  uint32_t dwPayRight = 0;
  int64_t lUserRoomCard = 0;
  constexpr void wire(auto& io) { io(dwPayRight, lUserRoomCard); }
  bool sound() const { return isWealth(lUserRoomCard); }
};

struct UpdateNotify {
  uint8_t cbMustUpdate = 0, cbAdviceUpdate = 0;
  uint32_t dwCurrentVersion = 0;
  constexpr void wire(auto& io) { io(cbMustUpdate, cbAdviceUpdate, dwCurrentVersion); }
};

// ---- Lists: MDM_MB_SERVER_LIST

struct GetServer {
  uint16_t wKindID = 0;
  uint32_t dwUserID = 0;
  constexpr void wire(auto& io) { io(wKindID, dwUserID); }
};
static_assert(wireSize<GetServer> == 6);

struct GetList {
  uint32_t dwStationID = 0;
  constexpr void wire(auto& io) { io(dwStationID); }
};

struct GetServerAgent {
  uint16_t wKindID = 0;
  constexpr void wire(auto& io) { io(wKindID); }
};

struct GameKindItem {
  uint16_t wKindID = 0, wTypeID = 0, wJoinID = 0, wSortID = 0, wGameID = 0;
  uint32_t dwOnLineCount = 0;
  Text<32> szKindName, szProcessName;
  constexpr void wire(auto& io) { io(wKindID, wTypeID, wJoinID, wSortID, wGameID, dwOnLineCount, szKindName, szProcessName); }
};
static_assert(wireSize<GameKindItem> == 142);

struct GameServerItem {
  uint16_t wKindID = 0, wSortID = 0, wServerID = 0, wServerPort = 0, wServerType = 0;
  uint32_t dwMaxPlayer = 0, dwOnLineCount = 0, dwServerAddrDX = 0;
  Text<df::LEN_SERVER> szServerName;
  Text<df::LEN_DOMAIN> szServerDomain;
  int64_t lCellScore = 0, lMinEnterScore = 0, lMaxEnterScore = 0;  // lMaxEnterScore 0: no upper limit
  constexpr void wire(auto& io) {
    io(wKindID, wSortID, wServerID, wServerPort, wServerType, dwMaxPlayer, dwOnLineCount, dwServerAddrDX);
    io(szServerName, szServerDomain, lCellScore, lMinEnterScore, lMaxEnterScore);
  }
  bool IsYueZhan() const { return wServerType & df::TABLE_GENRE_CREATE; }  // private tables only: not in the room list
};
static_assert(wireSize<GameServerItem> == 236);

struct CreateChoice {
  uint16_t wPlayCount = 0;
  uint32_t dwPlayTime = 0, lConsumeIngot = 0, lConsumeIngot_Owner = 0, lRoomCard = 0, lRoomCard_Owner = 0;
  constexpr void wire(auto& io) { io(wPlayCount, dwPlayTime, lConsumeIngot, lConsumeIngot_Owner, lRoomCard, lRoomCard_Owner); }
};

struct tagCreateOptionItem {
  uint16_t wKindID = 0, wPlayerCount = 0, wOptionMask = 0, wSuportPayType = 0;
  uint8_t cbOptionCount = 0;  // so many of the choices are valid
  uint32_t lVideoIngot_User = 0, lVideoRoomCard_User = 0, lVideoIngot_Owner = 0, lVideoRoomCard_Owner = 0;
  int64_t lMinBaseScore = 0, lMaxBaseScore = 0;
  std::array<CreateChoice, 5> choices;
  constexpr void wire(auto& io) {
    io(wKindID, wPlayerCount, wOptionMask, wSuportPayType, cbOptionCount);
    io(lVideoIngot_User, lVideoRoomCard_User, lVideoIngot_Owner, lVideoRoomCard_Owner, lMinBaseScore, lMaxBaseScore, choices);
  }
};
static_assert(wireSize<tagCreateOptionItem> == 151);

struct GameOptionBlock {  // one game's rule description, as JSON
  uint16_t wKindID = 0;
  SizedText<1> szOption;
  constexpr void wire(auto& io) { io(wKindID, szOption); }
};

struct AgentItem {
  uint16_t wAgentID = 0, wAgentLevel = 0;
  uint32_t dwServiceAddr = 0;
  Text<df::LEN_DOMAIN> szServiceDomain;
  constexpr void wire(auto& io) { io(wAgentID, wAgentLevel, dwServiceAddr, szServiceDomain); }
};
static_assert(wireSize<AgentItem> == 134);

struct RoomAgent {
  struct Port {
    uint16_t wAgentID = 0, wServicePort = 0;
    constexpr void wire(auto& io) { io(wAgentID, wServicePort); }
  };
  uint16_t wServerID = 0;
  Counted<uint16_t, Port> agents;
  constexpr void wire(auto& io) { io(wServerID, agents); }
  bool sound() const { return agents.whole; }
};

struct tagAccessItem {
  uint16_t wAccessID = 0, wServicePort = 0;
  Text<df::LEN_SERVER> szServiceAddr;
  constexpr void wire(auto& io) { io(wAccessID, wServicePort, szServiceAddr); }
};
static_assert(wireSize<tagAccessItem> == 68);
