/*
 * Switches one page between the club home and the entered club by showing either main_ or info_.
 * Entering is asynchronous: the wanted club is noted in the frame, the page goes home and waits,
 * and the club view appears when the frame reports success. The frame belongs to the scene and
 * keeps the entered club while a game or the create page is shown, so a new page may find a club
 * already entered. wait_ covers the requests to the service, and cancelling it leaves the scene.
 */
#include "plaza/club/view/CTeaHouse.h"

#include "client/Dialog.h"
#include "floor/base/Lookup.h"
#include "floor/widget/Toast.h"
#include "plaza/club/view/CTeaHouseInfo.h"
#include "plaza/club/view/CTeaHouseMain.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/lobby/view/PageHead.h"
#include "plaza/user/ServerManage.h"

CTeaHouse::CTeaHouse(ClientScene& scene, TeaHouseArgs args) : scene_(scene), frame_(scene.teaHouseFrame()) {
  addPageHead(*this, "ui/title_club", BT_RETURN, [this] { onKeyBack(); });
  name_ = &add<Label>(at(216, 704, Left), "", 34, GoldText).strong();
  main_ = &add<CTeaHouseMain>(at(0, 0, BottomLeft), *this);
  info_ = &add<CTeaHouseInfo>(at(0, 0, BottomLeft), *this);
  for (auto& asker : askers_) asker = &add<Node>();
  // The views and the askers are built before the frame learns of this page, because the event
  // handlers use them without a check for null.
  frame_.setViewFrame(this);
  if (args.group) frame_.wantTeaHouse(args.group);
}

void CTeaHouse::onEnterTransitionFinish() {
  bool running = frame_.startService();
  // When the service already runs, the options that the frame holds are passed to the handler by
  // hand, since m_TeaHouseOption of this new page is still unset.
  if (running && getCurGroupOption()) onEventGroupOption(*getCurGroupOption());
  if (running && getCurTeaHouse())
    enterTeaHouse();  // back from a game or from the create page
  else
    showMain();
  if (!running) return beginWait(Until::AnswerOrNews);  // the answers to the log-on end it
  // Fills the home lists and then enters the club that the constructor may have noted as wanted.
  onEventGroupInfo();
}

bool CTeaHouse::onKeyBack() {
  // Once DLG_OVER is open the service has ended, so the key leaves the scene instead of going back
  // to the home.
  if (curGroupID() && !child(DLG_OVER))
    showMain();
  else
    exitScene();
  return true;
}

bool CTeaHouse::onStartGroup(uint32_t group) {
  if (!child(DLG_OVER)) onEnterTeaHouse(group);
  return true;
}

// ---- The two views

void CTeaHouse::showMain() {
  if (curGroupID()) frame_.removeCurTeaHouse();
  name_->text.clear();
  info_->visible = false;
  main_->visible = true;
  refillMain();
  main_->updateMessageTip(getRequestMessage());
}

void CTeaHouse::enterTeaHouse() {
  // getCurTeaHouse() is used unchecked here: both callers test it first.
  name_->text = "· " + getCurTeaHouse()->GroupProperty.szGroupName;
  fitWidth(*name_, 1080);
  main_->visible = false;
  info_->visible = true;
  // Must come before updateBattleInfo(): it settles whether the player is the owner, and the room
  // cells choose their buttons by that.
  refillInfo();
  info_->updateBattleInfo();
  info_->scrollToTop();
  info_->updateMessageTip(getRespondMessage().size());
}

void CTeaHouse::refillMain() { main_->setGroupInfo(frame_.getOwnerGroup(), frame_.getUserGroup()); }

void CTeaHouse::refillInfo() {
  if (auto* club = getCurTeaHouse()) info_->setTeaHouseInfo(*club);
}

std::vector<tagIMApplyMessage> CTeaHouse::getRespondMessage() const {
  std::vector<tagIMApplyMessage> waiting;
  // Takes copies, so the result outlives the next message. With three applications, one for
  // another club and one already decided, the owner's tip gets 1.
  for (auto& [id, message] : frame_.getRespondMessage())
    if (message.dwGroupID == curGroupID() && message.cbMessageStatus == df::APPLY_STATUS_NONE) waiting.push_back(message);
  return waiting;
}

void CTeaHouse::saveRankType(RankType type) const {
  if (curGroupID()) ::saveRankType(curGroupID(), type);
}

