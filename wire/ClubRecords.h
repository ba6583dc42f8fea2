// Clubs on the gateway: MDM_GA_LOGIC_SERVICE (logging on, changes, applications) and MDM_GA_GROUP_SERVICE (one club's state).
#pragma once
#include <span>

#include "wire/GatewayRecords.h"

struct tagIMGroupOption {
  uint32_t dwStationID = 0;
  uint8_t cbPayTypeMask = 0, cbCurrencyKindMask = 0;
  uint16_t wMaxJoinGroupCount = 0, wMaxCreateGroupCount = 0, wMaxBattleConfigCount = 0;
  constexpr void wire(auto& io) {
    io(dwStationID, cbPayTypeMask, cbCurrencyKindMask, wMaxJoinGroupCount, wMaxCreateGroupCount, wMaxBattleConfigCount);
  }
};
// 4 + 2 * 1 + 3 * 2.
static_assert(wireSize<tagIMGroupOption> == 12);

struct tagIMSocketInfo {  // a connection of the club service; no message of this edition carries it
  uint16_t wAccessID = 0;
  uint32_t dwTokenID = 0;
  constexpr void wire(auto& io) { io(wAccessID, dwTokenID); }
};
// 2 + 4 on the wire, although the struct usually takes 8 bytes in memory, so it cannot simply be
// copied as a block.
static_assert(wireSize<tagIMSocketInfo> == 6);

struct tagIMGroupWealth {
  int64_t lIngot = 0, lRoomCard = 0;
  constexpr void wire(auto& io) { io(lIngot, lRoomCard); }
};
using TH_WealthUpdate = tagIMGroupWealth;

struct tagIMGroupProperty {
  uint32_t dwGroupID = 0, dwCreaterID = 0, dwCreaterGameID = 0;
  uint16_t wGroupLevel = 0;
  Text<df::LEN_GROUP_NAME> szGroupName = {};
  Text<df::LEN_ACCOUNTS> szCreaterNickName;
  uint16_t wMemberCount = 0, wMaxMemberCount = 0;
  SystemTime CreateDateTime;
  Text<df::LEN_GROUP_INTRODUCE> szGroupIntroduce = {};
  constexpr void wire(auto& io) {
    // Two calls in a row continue the same record, so the creation time follows directly on
    // wMaxMemberCount.
    io(dwGroupID, dwCreaterID, dwCreaterGameID, wGroupLevel, szGroupName, szCreaterNickName, wMemberCount, wMaxMemberCount);
    io(CreateDateTime, szGroupIntroduce);
  }
};
// 3 * 4 + 2 for the numbers, 64 for each of the two names, 2 * 2 for the counts, 16 for the time
// and 256 for the introduction.
static_assert(wireSize<tagIMGroupProperty> == 418);

struct tagIMGroupBattleRule {
  uint8_t cbPayType = df::PAY_TYPE_OWNER, cbCurrencyKind = 0, cbBattleMask = 0;
  bool bAutoCreated = false;
  constexpr void wire(auto& io) { io(cbPayType, cbCurrencyKind, cbBattleMask, bAutoCreated); }
};
// Four single bytes, the bool being one of them.
static_assert(wireSize<tagIMGroupBattleRule> == 4);

struct tagIMBattleConfig {
  uint32_t dwConfigID = 0;
  uint16_t wKindID = 0;
  // Fixed at 512 bytes, so the JSON has to fit into 256 characters together with any terminator.
  Text<256> szBattleConfig;  // JSON
  constexpr void wire(auto& io) { io(dwConfigID, wKindID, szBattleConfig); }
};
static_assert(wireSize<tagIMBattleConfig> == 518);

struct tagIMGroupItem {
  tagIMGroupWealth GroupWealth;
  tagIMGroupProperty GroupProperty;
  tagIMGroupBattleRule GroupBattleRule;
  constexpr void wire(auto& io) { io(GroupWealth, GroupProperty, GroupBattleRule); }
};
// 16 + 418 + 4: nested records are laid out in place, with nothing between them. A change to one
// of the three changes this message as well.
static_assert(wireSize<tagIMGroupItem> == 438);

