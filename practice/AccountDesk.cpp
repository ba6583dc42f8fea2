// The desk for a player's own affairs: bank, subsidy, phone and profile.
#include "floor/stage/Stage.h"
#include "practice/LogonServer.h"
#include "practice/Secrets.h"
#include "wire/Proof.h"

static constexpr auto Main = df::MDM_GP_USER_SERVICE;
static constexpr char NotYou[] = "登录信息有误，请重新登录！", WrongCode[] = "验证码错误！",
                      NobodysPhone[] = "该手机号尚未绑定帐号！", OthersPhone[] = "该手机号已绑定其他帐号！";

static void answer(Peer& peer, unsigned sub, auto record) { peer.tell(Main, sub, std::move(record)); }
static void done(Peer& peer, const char* words) { answer(peer, df::SUB_GP_OPERATE_SUCCESS, OperateResult{0, words}); }
static void refused(Peer& peer, const char* why) { answer(peer, df::SUB_GP_OPERATE_FAILURE, OperateResult{1, why}); }

void LogonServer::no(Peer& peer, unsigned question, const char* why) {
  switch (question) {
    case df::SUB_GP_QUERY_WEALTH:
    case df::SUB_GP_QUERY_WEALTH_LUA:
      return peer.tell(df::MDM_GP_BANK_OPERATE, df::SUB_GP_UPDATE, BankResult{.lReturnCode = 1, .szDescribe = why});
    case df::SUB_GP_BASEENSURE_QUERY:
    case df::SUB_GP_GET_VALIDATECDOE:
    case df::SUB_GP_BASEENSURE_TAKE:
      return answer(peer, df::SUB_GP_BASEENSURE_FAILED, Notice{why});
    default:
      refused(peer, why);
  }
}

// ---- Bank

void LogonServer::openBank() {
  on(df::MDM_GP_BANK_OPERATE, df::SUB_GP_UPDATE, "bank", &LogonServer::tellBank);
  on(df::MDM_GP_BANK_OPERATE, df::SUB_GP_STORAGE, "deposit", &LogonServer::deposit);
  on(df::MDM_GP_BANK_OPERATE, df::SUB_GP_DRAWOUT, "withdraw", &LogonServer::withdraw);
  on(Main, df::SUB_GP_QUERY_WEALTH_LUA, "wealth", &LogonServer::tellWealth<QueryWealth>);
  on(Main, df::SUB_GP_QUERY_WEALTH, "wealth", &LogonServer::tellWealth<QueryWealthStation>);
}

void LogonServer::moveCoins(Peer& peer, unsigned sub, Account* account, int64_t toInsure, const char* words) {
  BankResult result{.lReturnCode = 1, .szDescribe = "银行密码错误！"};
  if (account) {
    bool good = account->lUserScore >= toInsure && account->lUserInsure >= -toInsure;
    if (good) account->lUserScore -= toInsure, account->lUserInsure += toInsure;
    result = {good ? 0 : 2, account->lUserScore, account->lUserInsure, good ? words : "您的游戏币不足！"};
    accounts_.save();
  }
  peer.tell(df::MDM_GP_BANK_OPERATE, sub, result);
}

Account* LogonServer::ownerOf(const BankOperate& asked) {
  auto* account = accounts_.byID(asked.dwUserID);
  return account && account->szInsurePass == asked.szInsurePass && asked.lScore > 0 ? account : nullptr;
}

void LogonServer::tellBank(Peer& peer, const BankUpdate& asked) {
  moveCoins(peer, df::SUB_GP_UPDATE, accounts_.byID(asked.dwUserID, asked.szLogonPass), 0, "");
}
void LogonServer::deposit(Peer& peer, const BankOperate& asked) {
  moveCoins(peer, df::SUB_GP_STORAGE, ownerOf(asked), asked.lScore, "存款成功！");
}
void LogonServer::withdraw(Peer& peer, const BankOperate& asked) {
  moveCoins(peer, df::SUB_GP_DRAWOUT, ownerOf(asked), -asked.lScore, "取款成功！");
}

template <class Query>
void LogonServer::tellWealth(Peer& peer, const Query& asked) {
  auto* account = accounts_.byID(asked.dwUserID);
  if (!account) return no(peer, df::SUB_GP_QUERY_WEALTH, NotYou);
  answer(peer, df::SUB_GP_USER_WEALTH, account->wealth());
}

// ---- Subsidy

static constexpr uint8_t TimesADay = 3;
static constexpr int64_t Subsidy = 5000, Poor = 2000;

