#include "plaza/profile/view/BindPhoneLayer.h"

#include "client/Profile.h"
#include "client/Text.h"
#include "floor/widget/LabelRow.h"
#include "floor/widget/Toast.h"
#include "plaza/account/FormRules.h"
#include "plaza/kit/Tints.h"
#include "plaza/link/LogonFrame.h"
#include "plaza/lobby/Ask.h"
#include "plaza/lobby/view/AlertLayer.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/user/GlobalUserItem.h"

static constexpr double AccountX = 196, FieldsBegin = 540, FieldWidth = 500, ActionX = 730, ActionY = 164;
static constexpr std::size_t ShortestUnbindCode = 6;
enum CodeAnswer { AccountHasPhone = 1, PhoneIsTaken };

static std::string boundPhone() { return GlobalUserItem.szBindMobilePhone.value_or(""); }

BindPhoneLayer::BindPhoneLayer(ChoiceArgs args)
    : Dialog({.frame = "bindphone/panel", .at = {667, 362}}),
      onBindPhoneResult_(std::move(args.done)),
      mode_(frame.add<Node>(at(0, 0, BottomLeft))) {
  mode_.size = frame.picture.size();
  frame.add<Fill>(at(frame.width() / 2, 98), PaperRule, Size{frame.width() - 112, 2});
  auto& tip = frame.add<LabelRow>(at(frame.width() / 2, 66));
  tip.label("温馨提示：", 20, Tint::Cinnabar);
  tip.label("绑定手机后，若原微信丢失，可直接使用手机登录进行游戏、领取比赛奖励和商城兑换实物等。", 20, CaptionInk);
  updateView();
}

// ---- The two modes

void BindPhoneLayer::updateView() {
  mode_.clear();
  m_editPhoneNum = edit_Password = edit_AgainPassword = nullptr;
  phone_ = boundPhone();
  phone_.empty() ? initBindUI() : initChangeBindUI();
}

void BindPhoneLayer::addAccount(const char* title, const std::vector<std::string>& warning) {
  addDialogTitle(mode_, title);
  mode_.add<Sprite>(at(AccountX, 326), "ui/well", Size{288, 416}, PlateCaps);
  mode_.add<Sprite>(at(AccountX, 486), "bindphone/word_account");
  fitWidth(mode_.add<Label>(at(AccountX, 440), textOr(GlobalUserItem.szAccount, "--"), 28, StrongInk).strong(), 250);
  mode_.add<Sprite>(at(AccountX, 316), "bindphone/warning");
  for (double y = 250; auto& line : warning) mode_.add<Label>(at(AccountX, std::exchange(y, y - 38)), line, 24, Ink);
}

void BindPhoneLayer::addCode(FormRows& form, double y, df::AuthKind kind) {
  m_editVtfCode = &form.field(codeRow(y));
  btGetCode = &mode_.add<CodeButton>(form.besideField(y, CodeButton::Width).tagged(BT_CODE), [=, this] { onGetCheckCode(kind); });
}

void BindPhoneLayer::initBindUI() {
  addAccount("ui/dialog_bind", {"尚未进行手机绑定", "为了您的账号安全", "请尽快绑定手机。"});
  bool setsPassword = GlobalUserItem.szUserUin.has_value();  // such an account has none yet, and a phone's log-on needs one
  FormRows form(mode_, FieldsBegin, FieldWidth);
  m_editPhoneNum = &form.field(phoneRow(setsPassword ? 500 : 440));
  addCode(form, setsPassword ? 420 : 336, df::AUTH_KIND_BIND);
  if (setsPassword) {
    edit_Password = &form.password(newPasswordRow(340));
    edit_AgainPassword = &form.password(repeatRow(260));
  }
  form.sendButton(ActionX, BT_BIND, "bindphone/bt_bind", [this] { onBindPhone(); }, ActionY);
}

void BindPhoneLayer::initChangeBindUI() {
  addAccount("bindphone/title_change", {"如需更换绑定手机", "    请重新绑定。"});
  mode_.add<Label>(at(AccountX, 394), "已绑定", 24, Tint::Leaf).strong();
  FormRows form(mode_, FieldsBegin, FieldWidth);
  form.caption(450, PhoneCaption);
  mode_.add<Label>(at(FieldsBegin + 20, 450, Left), phone_, 30, StrongInk).strong();
  addCode(form, 356, df::AUTH_KIND_UNBIND);
  std::string currency = appdf.STATION_ID == MainStation ? "钻石" : "房卡";
  mode_.add<Label>(at(FieldsBegin + 20, 286, Left), "*解除绑定需花费10" + currency + "的服务费！", 22, Tint::Cinnabar);
  form.sendButton(ActionX, BT_UNBIND, "bindphone/bt_unbind", [this] { onUnBindMobilePhone(); }, ActionY);
}

// ---- Requests

