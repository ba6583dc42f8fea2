// The conversation that logs on and fills the lobby's lists; also the reloads of single lists.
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
  };
  explicit LogonFrame(Reply<FrameResult>);

  // False: nothing was begun. Passwords as typed.
  bool onLogonByAccount(const std::string& szAccount, const std::string& szPassword);
  bool onRegister(const std::string& szAccount, const std::string& szPassword, uint8_t cbGender);
  bool onLogonByPlatform(df::AccountType platform, const std::string& szNickName, const std::string& szUin, uint8_t cbGender);
  bool onLogonByMobilePhone(const std::string& szMobilePhone, const std::string& szPassword);
  bool onAutoLogon();  // with the saved own account, if there is one
  bool onReLoadRoomList(uint16_t kind);
  bool onReLoadGameList();
  bool onQueryServerAgent(uint16_t kind);
  static void onModifyWeChatFace(const std::string& faceurl, Reply<bool> accepted);  // the avatar of another platform

 private:
  bool start(Operation, CCmd_Data request, std::function<void()> remember = {});
  bool logon(Operation, CCmd_Data request, std::function<void()> remember);
  void onConnectCompeleted() override { sendSocketData(lost_ == Looking ? proof_ : request_); }
  void onSocketEvent(const CCmd_Data&) override;
  bool onReConnect(LinkState before) override;
  void onRefused(const std::string& why);

  MessageTable answers_;
  Operation opreateCode_ = LOGON_MODE_ACCOUNT;
  CCmd_Data request_;
  std::function<void()> remember_;  // the account that proved good
  bool known_ = false;              // the server has said who logs on

  // A registration whose answer was lost may have arrived: whether the new account is there shows by logging on with it.
  enum { Never, Looking, Looked } lost_ = Never;
  CCmd_Data proof_;
};