static uint8_t taken(Account& account) {
  auto today = int32_t(Stage::the().wall() / 86400);
  if (account.lTakedDay != today) account.lTakedDay = today, account.cbTakedTimes = 0;
  return account.cbTakedTimes;
}

void LogonServer::openSubsidy() {
  on(Main, df::SUB_GP_BASEENSURE_QUERY, "subsidy", &LogonServer::tellSubsidy);
  on(Main, df::SUB_GP_GET_VALIDATECDOE, "challenge", &LogonServer::giveChallenge);
  on(Main, df::SUB_GP_BASEENSURE_TAKE, "take", &LogonServer::paySubsidy);
}

void LogonServer::tellSubsidy(Peer& peer, const BaseEnsureQuery& asked) {
  auto* account = accounts_.byID(asked.dwUserID);
  if (!account) return no(peer, df::SUB_GP_BASEENSURE_QUERY, NotYou);
  answer(peer, df::SUB_GP_BASEENSURE_INFO,
         BaseEnsureInfo{taken(*account), Subsidy, Poor, TimesADay, account->lUserScore, account->lUserInsure});
}

void LogonServer::giveChallenge(Peer& peer, const GetValidateCode&) {
  peer.challenge = uint32_t(chance());
  answer(peer, df::SUB_GP_VALIDATECDOE_INFO, ValidateCodeInfo{peer.challenge});
}

void LogonServer::paySubsidy(Peer& peer, const BaseEnsureTake& asked) {
  auto* account = accounts_.byID(asked.dwUserID, asked.szLogonPass);
  bool known = account && asked.szValidateCode == proof(sharedSecret("SUBSIDY_WORD"), peer.challenge);
  const char* why = !known                         ? NotYou
                    : taken(*account) >= TimesADay ? "今天的补助次数已用完，明天再来吧！"
                    : account->lUserScore >= Poor  ? "您的游戏币还很充足，暂不能领取！"
                                                   : nullptr;
  if (why) return no(peer, df::SUB_GP_BASEENSURE_TAKE, why);
  ++account->cbTakedTimes;
  account->lUserScore += Subsidy;
  accounts_.save();
  answer(peer, df::SUB_GP_BASEENSURE_RESULT, BaseEnsureResult{account->cbTakedTimes, account->lUserScore, "领取成功！"});
}

// ---- Phone

std::string LogonServer::codeFor(const std::string& phone) const {
  auto code = codes_.find(phone);
  return code == codes_.end() ? "" : code->second;
}

bool LogonServer::proved(const std::string& phone, const std::string& digest) {
  auto code = codes_.find(phone);
  bool good = code != codes_.end() && proof(sharedSecret("AUTHCODE_WORD"), code->second) == digest;
  if (good) codes_.erase(code);
  return good;
}

void LogonServer::openPhone() {
  on(Main, df::SUB_GP_ACQUIRE_AUTHCODE, "code", &LogonServer::sendCode);
  on(Main, df::SUB_GP_BIND_MOBILEPHONE, "bind", &LogonServer::bindPhone);
  on(Main, df::SUB_GP_UNBIND_MOBILEPHONE, "unbind", &LogonServer::unbindPhone);
  on(Main, df::SUB_GP_RESET_LOGONPASSWD, "reset", &LogonServer::resetPassword);
}

void LogonServer::sendCode(Peer& peer, const AcquireAuthCode& asked) {
  auto* account = accounts_.byID(asked.dwUserID, asked.szLogonPass);
  auto* holder = accounts_.byPhone(asked.szMobilePhone);
  bool binds = asked.cbAuthKind == df::AUTH_KIND_BIND;
  if (asked.cbAuthKind != df::AUTH_KIND_RESET && !account) return refused(peer, NotYou);
  if (!binds && !holder) return refused(peer, NobodysPhone);
  if (asked.cbAuthKind == df::AUTH_KIND_UNBIND && holder != account) return refused(peer, "该手机号不是您绑定的手机号！");
  AcquireAuthCodeResult sent{asked.cbAuthKind, holder ? holder->dwUserID : 0, 0, {}};
  if (binds && !account->szMobilePhone.empty()) {
    sent.lResultCode = 1, sent.szNotice = "您的帐号已绑定手机号！";
  } else if (binds && holder && holder->dwUserID != asked.dwUnBindUserID) {
    sent.lResultCode = 2, sent.szNotice = OthersPhone;
  } else {
    auto half = std::to_string(10 + chance() % 90);  // 4747: read at a glance, for no phone rings here
    sent.szNotice = "练习服务器的验证码：" + (codes_[asked.szMobilePhone] = half + half);
  }
  answer(peer, df::SUB_GP_ACQUIREAC_RESULT, sent);
}

