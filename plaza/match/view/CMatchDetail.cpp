/*
 * Shows one match in a popup with tabs for its details, its prizes and its rules. showTab fills
 * pane_ for the chosen tab, and updateMatchDetail puts in newer data and draws again where needed.
 * In the hall the popup also has buttons to sign up or enter; in the waiting room signup_ and
 * enter_ stay null, so code that touches them checks signup_ first.
 */
#include "plaza/match/view/CMatchDetail.h"

#include "floor/widget/LabelRow.h"
#include "plaza/kit/Tints.h"
#include "plaza/match/MatchTexts.h"
#include "plaza/match/view/MatchLook.h"

static constexpr double PrizeX = 185, StartX = 500, EntryX = 815, Heads = 412;

// The base is built before match_, so the name is read before the pointer is moved away.
CMatchDetail::CMatchDetail(Match match, std::function<void(const Match&)> join)
    : MatchPopup(match->szMatchName), match_(std::move(match)) {
  auto pressed = [this, join] { join(match_); };
  // This button and the next share a place and an action; refreshButtons shows one of them,
  // depending on whether the player has signed up.
  signup_ = &frame.add<Button>(at(StartX, 84).tagged(BT_BAOMING), "ui/bt_match_signup", pressed);
  enter_ = &frame.add<Button>(at(StartX, 84).tagged(BT_ENTER), "ui/bt_match_continue", pressed);
  addTabs("ui/match_detail_tab_", CBT_DETAIL, CBT_DETAIL);
}

CMatchDetail::CMatchDetail(Match match, int tab) : MatchPopup(match->szMatchName), match_(std::move(match)) {
  frame.add<Sprite>(at(70, 84, Left), "match_detail_wx_tip");
  addTabs("ui/match_detail_tab_", CBT_DETAIL, tab);
}

void CMatchDetail::updateMatchDetail(const MatchOptions& options) {
  // Keeps the old option for the comparison below. If the list does not contain this match, match_
  // stays as it was.
  auto before = match_;
  for (auto& option : options)
    if (option->dwMatchID == before->dwMatchID) match_ = option;
  // This compares pointers, not contents: the same object may hold new counts. The first tab shows
  // those counts, so it is drawn again in either case.
  if (select_ != CBT_DETAIL && match_ == before) return refreshButtons();  // new counts must not scroll the other tabs back
  // showTab only adds to the pane, so the old contents must go first.
  pane_.clear();
  showTab();
}

void CMatchDetail::refreshButtons() {
  if (!signup_) return;
  // Without a group detail no start is known, and the match never counts as late.
  bool late = match_->GroupDetail && secondsToStart(*match_) <= 0;
  enter_->visible = match_->joined();
  signup_->visible = !match_->joined();
  signup_->enabled = match_->cbOptionStatus == df::OPTION_STATUS_SERVICE && !late;
}

void CMatchDetail::showTab() {
  static constexpr Size View{PaneWidth, 310};
  refreshButtons();
  if (select_ == CBT_AWARD) return void(pane_.add<RewardPane>(PaneTop, View, *match_, RewardPane::ByRow));
  if (select_ == CBT_RULE) return void(pane_.add<RulePane>(PaneTop, View, match_->dwMatchID));
  pane_.add<Sprite>(PaneTop, "ui/well", View, PlateCaps);
  for (double x : {320, 680}) pane_.add<Fill>(at(x, 307), PaperRule, Size{2, 250});
  addPrize();
  addStart();
  addEntry();
}

// ---- The first tab

static Picture prizePicture(const std::string& name) {
  static constexpr const char* RES_AWARD_IMAGE[] = {"10元话费",   "30元话费", "50元话费",       "100元话费",  "iPhone X",
                                                    "小米充电宝", "小米手机", "小米4X55寸电视", "iPhone8 64G"};
  // Pictures are numbered from 1 in the table's order: "50元话费" gives match_award_3. A name that is
  // not in the table gives 10, one past the nine entries, and falls to the default if there is no
  // such picture.
  auto number = std::ranges::find(RES_AWARD_IMAGE, name) - std::begin(RES_AWARD_IMAGE) + 1;
  auto picture = "Match/match_award_" + std::to_string(number);
  return Picture::exists(picture) ? picture : "match_award_default";
}

