#include "plaza/settings/view/CertificationLayer.h"

#include "client/Text.h"
#include "floor/stage/Stage.h"
#include "floor/widget/Button.h"
#include "floor/widget/Toast.h"
#include "plaza/kit/Columns.h"
#include "plaza/kit/Fields.h"
#include "plaza/lobby/Ask.h"
#include "plaza/lobby/Dialogs.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/WebActions.h"

using namespace funex;

// Returns the place of the value beside it.
static Place addCaption(Node& view, double y, const char* caption) {
  view.add<Label>(at(466, y, Right), caption, 30, CaptionInk);
  return at(496, y, Left);
}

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
  Input input{.frame = {490, 76}, .hint = "请输入您的姓名", .points = 35};
  auto& name = addInput(form_, addCaption(form_, 466, "真实姓名").tagged(EDIT_NAME), input);
  input.hint = "请输入您的证件号码";  // with all keys: a number may end in X
  auto& passport = addInput(form_, addCaption(form_, 360, "证件号码").tagged(EDIT_PASSPORT), input);
  addNotes(form_, "*身份信息只能提交一次，不能随意修改，请慎重填写！");
  addMinorsButton(form_, 507, page_);
  name.returned = [&passport] { passport.focus(); };
  passport.returned = [this, &name, &passport] { onCertifyUser(name.text, passport.text); };
  form_.add<Button>(at(817, 116).tagged(BT_CONFIRM), "ui/bt_certify", passport.returned);
}

void CertificationLayer::showResult(const Value& state) {
  result_.clear();
  result_.add<Sprite>(at(667, 520), "ui/certified");
  auto row = [this](double y, const char* caption, const std::string& value, double width, double points) {
    result_.add<Label>(addCaption(result_, y, caption), cutToWidth(value, width, points), points, StrongInk).strong();
  };
  row(448, "游戏帐号", GlobalUserItem.szAccount, 265, 35);
  row(386, "真实姓名", state["Compellation"].text(), 720, 42);
  row(324, "证件号码", state["PassportID"].text(), 720, 42);
  addNotes(result_, "*请您放心，您的实名信息仅供实名验证。");
  addMinorsButton(result_, 667, page_);
}

// ---- The web

void CertificationLayer::onGetUserCertify() {
  request(proService("GetUserCertify", {servertime(), userid(), password()}), "信息获取失败！请重试！", [this](const Value& state) {
    if (!state.isMap()) return;
    result_.visible = state["Certify"].number() == 1;
    form_.visible = !result_.visible;
    if (result_.visible) showResult(state);
  });
}

void CertificationLayer::onCertifyUser(std::string name, std::string passport) {
  std::erase(name, ' ');
  std::erase(passport, ' ');
  if (gbkTextLen(passport) != 18) return showToast(&page_, "证件号码必须为18位，请重新输入！", 2, Red);
  Stage::the().focusOn(nullptr);  // the form may be hidden soon, and Return would send it again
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
