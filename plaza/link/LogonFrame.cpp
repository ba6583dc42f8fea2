#include "plaza/link/LogonFrame.h"

#include "client/Profile.h"
#include "client/Web.h"
#include "floor/base/Chance.h"
#include "floor/stage/Stage.h"
#include "plaza/link/LogonLists.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/WebActions.h"

LogonFrame::LogonFrame(Reply<FrameResult> callback) : BaseFrame(std::move(callback)) {
  TAG = "LogonFrame";
  for (unsigned main : {df::MDM_MB_LOGON, df::MDM_GP_LOGON}) {
    answers_.on<LogonSuccess>(main, df::SUB_MB_LOGON_SUCCESS, [this](const LogonSuccess& user) {
      auto room = GlobalUserItem.wLockServerID;
      GlobalUserItem.onLoadData(user);
      if (_opreateCode == LOGON_MODE_AGAIN) GlobalUserItem.wLockServerID = room;  // a hand that he has left calls nobody back
      loggedOn_ = true;
    });
    answers_.on<LogonFailure>(main, df::SUB_MB_LOGON_FAILURE,
                              [this](const LogonFailure& refusal) { onRefused(refusal.szDescribe); });
    answers_.on<LogonFinish>(main, df::SUB_MB_LOGON_FINISH, [](const LogonFinish& rest) {
      GlobalUserItem.dwPayRight = rest.dwPayRight;
      GlobalUserItem.setWealth(Wealth::RoomCards, rest.lUserRoomCard);
    });
    answers_.on(main, df::SUB_MB_UPDATE_NOTIFY, [this] { onOldVersion(); });
  }
  listenToLists(answers_);
  for (unsigned sub : {df::SUB_MB_LIST_FINISH, df::SUB_MB_SERVER_FINISH})
    answers_.on(df::MDM_MB_SERVER_LIST, sub, [this, sub] {
      if (!loggedOn_ && request_.main == df::MDM_MB_LOGON) return onSocketError(ERROR_SOCKET_RECV);  // no success record came
      if (remember_ && sub == df::SUB_MB_LIST_FINISH) remember_();
      finish({_opreateCode});
    });
}

void LogonFrame::onSocketEvent(const CCmd_Data& message) {
  auto taken = answers_.take(message);
  if (taken == MessageTable::Handled) return;
  logUntaken(message);
  if (taken == MessageTable::Unreadable && message.main != df::MDM_MB_SERVER_LIST)  // the lobby can do without a list
    finish({FrameResult::Failed, BadAnswer});
}

bool LogonFrame::onReConnect(LinkState before) {
  if (before == Connected && _opreateCode == LOGON_MODE_REGISTER) {
    if (probe_ == Probed) return false;
    probe_ = Probing;
  }
  return BaseFrame::onReConnect(before);
}

void LogonFrame::onRefused(const std::string& why) {
  if (probe_ != Probing) return finish({FrameResult::Failed, why});
  probe_ = Probed;  // the account does not exist: register again
  closeLink();
  onConnectPlaza();
}

// ---- What is asked

bool LogonFrame::start(Operation operation, CCmd_Data request, std::function<void()> remember) {
  if (isSocketServer()) return false;  // the running request keeps its own account
  _opreateCode = operation;
  request_ = std::move(request);
  remember_ = std::move(remember);
  probe_ = NotProbed;
  loggedOn_ = false;
  return onConnectPlaza();
}

bool LogonFrame::logon(Operation operation, CCmd_Data request, std::function<void()> remember) {
  GlobalUserItem.bHasLogon = true;
  return start(operation, std::move(request), std::move(remember));
}

static CCmd_Data signedBy(unsigned sub, auto record) {  // every record names program and device
  record.head = {df::INVALID_ITEM, appdf.MARKET_ID, appdf.DEVICE_TYPE, df::APP_VERSION, df::CLIENT_VERSION};
  record.dwStationID = stationID();
  record.szMachineID = GlobalUserItem.szMachine;
  return {df::MDM_MB_LOGON, sub, record};
}

static CCmd_Data accountLogon(const std::string& account, const std::string& password) {
  LogonAccounts record;
  record.szAccounts = account;
  record.szPassword = passwordDigest(password);
  return signedBy(df::SUB_MB_LOGON_ACCOUNTS_LUA, record);
}

static void rememberAccount(df::AccountType platform, const std::string& account, const std::string& password) {
  GlobalUserItem.nPlatform = platform;
  GlobalUserItem.szAccount = account;
  GlobalUserItem.szPassword = password;
}

bool LogonFrame::onLogonByAccount(const std::string& szAccount, const std::string& szPassword, bool bReTry) {
  return logon(LOGON_MODE_ACCOUNT, accountLogon(szAccount, szPassword), [=] {
    if (!bReTry) rememberAccount(df::ACCOUNT_TYPE_SELF, szAccount, szPassword);
  });
}

