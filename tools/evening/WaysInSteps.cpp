/*
 * Logs on, registers, switches accounts and works the lobby's station, event and certification
 * pages by tapping their buttons. The account ways share openAccountForm() and sendAccountForm(),
 * and the others go through chooseWayIn(), which deals with the first notice and the agreement
 * before it touches a button. Nearly every step ends by waiting for a scene, a dialog or some
 * words, so the next one starts from a known page.
 */
#include "tools/evening/WaysInSteps.h"

#include "floor/widget/TextField.h"
#include "phone/SimPhone.h"
#include "plaza/home/HomeRules.h"
#include "plaza/home/view/GameListLayer.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/logon/view/FirstNotice.h"
#include "plaza/logon/view/LogonModeView.h"
#include "plaza/logon/view/LogonView.h"
#include "plaza/logon/view/RegisterView.h"
#include "plaza/notice/view/ActiveLayer.h"
#include "plaza/settings/view/CertificationLayer.h"
#include "plaza/settings/view/SystemLayer.h"
#include "plaza/station/view/CStationConfirm.h"
#include "plaza/station/view/StationButton.h"
#include "tools/evening/Touches.h"

template <class T>
static T* seen(Evening& evening) {
  // Null when the current scene holds no such node, so this serves both as a question and as a
  // lookup.
  return findNode<T>(*evening.run.stage.scene());
}

// ---- Ways in

bool chooseWayIn(Evening& evening, int button) {
  auto& run = evening.run;
  // The searches below do not wait, so the page gets half a second to settle first.
  run.pass(.5);
  if (seen<FirstNotice>(evening)) run.tap(FirstNotice::BT_AGREE);
  auto* agreed = seen<CheckBox>(evening);
  // Tapped only while it is off, since a tap on a ticked box would take the agreement back.
  if (agreed && !agreed->on) run.tap(LogonModeView::CBT_AGREE);
  return evening.touch("the way in", run.tap(button));
}

static bool openAccountForm(Evening& evening) {
  // With the log-on modes not on screen nothing is tapped, and sendAccountForm() then finds out
  // whether the right form is open.
  if (seen<LogonModeView>(evening) && !chooseWayIn(evening, LogonModeView::BT_BY_ACCOUNT)) return false;
  evening.run.pass(.5);
  return true;
}

template <class Form>
static bool sendAccountForm(Evening& evening, const std::string& place, const std::string& account, const std::string& password,
                            int button) {
  // The fields are told apart by position: account first, password second. Without the form the
  // list is empty, and the size check fails before either element is read.
  auto fields = seen<Form>(evening) ? seenNodes<TextField>(*seen<Form>(evening)) : std::vector<TextField*>{};
  if (!evening.touch("the form", fields.size() == 2 && fillField(evening.run, *fields[0], account) &&
                                     fillField(evening.run, *fields[1], password)))
    return false;
  evening.picture(place);
  return openPage(evening, button, "home", df::SCENE_GAMELIST);
}

bool logOnByAccount(Evening& evening, const std::string& account, const std::string& password) {
  return openAccountForm(evening) &&
         sendAccountForm<LogonView>(evening, "log-on-by-account", account, password, LogonView::BT_LOGON);
}

bool registerAccount(Evening& evening, const std::string& account, const std::string& password) {
  // The registration form is reached from the log-on form, and its terms are ticked before the
  // fields are filled and sent.
  return openAccountForm(evening) && press(evening, "注册", LogonView::BT_REGIST) && choose(evening, {"我已同意，并接受"}) &&
         sendAccountForm<RegisterView>(evening, "register", account, password, RegisterView::BT_REGISTER);
}

bool logOnByWeChat(Evening& evening) {
  return chooseWayIn(evening, LogonModeView::BT_BY_WECHAT) && evening.reachPage("home", df::SCENE_GAMELIST);
}
bool logOnByMarket(Evening& evening) {
  return chooseWayIn(evening, LogonModeView::BT_BY_HUAWEI) && evening.reachPage("home", df::SCENE_GAMELIST);
}

