/*
 * Runs the waiting room of one match, between the hall and the table. Once the page has entered,
 * it attaches itself to the room link and starts the match there; the room's events then drive
 * everything shown. UpdateFree() redraws buttons, status and start time from match_, the object
 * shared with ServerManage.MatchItem. A request starts answerTimeout_, which a status update, a
 * share result or a refusal stops. Endings of all kinds meet in sendAway(), which ends the waits
 * and timers before it leads back to the hall.
 */
#include "plaza/match/view/CMatchWaiting.h"

#include "floor/widget/Toast.h"
#include "plaza/kit/Tints.h"
#include "plaza/match/MatchTexts.h"
#include "plaza/match/view/CMatchAlert.h"
#include "plaza/match/view/CMatchDetail.h"
#include "plaza/match/view/MatchLook.h"
#include "plaza/room/GameFrameEngine.h"
#include "plaza/user/ServerManage.h"

// Without a chosen match an empty option stands in, so match_ is never null and the page can still
// be built.
CMatchWaiting::CMatchWaiting(ClientScene& scene, MatchWaitArgs room)
    : scene_(scene),
      link_(scene.gameFrame()),
      room_(std::move(room)),
      match_(ServerManage.MatchItem ? ServerManage.MatchItem : std::make_shared<MatchOption>()) {
  background = "ui/lobby";
  addDragonBoats(*this);
  add<MatchTitle>(match_->wKindID, match_->szMatchName);
  add<Button>(at(52, 704).tagged(BT_EXIT), "General/bt_return", [this] { onReturn(); });
  add<Button>(at(1160, 680).tagged(BT_REWARD), "ui/entry_match_rewards", [this] { ShowDetail(CMatchDetail::CBT_AWARD); });
  add<Button>(at(1266, 680).tagged(BT_RULE), "ui/entry_match_rules", [this] { ShowDetail(CMatchDetail::CBT_RULE); });

  add<Sprite>(at(667, 458), "ui/panel_match_wait");
  status_ = &add<Sprite>(at(667, 536));
  add<Fill>(at(667, 485), LacquerRule, Size{600, 2});
  start_ = &add<Node>(at(667, 402));

  // Sign-up and withdrawal share one spot; UpdateFree() shows exactly one of them.
  signup_ = &add<Button>(at(667, 172).tagged(BT_SIGNUP), "ui/bt_match_signup", [this] { onSignup(); });
  unSignup_ = &add<Button>(at(667, 172).tagged(BT_UNSIGNUP), "ui/bt_match_withdraw", [this] { onUnSignup(); });
  terms_ = &add<Node>(at(0, 0));
  terms_->add<Sprite>(at(667, 252), "ui/match_wait_unsigned");  // the hall's sign-up button has only led him here
  terms_->add<FeePlate>(at(830, 174, Left), match_->lSignupFee, match_->cbFeeType);
  auto& tip = add<Sprite>(at(667, 58), "ui/veil_night");
  tip.add<Sprite>(at(tip.middle()), "ui/match_wait_tip");
  tip.visible = match_->cbMatchType != df::MATCH_TYPE_IMMEDIATE;
  UpdateFree();
}

// ---- Status and start time

void CMatchWaiting::UpdateFree() {
  bool signedUp = match_->cbUserMatchStatus != df::MUS_NULL;
  signup_->visible = terms_->visible = !signedUp;
  unSignup_->visible = signedUp;
  enableButtons(!match_->started());
  showStart();
}

void CMatchWaiting::showStart() {
  // The clock must stop before the node is cleared, because its callback holds a reference to the
  // digits inside that node.
  clock_.stop();
  start_->clear();
  status_->picture = "matchwait_tip_1";
  auto& line = start_->add<LabelRow>(at(0, 0), 20);
  // A match with a group detail gets its start time; an immediate match gets the number of
  // players, such as 12/30 for 12 signed up of 30 needed. A match that is both gets both on one
  // line.
  if (match_->GroupDetail) showFixedStart(line);
  if (match_->cbMatchType != df::MATCH_TYPE_IMMEDIATE) return;
  line.put<Sprite>("ui/match_wait_players");
  line.put<BigNumber>(std::to_string(match_->wSignupCount) + "/" + std::to_string(match_->wStartCount), Tint::Time);
  fitWidth(line, 660);
}

