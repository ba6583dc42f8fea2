#include "plaza/account/ModifyFrame.h"

#include "plaza/user/GlobalUserItem.h"

ModifyFrame::ModifyFrame(Reply<FrameResult> callback) : ServiceFrame(std::move(callback)) {
  TAG = "ModifyFrame";
  constexpr auto Main = df::MDM_GP_USER_SERVICE;
  answers_.on<OperateResult>(Main, df::SUB_GP_OPERATE_SUCCESS, [this](const OperateResult& result) {
    if (confirmed_) confirmed_();
    finish({FrameResult::Done, result.szDescribe});
  });
  answers_.on<OperateResult>(Main, df::SUB_GP_OPERATE_FAILURE,
                             [this](const OperateResult& result) { finish({FrameResult::Failed, result.szDescribe}); });
  answers_.on<UserFaceInfo>(Main, df::SUB_GP_USER_FACE_INFO, [this](const UserFaceInfo& face) {
    GlobalUserItem.wFaceID = face.wFaceID;
    GlobalUserItem.dwCustomID = face.dwCustomID;
    finish({FrameResult::Done, "修改头像成功！"});
  });
}

bool ModifyFrame::change(CCmd_Data question, std::function<void()> confirmed) {
  if (!askOnce(std::move(question))) return false;
  confirmed_ = std::move(confirmed);
  return true;
}

bool ModifyFrame::onModifyUserInfo(uint8_t gender) {
  ModifyIndividual wish{gender, GlobalUserItem.dwUserID, GlobalUserItem.szLogonPass, {}};
  wish.blocks.add(df::DTP_GP_UI_NICKNAME, GlobalUserItem.szNickName, df::LEN_NICKNAME);
  return change({df::MDM_GP_USER_SERVICE, df::SUB_GP_MODIFY_INDIVIDUAL, wish}, [gender] { GlobalUserItem.cbGender = gender; });
}

bool ModifyFrame::onModifyLogonPass(const std::string& szOld, const std::string& szNew) {
  auto digest = passwordDigest(szNew);
  auto confirmed = [szNew, digest] {
    GlobalUserItem.szPassword = szNew;
    GlobalUserItem.szLogonPass = digest;
    if (GlobalUserItem.bSavePassword) GlobalUserItem.onSaveAccountConfig();
  };
  return change({df::MDM_GP_USER_SERVICE, df::SUB_GP_MODIFY_LOGON_PASS,
                 ModifyLogonPass{GlobalUserItem.dwUserID, digest, passwordDigest(szOld)}},
                confirmed);
}

bool ModifyFrame::onModifySystemFace(uint16_t index) {
  return change({df::MDM_GP_USER_SERVICE, df::SUB_GP_SYSTEM_FACE_INFO,
                 SystemFaceInfo{index, GlobalUserItem.dwUserID, GlobalUserItem.szLogonPass, GlobalUserItem.szMachine}},
                {});
}

bool ModifyFrame::onModifyCutstomFace(const FacePixels& pixels) {
  return change({df::MDM_GP_USER_SERVICE, df::SUB_GP_CUSTOM_FACE_INFO,
                 CustomFaceInfo{GlobalUserItem.dwUserID, GlobalUserItem.szLogonPass, GlobalUserItem.szMachine, pixels}},
                {});
}
