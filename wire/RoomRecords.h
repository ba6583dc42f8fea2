// What the client and a game room say to each other. The game's own messages (MDM_GF_GAME, the scene) belong to the game.
#pragma once
#include "wire/LogonRecords.h"

// ---- Entering: MDM_GR_LOGON, MDM_GR_CONFIG

struct RoomVisitor {  // the common head of RoomLogon and MatchLogon
  uint16_t wKindID = 0;
  uint32_t dwPlazaVersion = 0, dwKindVersion = 0;
  uint8_t cbDeviceType = 0;
  uint16_t wBehaviorFlags = 0, wPageTableCount = 1;
  uint32_t dwAccountStationID = 0, dwStationID = 0, dwUserID = 0;
  Digest szLogonPass;
  Hidden<df::LEN_PASSWORD> szServerPassword;
  MachineID szMachineID;
  constexpr void wire(auto& io) {
    io(wKindID, dwPlazaVersion, dwKindVersion, cbDeviceType, wBehaviorFlags, wPageTableCount, dwAccountStationID, dwStationID);
    io(dwUserID, szLogonPass, szServerPassword, szMachineID);
  }
};

struct RoomLogon : RoomVisitor {
  double dLongitude = 0, dLatitude = 0;
  uint32_t dwMatchID = 0;
  int64_t lMatchNo = 0;
  uint32_t dwMappedNum = 0;  // the private room's number, if there is one
  constexpr void wire(auto& io) {
    RoomVisitor::wire(io);
    io(dLongitude, dLatitude, dwMatchID, lMatchNo, dwMappedNum);
  }
};
static_assert(wireSize<RoomLogon> == 257);

struct RoomLogonFailure {
  int32_t lErrorCode = 0;
  uint16_t wLockServerID = df::INVALID_ITEM;  // the room where this player's hand still runs
  RestText szDescribe;
  constexpr void wire(auto& io) { io(lErrorCode, wLockServerID, szDescribe); }
};

struct RoomUpdateNotify {
  uint8_t cbMustUpdatePlaza = 0, cbMustUpdateClient = 0, cbAdviceUpdateClient = 0;
  uint32_t dwCurrentPlazaVersion = 0, dwCurrentFrameVersion = 0, dwCurrentClientVersion = 0;
  constexpr void wire(auto& io) {
    io(cbMustUpdatePlaza, cbMustUpdateClient, cbAdviceUpdateClient);
    io(dwCurrentPlazaVersion, dwCurrentFrameVersion, dwCurrentClientVersion);
  }
};
static_assert(wireSize<RoomUpdateNotify> == 15);

struct RoomConfig {
  uint16_t wKindID = 0, wTableCount = 0, wChairCount = 0, wServerType = 0;  // GAME_GENRE_*, TABLE_GENRE_*
  uint8_t cbSegment = 0;
  uint32_t dwServerRule = 0;  // RULE_*
  uint32_t dwGameBuglePrice = 0, dwRoomBuglePrice = 0;
  constexpr void wire(auto& io) {
    io(wKindID, wTableCount, wChairCount, wServerType, cbSegment, dwServerRule, dwGameBuglePrice, dwRoomBuglePrice);
  }
};
static_assert(wireSize<RoomConfig> == 21);

// ---- Users and seats: MDM_GR_USER

struct UserEnter {
  uint32_t dwGameID = 0, dwUserID = 0;
  uint16_t wFaceID = 0;
  uint32_t dwCustomID = 0;
  uint8_t cbGender = df::GENDER_MANKIND, cbMemberOrder = 0;
  uint16_t wTableID = df::INVALID_TABLE, wChairID = df::INVALID_CHAIR;
  uint8_t cbUserStatus = df::US_FREE;
  int64_t lGold = 0, lScore = 0;
  uint32_t dwWinCount = 0, dwLostCount = 0, dwDrawCount = 0, dwFleeCount = 0, dwExperience = 0;
  double dGlobalPosLng = 0, dGlobalPosLat = 0;
  Blocks blocks;  // DTP_GR_NICK_NAME
  constexpr void wire(auto& io) {
    io(dwGameID, dwUserID, wFaceID, dwCustomID, cbGender, cbMemberOrder, wTableID, wChairID, cbUserStatus, lGold, lScore);
    io(dwWinCount, dwLostCount, dwDrawCount, dwFleeCount, dwExperience, dGlobalPosLng, dGlobalPosLat, blocks);
  }
  bool sound() const { return cbUserStatus <= df::US_OFFLINE; }
};
static_assert(wireSize<UserEnter> == 73);

