// Codes sent to a phone, and what they prove: binding, unbinding, a new password.
#include "practice/PracticeServers.h"
#include "practice/Secrets.h"
#include "practice/desks/UserService.h"
#include "practice/world/PhoneCodes.h"
#include "wire/Proof.h"

namespace {

constexpr char WrongCode[] = "验证码错误！", NobodysPhone[] = "该手机号尚未绑定帐号！",
               OthersPhone[] = "该手机号已绑定其他账号！";
constexpr int64_t UnbindingFee = 10;  // diamonds

class PhoneDesk {
 public:
  explicit PhoneDesk(PracticeServers& servers)
      : accounts_(servers.accounts), server_(servers.logon), codes_(servers.world.get<PhoneCodes>().sent) {
    auto& server = servers.logon;
    server.on(df::MDM_GP_USER_SERVICE, df::SUB_GP_ACQUIRE_AUTHCODE, "code", this, &PhoneDesk::sendCode);
    server.on(df::MDM_GP_USER_SERVICE, df::SUB_GP_BIND_MOBILEPHONE, "bind", this, &PhoneDesk::bindPhone);
    server.on(df::MDM_GP_USER_SERVICE, df::SUB_GP_UNBIND_MOBILEPHONE, "unbind", this, &PhoneDesk::unbindPhone);
    server.on(df::MDM_GP_USER_SERVICE, df::SUB_GP_RESET_LOGONPASSWD, "reset", this, &PhoneDesk::resetPassword);
  }

 private:
  bool proved(const std::string& phone, const std::string& digest) {
    auto code = codes_.find(phone);
    bool good = code != codes_.end() && proof(sharedSecret("AUTHCODE_WORD"), code->second) == digest;
    if (good) codes_.erase(code);
    return good;
  }

  void sendCode(Peer& peer, const AcquireAuthCode& asked) {
    auto* account = accounts_.byID(asked.dwUserID, asked.szLogonPass);
    auto* holder = accounts_.byPhone(asked.szMobilePhone);
    bool binds = asked.cbAuthKind == df::AUTH_KIND_BIND;
    if (asked.cbAuthKind != df::AUTH_KIND_RESET && !account) return refused(peer, NotYou);
    if (!binds && !holder) return refused(peer, NobodysPhone);
    if (asked.cbAuthKind == df::AUTH_KIND_UNBIND && holder != account) return refused(peer, "该手机号不是您绑定的手机号！");
    AcquireAuthCodeResult sent{asked.cbAuthKind, holder ? holder->dwUserID : 0, 0, {}};
    if (binds && !account->szMobilePhone.empty()) {
      sent.lResultCode = 1, sent.szNotice = "您的账号已绑定手机号！";
    } else if (binds && holder && holder->dwUserID != asked.dwUnBindUserID) {
      sent.lResultCode = 2, sent.szNotice = std::string(OthersPhone) + "是否改绑到本账号？";
    } else {
      auto third = std::to_string(10 + server_.chance() % 90);  // like 474747: easy to copy, as no SMS is sent
      sent.szNotice = "练习验证码：" + (codes_[asked.szMobilePhone] = third + third + third);
    }
    answer(peer, df::SUB_GP_ACQUIREAC_RESULT, sent);
  }

  void bindPhone(Peer& peer, const BindMobilePhone& asked) {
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

  void unbindPhone(Peer& peer, const UnbindMobilePhone& asked) {
    auto* account = accounts_.byID(asked.dwUserID, asked.szPassword);
    if (!account || account->szMobilePhone != asked.szMobilePhone) return refused(peer, NotYou);
    if (account->lUserIngot < UnbindingFee) return refused(peer, "您的钻石不足，请先充值！");
    if (!proved(asked.szMobilePhone, asked.szAuthCode)) return refused(peer, WrongCode);
    account->szMobilePhone.clear();
    account->lUserIngot -= UnbindingFee;
    accounts_.save();
    answer(peer, df::SUB_GP_UNBINDMP_SUCCESS, Notice{"解绑成功！"});
    answer(peer, df::SUB_GR_USER_WEALTH, account->wealth());
  }

  void resetPassword(Peer& peer, const ResetLogonPassword& asked) {
    auto* account = accounts_.byPhone(asked.szMobilePhone);
    if (!account || account->dwUserID != asked.dwUserID) return refused(peer, NobodysPhone);
    if (!proved(asked.szMobilePhone, asked.szAuthCode)) return refused(peer, WrongCode);
    account->szLogonPass = asked.szPassword;
    accounts_.save();
    done(peer, "");
  }

  Accounts& accounts_;
  Service& server_;
  std::map<std::string, std::string>& codes_;
};

const bool known = Desks<PracticeServers>::add<PhoneDesk>();

}  // namespace
