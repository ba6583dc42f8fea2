// The link that logs on and fills the lobby's lists; it also reloads single lists.
#pragma once
#include "plaza/link/BaseFrame.h"
#include "plaza/link/MessageTable.h"
#include "wire/LogonRecords.h"

class LogonFrame : public BaseFrame {
 public:
  enum Operation {  // also the code of its success; below 0 see FrameResult
    LOGON_MODE_ACCOUNT,
    LOGON_MODE_REGISTER,
    LOGON_MODE_OTHERPLATFORM,
    LOGON_MODE_AUTO,
    LOGON_MODE_RELOADROOM,
    LOGON_MODE_RELOADAGENT,
    LOGON_MODE_RELOADGAME,
    LOGON_MODE_MOBILEPHONE,
    LOGON_MODE_AGAIN,
  };
  explicit LogonFrame(Reply<FrameResult>);

  // These return false when no request was started. Passwords are passed as typed.
  // With `bReTry`, which no page of this edition sets, the saved account stays as it is.
  bool onLogonByAccount(const std::string& szAccount, const std::string& szPassword, bool bReTry = false);
  bool onRegister(const std::string& szAccount, const std::string& szPassword, uint8_t cbGender);
  bool onLogonByPlatform(df::AccountType platform, const std::string& szNickName, const std::string& szUin, uint8_t cbGender);
  bool onLogonByMobilePhone(const std::string& szMobilePhone, const std::string& szPassword);
  bool onAutoLogon();   // with the saved own account, if there is one
  bool onLogonAgain();  // as the player who is logged on: brings GlobalUserItem up to date
  bool onReLoadRoomList(uint16_t kind);
  bool onReLoadGameList();
  bool onQueryServerAgent(uint16_t kind);
  static void onModifyWeChatFace(const std::string& faceurl, Reply<bool> accepted);  // uploads the avatar's URL

 private:
  bool start(Operation, CCmd_Data request, std::function<void()> remember = {});
  bool logon(Operation, CCmd_Data request, std::function<void()> remember);
  void onConnectCompeleted() override { sendSocketData(probe_ == Probing ? probeLogon_ : request_); }
  void onSocketEvent(const CCmd_Data&) override;
  bool onReConnect(LinkState before) override;
  void onRefused(const std::string& why);

  MessageTable answers_;
  Operation _opreateCode = LOGON_MODE_ACCOUNT;
  CCmd_Data request_;
  std::function<void()> remember_;  // saves the account after a successful log-on
  bool loggedOn_ = false;           // the log-on success record has arrived

  // If a registration's answer is lost, the account may exist all the same: a log-on with it finds out.
  enum { NotProbed, Probing, Probed } probe_ = NotProbed;
  CCmd_Data probeLogon_;
};
