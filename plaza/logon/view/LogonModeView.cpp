/*
 * Builds the page where a player picks how to log on: a column of buttons, a logo and the
 * agreement with its box. The build's settings and the platform decide which buttons appear. Each
 * button holds its mode and passes it to choose when pressed, and that hands the mode to the logon
 * layer if the box is ticked. The box is made after the buttons, which works because they read
 * cbt_Agree on a press and not while the page is built.
 */
#include "plaza/logon/view/LogonModeView.h"

#include <vector>

#include "client/Profile.h"
#include "floor/store/Files.h"
#include "floor/widget/Toast.h"
#include "phone/Phone.h"
#include "plaza/logon/view/LogonLayer.h"

static constexpr double Column = 736, Highest = 452, Pitch = 121.5;
static constexpr Point Agreement{366, 76};

struct LogonModeView::Way {
  int tag;
  const char* picture;
  df::LogonMode mode;
  double row;  // from above; a half places it between two rows
};

// Platforms other than iOS count as having it. On iOS the question must have been delivered and
// answered with yes, so a failed call hides the button.
static bool weChatInstalled() {
  if (appdf.platform != Platform::iOS) return true;
  auto answer = ios("weChatInstall");
  return answer.made && answer.value.yes();
}

LogonModeView::LogonModeView(LogonLayer& page) : _scene(page) {
  showWays();
  showAgreement();
  auto motto = installed("plaza/general/logon_text.png");
  if (appdf.STATION_ID == LogonLayer::SilentStation && fileExists(motto)) add<Sprite>(at(1135, 400), motto);
}

void LogonModeView::showWays() {
  Way account{BT_BY_ACCOUNT, "bt_account", df::MODE_ACCOUNT, 0}, weChat{BT_BY_WECHAT, "Logon/bt_wechat", df::MODE_WECHAT, 1},
      huawei{BT_BY_HUAWEI, "Logon/bt_huawei", df::MODE_HUAWEI, 1},
      phone{BT_BY_PHONE, "bindphone/bt_mobilephone_logon", df::MODE_PHONE, 2};
  std::vector<Way> ways;
  if (appdf.HUAWEI_SDK && df::HUAWEI_REVIEW) {
    huawei.row = 2;
    ways = {huawei};
    if (appdf.platform == Platform::Windows) ways.push_back(account);  // the desktop has no market to sign in at
  } else if (appdf.HUAWEI_SDK) {
    ways = {account, huawei, phone};
  } else {
    if (df::AccountSupport) ways.push_back(account);
    if (weChatInstalled()) ways.push_back(weChat);
    ways.push_back(phone);
    // Two ways left are centred about row 1: at a pitch of 121.5 they stand at 391.25 and 269.75.
    // Three keep rows 0 to 2, and the phone alone keeps row 2 at 209, below the logo at 480.
    if (ways.size() == 2) ways[0].row = .5, ways[1].row = 1.5;
  }
  for (auto& way : ways)
    add<Button>(at(Column, Highest - way.row * Pitch).tagged(way.tag), way.picture, [this, mode = way.mode] { choose(mode); });
  showLogo(ways.size() == 1 && ways[0].tag == BT_BY_PHONE);
}

void LogonModeView::showLogo(bool alone) {
  if (alone) {
    add<Sprite>(at(Column, 480).tagged(IMAGE_LOGO), "general_logo");
    return;
  }
  // It starts 180 beyond the right edge of the screen and slides to its place in .3 seconds.
  auto& logo = add<Sprite>(at(Screen.w + 180, 183).tagged(IMAGE_LOGO), "general_logo");
  logo.scale = {.7, .7};
  logo.run(moveTo({1145, 183}, .3));
}

void LogonModeView::showAgreement() {
  auto& tick = add<Tick>(at(Agreement, Left).tagged(CBT_AGREE), "我已同意并接受连环扣-zezo", false, White);
  tick.words.outlined();
  cbt_Agree = &tick.box;
  auto& link = add<Label>(at(Agreement + Point{tick.width(), 0}, Left), "《用户协议及隐私政策》", 24, GoldText).outlined();
  // The button has no picture of its own; it lies over the link's words and takes their width, so
  // it must be made after the label.
  add<Button>(at(link.pos, Left).tagged(BT_RULE), Size{link.width(), 64}, [this] { showUserAgreeFile(); });
  if (appdf.STATION_ID != LogonLayer::LicensedStation) return;
  add<Label>(at(667, 38), df::PublicationText, 17).outlined(3);
  add<Label>(at(667, 16), df::PublisherText, 17).outlined(3);
}

void LogonModeView::choose(df::LogonMode mode) {
  if (!cbt_Agree->on) return showToast(&aboveAgreement_, "请先阅读并接受用户协议及隐私政策。", 1, Red);
  _scene.onChangeView(mode);
}

void LogonModeView::showUserAgreeFile() {
  Dialogs::open(*this, NOTICE, {NoticeArgs::UserAgreement}, at(0, 0, BottomLeft).tagged(NOTICE_TAG));
}