void CMatchWaiting::showFixedStart(LabelRow& line) {
  // The time left picks the display: from a day on, the date and hour without a clock; from an
  // hour on, a countdown with another status picture; below that, a countdown under the default
  // picture. At zero or less the digits stay at 00:00:00 and no clock starts.
  double left = secondsToStart(*match_);
  if (left >= Hour) status_->picture = "matchwait_tip_20";
  if (left >= Day) {
    auto start = match_->GroupDetail->MatchStartTime.date();
    line.put<BigNumber>(start.text("%my%dr"), Tint::Time, .75);
    line.put<BigNumber>(start.text("%H:%M"), Tint::Time, .75);
    return void(line.put<Sprite>("ui/match_wait_begins"));
  }
  line.put<Sprite>("ui/match_clock");
  auto& digits = line.put<BigNumber>("00:00:00", Tint::Time);
  if (left <= 0) return;
  clock_.start(left, [this, &digits](int seconds) {
    // 3725 seconds give hour 1, minute 62 % 60 = 2 and second 5, shown as 01:02:05.
    digits.text = Date{.hour = seconds / 3600, .minute = seconds / 60 % 60, .second = seconds % 60}.text("%H:%M:%S");
    if (!seconds) enableButtons(false);
  });
}

void CMatchWaiting::enableButtons(bool enabled) { signup_->enabled = unSignup_->enabled = enabled; }

// ---- Buttons

void CMatchWaiting::request(df::RoomMatchSub what) {
  // If nothing could be sent, the buttons stay as they are and no answer is awaited.
  if (!link_.part<MatchFrameEngine>().send(what)) return;
  // Signing up and withdrawing lock both buttons, so that a second tap can't send another request.
  // refused() or the next UpdateFree() sets them again.
  if (what != df::SUB_GR_SHARE_MATCH) enableButtons(false);
  // Silence counts as a refusal: the buttons come back and the player is told that no answer came.
  answerTimeout_.after(BaseFrame::LongWait, [this] { refused(BaseFrame::NoAnswer); });
}

void CMatchWaiting::onSignup() {
  // If sharing is required, only the share request goes out now; onEventShareResult() sends the
  // sign-up after it succeeds.
  request(link_.part<MatchFrameEngine>().mustShare() ? df::SUB_GR_SHARE_MATCH : df::SUB_GR_MATCH_SIGNUP);
}

void CMatchWaiting::onUnSignup() {
  auto withdraw = [this] { request(df::SUB_GR_MATCH_UNSIGNUP); };
  showSYSMessageDlg(withdrawQuestion(*match_), {.confirm = bind(withdraw), .cancelButton = true});
}

void CMatchWaiting::onReturn() {
  // A player who has not signed up has nothing to lose and leaves without being asked.
  if (match_->cbUserMatchStatus == df::MUS_NULL) return void(onKeyBack());
  showSYSMessageDlg(match_->cbMatchType == df::MATCH_TYPE_LOCKTIME
                        ? "您已成功报名了本轮比赛，请在规定时间内返回比赛场，超时将视为退赛。"
                        : "您已成功报名了本轮比赛，退出将视为退赛。是否确定退出？",
                    {.confirm = leave()});
}

void CMatchWaiting::ShowDetail(int tab) {
  if (!child<CMatchDetail>()) add<CMatchDetail>(match_, tab);
}

void CMatchWaiting::onDownloadInfo(uint32_t) {
  if (auto* detail = child<CMatchDetail>()) detail->onDownloadInfo();
}

void CMatchWaiting::showSYSMessageDlg(const std::string& message, MatchAnswers answers) {
  // An empty message opens no alert, so callers may pass on the server's text unchecked.
  if (!message.empty()) CMatchAlert::show(*this, withoutShareWords(message), std::move(answers));
}

// ---- Coming and going

void CMatchWaiting::onEnterTransitionFinish() {
  // Without a kind and a group there is no room to enter, so the page goes back before it touches
  // the link.
  if (!room_.wKindID || !room_.group) return sendAway("比赛信息获取失败");
  link_.setViewFrame(this);
  scene_.onStartMatch(room_.wKindID, *room_.group, leave());
}

Reply<> CMatchWaiting::leave() {
  return bind([this] { onKeyBack(); });
}

