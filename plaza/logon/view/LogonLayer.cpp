#include "plaza/logon/view/LogonLayer.h"

#include "client/Application.h"
#include "client/HuaWei.h"
#include "client/NotOpen.h"
#include "client/Profile.h"
#include "client/QueryDialog.h"
#include "client/ServerInfo.h"
#include "client/Text.h"
#include "floor/base/Chance.h"
#include "floor/store/Settings.h"
#include "floor/widget/Toast.h"
#include "phone/Device.h"
#include "plaza/account/FormRules.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/AlertLayer.h"
#include "plaza/logon/view/FirstNotice.h"
#include "plaza/logon/view/LogonModeView.h"
#include "plaza/logon/view/LogonPhoneView.h"
#include "plaza/logon/view/LogonResetView.h"
#include "plaza/logon/view/LogonView.h"
#include "plaza/logon/view/RegisterView.h"
#include "plaza/logon/view/TipBubble.h"
#include "plaza/notice/view/TopInfoView.h"
#include "plaza/station/view/StationButton.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"

LogonLayer::LogonLayer(ClientScene& scene)
    : _scene(scene), _logonFrame(bind([this](const FrameResult& result) { onLogonCallBack(result); })) {
  background = "ui/logon";
  furniture_ = &add<Node>(at(0, 0, BottomLeft));
  furniture_->size = Screen;
  furniture_->add<Button>(at(220, 330).tagged(BT_LORA), "ui/egret_boat", [this] { onChangeView(df::MODE_SERVICE); });
  bubble_ = &furniture_->add<TipBubble>(at(322, 517, BottomLeft));
  bubble_->visible = appdf.STATION_ID != SilentStation;
  furniture_->add<Button>(at(1274, 700).tagged(BT_OPTION), "General/menu_option", [this] { onChangeView(df::MODE_OPTION); });
  if (df::StationSupport) _station = &furniture_->add<StationButton>(at(1180, 700).tagged(BT_GPS), "gps/gps_icon", *this);
  _topBar = &add<TopInfoView>(at(667, 704));
  onChangeView(df::MODE_CHOOSE);
  if (appdf.HUAWEI_SDK && !setting("hw_first").yes()) {  // shown once, whatever the answer
    keepSetting("hw_first", true);
    add<FirstNotice>(*this);
  }
  ServerManage.bTeahouseNotice = true;
}

// ---- The forms and the way between them

// Its back button asks the scene, and the scene asks here.
static std::unique_ptr<Page> pageOfLobby(ClientScene& scene, int tag) { return ClientScene::pages().at(tag)(scene, {}); }

std::unique_ptr<Page> LogonLayer::viewFor(int mode) {
  switch (mode) {
    case df::MODE_CHOOSE:
      return std::make_unique<LogonModeView>(*this);
    case df::MODE_ACCOUNT:
      return std::make_unique<LogonView>(*this);
    case df::MODE_REGISTER:
      return std::make_unique<RegisterView>(*this);
    case df::MODE_PHONE:
      return std::make_unique<LogonPhoneView>(*this);
    case df::MODE_RESET:
      return std::make_unique<LogonResetView>(*this);
    case df::MODE_OPTION:
      return pageOfLobby(_scene, df::SCENE_OPTION);
    case df::MODE_SERVICE:
      return pageOfLobby(_scene, df::SCENE_SERVICE);
    default:
      return nullptr;
  }
}

void LogonLayer::onChangeView(df::LogonMode mode) {
  if (mode == df::MODE_WECHAT) return onWeChatLogon();
  if (mode == df::MODE_HUAWEI) return onHuaWeiLogon();
  if (_layerList.top() != mode) show(mode, Push);
}

void LogonLayer::onChangeView() {
  if (auto below = _layerList.below())
    show(*below, Pop);
  else
    queryExit();
}

void LogonLayer::show(int mode, Step step) {
  auto made = viewFor(mode);
  if (!made) return showToast(this, NotOpen);
  if (m_CurView) m_CurView->remove();
  Place aside = at(step == Push ? -Screen.w : Screen.w, 0, BottomLeft);
  m_CurView = &static_cast<Page&>(adopt(&aside, std::move(made)));
  m_CurView->run(moveTo({0, 0}, .3), call([view = m_CurView] { view->onSceneAniFinish(); }));
  step == Push ? _layerList.push(mode) : _layerList.pop();

  if (mode == df::MODE_CHOOSE || mode == df::MODE_ACCOUNT) bubble_->say("我是小鹭，登录遇到困难，点我就能找到帮助！", 12);
  if (mode == df::MODE_REGISTER) bubble_->say("注册帐号，您可以使用游戏中的更多功能！", 10);
  bool fullPage = mode == df::MODE_OPTION || mode == df::MODE_SERVICE;
  _topBar->visible = !fullPage;
  furniture_->visible = !fullPage && mode != df::MODE_RESET;
}

bool LogonLayer::onKeyBack() {
  if (!m_CurView || !m_CurView->onKeyBack()) onChangeView();
  return true;
}

void LogonLayer::queryExit() {
  if (appdf.platform == Platform::Windows) return _scene.onExitClient();
  if (!child<AlertLayer>()) add<AlertLayer>("是否退出游戏？", bind([] { MyApp::quit(); }), bind([] {}));
}

