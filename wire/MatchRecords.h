// What is said about matches: the list on the gateway, signing up in a match's room, and the course of a match at the table.
#pragma once
#include <algorithm>
#include <span>

#include "wire/GatewayRecords.h"
#include "wire/RoomRecords.h"

// ---- The list: MDM_GA_MATCH_SERVICE

struct MatchReward {  // pages name only the most valuable of these
  int64_t lRewardGold = 0, lRewardMedal = 0, lRewardIngot = 0;
  Text<16> szRewardEntity = {};
  constexpr void wire(auto& io) { io(lRewardGold, lRewardMedal, lRewardIngot, szRewardEntity); }
};

struct tagMatchRewardItem {
  uint16_t wStartRankID = 0, wEndRankID = 0;
  MatchReward reward;
  constexpr void wire(auto& io) { io(wEndRankID, wStartRankID, reward); }
};
static_assert(wireSize<tagMatchRewardItem> == 60);

struct MS_tagMatchViewOption {
  uint16_t wKindID = 0;
  uint32_t dwMatchID = 0, dwGroupID = 0;
  uint8_t cbMatchType = df::MATCH_TYPE_LOCKTIME;
  Text<32> szMatchName;
  uint8_t cbOptionStatus = df::OPTION_STATUS_NONE, cbFeeType = df::FEE_TYPE_GOLD;
  int64_t lSignupFee = 0;
  uint8_t cbSignupMode = 0, cbJoinCondition = 0, cbMemberOrder = 0;
  int32_t lExperience = 0;
  SystemTime MatchStartTime, MatchCutOffTime;  // the daily hours of a match that starts when full
  uint16_t wRewardCount = 0;
  std::array<tagMatchRewardItem, 8> RewardList;
  constexpr void wire(auto& io) {
    io(wKindID, dwMatchID, dwGroupID, cbMatchType, szMatchName, cbOptionStatus, cbFeeType, lSignupFee, cbSignupMode);
    io(cbJoinCondition, cbMemberOrder, lExperience, MatchStartTime, MatchCutOffTime, wRewardCount, RewardList);
  }
  std::span<const tagMatchRewardItem> rewards() const {
    return {RewardList.data(), std::min<std::size_t>(wRewardCount, RewardList.size())};
  }
};
static_assert(wireSize<MS_tagMatchViewOption> == 606);

struct MS_MatchOptionStatus {
  uint32_t dwMatchID = 0;
  uint8_t cbOptionStatus = df::OPTION_STATUS_NONE;
  constexpr void wire(auto& io) { io(dwMatchID, cbOptionStatus); }
};
static_assert(wireSize<MS_MatchOptionStatus> == 5);

struct MatchGroupID {  // one running instance of a match; also the whole body of every request in its room
  uint32_t dwMatchID = 0;
  MatchNumber lMatchNo{};
  constexpr void wire(auto& io) { io(dwMatchID, lMatchNo); }
  bool operator==(const MatchGroupID&) const = default;
};
static_assert(wireSize<MatchGroupID> == 12);

struct MS_MatchGroupItem {  // a group and the room that runs it
  MatchGroupID id;
  uint8_t cbMatchStatus = df::MS_FREE;
  uint16_t wServerID = 0, wServerPort = 0;
  uint32_t dwServerAddr = 0;
  Text<df::LEN_DOMAIN> szServerDomain;
  constexpr void wire(auto& io) { io(id, cbMatchStatus, wServerID, wServerPort, dwServerAddr, szServerDomain); }
};
static_assert(wireSize<MS_MatchGroupItem> == 147);

struct tagLockTimeGroupDetail {
  SystemTime MatchStartTime, MatchSignupTime, ServerLocalTime;
  constexpr void wire(auto& io) { io(MatchStartTime, MatchSignupTime, ServerLocalTime); }
};

