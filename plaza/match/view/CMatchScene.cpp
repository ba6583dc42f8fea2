/*
 * Joins the match list on the screen to the gateway service and takes the player on to the waiting
 * room. Entering the page attaches it to the frame and starts the service, whose events then
 * refresh the list and any open detail popup. Joining stores the chosen match and its kind, puts
 * up the wait and sends the request; the group that comes back opens the waiting room. A target
 * match given at construction takes the same way as soon as the list contains it, without a
 * request.
 */
#include "plaza/match/view/CMatchScene.h"

#include "plaza/kit/WealthCounter.h"
#include "plaza/lobby/view/PageHead.h"
#include "plaza/match/view/CMatchAlert.h"
#include "plaza/match/view/CMatchDetail.h"
#include "plaza/match/view/CMatchQuest.h"
#include "plaza/user/ServerManage.h"

CMatchScene::CMatchScene(ClientScene& scene, MatchListArgs args)
    : scene_(scene), frame_(scene.matchFrame()), m_dstMatchInfo(std::move(args.target)) {
  addPageHead(*this, "ui/title_match", BT_EXIT, [this] { onKeyBack(); });
  add<WealthCounter>(at(956, 705), Wealth::Medals).leadsToShop(BT_RECHARGE);
  add<WealthCounter>(at(1200, 705), Wealth::Coins).leadsToShop(BT_SHOP, ShopTab::Bank);
  m_ndMatchQuest = &add<CMatchQuest>(at(0, 0, BottomLeft));
  m_ndMatchQuest->detail = [this](auto& match) { showDetail(match); };
  m_ndMatchQuest->join = [this](auto& match) { join(match); };
}

// ---- Coming and going. A visit to the shop leaves the service on, so that the list is there at once afterwards.

void CMatchScene::onEnterTransitionFinish() {
  frame_.setViewFrame(this);
  frame_.startService() ? onEventMatchOptionList({}) : waitForGateway();
}

void CMatchScene::waitForGateway() {
  wait_ = scene_.hold({.cancel = bind([this] { onKeyBack(); }), .delay = 3});
}

void CMatchScene::stopService() {
  frame_.stopService();
  frame_.setViewFrame(nullptr);
}

bool CMatchScene::onKeyBack() {
  stopService();
  scene_.onChangeView();
  return true;
}

// Only the view is detached here, and only if it is still this page, so that a successor which has
// already set itself stays attached. Stopping the service is left to the paths that call
// stopService().
void CMatchScene::leaving() {
  wait_.end();
  if (frame_.getViewFrame() == this) frame_.setViewFrame(nullptr);
}

// ---- Into a match

void CMatchScene::showDetail(const std::shared_ptr<MatchOption>& match) {
  if (!child<CMatchDetail>()) add<CMatchDetail>(match, [this](auto& chosen) { join(chosen); });
}

void CMatchScene::join(const std::shared_ptr<MatchOption>& match) {
  // Both are stored before the request goes out: the waiting room reads MatchItem, and
  // onEventMatchSignup() ignores a group while _KindID is empty.
  ServerManage.MatchItem = match;
  _KindID = match->wKindID;
  waitForGateway();
  if (match->joined())
    frame_.onContinueMatch(match->wKindID, match->dwMatchID);
  else
    frame_.onSignupMatch(match->wKindID, match->dwMatchID);
}

void CMatchScene::onCheckDstMatch() {
  if (!m_dstMatchInfo) return;
  auto& target = *m_dstMatchInfo;
  for (auto& match : frame_.getMatchOptionList()) {
    // Both numbers must agree, since one match ID can come with different match numbers. The
    // status is then taken from the list, the server's address from the target.
    if (match->dwMatchID != target.dwMatchID || match->lMatchNo != target.lMatchNo) continue;
    ServerManage.MatchItem = match;
    _KindID = target.wKindID;
    return onEventMatchSignup({{target.dwMatchID, target.lMatchNo},
                               match->cbMatchStatus,
                               target.wServerID,
                               target.wServerPort,
                               target.dwServerAddr,
                               target.szServerDomain});
  }
}

void CMatchScene::onEventMatchSignup(const MS_MatchGroupItem& group) {
  if (!_KindID) return;
  stopService();
  scene_.onChangeView(SCENE_MATCHWAIT, {*_KindID, group});
}

// ---- The gateway's events

void CMatchScene::onEventMatchOptionList(std::optional<uint32_t> dwMatchID) {
  m_ndMatchQuest->updateMatchList(frame_.getMatchOptionList(), dwMatchID);
  if (auto* detail = child<CMatchDetail>()) detail->updateMatchDetail(frame_.getMatchOptionList());
  // This comes last because it may change the page.
  onCheckDstMatch();
}

void CMatchScene::onEventOperateFailure(const std::string& text) {
  // An empty text still ends the wait, but shows no alert.
  wait_.end();
  if (!text.empty()) CMatchAlert::show(*this, text);
}

void CMatchScene::onSocketCallBack(const FrameResult& failure) {
  // With a wait already up, the failure is reported instead, and both ways out of the alert leave
  // the hall.
  if (!wait_) return waitForGateway();  // he asked for nothing, and the link returns by itself
  wait_.end();
  stopService();
  Reply<> leave = bind([this] { onKeyBack(); });
  CMatchAlert::show(*this, failure.message, {.confirm = leave, .close = leave});
}

void CMatchScene::onDownloadInfo(uint32_t) {
  if (auto* detail = child<CMatchDetail>()) detail->onDownloadInfo();
}

static const bool known = ClientScene::registerPage<CMatchScene>(SCENE_MATCHLIST);
