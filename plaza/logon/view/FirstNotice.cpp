#include "plaza/logon/view/FirstNotice.h"

#include "client/Application.h"
#include "floor/widget/Button.h"
#include "floor/widget/LabelRow.h"
#include "plaza/logon/view/LogonLayer.h"

static constexpr double Start = 96, Points = 26;
static constexpr Colour Link{140, 205, 255, 255};

FirstNotice::FirstNotice(LogonLayer& parent)
    : Dialog({.frame = "General/notice_frame", .title = "General/title_user_agree", .close = {}, .back = BackKey::ToPage}),
      m_Parent(parent) {
  double middle = frame.width() / 2;

  frame.add<Label>(at(Start, 390, Left), "本应用尊重并保护所有用户的个人隐私权。为了给你提供更准确、", Points);
  frame.add<Label>(at(Start, 346, Left), "更优个性化的服务，本应用会按照用户协议及隐私政策的规定使用", Points);
  auto& last = frame.add<LabelRow>(at(Start, 302, Left));
  last.label("和披露你的个人信息，可阅读", Points);
  auto& link = last.label("用户协议及隐私政策。", Points, Link);
  link.add<Button>(at(link.middle()).tagged(BT_NOTICE), link.box(), [this] { onShowNotice(); });

  auto& agree = frame.add<Button>(at(middle, 206).tagged(BT_AGREE), "gpslist/cbt_select_1", [this] { close(); });
  agree.add<Label>(at(agree.middle() + Point{0, 4}), "同意", 34, AmberInk).strong();
  auto& leave = frame.add<Button>(at(middle, 108).tagged(BT_DISAGREE), "gpslist/cbt_select_0", [] { MyApp::quit(); });
  leave.add<Label>(at(leave.middle() + Point{0, 4}), "不同意并退出", 28, Ink).strong();
}

void FirstNotice::onShowNotice() {
  m_Parent.onShowNotice();
  close();
}