struct MS_MatchGroupDetail {
  MatchGroupID id;
  uint8_t cbMatchType = df::MATCH_TYPE_LOCKTIME;
  uint16_t wStartCount = 0, wSignupCount = 0;
  tagLockTimeGroupDetail GroupDetail;
  constexpr void wire(auto& io) {
    io(id, cbMatchType, wStartCount, wSignupCount);
    if (cbMatchType == df::MATCH_TYPE_LOCKTIME) io(GroupDetail);
  }
};
static_assert(wireSize<MS_MatchGroupDetail> == 65);

struct MS_MatchOptionSignup {
  MatchGroupID id;
  uint16_t wStartCount = 0, wSignupCount = 0;
  constexpr void wire(auto& io) { io(id, wStartCount, wSignupCount); }
};
static_assert(wireSize<MS_MatchOptionSignup> == 16);

struct MS_MatchGroupStatus {
  MatchGroupID id;
  uint8_t cbMatchStatus = df::MS_FREE;
  constexpr void wire(auto& io) { io(id, cbMatchStatus); }
};
static_assert(wireSize<MS_MatchGroupStatus> == 13);

struct MS_EnterMatch {
  uint16_t wKindID = 0;  // 0: every game
  uint32_t dwUserID = 0, dwStationID = 0;
  constexpr void wire(auto& io) { io(wKindID, dwUserID, dwStationID); }
};
static_assert(wireSize<MS_EnterMatch> == 10);
using MS_LeaveMatch = MS_EnterMatch;

struct MS_QueryMatchGroup {
  uint16_t wKindID = 0;
  uint32_t dwMatchID = 0, dwStationID = 0;
  constexpr void wire(auto& io) { io(wKindID, dwMatchID, dwStationID); }
};
static_assert(wireSize<MS_QueryMatchGroup> == 10);

// ---- A match's room: MDM_GR_LOGON, MDM_GR_MATCH

struct MatchLogon : RoomVisitor {
  int64_t lLongitude = 0, lLatitude = 0;  // whole degrees
  MatchGroupID group;
  constexpr void wire(auto& io) {
    RoomVisitor::wire(io);
    io(lLongitude, lLatitude, group);
  }
};
static_assert(wireSize<MatchLogon> == 253);

struct MS_MatchNumber {
  uint16_t wTotalCount = 0, wSignupCount = 0;
  constexpr void wire(auto& io) { io(wTotalCount, wSignupCount); }
};

struct MS_UserMatchShare {
  uint16_t wShareCount = 0, wConfigCount = 0, wSignupCount = 0;  // shares made, shares required, sign-ups
  constexpr void wire(auto& io) { io(wShareCount, wConfigCount, wSignupCount); }
};

struct MS_ShareResult {
  uint16_t wShareCount = 0, wSignupCount = 0;
  RestText szDescribeString;
  constexpr void wire(auto& io) { io(wShareCount, wSignupCount, szDescribeString); }
};

// ---- At the table: MDM_GF_FRAME

struct tagMatchRoundItem {
  uint16_t wRoundID = 0, wPlayCount = 0, wStartCount = 0, wStartMinCount = 0, wStartMaxCount = 0;
  uint8_t cbMScoreSetType = 0;
  int32_t lInitMatchScore = 0;
  uint16_t wReserveRatio = 0;
  int32_t lMaxBaseScore = 0, lInitBaseScore = 0;
  uint8_t cbIncreaseMode = 0;
  uint16_t wStartInning = 0, wIntervalInning = 0, wIntervalSecond = 0, wIncreaseRatio = 0, wPromoteCount = 0;
  uint8_t cbPromoteMode = df::PROMOTE_MODE_OUT_GAME;
  std::array<uint8_t, 16> cbPromoteRule{};
  constexpr void wire(auto& io) {
    io(wRoundID, wPlayCount, wStartCount, wStartMinCount, wStartMaxCount, cbMScoreSetType, lInitMatchScore, wReserveRatio);
    io(lMaxBaseScore, lInitBaseScore, cbIncreaseMode, wStartInning, wIntervalInning, wIntervalSecond, wIncreaseRatio);
    io(wPromoteCount, cbPromoteMode, cbPromoteRule);
  }
};
static_assert(wireSize<tagMatchRoundItem> == 53);