// ---- Into a club and out of it

void CTeaHouse::onEnterTeaHouse(uint32_t group) {
  frame_.wantTeaHouse(group);
  enterWanted();
}

void CTeaHouse::enterWanted() {
  auto group = frame_.wantedGroup();
  // Every new club list leads here too, so having no wanted club is a normal case and changes
  // nothing.
  if (!group) return;
  returnHome();  // a link may come at any time
  // Begins only after returnHome(), which ends all waits and would end this one as well.
  beginWait();
  frame_.removeCurTeaHouse(group);
}

void CTeaHouse::returnHome() {
  endAllWaits();
  // The range also runs over unused numbers, for which child() finds nothing. DLG_OVER is spared
  // because closing it is what leaves the scene.
  for (int id = DLG_CREATE; id <= DLG_ALERT; ++id)
    if (auto* dialog = child(id); dialog && id != DLG_OVER) dialog->remove();
  showMain();
}

void CTeaHouse::loseClub(const std::string& words) {
  // Goes first, since it removes any open DLG_ALERT, and so would remove the words shown next.
  returnHome();
  showAlertDlg(words);
}

// ---- To other pages

void CTeaHouse::exitScene() {
  // The changes to the create page or to a game keep the service running; this way out stops it.
  frame_.stopService();
  frame_.releaseViewFrame(*this);
  scene_.onChangeView();
}

void CTeaHouse::onChangeToBattleCreate() {
  if (!curGroupID()) return showToast(this, "找不到当前茶馆ID,请退出重进");
  auto* presets = getBattleConfig();
  scene_.onChangeView(SCENE_BATTLE_CREATE,
                      {BattleCreateParam::MODE_TH_CREATE, &frame_, curGroupID(), presets ? *presets : ClubPresets{}});
}

void CTeaHouse::changePreset(std::optional<uint32_t> dwConfigID) {
  ClubPresets chosen;
  // With an ID the create page gets a map of just that preset and MODE_TH_MODIFY, without one an
  // empty map and MODE_TH_SET.
  if (dwConfigID) {
    auto* preset = getBattleConfig() ? lookUp(*getBattleConfig(), *dwConfigID) : nullptr;
    if (!preset) return;  // the model is cleared when the gateway reconnects
    chosen[*dwConfigID] = *preset;
  }
  auto mode = dwConfigID ? BattleCreateParam::MODE_TH_MODIFY : BattleCreateParam::MODE_TH_SET;
  scene_.onChangeView(SCENE_BATTLE_CREATE, {mode, &frame_, curGroupID(), chosen});
}

void CTeaHouse::onJoinBattle(uint16_t kind, uint32_t room) {
  if (auto* table = frame_.findTable(curGroupID(), room, kind)) startGame(*table);
}

void CTeaHouse::onReturnBattle(uint32_t room) {
  if (auto* table = findTable(room)) return startGame(*table);
  // Room 0 means that no room was asked for, so it stays silent.
  if (room) showToast(this, "当前茶馆没有该房间");
}

void CTeaHouse::startGame(const TH_TableInfo& table) {  // the service runs on, for the quick change of tables
  ServerManage.SetCurBattleTable(table);
  scene_.onStartBattleGame(curGroupID());
}

// ---- Waits

void CTeaHouse::beginWait(Until until) {
  waitsUntil_ = until;
  wait_ = scene_.hold({.cancel = bind([this] { exitScene(); }), .delay = 3});
}

void CTeaHouse::endWait() {  // on the way into a club, a late answer to an earlier request ends nothing
  if (frame_.place() != CTeaHouseFrame::Place::Entering) wait_.end();
}

void CTeaHouse::endWaitByNews() {
  // A wait for a plain answer goes on, because such news may come unasked and proves nothing about
  // the request.
  if (waitsUntil_ == Until::AnswerOrNews) wait_.end();
}

void CTeaHouse::endAllWaits() {
  wait_.end();
  // Queries to the web wait through their askers and not through wait_, so both kinds have to be
  // ended.
  for (auto* asker : askers_) asker->clear();
}

// The initializer runs for its effect, which ties SCENE_TEAHOUSE to this class; the value is not
// read.
static const bool known = ClientScene::registerPage<CTeaHouse>(SCENE_TEAHOUSE);
