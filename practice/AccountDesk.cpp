// The desk for a player's own affairs: bank, subsidy, phone and profile.
#include "client/df.h"
#include "practice/LogonServer.h"
#include "stage/Stage.h"
#include "wire/Proof.h"

static void answer(Peer& peer, unsigned sub, auto record) { peer.tell(df::MDM_GP_USER_SERVICE, sub, std::move(record)); }
static void result(Peer& peer, bool good, const char* words) {
  answer(peer, good ? df::SUB_GP_OPERATE_SUCCESS : df::SUB_GP_OPERATE_FAILURE, OperateResult{good ? 0 : 1, std::string(words)});
}
static constexpr char NotYou[] = "登录信息有误，请重新登录！";

void LogonServer::no(Peer& peer, unsigned question, const char* why) {
  switch (question) {
    case df::SUB_GP_QUERY_WEALTH:
    case df::SUB_GP_QUERY_WEALTH_LUA:
      return peer.tell(df::MDM_GP_BANK_OPERATE, df::SUB_GP_UPDATE, BankResult{.lReturnCode = 1, .szDescribe = why});
    case df::SUB_GP_BASEENSURE_QUERY:
    case df::SUB_GP_GET_VALIDATECDOE:
    case df::SUB_GP_BASEENSURE_TAKE:
      return answer(peer, df::SUB_GP_BASEENSURE_FAILED, Notice{std::string(why)});
    default:
      result(peer, false, why);
  }
}

void LogonServer::bank(Peer& peer, unsigned sub, Account* account, int64_t toInsure, const char* done) {
  BankResult result{.lReturnCode = 1, .szDescribe = "银行密码错误！"};
  if (account) {
    bool good = account->lUserScore >= toInsure && account->lUserInsure >= -toInsure;
    if (good) account->lUserScore -= toInsure, account->lUserInsure += toInsure;
    result = {good ? 0 : 2, account->lUserScore, account->lUserInsure, std::string(good ? done : "您的游戏币不足！")};
    accounts_.save();
  }
  peer.tell(df::MDM_GP_BANK_OPERATE, sub, result);
}

void LogonServer::openBank() {
  auto owner = [this](const BankOperate& asked) {
    auto* account = accounts_.byID(asked.dwUserID);
    return account && account->szInsurePass == asked.szInsurePass && asked.lScore > 0 ? account : nullptr;
  };
  on<BankUpdate>(df::MDM_GP_BANK_OPERATE, df::SUB_GP_UPDATE, "bank", [this](Peer& peer, const BankUpdate& asked) {
    bank(peer, df::SUB_GP_UPDATE, accounts_.byID(asked.dwUserID, asked.szLogonPass), 0, "");
  });
  on<BankOperate>(df::MDM_GP_BANK_OPERATE, df::SUB_GP_STORAGE, "deposit", [this, owner](Peer& peer, const BankOperate& asked) {
    bank(peer, df::SUB_GP_STORAGE, owner(asked), asked.lScore, "存款成功！");
  });
  on<BankOperate>(df::MDM_GP_BANK_OPERATE, df::SUB_GP_DRAWOUT, "withdraw", [this, owner](Peer& peer, const BankOperate& asked) {
    bank(peer, df::SUB_GP_DRAWOUT, owner(asked), -asked.lScore, "取款成功！");
  });
  auto wealth = [this](Peer& peer, const auto& asked) {
    auto* account = accounts_.byID(asked.dwUserID);
    if (!account) return no(peer, df::SUB_GP_QUERY_WEALTH, NotYou);
    answer(peer, df::SUB_GP_USER_WEALTH, account->wealth());
  };
  on<QueryWealth>(df::MDM_GP_USER_SERVICE, df::SUB_GP_QUERY_WEALTH_LUA, "wealth", wealth);
  on<QueryWealthStation>(df::MDM_GP_USER_SERVICE, df::SUB_GP_QUERY_WEALTH, "wealth", wealth);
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
  on<BaseEnsureQuery>(
      df::MDM_GP_USER_SERVICE, df::SUB_GP_BASEENSURE_QUERY, "subsidy", [this](Peer& peer, const BaseEnsureQuery& asked) {
        auto* account = accounts_.byID(asked.dwUserID);
        if (!account) return no(peer, df::SUB_GP_BASEENSURE_QUERY, NotYou);
        answer(peer, df::SUB_GP_BASEENSURE_INFO,
               BaseEnsureInfo{taken(*account), Subsidy, Poor, TimesADay, account->lUserScore, account->lUserInsure});
      });
  on<GetValidateCode>(df::MDM_GP_USER_SERVICE, df::SUB_GP_GET_VALIDATECDOE, "challenge",
                      [this](Peer& peer, const GetValidateCode&) {
                        peer.challenge = uint32_t(chance());
                        answer(peer, df::SUB_GP_VALIDATECDOE_INFO, ValidateCodeInfo{peer.challenge});
                      });
  on<BaseEnsureTake>(
      df::MDM_GP_USER_SERVICE, df::SUB_GP_BASEENSURE_TAKE, "take", [this](Peer& peer, const BaseEnsureTake& asked) {
        auto* account = accounts_.byID(asked.dwUserID, asked.szLogonPass);
        bool known = account && asked.szValidateCode == proof(df::SUBSIDY_WORD, peer.challenge);
        const char* why = !known                         ? NotYou
                          : taken(*account) >= TimesADay ? "今天的补助次数已用完，明天再来吧！"
                          : account->lUserScore >= Poor  ? "您的游戏币还很充足，暂不能领取！"
                                                         : nullptr;
        if (why) return no(peer, df::SUB_GP_BASEENSURE_TAKE, why);
        ++account->cbTakedTimes;
        account->lUserScore += Subsidy;
        accounts_.save();
        answer(peer, df::SUB_GP_BASEENSURE_RESULT, BaseEnsureResult{account->cbTakedTimes, account->lUserScore, "领取成功！"});
      });
}