bool logOnByMarketAs(Evening& evening, const std::string& name) {
  auto* account = evening.servers.accounts.byName(name);
  // An unknown name ends the step here, before the pointer is used.
  if (!evening.touch("the market account of " + name, account != nullptr)) return false;
  // The same id goes into the server's account and into the phone's answers, which ties the two
  // together. For yuanshan both become market-yuanshan.
  account->szUserUin = "market-" + name;
  auto& market = static_cast<SimPhone&>(phone());
  market.marketSays("Player", "PlayerId", account->szUserUin);
  market.marketSays("Player", "DisplayName", account->szNickName);
  market.marketSays("Player", "IconImage", "");
  return logOnByMarket(evening);
}

bool switchAccount(Evening& evening) {
  auto& run = evening.run;
  // Leaving takes two taps, one to ask for the exchange and one to confirm the exit, and both must
  // hit.
  return openPage(evening, GameListLayer::BT_OPTION, "system", df::SCENE_SYSTEM) &&
         evening.touch("切换账号", run.tap(SystemLayer::BT_EXCHANGE) && run.tap(SystemLayer::BT_EXIT)) &&
         evening.reachPage("log-on", df::SCENE_LOGON);
}

// ---- Stations, events, more games

bool pickStation(Evening& evening, const std::string& name) {
  auto& run = evening.run;
  auto* button = seen<StationButton>(evening);
  auto free = [&] { return !evening.lobby()->isWaiting(); };
  if (!evening.touch("the station", button && run.tap(button->tag))) return false;
  // Gives the touch a moment to take effect before the lobby's waiting state is polled.
  run.pass(.1);
  // The list is usable only when the dialog is up and the lobby no longer waits. After the choice
  // the dialog must be gone and the lobby free again, since either can happen before the other.
  return evening.reach("stations", [&] { return seen<CStationConfirm>(evening) && free(); }) &&
         evening.touch(name, run.tap(name)) &&
         evening.reach("station-chosen", [&] { return !seen<CStationConfirm>(evening) && free(); });
}

bool closeEvents(Evening& evening) {
  if (!evening.reach("events", [&] { return seen<ActiveLayer>(evening) != nullptr; }, 2)) return false;
  // Leaves the pop-up a moment after it is found, before its close button is touched.
  evening.run.pass(.3);
  return evening.touch("the events' close button", evening.run.tap(ActiveLayer::BT_CLOSE));
}

bool openMoreGames(Evening& evening) {
  // The tag is a base plus the game's index in the column.
  return openPage(evening, GameColumn::GAME_TAG + home::MoreGames, "more-games", df::SCENE_MORE_GAMES);
}

// ---- Certification

bool openCertification(Evening& evening) {
  // Certification opens within the system scene, so both page checks name the same scene. What
  // proves the layer itself is the fields or words that the caller looks for next.
  return openPage(evening, GameListLayer::BT_OPTION, "system", df::SCENE_SYSTEM) &&
         openPage(evening, SystemLayer::BT_CERTIFICATION, "certification", df::SCENE_SYSTEM);
}

bool sendCertification(Evening& evening, const std::string& name, const std::string& number) {
  auto& run = evening.run;
  // The confirm button is touched only after both fields have been found and filled.
  return evening.touch("the form", fillField(run, CertificationLayer::EDIT_NAME, name) &&
                                       fillField(run, CertificationLayer::EDIT_PASSPORT, number) &&
                                       run.tap(CertificationLayer::BT_CONFIRM));
}

bool certify(Evening& evening, const std::string& name, const std::string& number) {
  return openCertification(evening) && sendCertification(evening, name, number) &&
         evening.reachWords("certified", "已完成实名认证") && openPage(evening, SystemLayer::BT_BACK, "home", df::SCENE_GAMELIST);
}