bool LogonFrame::onAutoLogon() {
  auto& user = GlobalUserItem;
  if (user.szAccount.empty() || user.szPassword.empty() || user.nPlatform != df::ACCOUNT_TYPE_SELF) return false;
  return logon(LOGON_MODE_AUTO, accountLogon(user.szAccount, user.szPassword), {});
}

bool LogonFrame::onRegister(const std::string& szAccount, const std::string& szPassword, uint8_t cbGender) {
  RegisterAccounts record;
  record.szAccounts = record.szNickName = szAccount;
  record.szPassword = passwordDigest(szPassword);
  record.wFaceID = uint16_t(roll(1, 10));
  record.cbGender = cbGender;
  bool begun = logon(LOGON_MODE_REGISTER, signedBy(df::SUB_MB_REGISTER_ACCOUNTS_LUA, record),
                     [=] { rememberAccount(df::ACCOUNT_TYPE_SELF, szAccount, szPassword); });
  if (begun) probeLogon_ = accountLogon(szAccount, szPassword);
  return begun;
}

static std::string systemName() {
  switch (appdf.platform) {
    case Platform::Windows:
      return "windows";
    case Platform::Android:
      return "android";
    case Platform::iOS:
      return "ios";
  }
  return {};
}

static CCmd_Data platformLogon(df::AccountType platform, const std::string& szNickName, const std::string& szUin,
                               uint8_t cbGender) {
  LogonOtherPlatform record;
  record.cbGender = cbGender;
  record.cbPlatformID = platform;
  record.szUserUin = szUin;
  record.szNickName = szNickName;
  record.szSystem = systemName();
  return signedBy(df::SUB_MB_LOGON_OTHERPLATFORM_LUA, record);
}

bool LogonFrame::onLogonByPlatform(df::AccountType platform, const std::string& szNickName, const std::string& szUin,
                                   uint8_t cbGender) {
  return logon(LOGON_MODE_OTHERPLATFORM, platformLogon(platform, szNickName, szUin, cbGender), [platform] {
    GlobalUserItem.nPlatform = platform;
    GlobalUserItem.bSavePassword = GlobalUserItem.bAutoLogon = false;
  });
}

bool LogonFrame::onLogonByMobilePhone(const std::string& szMobilePhone, const std::string& szPassword) {
  LogonMobilePhone record;
  record.szMobilePhone = szMobilePhone;
  record.szPassword = passwordDigest(szPassword);
  return logon(LOGON_MODE_MOBILEPHONE, signedBy(df::SUB_MB_LOGON_MOBILEPHONE, record), [=] {
    GlobalUserItem.nPlatform = df::ACCOUNT_TYPE_PHONE;
    GlobalUserItem.szMobilePhone = szMobilePhone;
    GlobalUserItem.szPassword = szPassword;
  });
}

bool LogonFrame::onLogonAgain() {
  auto& user = GlobalUserItem;
  auto platform = df::AccountType(user.nPlatform);
  bool own = platform == df::ACCOUNT_TYPE_SELF || platform == df::ACCOUNT_TYPE_PHONE;  // the phone may be released by now
  return logon(LOGON_MODE_AGAIN,
               own ? accountLogon(user.szAccount, user.szPassword)
                   : platformLogon(platform, user.szNickName, user.szUserUin.value_or(""), user.cbGender),
               {});
}

bool LogonFrame::onReLoadRoomList(uint16_t kind) {
  return start(LOGON_MODE_RELOADROOM, {df::MDM_MB_SERVER_LIST, df::SUB_MB_GET_SERVER, GetServer{kind, GlobalUserItem.dwUserID}});
}
bool LogonFrame::onReLoadGameList() {
  return start(LOGON_MODE_RELOADGAME, {df::MDM_MB_SERVER_LIST, df::SUB_MB_GET_LIST, GetList{stationID()}});
}
bool LogonFrame::onQueryServerAgent(uint16_t kind) {
  return start(LOGON_MODE_RELOADAGENT, {df::MDM_MB_SERVER_LIST, df::SUB_MB_GET_SERVER_AGENT, GetServerAgent{kind}});
}

void LogonFrame::onModifyWeChatFace(const std::string& faceurl, Reply<bool> accepted) {
  using namespace funex;
  Form form{userid("UserID"), password("Password"), escaped("FaceUrl", faceurl), servertime("ServerTime")};
  onHttpJsionTable(proService("UploadWxFace", form), accepted.bind([accepted](const funex::WebResult& answer) {
    if (answer.Result) GlobalUserItem.dwCustomID = uint32_t(answer.Data["CustomID"].number(-1));
    accepted(answer.Result);
  }));
}