// ---- Phone

std::string LogonServer::codeFor(const std::string& phone) const {
  auto code = codes_.find(phone);
  return code == codes_.end() ? "" : code->second;
}

bool LogonServer::proved(const std::string& phone, const std::string& digest) {
  auto code = codes_.find(phone);
  bool good = code != codes_.end() && proof(df::AUTHCODE_WORD, code->second) == digest;
  if (good) codes_.erase(code);
  return good;
}

void LogonServer::openPhone() {
  enum { Bind = 1, Unbind = 2, Reset = 3 };
  on<AcquireAuthCode>(df::MDM_GP_USER_SERVICE, df::SUB_GP_ACQUIRE_AUTHCODE, "code",
                      [this](Peer& peer, const AcquireAuthCode& asked) {
                        auto* account = accounts_.byID(asked.dwUserID, asked.szLogonPass);
                        auto* holder = accounts_.byPhone(asked.szMobilePhone);
                        if (asked.cbAuthKind != Reset && !account) return result(peer, false, NotYou);
                        if (asked.cbAuthKind != Bind && !holder) return result(peer, false, "该手机号尚未绑定帐号！");
                        if (asked.cbAuthKind == Unbind && holder != account)
                          return result(peer, false, "该手机号不是您绑定的手机号！");
                        AcquireAuthCodeResult sent{asked.cbAuthKind, holder ? holder->dwUserID : 0, 0, {}};
                        if (asked.cbAuthKind == Bind && !account->szMobilePhone.empty()) {
                          sent.lResultCode = 1, sent.szNotice = "您的帐号已绑定手机号！";
                        } else if (asked.cbAuthKind == Bind && holder && holder->dwUserID != asked.dwUnBindUserID) {
                          sent.lResultCode = 2, sent.szNotice = "该手机号已绑定其他帐号！";
                        } else {
                          auto half = std::to_string(10 + chance() % 90);  // 4747: read at a glance, for no phone rings here
                          sent.szNotice = "练习服务器的验证码：" + (codes_[asked.szMobilePhone] = half + half);
                        }
                        answer(peer, df::SUB_GP_ACQUIREAC_RESULT, sent);
                      });
  on<BindMobilePhone>(df::MDM_GP_USER_SERVICE, df::SUB_GP_BIND_MOBILEPHONE, "bind",
                      [this](Peer& peer, const BindMobilePhone& asked) {
                        auto* account = accounts_.byID(asked.dwUserID, asked.szLogonPass);
                        if (!account) return result(peer, false, NotYou);
                        if (!proved(asked.szMobilePhone, asked.szAuthCode)) return result(peer, false, "验证码错误！");
                        auto* holder = accounts_.byPhone(asked.szMobilePhone);
                        if (holder && holder->dwUserID != asked.dwUnBindUserID)
                          return result(peer, false, "该手机号已绑定其他帐号！");
                        if (holder) holder->szMobilePhone.clear();
                        account->szMobilePhone = asked.szMobilePhone;
                        if (!asked.szNewPassword.empty()) account->szLogonPass = asked.szNewPassword;
                        accounts_.save();
                        answer(peer, df::SUB_GP_BINDMP_SUCCESS, BindPhoneSuccess{asked.szMobilePhone, "绑定成功！"});
                        answer(peer, df::SUB_GR_USER_WEALTH, account->wealth());
                      });
  on<UnbindMobilePhone>(df::MDM_GP_USER_SERVICE, df::SUB_GP_UNBIND_MOBILEPHONE, "unbind",
                        [this](Peer& peer, const UnbindMobilePhone& asked) {
                          auto* account = accounts_.byID(asked.dwUserID, asked.szPassword);
                          if (!account || account->szMobilePhone != asked.szMobilePhone) return result(peer, false, NotYou);
                          if (!proved(asked.szMobilePhone, asked.szAuthCode)) return result(peer, false, "验证码错误！");
                          account->szMobilePhone.clear();
                          accounts_.save();
                          answer(peer, df::SUB_GP_UNBINDMP_SUCCESS, Notice{"解绑成功！"});
                          answer(peer, df::SUB_GR_USER_WEALTH, account->wealth());
                        });
  on<ResetLogonPassword>(df::MDM_GP_USER_SERVICE, df::SUB_GP_RESET_LOGONPASSWD, "reset",
                         [this](Peer& peer, const ResetLogonPassword& asked) {
                           auto* account = accounts_.byPhone(asked.szMobilePhone);
                           if (!account || account->dwUserID != asked.dwUserID)
                             return result(peer, false, "该手机号尚未绑定帐号！");
                           if (!proved(asked.szMobilePhone, asked.szAuthCode)) return result(peer, false, "验证码错误！");
                           account->szLogonPass = asked.szPassword;
                           accounts_.save();
                           result(peer, true, "");
                         });
}