struct tagIMUserInfo {
  uint32_t dwUserID = 0, dwGameID = 0;
  uint8_t cbGender = 0, cbUserStatus = 0;
  Text<df::LEN_NICKNAME> szNickName;
  uint32_t dwCustomID = 0;
  constexpr void wire(auto& io) { io(dwUserID, dwGameID, cbGender, cbUserStatus, szNickName, dwCustomID); }
};

struct tagIMGroupMember {
  uint32_t dwMemberID = 0;
  SystemTime JoinDateTime;
  uint32_t dwCreateCount = 0, dwBattleCount = 0;
  SystemTime BattleDateTime;
  constexpr void wire(auto& io) { io(dwMemberID, JoinDateTime, dwCreateCount, dwBattleCount, BattleDateTime); }
};
// 4 + 16 + 4 + 4 + 16, with 16 bytes for each SystemTime.
static_assert(wireSize<tagIMGroupMember> == 44);

struct tagIMGroupMemberUser {
  tagIMUserInfo UserInfo;
  tagIMGroupMember MemberInfo;
  constexpr void wire(auto& io) { io(UserInfo, MemberInfo); }
};
// 78 + 44. The lists and messages that carry members build on this width.
static_assert(wireSize<tagIMGroupMemberUser> == 122);

struct tagIMApplyMessage {
  uint32_t dwMessageID = 0;
  uint8_t cbMessageStatus = df::APPLY_STATUS_NONE;
  uint32_t dwApplyerID = 0, dwApplyerGameID = 0, dwApplyerCustomID = 0;
  Text<df::LEN_NICKNAME> szApplyerNickName;
  SystemTime ApplyDateTime;
  uint32_t dwGroupID = 0, dwCreaterID = 0;
  Text<df::LEN_GROUP_NAME> szGroupName = {};
  constexpr void wire(auto& io) {
    io(dwMessageID, cbMessageStatus, dwApplyerID, dwApplyerGameID, dwApplyerCustomID, szApplyerNickName, ApplyDateTime);
    io(dwGroupID, dwCreaterID, szGroupName);
  }
};
// 4 + 1 + 3 * 4 + 64 + 16 + 2 * 4 + 64.
static_assert(wireSize<tagIMApplyMessage> == 169);

// ---- What the client asks

struct TH_LogonServer {
  uint32_t dwUserID = 0, dwStationID = 0, dwVersion = 2;
  Digest szLogonPass = {};
  constexpr void wire(auto& io) { io(dwUserID, dwStationID, dwVersion, szLogonPass); }
};
static_assert(wireSize<TH_LogonServer> == 78);

// One type under three names, so the sub code rather than the type tells the requests apart, and
// an overload could not.
struct TH_SearchGroup {  // also entering and leaving one
  uint32_t dwUserID = 0, dwGroupID = 0;
  constexpr void wire(auto& io) { io(dwUserID, dwGroupID); }
};
using TH_EnterGroup = TH_SearchGroup;
using TH_LeaveGroup = TH_SearchGroup;

struct TH_CreateGroup {
  // The same three choices as in tagIMGroupBattleRule, in the same order but without bAutoCreated,
  // so that record cannot stand in for them.
  uint8_t cbPayType = 0, cbCurrencyKind = 0, cbBattleMask = 0;
  uint32_t dwUserID = 0, dwStationID = 0;
  Digest szLogonPass = {};
  Text<df::LEN_GROUP_NAME> szGroupName = {};
  Text<df::LEN_GROUP_INTRODUCE> szGroupIntroduce = {};
  constexpr void wire(auto& io) {
    io(cbPayType, cbCurrencyKind, cbBattleMask, dwUserID, dwStationID, szLogonPass, szGroupName, szGroupIntroduce);
  }
};
// 3 + 2 * 4 + 66 + 64 + 256. Name and introduction travel at full width even when empty.
static_assert(wireSize<TH_CreateGroup> == 397);