// Each request has its own link, because the last one may still be waiting for the wealth that follows an unbinding.
BindPhoneFrame& BindPhoneLayer::newRequest() {
  if (auto* question = mode_.child<Question>()) question->remove();  // its older answer could arrive after this one's
  wait_ = above<ClientScene>()->hold();
  m_BindPhoneFrame = BindPhoneFrame::create(
      bind([this](const FrameResult& result) { onFailure(result); }),
      {.onAcquireACResult = bind([this](const AcquireAuthCodeResult& result) { onAcquireACResult(result); }),
       .onBindMPSuccess = bind([this](const BindPhoneSuccess& success) { onBindMPSuccess(success); }),
       .onUnBindMPSuccess = bind([this](const std::string& notice) { onUnBindMPSuccess(notice); })});
  return *m_BindPhoneFrame;
}

void BindPhoneLayer::onGetCheckCode(df::AuthKind kind, uint32_t userid) {
  bool binds = kind == df::AUTH_KIND_BIND;
  if (binds && !m_editPhoneNum) return showToast(nullptr, "未知错误！");
  if (binds && !isPhone(m_editPhoneNum->text)) return showToast(nullptr, WrongPhone);
  _dwBindUserID = userid;
  newRequest().onAcquireAuthCode(kind, binds ? m_editPhoneNum->text : phone_, userid);
}

void BindPhoneLayer::onBindPhone() {
  if (!isPhone(m_editPhoneNum->text)) return showToast(nullptr, WrongPhone);
  if (m_editVtfCode->text.size() < ShortestCode) return showToast(nullptr, WrongCode);
  auto* fault = edit_Password ? faultOfNewPassword(edit_Password->text, edit_AgainPassword->text) : nullptr;
  if (fault) return showToast(nullptr, fault, 2, Red);
  newRequest().onBindMobilePhone(m_editVtfCode->text, m_editPhoneNum->text, edit_Password ? edit_Password->text : "",
                                 _dwBindUserID);
}

void BindPhoneLayer::onUnBindMobilePhone() {
  if (phone_.size() < PhoneDigits) return showToast(nullptr, "手机号码错误");
  if (m_editVtfCode->text.size() < ShortestUnbindCode) return showToast(nullptr, WrongCode);
  newRequest().onUnBindMobilePhone(m_editVtfCode->text, phone_);
}

// ---- Answers. The wealth that follows a binding or an unbinding reaches the page through WealthChanged.

void BindPhoneLayer::endWait(const std::string& notice) {
  wait_.end();
  showToast(nullptr, notice);
}

// An answer may have been lost, now or at an earlier try, or the phone was bound or released elsewhere: a log-on tells. A change
// of mode ends the question.
void BindPhoneLayer::onFailure(const FrameResult& failure) {
  endWait(failure.message);
  if (failure.error) above<ClientScene>()->refreshBalances();  // the fee may be paid, and he may close the dialog now
  auto told = [this](const FrameResult&) {
    auto now = boundPhone();
    if (now == phone_) return;
    if (now.empty()) return onUnBindMPSuccess("手机已解绑！");
    if (m_editPhoneNum && m_editPhoneNum->text == now) return onBindMPSuccess({now, "绑定成功！"});
    updateView();
    onBindPhoneResult_(true);
  };
  ask(mode_, [](LogonFrame& server) { server.onLogonAgain(); }, told, {.failed = [](auto&) {}, .quiet = true});
}

void BindPhoneLayer::onAcquireACResult(const AcquireAuthCodeResult& result) {
  wait_.end();
  auto nothing = [] {};
  if (result.lResultCode == PhoneIsTaken) {
    auto takeOver = [this, holder = result.dwBindUserID] { onGetCheckCode(df::AUTH_KIND_BIND, holder); };
    add<AlertLayer>(textOr(result.szNotice, "是否继续绑定手机？"), bind(takeOver), bind(nothing));
  } else if (result.lResultCode == AccountHasPhone) {
    add<AlertLayer>(textOr(result.szNotice, "账号已绑定，请先解除绑定。"), bind(nothing), bind(nothing));
    onFailure({});
  } else {
    btGetCode->onStartCheckTime(*m_editVtfCode, result.szNotice);
    showToast(nullptr, result.szNotice);
  }
}

void BindPhoneLayer::onBindMPSuccess(const BindPhoneSuccess& success) {
  GlobalUserItem.szBindMobilePhone = success.szMobilePhone;
  endWait(success.szNotice);
  onBindPhoneResult_(true);
  close();
}

void BindPhoneLayer::onUnBindMPSuccess(const std::string& notice) {
  GlobalUserItem.szBindMobilePhone.reset();
  endWait(notice);
  updateView();
  onBindPhoneResult_(false);
}

static const bool known = Dialogs::announce<BindPhoneLayer>(BIND_PHONE);