void LogonServer::bindPhone(Peer& peer, const BindMobilePhone& asked) {
  auto* account = accounts_.byID(asked.dwUserID, asked.szLogonPass);
  if (!account) return refused(peer, NotYou);
  if (!proved(asked.szMobilePhone, asked.szAuthCode)) return refused(peer, WrongCode);
  auto* holder = accounts_.byPhone(asked.szMobilePhone);
  if (holder && holder->dwUserID != asked.dwUnBindUserID) return refused(peer, OthersPhone);
  if (holder) holder->szMobilePhone.clear();
  account->szMobilePhone = asked.szMobilePhone;
  if (!asked.szNewPassword.empty()) account->szLogonPass = asked.szNewPassword;
  accounts_.save();
  answer(peer, df::SUB_GP_BINDMP_SUCCESS, BindPhoneSuccess{asked.szMobilePhone, "绑定成功！"});
  answer(peer, df::SUB_GR_USER_WEALTH, account->wealth());
}

void LogonServer::unbindPhone(Peer& peer, const UnbindMobilePhone& asked) {
  auto* account = accounts_.byID(asked.dwUserID, asked.szPassword);
  if (!account || account->szMobilePhone != asked.szMobilePhone) return refused(peer, NotYou);
  if (!proved(asked.szMobilePhone, asked.szAuthCode)) return refused(peer, WrongCode);
  account->szMobilePhone.clear();
  accounts_.save();
  answer(peer, df::SUB_GP_UNBINDMP_SUCCESS, Notice{"解绑成功！"});
  answer(peer, df::SUB_GR_USER_WEALTH, account->wealth());
}

void LogonServer::resetPassword(Peer& peer, const ResetLogonPassword& asked) {
  auto* account = accounts_.byPhone(asked.szMobilePhone);
  if (!account || account->dwUserID != asked.dwUserID) return refused(peer, NobodysPhone);
  if (!proved(asked.szMobilePhone, asked.szAuthCode)) return refused(peer, WrongCode);
  account->szLogonPass = asked.szPassword;
  accounts_.save();
  done(peer, "");
}

// ---- Profile

void LogonServer::openProfile() {
  on(Main, df::SUB_GP_MODIFY_INDIVIDUAL, "gender", &LogonServer::changeGender);
  on(Main, df::SUB_GP_MODIFY_LOGON_PASS, "password", &LogonServer::changePassword);
  on(Main, df::SUB_GP_SYSTEM_FACE_INFO, "face", &LogonServer::chooseFace);
  on(Main, df::SUB_GP_CUSTOM_FACE_INFO, "picture", &LogonServer::takePicture);
}

void LogonServer::changeGender(Peer& peer, const ModifyIndividual& asked) {
  auto* account = accounts_.byID(asked.dwUserID, asked.szLogonPass);
  if (!account || asked.blocks.text(df::DTP_GP_UI_NICKNAME) != account->szNickName) return refused(peer, NotYou);
  account->cbGender = asked.cbGender;
  accounts_.save();
  done(peer, "修改资料成功！");
}

void LogonServer::changePassword(Peer& peer, const ModifyLogonPass& asked) {
  auto* account = accounts_.byID(asked.dwUserID, asked.szOldPassword);
  if (!account) return refused(peer, "原密码错误，请重新输入！");
  account->szLogonPass = asked.szNewPassword;
  accounts_.save();
  done(peer, "修改密码成功！");
}

void LogonServer::chooseFace(Peer& peer, const SystemFaceInfo& asked) {
  auto* account = accounts_.byID(asked.dwUserID, asked.szLogonPass);
  if (account) account->wFaceID = asked.wFaceID, account->dwCustomID = 0;
  tellFace(peer, account);
}

void LogonServer::takePicture(Peer& peer, const CustomFaceInfo& asked) {
  auto* account = accounts_.byID(asked.dwUserID, asked.szLogonPass);
  if (account) ++account->dwCustomID;
  tellFace(peer, account);
}

void LogonServer::tellFace(Peer& peer, const Account* account) {
  if (!account) return refused(peer, NotYou);
  accounts_.save();
  answer(peer, df::SUB_GP_USER_FACE_INFO, UserFaceInfo{account->wFaceID, account->dwCustomID});
}
