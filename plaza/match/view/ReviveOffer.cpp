/*
 * Shows what staying in the match costs, how many revivals are left and a running clock. It ends
 * in one of two ways: a tap calls revive and leaves the panel up with a waiting picture, or the
 * clock runs out, the panel goes and passed is called.
 */
#include "plaza/match/view/ReviveOffer.h"

#include "floor/widget/Button.h"
#include "plaza/kit/Tints.h"
#include "plaza/match/view/MatchLook.h"
#include "plaza/match/view/MatchSetting.h"

static constexpr int Seconds = 15;

ReviveOffer::ReviveOffer(const RunningMatch& match, std::function<void()> revive, std::function<void()> passed)
    : Sprite("ui/panel_match_revive") {
  double x = width() / 2;
  auto& terms = add<Node>(at(0, 0));
  terms.add<Sprite>(at(x, 384), "ui/match_revive_clock");
  auto& digits = terms.add<BigNumber>(at(x, 322), "", Tint::Medal, .72);
  fitWidth(terms.add<FeePlate>(at(x, 240), match.MatchData.lReviveFee, match.MatchData.cbFeeType), 236);
  auto& count = terms.add<LabelRow>(at(x, 76), 4);
  count.put<Sprite>("ui/match_revive_left");
  count.put<CImageText>(RES_MATCH_NUM, std::to_string(match.revivesLeft()) + "/" + std::to_string(match.MatchData.cbReviveTimes),
                        Tint::Gold);
  count.put<Sprite>("ui/match_revive_times");

  auto& button = add<Button>(at(x, 150).tagged(MatchSetting::BT_REVIVE), "ui/bt_match_revive", nullptr);
  button.tapped = [=, this, &terms, &button] {
    // Stopping the clock keeps passed from following a tap, and the disabled button keeps revive
    // from being called twice.
    clock_.stop();
    terms.visible = button.enabled = false;
    add<Sprite>(at(x, 300), "ui/match_reviving");
    revive();
  };
  clock_.start(Seconds + 1, [this, &digits, passed](int left) {  // 00:00 is shown for a second too
    // The display is one behind the clock: 16 left reads as 15 seconds and 1 left as zero, and 0
    // ends the offer.
    if (left) return void(digits.text = minutesAndSeconds(left - 1));
    remove();
    passed();
  });
}