void LogonLayer::onShowNotice() {
  if (auto* chooser = dynamic_cast<LogonModeView*>(m_CurView)) chooser->showUserAgreeFile();
}

void LogonLayer::serverNotifyChange(const std::vector<std::string>& notices) {
  if (notices.empty()) return;
  _topBar->_Infotips = notices;
  _topBar->onChangeNotify(notices[0]);
}

// ---- Logging on

bool LogonLayer::refuses(bool wrong, const char* words, double seconds, Colour colour) {
  if (wrong) showToast(this, words, seconds, colour);
  return wrong;
}

static bool fits(const std::string& account, int least) {
  int width = funex::gbkTextLen(account);
  return width >= least && width <= 31;
}

void LogonLayer::onLogon(const std::string& szAccount, const std::string& szPassword, bool bSave, bool bAuto) {
  if (szAccount.empty() || szPassword.empty()) return;
  if (refuses(!fits(szAccount, 4), "游戏帐号必须为4~31个字符，请重新输入！")) return;
  if (refuses(isShortPassword(szPassword), ShortPassword)) return;
  logon(bSave, bAuto, 0, [=, this] { return _logonFrame.onLogonByAccount(szAccount, szPassword); });
}

void LogonLayer::onRegister(const std::string& szAccount, const std::string& szPassword, const std::string& szRePassword) {
  if (szAccount.empty() || szPassword.empty()) return;
  if (refuses(!dc::accountFilter(szAccount), "输入含非法字符！，请重新输入！")) return;
  if (refuses(!fits(szAccount, 6), "游戏帐号必须为6~31个字符，请重新输入！")) return;
  if (auto* fault = faultOfNewPassword(szPassword, szRePassword); refuses(fault, fault)) return;
  auto gender = roll(0, 1) ? df::GENDER_MANKIND : df::GENDER_FEMALE;
  logon(true, true, 5, [=, this] { return _logonFrame.onRegister(szAccount, szPassword, gender); });
}

void LogonLayer::onMobilePhoneLogon(const std::string& szPhone, const std::string& szPassword, bool bSave, bool bAuto) {
  if (refuses(!isPhone(szPhone), WrongPhone, 1, White) || szPassword.empty()) return;
  if (refuses(isShortPassword(szPassword), ShortPassword)) return;
  logon(bSave, bAuto, 0, [=, this] { return _logonFrame.onLogonByMobilePhone(szPhone, szPassword); });
}

void LogonLayer::onSceneAniFinish() {
  autoFlushGPS();
  HuaWei.gameEnd(_scene);
}

void LogonLayer::onAutoLogon() {
  auto& user = GlobalUserItem;
  if (user.bHasLogon) return;
  if (user.nPlatform == df::ACCOUNT_TYPE_WECHAT) onWeChatLogon();
  if (user.nPlatform == df::ACCOUNT_TYPE_HUAWEI) onHuaWeiLogon();
  if (!user.bAutoLogon) return;
  if (user.nPlatform == df::ACCOUNT_TYPE_SELF) logon(true, true, 0, [this] { return _logonFrame.onAutoLogon(); });
  if (user.nPlatform == df::ACCOUNT_TYPE_PHONE && !user.szMobilePhone.empty())
    logon(true, true, 0,
          [this] { return _logonFrame.onLogonByMobilePhone(GlobalUserItem.szMobilePhone, GlobalUserItem.szPassword); });
}

void LogonLayer::beginAttempt(double closeDelay) {
  attempt_.renew();
  showPopWait({.cancel = bind([this] { onCancelLogon(); }), .delay = closeDelay});
}

void LogonLayer::logon(bool bSave, bool bAuto, double closeDelay, std::function<bool()> start) {
  if (_logonFrame.isSocketServer()) return;  // the running one keeps its wait layer
  _bSave = bSave;
  _bAuto = bAuto;
  beginAttempt(closeDelay);
  ServerInfo.CheckVersion(attempt_.bind([this, start](bool) {  // whatever it found: the log-on server has the last word
    if (!start()) dismissPopWait();
  }));
}

void LogonLayer::onCancelLogon() {
  attempt_.renew();
  _logonFrame.onCloseSocket();
}

void LogonLayer::onLogonCallBack(const FrameResult& result) {
  if (result.code < 0) {
    dismissPopWait();
    return result.code == FrameResult::TooOld ? queryReload() : showToast(this, result.message, 2, Red);
  }
  if (result.code == LogonFrame::LOGON_MODE_OTHERPLATFORM) return checkPicture();
  GlobalUserItem.bAutoLogon = _bAuto;
  GlobalUserItem.bSavePassword = _bSave;
  onEnterClient();
}

void LogonLayer::queryReload() {
  auto answer = bind([this](bool yes) {
    if (yes) _scene.onExitClient();
  });
  add<FirmQuery>("程序需要更新，是否重新加载?", std::move(answer));
}

void LogonLayer::onEnterClient() {
  GlobalUserItem.onSaveAccountConfig();
  stopActions();
  _scene.onChangeView(SCENE_GAMELIST);
}

static const bool known = ClientScene::registerPage<LogonLayer>(SCENE_LOGON);
