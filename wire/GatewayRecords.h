// What the client and the gateway say to each other: notices and private tables. The clubs' records stand in ClubRecords.h.
#pragma once
#include "wire/LogonRecords.h"

// ---- Notices: MDM_GA_MESSAGE_SERVICE

struct EnterMessage {
  uint32_t dwUserID = 0, dwStationID = 0;
  constexpr void wire(auto& io) { io(dwUserID, dwStationID); }
};
static_assert(wireSize<EnterMessage> == 8);

struct EnterMessagePush {  // for builds that take push notices
  uint32_t dwUserID = 0, dwStationID = 0;
  uint8_t cbDeviceType = 0;
  uint32_t dwAppVersion = 0;
  Hidden<df::LEN_PUSH_TOKEN> szPushToken;
  constexpr void wire(auto& io) { io(dwUserID, dwStationID, cbDeviceType, dwAppVersion, szPushToken); }
};
static_assert(wireSize<EnterMessagePush> == 143);

struct tagScrollMessageItem {  // the body of SUB_GA_MESSAGE_LIST is a run of these
  uint8_t cbType = 0;
  SizedText<2> szMessage;  // "0xFF0000#red words#words"
  constexpr void wire(auto& io) { io(cbType, szMessage); }
};

using MatchNumber = std::array<uint8_t, 8>;  // identifies one running instance of a match; opaque bytes

struct MatchRemind {
  uint32_t dwMatchID = 0;
  MatchNumber lMatchNo{};
  uint32_t dwSurplusTime = 0;
  Text<32> szMatchName;
  SystemTime MatchStartTime;
  uint16_t wKindID = 0, wServerID = 0, wServerPort = 0;
  uint32_t dwServerAddr = 0;
  Text<df::LEN_DOMAIN> szServerDomain;
  constexpr void wire(auto& io) {
    io(dwMatchID, lMatchNo, dwSurplusTime, szMatchName, MatchStartTime, wKindID, wServerID, wServerPort, dwServerAddr);
    io(szServerDomain);
  }
};
static_assert(wireSize<MatchRemind> == 232);

// ---- Private tables: MDM_GA_BATTLE_SERVICE

struct TH_QueryTable {
  uint16_t wKindID = 0;
  uint32_t dwUserID = 0;
  uint8_t cbQueryKind = df::QUERY_KIND_NUMBER;
  uint32_t dwQueryArgKey = 0;
  constexpr void wire(auto& io) { io(wKindID, dwUserID, cbQueryKind, dwQueryArgKey); }
};
static_assert(wireSize<TH_QueryTable> == 11);

struct TH_CreateTable {
  uint32_t dwUserID = 0, dwStationID = 0;
  Digest szLogonPass;
  uint32_t dwGroupID = 0, dwGroupCreaterID = 0;
  uint16_t wKindID = 0, wPayType = df::PAY_TYPE_OWNER, wPlayerCount = 0;
  uint8_t cbSettleKind = df::SETTLE_KIND_COUNT, cbVideoMode = 0, cbCurrencyKind = df::CURRENCY_KIND_INGOT, cbForbidSameIP = 0;
  uint16_t wPlayCount = 0;
  uint32_t dwPlayTime = 0;
  int64_t lBaseScore = 0;
  uint32_t dwConfigID = 0;
  MachineID szMachineID;
  std::vector<uint8_t> options;  // the game's own, in its order
  constexpr void wire(auto& io) {
    io(dwUserID, dwStationID, szLogonPass, dwGroupID, dwGroupCreaterID, wKindID, wPayType, wPlayerCount, cbSettleKind);
    io(cbVideoMode, cbCurrencyKind, cbForbidSameIP, wPlayCount, dwPlayTime, lBaseScore, dwConfigID, szMachineID, options);
  }
};
static_assert(wireSize<TH_CreateTable> == 176);

struct TH_DismissTable {
  uint16_t wKindID = 0;
  uint32_t dwMappedNum = 0, dwUserID = 0;
  Digest szLogonPass;
  constexpr void wire(auto& io) { io(wKindID, dwMappedNum, dwUserID, szLogonPass); }
};
static_assert(wireSize<TH_DismissTable> == 76);

struct TH_GetTableUserList {
  uint16_t wKindID = 0;
  uint32_t dwMappedNum = 0;
  constexpr void wire(auto& io) { io(wKindID, dwMappedNum); }
};
static_assert(wireSize<TH_GetTableUserList> == 6);

