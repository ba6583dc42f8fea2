// Who may come in: by account, by phone, from another platform, or newly registered.
#include "practice/PracticeServers.h"
#include "practice/desks/LogonLists.h"
#include "wire/Proof.h"

namespace {

void turnAway(Peer& peer, const char* why) { peer.tell(df::MDM_MB_LOGON, df::SUB_MB_LOGON_FAILURE, OperateResult{1, why}); }

// Exactly 32 hexadecimal digits, with letters in upper case only; a digest in lower case is
// refused.
bool isDigest(const std::string& text) {
  return text.size() == 32 && text.find_first_not_of("0123456789ABCDEF") == std::string::npos;
}

// Each way in looks for an account and ends in welcome(), which takes a null account as a refusal
// and sends the given text. Only the platform and the registration create accounts, and both save
// before they welcome.
class LogonDesk {
 public:
  explicit LogonDesk(PracticeServers& servers) : accounts_(servers.accounts), house_(servers.house) {
    auto& server = servers.logon;
    server.on(df::MDM_MB_LOGON, df::SUB_MB_LOGON_ACCOUNTS_LUA, "logon", this, &LogonDesk::logOn);
    server.on(df::MDM_MB_LOGON, df::SUB_MB_LOGON_MOBILEPHONE, "phone", this, &LogonDesk::logOnByPhone);
    server.on(df::MDM_MB_LOGON, df::SUB_MB_LOGON_OTHERPLATFORM_LUA, "platform", this, &LogonDesk::logOnByPlatform);
    server.on(df::MDM_MB_LOGON, df::SUB_MB_REGISTER_ACCOUNTS_LUA, "register", this, &LogonDesk::enroll);
    server.refuses(df::MDM_MB_LOGON, [](Peer& peer, const CCmd_Data&) { turnAway(peer, Maintenance); });
    server.outdated = [](Peer& peer, const CCmd_Data&) {
      peer.tell(df::MDM_MB_LOGON, df::SUB_MB_UPDATE_NOTIFY, UpdateNotify{1, 1, 0x01010001});
    };
  }

 private:
  void logOn(Peer& peer, const LogonAccounts& asked) {
    auto* account = accounts_.byName(asked.szAccounts);
    if (!account) return welcome(peer, nullptr, "帐号不存在，请先注册！");
    // The stored and the received password are compared as they stand, without hashing here, so a
    // client has to send the same digest text it registered with.
    welcome(peer, account->szLogonPass == asked.szPassword ? account : nullptr, "帐号或密码错误，请重新输入！");
  }

  void logOnByPhone(Peer& peer, const LogonMobilePhone& asked) {
    auto* account = accounts_.byPhone(asked.szMobilePhone);
    if (!account) return welcome(peer, nullptr, "该手机号尚未绑定帐号！");
    welcome(peer, account->szLogonPass == asked.szPassword ? account : nullptr, "手机号或密码错误，请重新输入！");
  }

  // The first log-on with an unknown szUserUin creates the account, and later ones find it again
  // by that value. An empty one is refused at once, since it could not tell one player from
  // another.
  void logOnByPlatform(Peer& peer, const LogonOtherPlatform& asked) {
    if (asked.szUserUin.empty()) return welcome(peer, nullptr, "授权信息有误，请重新登录！");
    auto* account = accounts_.byUin(asked.szUserUin);
    if (!account) {
      // The name is built from the user ID, which is only known once the account exists, so the
      // account is added with an empty name first. User 1234 becomes "member1234".
      account = &accounts_.add("", passwordDigest(asked.szUserUin));
      account->szAccount = "member" + std::to_string(account->dwUserID);  // pages show the name, so it is not the identity
      account->szUserUin = asked.szUserUin;
      account->cbGender = asked.cbGender;
    }
    // The nickname is taken over at each platform log-on, for old accounts too, while the gender
    // is set only at creation. One save covers both cases.
    account->szNickName = asked.szNickName;
    accounts_.save();
    welcome(peer, account, "");
  }

  // Both refusals come before add(), so a failed registration leaves no account behind. A new
  // player is logged on directly, without a second request.
  void enroll(Peer& peer, const RegisterAccounts& asked) {
    if (asked.szAccounts.empty() || !isDigest(asked.szPassword)) return welcome(peer, nullptr, "注册信息有误，请重新输入！");
    if (accounts_.byName(asked.szAccounts)) return welcome(peer, nullptr, "该帐号已被注册，请换一个帐号！");
    auto& account = accounts_.add(asked.szAccounts, asked.szPassword);
    account.szNickName = asked.szNickName;
    account.wFaceID = asked.wFaceID;
    account.cbGender = asked.cbGender;
    accounts_.save();
    welcome(peer, &account, "");
  }

  void welcome(Peer& peer, Account* account, const char* otherwise) {
    if (!account) return turnAway(peer, otherwise);
    // From here on the connection belongs to this player; a refused one has returned above with
    // its dwUserID untouched.
    peer.dwUserID = account->dwUserID;
    LogonSuccess success;
    success.wFaceID = account->wFaceID;
    success.cbGender = account->cbGender;
    success.dwCustomID = account->dwCustomID;
    success.dwUserID = account->dwUserID;
    success.dwGameID = account->dwGameID();
    success.dwStationID = 2000;
    success.dwExperience = account->dwExperience;
    success.szNickName = account->szNickName;
    success.szAccount = account->szAccount;
    success.szLogonPass = account->szLogonPass;
    success.szInsurePass = account->szInsurePass;
    success.lUserIngot = account->lUserIngot;
    success.lUserMedal = account->lUserMedal;
    success.lUserScore = account->lUserScore;
    success.lUserInsure = account->lUserInsure;
    success.cbMemberOrder = account->memberOrder();
    success.wLockServerID = account->wLockServerID;
    // These two blocks are optional: an account without a phone or a platform identity sends the
    // message without them.
    if (!account->szMobilePhone.empty()) success.blocks.add(df::DTP_BIND_MOBILEPHONE, account->szMobilePhone);
    if (!account->szUserUin.empty()) success.blocks.add(df::DTP_USER_UIN, account->szUserUin);
    peer.tell(df::MDM_MB_LOGON, df::SUB_MB_LOGON_SUCCESS, success);
    // The lists go between the success and the closing messages. tellLists() sends no end mark of
    // its own, so whoever calls it must add the one that fits: here the two below, in the list
    // desk another.
    tellLists(peer, house_);
    peer.tell(df::MDM_MB_LOGON, df::SUB_MB_LOGON_FINISH, LogonFinish{0, account->lUserRoomCard});
    peer.tell(df::MDM_MB_SERVER_LIST, df::SUB_MB_LIST_FINISH);
  }

  Accounts& accounts_;
  const House& house_;
};

const bool known = Desks<PracticeServers>::add<LogonDesk>();

}  // namespace