struct UserScore {
  uint32_t dwUserID = 0;
  int64_t lGold = 0, lScore = 0;
  uint32_t dwWinCount = 0, dwLostCount = 0, dwDrawCount = 0, dwFleeCount = 0, dwExperience = 0;
  constexpr void wire(auto& io) { io(dwUserID, lGold, lScore, dwWinCount, dwLostCount, dwDrawCount, dwFleeCount, dwExperience); }
};
static_assert(wireSize<UserScore> == 40);

struct UserStatus {
  uint32_t dwUserID = 0;
  uint16_t wTableID = df::INVALID_TABLE, wChairID = df::INVALID_CHAIR;
  uint8_t cbUserStatus = df::US_FREE;
  constexpr void wire(auto& io) { io(dwUserID, wTableID, wChairID, cbUserStatus); }
  bool sound() const { return cbUserStatus <= df::US_OFFLINE; }
};
static_assert(wireSize<UserStatus> == 9);

struct UserSitDown {
  uint16_t wTableID = df::INVALID_TABLE, wChairID = df::INVALID_CHAIR;
  Hidden<df::LEN_PASSWORD> szPassword;
  constexpr void wire(auto& io) { io(wTableID, wChairID, szPassword); }
};
static_assert(wireSize<UserSitDown> == 70);

struct UserStandUp {
  uint16_t wTableID = df::INVALID_TABLE, wChairID = df::INVALID_CHAIR;
  uint8_t cbForceLeave = 0;
  constexpr void wire(auto& io) { io(wTableID, wChairID, cbForceLeave); }
};
static_assert(wireSize<UserStandUp> == 5);

struct ChairInfoRequest {
  uint16_t wTableID = df::INVALID_TABLE, wChairID = df::INVALID_CHAIR;
  constexpr void wire(auto& io) { io(wTableID, wChairID); }
};

struct UserInfoRequest {
  uint32_t dwUserID = 0;
  uint16_t wTableID = df::INVALID_TABLE;
  constexpr void wire(auto& io) { io(dwUserID, wTableID); }
};
static_assert(wireSize<UserInfoRequest> == 6);

struct RequestFailure {  // also the answer to the owner's request to dissolve a table
  uint8_t cbFailureCode = 0;
  RestText szDescribe;
  constexpr void wire(auto& io) { io(cbFailureCode, szDescribe); }
};
using UserDismissResult = RequestFailure;

struct UserDismissTable {
  uint16_t wTableID = df::INVALID_TABLE;
  constexpr void wire(auto& io) { io(wTableID); }
};

// ---- The table's frame: MDM_GF_FRAME, MDM_CM_SYSTEM

struct GameOption {
  uint8_t cbAllowLookon = 0;
  uint32_t dwFrameVersion = 0, dwClientVersion = 0;
  constexpr void wire(auto& io) { io(cbAllowLookon, dwFrameVersion, dwClientVersion); }
};
static_assert(wireSize<GameOption> == 9);

struct GameStatus {
  uint16_t wGameStatus = 0, wAllowLookon = 0;
  constexpr void wire(auto& io) { io(wGameStatus, wAllowLookon); }
};
static_assert(wireSize<GameStatus> == 4);

struct SystemMessage {
  uint16_t wType = 0;  // SMT_*
  uint16_t wElapse = 0, wLength = 0;
  RestText szString;
  constexpr void wire(auto& io) { io(wType, wElapse, wLength, szString); }
};

struct ActionMessage {
  uint16_t wType = 0, wLength = 0;
  int32_t nButtonType = 0;
  RestText szString;
  constexpr void wire(auto& io) { io(wType, wLength, nButtonType, szString); }
};

