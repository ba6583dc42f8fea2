#include "plaza/settings/view/CertificationLayer.h"

#include "client/Text.h"
#include "floor/stage/Stage.h"
#include "floor/widget/Button.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "floor/widget/Toast.h"
#include "plaza/account/FormRules.h"
#include "plaza/kit/FormRows.h"
#include "plaza/lobby/Ask.h"
#include "plaza/lobby/Dialogs.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/WebActions.h"

using namespace funex;

static constexpr double ValuesBegin = 480, Points = 35;

static void addNotes(Node& view, const char* second) {
  view.add<Label>(at(346, 256, Left), "*根据《网络游戏管理暂行办法》的要求，请您尽快完成实名认证。", 22, CaptionInk);
  view.add<Label>(at(346, 220, Left), second, 22, CaptionInk);
}

static void addMinorsButton(Node& view, double x, Node& page) {
  auto showAntiIndulgence = [&page] { Dialogs::open(page, NOTICE, {NoticeArgs::Minors}); };
  view.add<Button>(at(x, 116).tagged(CertificationLayer::BT_ANTI_INDULGENCE), "ui/bt_minors", showAntiIndulgence);
}

CertificationLayer::CertificationLayer(Node& page) : page_(page) { addForm(); }

void CertificationLayer::addForm() {
  FormRows rows(form_, ValuesBegin, 500);
  auto& name = rows.field({.y = 466, .caption = "ui/cert_name", .hint = "请输入您的姓名", .tag = EDIT_NAME});
  auto& passport =  // with all keys: a number may end in X
      rows.field({.y = 366, .caption = "ui/cert_number", .hint = "请输入您的证件号码", .tag = EDIT_PASSPORT});
  name.points = passport.points = Points;
  addNotes(form_, "*身份信息只能提交一次，不能随意修改，请慎重填写！");
  addMinorsButton(form_, 507, page_);
  auto send = [this, &name, &passport] { onCertifyUser(withoutSpaces(name.text), withoutSpaces(passport.text)); };
  rows.sendButton(817, BT_CONFIRM, "ui/bt_certify", send, 116);
}

void CertificationLayer::showResult(const Value& state) {
  Stage::the().focusOn(nullptr);  // Return must not send the hidden form again
  result_.clear();
  result_.add<Sprite>(at(667, 520), "ui/certified");
  FormRows rows(result_, ValuesBegin);
  auto row = [&](double y, const char* caption, const std::string& value, double width) {
    rows.caption(y, caption);
    result_.add<Label>(rows.underField(y), cutToWidth(value, width, Points), Points, StrongInk);
  };
  row(448, "ui/cert_account", GlobalUserItem.szAccount, 265);
  row(386, "ui/cert_name", state["Compellation"].text(), 720);
  row(324, "ui/cert_number", state["PassportID"].text(), 720);
  addNotes(result_, "*请您放心，您的实名信息仅供实名验证。");
  addMinorsButton(result_, 667, page_);
}

// ---- The web

void CertificationLayer::onGetUserCertify() {
  request(proService("GetUserCertify", {servertime(), userid(), password()}), "信息获取失败！请重试！",
          [this](const Value& state) {
            if (!state.isMap()) return;
            result_.visible = state["Certify"].number() == 1;
            form_.visible = !result_.visible;
            if (result_.visible) showResult(state);
          });
}

void CertificationLayer::onCertifyUser(const std::string& name, const std::string& passport) {
  if (gbkTextLen(passport) != 18) return showToast(&page_, "证件号码必须为18位，请重新输入！", 2, Red);
  Form form{servertime(), userid(), password(), escaped("PassportID", passport), escaped("Compellation", name)};
  request(proService("UserCertify", form), "验证失败！请重试！", [this](const Value&) { onGetUserCertify(); });
}

// The handlers' message is shown after a success too.
void CertificationLayer::request(const WebAction& action, const char* unanswered, std::function<void(const Value&)> done) {
  auto answered = [=, this](const WebResult& answer) {
    showToast(&page_, answer.json.isMap() ? answer.Message : unanswered);
    if (answer.Result) done(answer.Data);
  };
  ask(*this, action, answered, {.failed = answered});
}
