// What a logged-on player asks of the log-on server: bank, wealth, subsidy, phone and profile.
#pragma once
#include "wire/LogonRecords.h"

// ---- Bank: MDM_GP_BANK_OPERATE

struct BankUpdate {
  uint32_t dwUserID = 0, dwStationID = 0;
  Digest szLogonPass;
  // The order of the arguments is the order in the message. Fields of one type can be swapped here
  // without an error or a change of size.
  constexpr void wire(auto& io) { io(dwUserID, dwStationID, szLogonPass); }
};
// 4 + 4 + 66, so a Digest takes 66 bytes.
static_assert(wireSize<BankUpdate> == 74);

struct BankOperate {  // deposit and withdrawal differ in their sub code only
  uint32_t dwUserID = 0;
  int64_t lScore = 0;
  uint8_t cbKind = 0;
  uint32_t dwStationID = 0;
  Digest szInsurePass;
  constexpr void wire(auto& io) { io(dwUserID, lScore, cbKind, dwStationID, szInsurePass); }
};
// 4 + 8 + 1 + 4 + 66: the fields follow one another without the padding that the struct has in
// memory.
static_assert(wireSize<BankOperate> == 83);

struct BankResult {
  int32_t lReturnCode = 0;
  int64_t lUserScore = 0, lUserInsure = 0;
  // Has no fixed width and takes the rest of the message, so it must stay the last field.
  RestText szDescribe;
  constexpr void wire(auto& io) { io(lReturnCode, lUserScore, lUserInsure, szDescribe); }
  // With a return code other than 0 the amounts are not looked at, so a refusal passes whatever
  // they hold. Only code 0 makes them count.
  bool sound() const { return lReturnCode || isWealth(lUserScore, lUserInsure); }
};

// ---- Everything below: MDM_GP_USER_SERVICE

struct QueryWealth {
  uint32_t dwUserID = 0;
  constexpr void wire(auto& io) { io(dwUserID); }
};

struct QueryWealthStation {
  uint32_t dwUserID = 0, dwStationID = 0;
  constexpr void wire(auto& io) { io(dwUserID, dwStationID); }
};

struct UserWealth {
  uint8_t cbMask = 0;  // WEALTH_MASK_*: which of the four count
  int64_t lUserIngot = 0, lUserMedal = 0, lUserScore = 0, lUserRoomCard = 0;
  constexpr void wire(auto& io) { io(cbMask, lUserIngot, lUserMedal, lUserScore, lUserRoomCard); }
  bool sound() const {
    // An amount whose bit is clear is judged as 0, so what an unnamed field holds cannot spoil the
    // record. With only WEALTH_MASK_SCORE set, isWealth gets 0, 0, lUserScore, 0.
    auto named = [this](df::WealthMask bit, int64_t amount) { return cbMask & bit ? amount : 0; };
    return isWealth(named(df::WEALTH_MASK_INGOT, lUserIngot), named(df::WEALTH_MASK_MEDAL, lUserMedal),
                    named(df::WEALTH_MASK_SCORE, lUserScore), named(df::WEALTH_MASK_ROOMCARD, lUserRoomCard));
  }
};
// 1 + 4 * 8: all four amounts travel, whatever the mask names.
static_assert(wireSize<UserWealth> == 33);

struct BaseEnsureQuery {
  uint32_t dwUserID = 0, dwAccountStationID = 0, dwStationID = 0;
  MachineID szMachineID;
  constexpr void wire(auto& io) { io(dwUserID, dwAccountStationID, dwStationID, szMachineID); }
};
// 3 * 4 + 66: a MachineID is as wide as a Digest.
static_assert(wireSize<BaseEnsureQuery> == 78);

struct GetValidateCode {
  uint32_t dwUserID = 0;
  constexpr void wire(auto& io) { io(dwUserID); }
};

struct ValidateCodeInfo {
  uint32_t dwValidateCode = 0;
  constexpr void wire(auto& io) { io(dwValidateCode); }
};

struct BaseEnsureTake {
  uint32_t dwUserID = 0, dwStationID = 0;
  // ValidateCodeInfo brings its code as a uint32_t, while this field is a Digest, so the number
  // cannot go back as it came.
  Digest szLogonPass, szValidateCode;
  MachineID szMachineID;
  constexpr void wire(auto& io) { io(dwUserID, dwStationID, szLogonPass, szValidateCode, szMachineID); }
};
// 2 * 4 + 3 * 66, two digests and the machine.
static_assert(wireSize<BaseEnsureTake> == 206);

struct BaseEnsureInfo {
  uint8_t cbTakedTimes = 0;
  int64_t lTakeGold = 0, lTakeCondition = 0;
  uint8_t cbTakeTimesPerAccounts = 0;
  int64_t lUserScore = 0, lUserInsure = 0;
  constexpr void wire(auto& io) { io(cbTakedTimes, lTakeGold, lTakeCondition, cbTakeTimesPerAccounts, lUserScore, lUserInsure); }
};
// 1 + 8 + 8 + 1 + 8 + 8. The two single bytes stand apart, so the order must not be tidied by
// type.
static_assert(wireSize<BaseEnsureInfo> == 34);

