// Logging on as the player whom WeChat or Huawei names.
#include "client/HuaWei.h"
#include "client/Profile.h"
#include "client/ServerInfo.h"
#include "client/Text.h"
#include "floor/widget/Toast.h"
#include "plaza/logon/view/LogonLayer.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/WeChatHelp.h"

static constexpr double CloseDelay = 5;
static int64_t thisSecond() { return int64_t(Stage::the().wall()); }

void LogonLayer::giveUp(const std::string& words, double seconds) {
  dismissPopWait();
  showToast(this, words, seconds);
}

// ---- WeChat

void LogonLayer::onWeChatLogon() {
  if (std::abs(thisSecond() - m_LockTime) < 2) return;
  beginAttempt(CloseDelay);
  ServerInfo.CheckVersion(attempt_.bind([this](bool) {
    if (!askWeChat()) giveUp("微信调用失败失败", 1);
  }));
}

bool LogonLayer::askWeChat() {
  if (WeChatHelp.getWeChatInfo(attempt_.bind([this](const WeChatResult& result) { onWeChatUser(result); }))) {
    m_LockTime = thisSecond();
    return true;
  }
  if (appdf.platform != Platform::Windows || appdf.TestWeChatUin.empty()) return false;
  static_cast<WeChatUser&>(WeChatHelp) = {appdf.TestWeChatName, appdf.TestWeChatImage, appdf.TestWeChatUin, 1};
  onWeChatUser({true});
  return true;
}

// The identity alone logs on, so the last user stands in only for himself, never for somebody who refused the authorization.
void LogonLayer::onWeChatUser(const WeChatResult& result) {
  bool remembered = result.lastUser && WeChatHelp.loadOldInfo();
  if (!result.ok && !remembered) return giveUp(textOr(result.message, "微信获取信息失败"), 1);
  if (remembered) showToast(&_scene, "微信获取信息失败,使用旧有信息登录!", 3);  // it outlasts this page
  faceUrl_ = WeChatHelp.szHeadImage;
  auto gender = WeChatHelp.cbGender == 1 ? df::GENDER_MANKIND : df::GENDER_FEMALE;
  if (!_logonFrame.onLogonByPlatform(df::ACCOUNT_TYPE_WECHAT, WeChatHelp.szNickName, WeChatHelp.szUin, gender)) dismissPopWait();
}

// ---- Huawei

void LogonLayer::onHuaWeiLogon() {
  beginAttempt(CloseDelay);
  auto signedIn = [this](const HuaWeiSignIn& result) {
    if (!result.ok) return giveUp(result.message, 2);
    auto& player = result.Player;
    faceUrl_ = player.IconImage;
    if (!_logonFrame.onLogonByPlatform(df::ACCOUNT_TYPE_HUAWEI, player.DisplayName, player.PlayerId, df::GENDER_SECRET))
      dismissPopWait();
  };
  if (!HuaWei.signin(attempt_.bind(signedIn))) giveUp("当前版本不支持！", 2);
}

// ---- A new picture there becomes the head here

static std::string& acceptedPicture() {
  return GlobalUserItem.nPlatform == df::ACCOUNT_TYPE_HUAWEI ? GlobalUserItem.szIconImage : GlobalUserItem.szHeadUrlEx;
}

void LogonLayer::checkPicture() {
  if (faceUrl_.empty() || faceUrl_ == acceptedPicture()) return onEnterClient();
  // The player is logged on already, so closing the wait layer only gives up the picture.
  showPopWait({.cancel = bind([this] { onEnterClient(); }), .delay = CloseDelay});
  auto uploaded = [this](bool accepted) {
    if (accepted) acceptedPicture() = faceUrl_;
    onEnterClient();
  };
  LogonFrame::onModifyWeChatFace(faceUrl_, bind(uploaded));
}