struct TableParam {
  uint32_t dwOwnerID = 0, dwMappedNum = 0;
  uint8_t cbSettleKind = df::SETTLE_KIND_COUNT;
  uint16_t wPlayCount = 0, wFinishCount = 0;
  uint32_t dwPlayTime = 0, dwElapsedTime = 0;
  constexpr void wire(auto& io) { io(dwOwnerID, dwMappedNum, cbSettleKind, wPlayCount, wFinishCount, dwPlayTime, dwElapsedTime); }
};
static_assert(wireSize<TableParam> == 21);

struct TableParamEx {
  RestText szRules;  // "/3人/8局/"
  constexpr void wire(auto& io) { io(szRules); }
};

struct TableGradeItem {
  uint16_t wChairID = 0;
  uint32_t dwUserID = 0;
  int64_t lAddpuScore = 0;
  Text<df::LEN_NICKNAME> szNickName;
  constexpr void wire(auto& io) { io(wChairID, dwUserID, lAddpuScore, szNickName); }
};
static_assert(wireSize<TableGradeItem> == 78);

struct UserScoreItem {
  uint16_t wChairID = 0;
  uint32_t dwUserID = 0, dwGameID = 0;
  uint8_t cbUserStatus = 0;
  Text<df::LEN_NICKNAME> szNickName;
  uint16_t wFaceID = 0;
  uint32_t dwCustomID = 0;
  uint8_t cbGender = 0, cbMemberOrder = 0;
  uint16_t wRankID = 0;
  int64_t lRewardMedal = 0, lScore = 0;
  int32_t lWinCount = 0, lLostCount = 0, lDrawCount = 0;
  constexpr void wire(auto& io) {
    io(wChairID, dwUserID, dwGameID, cbUserStatus, szNickName, wFaceID, dwCustomID, cbGender, cbMemberOrder);
    io(wRankID, lRewardMedal, lScore, lWinCount, lLostCount, lDrawCount);
  }
};
static_assert(wireSize<UserScoreItem> == 113);

struct DismissNotify {
  uint32_t dwUserID = 0;
  uint16_t wResidueTime = 0, wNeedAgreeCount = 0;
  constexpr void wire(auto& io) { io(dwUserID, wResidueTime, wNeedAgreeCount); }
};
static_assert(wireSize<DismissNotify> == 8);

struct DismissBallot {
  uint32_t dwUserID = 0;
  uint8_t bAgreeDissmiss = 0;
  constexpr void wire(auto& io) { io(dwUserID, bAgreeDissmiss); }
};
static_assert(wireSize<DismissBallot> == 5);

struct BallotDismiss {
  uint8_t bAgreeDissmiss = 0;
  constexpr void wire(auto& io) { io(bAgreeDissmiss); }
};

struct UserChat {  // as sent; what comes back may have a longer text: UserChatHeard
  uint16_t wChatLength = df::LEN_USER_CHAT;
  uint32_t crStringColor = 0x00FFFFFF, dwSendUserID = 0, dwTargetUserID = 0;
  Text<df::LEN_USER_CHAT> szChatString;
  constexpr void wire(auto& io) { io(wChatLength, crStringColor, dwSendUserID, dwTargetUserID, szChatString); }
};
static_assert(wireSize<UserChat> == 270);

struct UserChatHeard {
  uint16_t wChatLength = 0;
  uint32_t crStringColor = 0, dwSendUserID = 0, dwTargetUserID = 0;
  RestText szChatString;
  constexpr void wire(auto& io) { io(wChatLength, crStringColor, dwSendUserID, dwTargetUserID, szChatString); }
};

struct UserVoice {
  static constexpr std::size_t Piece = 16000, MostParts = 4;  // 20 seconds need three
  uint32_t dwUserID = 0;
  int64_t lTimeStamp = 0;
  uint8_t cbPartIndex = 1, cbPartCount = 1, cbSeconds = 0;
  RestBytes part;
  constexpr void wire(auto& io) { io(dwUserID, lTimeStamp, cbPartIndex, cbPartCount, cbSeconds, part); }
  bool sound() const {
    return cbPartIndex >= 1 && cbPartIndex <= cbPartCount && cbPartCount <= MostParts && part.size() <= Piece;
  }
};
static_assert(wireSize<UserVoice> == 15);