bool CMatchWaiting::onKeyBack() {
  scene_.onChangeToDstView(SCENE_MATCHLIST);  // opening the hall closes the room link
  return true;
}

void CMatchWaiting::leaving() {
  reconnecting_.end();
  // The link may already have another view, which must not be detached.
  if (link_.getViewFrame() == this) link_.setViewFrame(nullptr);
}

void CMatchWaiting::sendAway(const std::string& reason) {
  endWaits();
  clock_.stop();
  answerTimeout_.stop();
  // With a reason, the player leaves by answering the alert, whichever way he closes it; without
  // one, he leaves at once.
  reason.empty() ? void(onKeyBack()) : showSYSMessageDlg(reason, {.confirm = leave(), .close = leave()});
}

void CMatchWaiting::endWaits() {
  scene_.dismissPopWait();
  reconnecting_.end();
}

// ---- The room's events

void CMatchWaiting::onReConnectEvent(int, int) {
  // The flag is only ever added to here, so a second cut can't erase that a request was pending at
  // the first. UpdateUserMatchStatus() reads and clears it.
  requestCut_ = requestCut_ || answerTimeout_.running();
  if (!reconnecting_) reconnecting_ = scene_.hold({.cancel = leave(), .delay = 3, .message = "重连中..."});
}

bool CMatchWaiting::onExitRoom(const std::string& reason) {
  link_.onStopWorking();
  sendAway(reason);
  return true;
}

bool CMatchWaiting::onSystemMessage(bool close, uint16_t type, const std::string& text) {
  // A closing message ends the stay. One with the SMT_RUNNING bit is merely shown, and the rest
  // are taken as the refusal of a request, which unlocks the buttons.
  if (close)
    sendAway(text);
  else if (type & df::SMT_RUNNING)
    showSYSMessageDlg(text, {});
  else
    refused(text);
  return true;
}

void CMatchWaiting::refused(const std::string& reason) {
  answerTimeout_.stop();
  enableButtons(true);
  showSYSMessageDlg(reason, {});
}

void CMatchWaiting::UpdateMatchStatus(uint8_t status) {
  // The option is shared, so the new status is also seen through ServerManage.MatchItem when that
  // is still the same match.
  match_->cbMatchStatus = status;
  UpdateFree();
}

void CMatchWaiting::UpdateUserMatchStatus() {
  answerTimeout_.stop();
  // The withdrawal button still shows the old state, so it must be read before UpdateFree()
  // changes it.
  bool signedUpBefore = unSignup_->visible;
  UpdateFree();
  // If the link was cut during a request and the state is the same afterwards, the request had no
  // effect. For example, a sign-up was sent, the link broke, and the player is still not signed
  // up: the button is hidden before and after, so the toast asks him to try again.
  if (std::exchange(requestCut_, false) && unSignup_->visible == signedUpBefore) showToast(this, "与服务器连接失败，请重试。", 2);
}

void CMatchWaiting::onEventShareResult(const MS_ShareResult& result) {
  answerTimeout_.stop();
  // Success is recognised by its wording alone; other texts are shown to the player as they came.
  if (result.szDescribeString.find("恭喜您，分享成功") == std::string::npos)
    return CMatchAlert::show(*this, result.szDescribeString);
  if (auto* open = child<CMatchAlert>()) open->remove();
  // The sign-up is sent directly, not through onSignup(), which could ask for sharing again.
  request(df::SUB_GR_MATCH_SIGNUP);
}

void CMatchWaiting::onEventSignupSuccess() {
  auto& panel = add<Sprite>(at(667, 458), "ui/panel_match_done");
  panel.add<Sprite>(at(230, 166), "ui/match_done_egret");
  panel.add<Sprite>(at(480, 166), "ui/match_done");
  panel.run(wait(1), removeSelf());
}

// A player who came back between two tables may have his match end while he waits here.
void CMatchWaiting::onEventMatchEliminate(const Match&) { sendAway("很抱歉，您被淘汰了。"); }
void CMatchWaiting::onEventMatchResult(const Match& match) {
  sendAway("恭喜您在本场比赛中荣获" + rankText(match->MatchResult.wRankID) + "，获得奖励：" +
           GetRewardName(match->MatchResult.reward, "无"));
}

static const bool known = ClientScene::registerPage<CMatchWaiting>(SCENE_MATCHWAIT);