// ---- Profile

void LogonServer::openProfile() {
  on<ModifyIndividual>(df::MDM_GP_USER_SERVICE, df::SUB_GP_MODIFY_INDIVIDUAL, "gender",
                       [this](Peer& peer, const ModifyIndividual& asked) {
                         auto* account = accounts_.byID(asked.dwUserID, asked.szLogonPass);
                         if (!account || asked.blocks.text(df::DTP_GP_UI_NICKNAME) != account->szNickName)
                           return result(peer, false, NotYou);
                         account->cbGender = asked.cbGender;
                         accounts_.save();
                         result(peer, true, "修改资料成功！");
                       });
  on<ModifyLogonPass>(df::MDM_GP_USER_SERVICE, df::SUB_GP_MODIFY_LOGON_PASS, "password",
                      [this](Peer& peer, const ModifyLogonPass& asked) {
                        auto* account = accounts_.byID(asked.dwUserID, asked.szOldPassword);
                        if (!account) return result(peer, false, "原密码错误，请重新输入！");
                        account->szLogonPass = asked.szNewPassword;
                        accounts_.save();
                        result(peer, true, "修改密码成功！");
                      });
  auto face = [this](Peer& peer, const auto& asked, auto change) {
    auto* account = accounts_.byID(asked.dwUserID, asked.szLogonPass);
    if (!account) return result(peer, false, NotYou);
    change(*account);
    accounts_.save();
    answer(peer, df::SUB_GP_USER_FACE_INFO, UserFaceInfo{account->wFaceID, account->dwCustomID});
  };
  on<SystemFaceInfo>(df::MDM_GP_USER_SERVICE, df::SUB_GP_SYSTEM_FACE_INFO, "face",
                     [face](Peer& peer, const SystemFaceInfo& asked) {
                       face(peer, asked, [&](Account& account) { account.wFaceID = asked.wFaceID, account.dwCustomID = 0; });
                     });
  on<CustomFaceInfo>(
      df::MDM_GP_USER_SERVICE, df::SUB_GP_CUSTOM_FACE_INFO, "picture",
      [face](Peer& peer, const CustomFaceInfo& asked) { face(peer, asked, [](Account& account) { ++account.dwCustomID; }); });
}