// cbUpdateKind says which blocks follow: in this order, each only when its bit is set.
struct GroupChange {
  uint8_t cbUpdateKind = 0;
  tagIMGroupWealth wealth = {};
  tagIMGroupProperty property = {};
  tagIMGroupBattleRule rule = {};
  // cbUpdateKind has to pass through io before this runs, because on reading it decides what is
  // expected next. With the bits for wealth and battle rule set, 16 + 4 bytes follow and property
  // keeps what it held.
  constexpr void blocks(auto& io) {
    if (cbUpdateKind & df::UPDATE_KIND_WEALTH) io(wealth);
    if (cbUpdateKind & df::UPDATE_KIND_PROPERTY) io(property);
    if (cbUpdateKind & df::UPDATE_KIND_BATTLERULE) io(rule);
  }
};

struct TH_UpdateGroup : GroupChange {
  uint32_t dwGroupID = 0, dwStationID = 0, dwUserID = 0;
  Digest szLogonPass = {};
  // The mask comes from the base but travels in the middle of the header. The comma makes sure
  // that the header is done before the blocks begin.
  constexpr void wire(auto& io) { io(dwGroupID, dwStationID, cbUpdateKind, dwUserID, szLogonPass), blocks(io); }
};
// 3 * 4 + 1 + 66: a fresh record has mask 0, so this is the header alone. With the property bit
// set the message grows to 79 + 418 = 497 bytes.
static_assert(wireSize<TH_UpdateGroup> == 79);

struct TH_DeleteGroup {
  uint32_t dwGroupID = 0, dwStationID = 0, dwUserID = 0;
  Digest szLogonPass = {};
  constexpr void wire(auto& io) { io(dwGroupID, dwStationID, dwUserID, szLogonPass); }
};

struct TH_DeleteMember {
  uint32_t dwGroupID = 0, dwMemberID = 0, dwUserID = 0;
  Digest szLogonPass = {};
  constexpr void wire(auto& io) { io(dwGroupID, dwMemberID, dwUserID, szLogonPass); }
};

struct TH_ApplyRequest {
  uint32_t dwGroupID = 0, dwUserID = 0, dwStationID = 0;
  Digest szLogonPass = {};
  // The user comes before the station here, the other way round than in TH_DeleteGroup. Both are
  // of one type, so a mix-up compiles and keeps the size.
  constexpr void wire(auto& io) { io(dwGroupID, dwUserID, dwStationID, szLogonPass); }
};

struct TH_ApplyRespond {  // message and applicant 0: every application that waits
  uint32_t dwMessageID = 0, dwUserID = 0;
  Digest szLogonPass = {};
  uint32_t dwGroupID = 0, dwApplyerID = 0;
  // Agreeing is the default. Together with both IDs left at 0 it accepts everyone who waits, so a
  // sender should set all three deliberately.
  uint8_t cbApplyStatus = df::APPLY_STATUS_AGREE;
  constexpr void wire(auto& io) { io(dwMessageID, dwUserID, szLogonPass, dwGroupID, dwApplyerID, cbApplyStatus); }
};
// 2 * 4 + 66 + 2 * 4 + 1.
static_assert(wireSize<TH_ApplyRespond> == 83);

struct TH_ApplyDelete {  // message 0: all that have been answered
  // 0 is also the default, so a forgotten ID asks for the wide deletion and not for none.
  uint32_t dwMessageID = 0;
  uint8_t cbMessageType = df::APPLY_MSG_TYPE_REQUEST;
  uint32_t dwUserID = 0;
  Digest szLogonPass = {};
  constexpr void wire(auto& io) { io(dwMessageID, cbMessageType, dwUserID, szLogonPass); }
};