void CMatchDetail::addPrize() {
  auto name = GetRewardName(match_->RewardList[0].reward);
  pane_.add<Sprite>(at(PrizeX, Heads), "ui/match_head_prize");
  pane_.add<Sprite>(at(PrizeX, 300), prizePicture(name));
  fitWidth(pane_.add<Label>(at(PrizeX, 210), name, 26, StrongInk).strong(), 240);
}

void CMatchDetail::addStart() {
  // A match with a fixed start but no group detail leaves this column empty.
  if (match_->cbMatchType != df::MATCH_TYPE_IMMEDIATE) return match_->GroupDetail ? addFixedStart() : void();
  pane_.add<Sprite>(at(StartX, Heads), "match_text_kaisai");
  // Equal times mean that there is no daily span to print, so a picture takes its place.
  if (match_->MatchStartTime == match_->MatchCutOffTime) return void(pane_.add<Sprite>(at(StartX, 296), "match_text_quantian"));
  pane_.add<BigNumber>(at(StartX, 296), dailyHours(*match_), Tint::Jade, .54);
}

void CMatchDetail::addFixedStart() {
  double left = secondsToStart(*match_);
  auto start = match_->GroupDetail->MatchStartTime.date();
  // With 1800 seconds left there is a countdown; with 7200 the time stands alone and larger; with
  // 90000, or after the start, the date stands above the time.
  bool counts = left > 0 && left < Hour, dated = left <= 0 || left >= Day;
  pane_.add<Sprite>(at(StartX, Heads), counts ? "match_tip_kaisaitime" : "match_text_kaisai");
  if (dated) pane_.add<BigNumber>(at(StartX, 330), start.text("%my%dr"), Tint::Cinnabar, .6);
  if (!counts) return void(pane_.add<BigNumber>(at(StartX, dated ? 252 : 296), start.text("%H:%M"), Tint::Jade, dated ? .6 : .9));

  auto& line = pane_.add<LabelRow>(at(StartX, 296), 12);
  line.put<Sprite>("plaza_match_icon_2");
  auto& digits = line.put<BigNumber>("", Tint::Cinnabar, .8);
  Reply<int> show =
      digits.bind([&digits](int seconds) { digits.text = minutesAndSeconds(seconds); });  // until another tab is chosen
  // The clock belongs to the popup and not to the pane, so it can outlive the digits. That is why
  // they are reached through a bound reply, while signup_ can be used directly.
  clock_.start(left, [this, show](int seconds) {
    show(seconds);
    // Signing up ends at zero at once, without waiting for the next update of the list.
    if (!seconds && signup_) signup_->enabled = false;
  });
}

void CMatchDetail::addEntry() {
  pane_.add<Sprite>(at(EntryX, Heads), "ui/match_head_players");
  auto& players = pane_.add<LabelRow>(at(EntryX, 352));
  if (match_->started()) {
    players.put<Sprite>("match_plaza_detail_tip2");
  } else {
    players.put<BigNumber>(std::to_string(match_->wSignupCount), Tint::Jade, .6);
    players.put<BigNumber>("/" + std::to_string(match_->wStartCount), Tint::Jade, .42);
  }
  // The row is fitted after its parts are in, since its width depends on them.
  fitWidth(players, 240);

  pane_.add<Sprite>(at(EntryX, 272), "ui/match_head_fee");
  auto& fee = pane_.add<LabelRow>(at(EntryX, 214), 4);
  fee.put<Sprite>(MS_GetFeeTypeImage(match_->cbFeeType));
  fee.put<CImageText>(RES_MATCH_NUM, "x" + std::to_string(match_->lSignupFee), Tint::Jade);
  fitWidth(fee, 240);
}