struct tagLockTimeMatchData {
  uint8_t cbFeeType = df::FEE_TYPE_GOLD;
  int32_t lReviveFee = 0;
  uint8_t cbReviveTimes = 0;  // revivals allowed
  constexpr void wire(auto& io) { io(cbFeeType, lReviveFee, cbReviveTimes); }
};

struct MS_MatchData {
  MatchGroupID id;
  uint8_t cbMatchType = df::MATCH_TYPE_LOCKTIME;
  uint16_t wRoundID = 0, wRoundCount = 0;  // rounds count from 1
  std::array<tagMatchRoundItem, 5> MatchRoundList;
  tagLockTimeMatchData MatchData;
  constexpr void wire(auto& io) {
    io(id, cbMatchType, wRoundID, wRoundCount, MatchRoundList);
    if (cbMatchType == df::MATCH_TYPE_LOCKTIME) io(MatchData);
  }
  std::span<const tagMatchRoundItem> rounds() const {
    return {MatchRoundList.data(), std::min<std::size_t>(wRoundCount, MatchRoundList.size())};
  }
};
static_assert(wireSize<MS_MatchData> == 288);

struct MS_MatchRoundSwitch {
  uint16_t wCurrRoundID = 0;
  constexpr void wire(auto& io) { io(wCurrRoundID); }
};

struct MS_MatchWait {
  uint16_t wWaitMask = df::MASK_WAIT_RANKING, wTableRankID = 0, wTableUserCount = 0, wWaitTableCount = 0;
  RestText szWaitMessage = {};
  constexpr void wire(auto& io) { io(wWaitMask, wTableRankID, wTableUserCount, wWaitTableCount, szWaitMessage); }
};

struct MS_MatchScore {
  uint16_t wPlayCount = 0;  // games played in this round
  int32_t lBaseScore = 0, lEliminateScore = 0;
  constexpr void wire(auto& io) { io(wPlayCount, lBaseScore, lEliminateScore); }
};
static_assert(wireSize<MS_MatchScore> == 10);

struct MS_MatchPromote {
  uint16_t wRankID = 0, wPromoteCount = 0;
  int64_t lMatchScore = 0;
  RestText szNotifyContent = {};
  constexpr void wire(auto& io) { io(wRankID, wPromoteCount, lMatchScore, szNotifyContent); }
};
static_assert(wireSize<MS_MatchPromote> == 12);

struct MS_MatchEliminate {
  uint16_t wRankID = 0, wMatchUserCount = 0;
  bool bEnableRevive = false;
  uint8_t cbReviveTimes = 0;  // revivals used
  RestText szNotifyContent = {};
  constexpr void wire(auto& io) { io(wRankID, wMatchUserCount, bEnableRevive, cbReviveTimes, szNotifyContent); }
};
static_assert(wireSize<MS_MatchEliminate> == 6);

struct tagMatchRankItem {
  uint16_t wRankID = 0;
  uint32_t dwUserID = 0, dwGameID = 0;
  int64_t lMatchScore = 0;
  Text<df::LEN_ACCOUNTS> szNickName;
  constexpr void wire(auto& io) { io(wRankID, dwUserID, dwGameID, lMatchScore, szNickName); }
};
static_assert(wireSize<tagMatchRankItem> == 82);

struct MS_MatchResult {
  uint16_t wRankID = 0;
  Text<df::LEN_ACCOUNTS> szNickName;
  MatchReward reward;
  Text<32> szMatchName;
  SystemTime MatchEndTime;
  constexpr void wire(auto& io) { io(wRankID, szNickName, reward, szMatchName, MatchEndTime); }
  bool sound() const { return isWealth(reward.lRewardGold) && isWealth(reward.lRewardMedal) && isWealth(reward.lRewardIngot); }
};
static_assert(wireSize<MS_MatchResult> == 202);