struct tagTableUserItem {
  uint16_t wFaceID = 0, wChairID = 0;
  uint32_t dwUserID = 0, dwGameID = 0, dwCustomID = 0;
  Text<df::LEN_ACCOUNTS> szNickName;
  constexpr void wire(auto& io) { io(wFaceID, wChairID, dwUserID, dwGameID, dwCustomID, szNickName); }
};
static_assert(wireSize<tagTableUserItem> == 80);

struct TH_TableInfo {
  uint16_t wTableID = 0, wServerID = 0;
  uint32_t dwOwnerID = 0, dwMappedNum = 0;
  Text<df::LEN_PASSWORD> szPassword;
  uint32_t dwGroupID = 0, dwGroupCreaterID = 0;
  uint16_t wRoomKindID = 0, wServerPort = 0;
  uint32_t dwServerAddrDX = 0;
  Text<df::LEN_DOMAIN> szServerDomain;
  uint32_t dwCreateTime = 0;
  uint16_t wKindID = 0, wPlayerCount = 0;  // wKindID counts, not wRoomKindID
  uint8_t cbSettleKind = df::SETTLE_KIND_COUNT, cbVideoMode = 0, cbForbidSameIP = 0;
  uint16_t wPlayCount = 0;
  uint32_t dwPlayTime = 0;
  int64_t lBaseScore = 0, lConsumeCount = 0;
  uint16_t wPayType = df::PAY_TYPE_OWNER;
  uint8_t cbCurrencyKind = df::CURRENCY_KIND_INGOT;
  constexpr void wire(auto& io) {
    io(wTableID, wServerID, dwOwnerID, dwMappedNum, szPassword, dwGroupID, dwGroupCreaterID, wRoomKindID, wServerPort);
    io(dwServerAddrDX, szServerDomain, dwCreateTime, wKindID, wPlayerCount, cbSettleKind, cbVideoMode, cbForbidSameIP);
    io(wPlayCount, dwPlayTime, lBaseScore, lConsumeCount, wPayType, cbCurrencyKind);
  }
};
static_assert(wireSize<TH_TableInfo> == 256);

struct TH_TableList {
  Counted<uint16_t, TH_TableInfo> tables;
  constexpr void wire(auto& io) { io(tables); }
};

struct TH_TableParam {  // the body of SUB_GA_TABLE_PARAMLIST is a run of these
  uint32_t dwMappedNum = 0;
  uint16_t wFinishCount = 0;
  uint32_t dwElapsedTime = 0;
  Counted<uint16_t, tagTableUserItem> users;
  constexpr void wire(auto& io) { io(dwMappedNum, wFinishCount, dwElapsedTime, users); }
};
static_assert(wireSize<TH_TableParam> == 12);

struct TH_TableParamEX {
  uint32_t dwMappedNum = 0, dwStartTime = 0;
  uint16_t wFinishCount = 0;
  constexpr void wire(auto& io) { io(dwMappedNum, dwStartTime, wFinishCount); }
};
static_assert(wireSize<TH_TableParamEX> == 10);

struct TH_TableUserList {
  uint32_t dwMappedNum = 0;
  Counted<uint16_t, tagTableUserItem> users;
  constexpr void wire(auto& io) { io(dwMappedNum, users); }
};

struct TH_UserSitdown {
  uint32_t dwUserID = 0, dwMappedNum = 0;
  tagTableUserItem TableUserItem;
  constexpr void wire(auto& io) { io(dwUserID, dwMappedNum, TableUserItem); }
};
static_assert(wireSize<TH_UserSitdown> == 88);

struct TH_UserStandup {
  uint16_t wChairID = 0;
  uint32_t dwUserID = 0, dwMappedNum = 0;
  constexpr void wire(auto& io) { io(wChairID, dwUserID, dwMappedNum); }
};
static_assert(wireSize<TH_UserStandup> == 10);

struct TH_TableDismiss {
  uint32_t dwGroupID = 0, dwMappedNum = 0;
  constexpr void wire(auto& io) { io(dwGroupID, dwMappedNum); }
};

struct TH_DismissResult {
  uint8_t cbResultCode = 0;
  RestText szDescribeString;
  constexpr void wire(auto& io) { io(cbResultCode, szDescribeString); }
};

using TH_OperateFailed = OperateResult;   // of the private tables
using TH_OperateSuccess = OperateResult;  // of clubs and matches
using TH_OperateFailure = OperateResult;