struct BaseEnsureResult {
  uint8_t cbTakedTimes = 0;
  int64_t lUserScore = 0;
  Text<128> szNotify;
  constexpr void wire(auto& io) { io(cbTakedTimes, lUserScore, szNotify); }
};
// 1 + 8 + 128 * 2: a Text takes two bytes for each character and travels at full width, however
// short its content.
static_assert(wireSize<BaseEnsureResult> == 265);

struct Notice {
  RestText szNotice;
  constexpr void wire(auto& io) { io(szNotice); }
};

struct AcquireAuthCode {
  uint32_t dwUserID = 0;
  Digest szLogonPass;
  uint8_t cbAuthKind = 0;  // AUTH_KIND_*
  uint32_t dwUnBindUserID = 0;
  Text<df::LEN_MOBILE_PHONE> szMobilePhone;
  MachineID szMachineID;
  constexpr void wire(auto& io) { io(dwUserID, szLogonPass, cbAuthKind, dwUnBindUserID, szMobilePhone, szMachineID); }
};
// 4 + 66 + 1 + 4 + 32 + 66, which leaves the phone number 32 bytes, or 16 characters.
static_assert(wireSize<AcquireAuthCode> == 173);

struct AcquireAuthCodeResult {
  uint8_t cbAuthKind = 0;
  uint32_t dwBindUserID = 0;
  int32_t lResultCode = 0;
  RestText szNotice;
  constexpr void wire(auto& io) { io(cbAuthKind, dwBindUserID, lResultCode, szNotice); }
};

struct BindMobilePhone {
  uint32_t dwUserID = 0;
  Digest szLogonPass, szNewPassword;  // a new one only for accounts that have none of their own
  uint32_t dwUnBindUserID = 0;
  Digest szAuthCode;
  Text<df::LEN_MOBILE_PHONE> szMobilePhone;
  MachineID szMachineID;
  constexpr void wire(auto& io) {
    io(dwUserID, szLogonPass, szNewPassword, dwUnBindUserID, szAuthCode, szMobilePhone, szMachineID);
  }
};
// 2 * 4 + 4 * 66 + 32. The new password keeps its 66 bytes even when the account needs none.
static_assert(wireSize<BindMobilePhone> == 304);

struct UnbindMobilePhone {
  // ResetLogonPassword is this same type, so a change to the fields or their order changes that
  // message too.
  uint32_t dwUserID = 0;
  Digest szPassword, szAuthCode;
  Text<df::LEN_MOBILE_PHONE> szMobilePhone;
  MachineID szMachineID;
  constexpr void wire(auto& io) { io(dwUserID, szPassword, szAuthCode, szMobilePhone, szMachineID); }
};
static_assert(wireSize<UnbindMobilePhone> == 234);
using ResetLogonPassword = UnbindMobilePhone;  // the same fields: the bound user and the new password

struct BindPhoneSuccess {
  Text<df::LEN_MOBILE_PHONE> szMobilePhone;
  RestText szNotice;
  constexpr void wire(auto& io) { io(szMobilePhone, szNotice); }
};

struct ModifyIndividual {
  uint8_t cbGender = 0;
  uint32_t dwUserID = 0;
  Digest szLogonPass;
  Blocks blocks;  // DTP_GP_UI_NICKNAME, always LEN_NICKNAME wide
  constexpr void wire(auto& io) { io(cbGender, dwUserID, szLogonPass, blocks); }
};
// Counts the record with no blocks in it: 1 + 4 + 66 = 71. The nickname block would add 4 bytes
// and 32 characters of two bytes, which makes 139.
static_assert(wireSize<ModifyIndividual> == 139 - 4 - df::LEN_NICKNAME * 2);

struct ModifyLogonPass {
  uint32_t dwUserID = 0;
  Digest szNewPassword, szOldPassword;
  // The new password goes before the old one. Both are digests, so the assertion below would not
  // notice a swap.
  constexpr void wire(auto& io) { io(dwUserID, szNewPassword, szOldPassword); }
};
static_assert(wireSize<ModifyLogonPass> == 136);

struct SystemFaceInfo {
  uint16_t wFaceID = 0;
  uint32_t dwUserID = 0;
  Digest szLogonPass;
  MachineID szMachineID;
  constexpr void wire(auto& io) { io(wFaceID, dwUserID, szLogonPass, szMachineID); }
};
static_assert(wireSize<SystemFaceInfo> == 138);

using FacePixels = std::array<uint32_t, 48 * 48>;  // red, green, blue, alpha; the top row first

struct CustomFaceInfo {
  uint32_t dwUserID = 0;
  Digest szLogonPass;
  MachineID szMachineID;
  FacePixels pixels{};
  constexpr void wire(auto& io) { io(dwUserID, szLogonPass, szMachineID, pixels); }
};
// 4 + 66 + 66 + 48 * 48 * 4: the pixels alone take 9216 bytes, always for the full square.
static_assert(wireSize<CustomFaceInfo> == 9352);

struct UserFaceInfo {
  uint16_t wFaceID = 0;
  uint32_t dwCustomID = 0;
  constexpr void wire(auto& io) { io(wFaceID, dwCustomID); }
};