struct TH_ApplyRepeal {  // message 0: all of one's own
  uint32_t dwMessageID = 0, dwUserID = 0;
  Digest szLogonPass = {};
  constexpr void wire(auto& io) { io(dwMessageID, dwUserID, szLogonPass); }
};

struct tagCreateConfig {  // the rules of a new table, or of a club's preset
  uint16_t wKindID = 0, wPlayerCount = 0;
  uint8_t cbSettleKind = df::SETTLE_KIND_COUNT, cbVideoMode = 0, cbForbidSameIP = 0;
  uint16_t wPlayCount = 0;
  uint32_t dwPlayTime = 0;
  int64_t lBaseScore = 0, lConsumeCount = 0;
  uint16_t wPayType = df::PAY_TYPE_OWNER;
  uint8_t cbCurrencyKind = 0, cbOptionCount = 0;
  // All 32 bytes travel, but only the first cbOptionCount of them mean something.
  std::array<uint8_t, 32> cbGameOption{};
  constexpr void wire(auto& io) {
    io(wKindID, wPlayerCount, cbSettleKind, cbVideoMode, cbForbidSameIP, wPlayCount, dwPlayTime, lBaseScore, lConsumeCount);
    io(wPayType, cbCurrencyKind, cbOptionCount, cbGameOption);
  }
  // The count is a byte from the message and can say up to 255, while the array ends at 32. This
  // has to hold before options() is used on a received record; 32 itself is still fine.
  bool sound() const { return cbOptionCount <= cbGameOption.size(); }
  // A view into this record, not a copy: it must not outlive the record, and it does not grow when
  // addOption is called later.
  std::span<const uint8_t> options() const { return {cbGameOption.data(), cbOptionCount}; }
  void addOption(uint8_t value) {  // as long as there is room
    // A 33rd option is dropped without a word and the count stays 32, so a caller that needs to
    // know must compare the count before and after.
    if (cbOptionCount < cbGameOption.size()) cbGameOption[cbOptionCount++] = value;
  }
};

struct TH_AppendConfig {
  uint32_t dwUserID = 0;
  Digest szLogonPass = {};
  uint32_t dwGroupID = 0;
  tagCreateConfig config;
  constexpr void wire(auto& io) { io(dwUserID, szLogonPass, dwGroupID, config); }
};
// 4 + 66 + 4 + 65, where the 65 are the config: 29 bytes up to lConsumeCount and 36 after it.
static_assert(wireSize<TH_AppendConfig> == 139);

struct TH_ModifyConfig {
  uint32_t dwUserID = 0;
  Digest szLogonPass = {};
  uint32_t dwGroupID = 0, dwConfigID = 0;
  tagCreateConfig config;
  constexpr void wire(auto& io) { io(dwUserID, szLogonPass, dwGroupID, dwConfigID, config); }
};
// The 139 bytes of TH_AppendConfig and 4 for the ID of the preset to change, which stands before
// the config.
static_assert(wireSize<TH_ModifyConfig> == 143);

struct TH_DeleteConfig {
  uint32_t dwUserID = 0;
  Digest szLogonPass = {};
  uint16_t wKindID = 0;
  uint32_t dwGroupID = 0, dwConfigID = 0;
  constexpr void wire(auto& io) { io(dwUserID, szLogonPass, wKindID, dwGroupID, dwConfigID); }
};
// 4 + 66 + 2 + 4 + 4: the kind stands between the password and the IDs.
static_assert(wireSize<TH_DeleteConfig> == 80);

struct TH_SettleBattle {
  uint32_t dwDateID = 0, dwGroupID = 0, dwMemberID = 0;
  uint16_t wSettleCount = 0;
  uint32_t dwUserID = 0;
  Digest szLogonPass = {};
  constexpr void wire(auto& io) { io(dwDateID, dwGroupID, dwMemberID, wSettleCount, dwUserID, szLogonPass); }
};
// 3 * 4 + 2 + 4 + 66. Here the user and the password close the record, where the preset requests
// open with them.
static_assert(wireSize<TH_SettleBattle> == 84);

