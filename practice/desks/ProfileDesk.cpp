// A player's gender, password and face.
#include "practice/PracticeServers.h"
#include "practice/desks/UserService.h"

namespace {

class ProfileDesk {
 public:
  explicit ProfileDesk(PracticeServers& servers) : accounts_(servers.accounts) {
    auto& server = servers.logon;
    server.on(df::MDM_GP_USER_SERVICE, df::SUB_GP_MODIFY_INDIVIDUAL, "gender", this, &ProfileDesk::changeGender);
    server.on(df::MDM_GP_USER_SERVICE, df::SUB_GP_MODIFY_LOGON_PASS, "password", this, &ProfileDesk::changePassword);
    server.on(df::MDM_GP_USER_SERVICE, df::SUB_GP_SYSTEM_FACE_INFO, "face", this, &ProfileDesk::chooseFace);
    server.on(df::MDM_GP_USER_SERVICE, df::SUB_GP_CUSTOM_FACE_INFO, "picture", this, &ProfileDesk::takePicture);
    server.refuses(df::MDM_GP_USER_SERVICE, [](Peer& peer, const CCmd_Data&) { refused(peer, Maintenance); });
  }

 private:
  void changeGender(Peer& peer, const ModifyIndividual& asked) {
    auto* account = accounts_.byID(asked.dwUserID, asked.szLogonPass);
    if (!account || asked.blocks.text(df::DTP_GP_UI_NICKNAME) != account->szNickName) return refused(peer, NotYou);
    account->cbGender = asked.cbGender;
    accounts_.save();
    done(peer, "修改资料成功！");
  }

  void changePassword(Peer& peer, const ModifyLogonPass& asked) {
    auto* account = accounts_.byID(asked.dwUserID, asked.szOldPassword);
    if (!account) return refused(peer, "原密码错误，请重新输入！");
    account->szLogonPass = asked.szNewPassword;
    accounts_.save();
    done(peer, "修改密码成功！");
  }

  void chooseFace(Peer& peer, const SystemFaceInfo& asked) {
    auto* account = accounts_.byID(asked.dwUserID, asked.szLogonPass);
    if (account) account->wFaceID = asked.wFaceID, account->dwCustomID = 0;
    tellFace(peer, account);
  }

  void takePicture(Peer& peer, const CustomFaceInfo& asked) {
    auto* account = accounts_.byID(asked.dwUserID, asked.szLogonPass);
    if (account) ++account->dwCustomID;
    tellFace(peer, account);
  }

  void tellFace(Peer& peer, const Account* account) {
    if (!account) return refused(peer, NotYou);
    accounts_.save();
    answer(peer, df::SUB_GP_USER_FACE_INFO, UserFaceInfo{account->wFaceID, account->dwCustomID});
  }

  Accounts& accounts_;
};

const bool known = Desks<PracticeServers>::add<ProfileDesk>();

}  // namespace