// ---- What the gateway says

struct TH_ApplyMessage {
  uint8_t cbMessageType = df::APPLY_MSG_TYPE_REQUEST;
  // The number of entries travels in front as a uint16_t, so at most 65535 fit into one message.
  Counted<uint16_t, tagIMApplyMessage> messages;
  constexpr void wire(auto& io) { io(cbMessageType, messages); }
};

struct TH_SearchResult {
  Counted<uint16_t, tagIMGroupProperty> groups;
  constexpr void wire(auto& io) { io(groups); }
};

struct TH_ApplyDelResult {
  uint32_t dwMessageID = 0;
  uint8_t cbMessageType = 0;
  bool bDelResult = false;
  RestText szErrorDescribe;
  constexpr void wire(auto& io) { io(dwMessageID, cbMessageType, bDelResult, szErrorDescribe); }
};

using TH_LogonFailure = OperateResult;
using TH_EnterFailure = OperateResult;

struct TH_SystemMessage {
  uint16_t wType = 0;  // SMT_*
  RestText szString;
  constexpr void wire(auto& io) { io(wType, szString); }
};

struct TH_GroupMember {
  uint32_t dwGroupID = 0;
  // Carries no count: the entries run to the end of the message, 122 bytes each. Three members
  // make 4 + 3 * 122 = 370 bytes.
  RestList<tagIMGroupMemberUser> members;
  constexpr void wire(auto& io) { io(dwGroupID, members); }
};

struct TH_GroupUpdate : GroupChange {
  uint32_t dwGroupID = 0;
  // Group first, then the mask and its blocks, so the header is 5 bytes and a change of wealth
  // alone makes 21. Blocks that did not come hold defaults, not the club's values, so look at the
  // mask before using them.
  constexpr void wire(auto& io) { io(dwGroupID, cbUpdateKind), blocks(io); }
};

struct TH_GroupDelete {
  uint32_t dwGroupID = 0;
  constexpr void wire(auto& io) { io(dwGroupID); }
};

struct TH_MemberInsert {
  uint32_t dwGroupID = 0;
  uint16_t wMemberCount = 0;
  tagIMGroupMemberUser MemberUser;
  constexpr void wire(auto& io) { io(dwGroupID, wMemberCount, MemberUser); }
};
// 4 + 2 + 122.
static_assert(wireSize<TH_MemberInsert> == 128);

struct TH_MemberDelete {
  uint32_t dwGroupID = 0, dwMemberID = 0;
  // Follows the member's ID here, but precedes the member in TH_MemberInsert.
  uint16_t wMemberCount = 0;
  constexpr void wire(auto& io) { io(dwGroupID, dwMemberID, wMemberCount); }
};

struct TH_MemberUpdate {
  uint32_t dwGroupID = 0;
  tagIMGroupMember GroupMember;
  constexpr void wire(auto& io) { io(dwGroupID, GroupMember); }
};
// 4 + 44: only the club's part of a member, without the name or the status from tagIMUserInfo.
static_assert(wireSize<TH_MemberUpdate> == 48);

struct TH_BattleConfig {  // all presets, or the one that is new or changed
  uint32_t dwGroupID = 0;
  // Nothing in the record tells the two cases apart: a list of one may be the only preset or the
  // one that changed.
  RestList<tagIMBattleConfig> configs;
  constexpr void wire(auto& io) { io(dwGroupID, configs); }
};

struct TH_ConfigDelete {
  uint16_t wKindID = 0;
  uint32_t dwGroupID = 0, dwConfigID = 0;
  // The same three fields in the same order as at the end of TH_DeleteConfig, 10 bytes in all.
  constexpr void wire(auto& io) { io(wKindID, dwGroupID, dwConfigID); }
};
