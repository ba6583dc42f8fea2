/*
 * Draws one row of the match hall, either as an offer with its sign-up button or as a finished
 * match with its result. fill() picks the form by whether the item has an option. The buttons are
 * made once and then only shown, hidden or given other pictures, while the texts and badges hang
 * on one node that is cleared at each fill.
 */
#include "plaza/match/view/MatchRow.h"

#include "client/GameListInfo.h"
#include "client/Text.h"
#include "floor/widget/LabelRow.h"
#include "plaza/kit/Tints.h"
#include "plaza/match/MatchTexts.h"

static constexpr double Upper = 84, Lower = 40, Level = 62, StartX = 650, ButtonX = 1130;

MatchRow::MatchRow()
    : Sprite("ui/row", Box, PlateCaps),
      detail(add<Button>(at(958, Level).tagged(BT_MATCH_DETAIL), "ui/bt_match_detail", nullptr)),
      signup(add<Button>(at(ButtonX, Level).tagged(BT_MATCH_SIGNUP), "match_btn_status_free", nullptr)),
      ranking(add<Button>(at(ButtonX, Level).tagged(BT_MATCH_CHECKRANK), "match_btn_checkrank", nullptr)),
      words_(add<Node>(at(0, 0, BottomLeft))) {}

void MatchRow::fill(const Item& item) {
  words_.clear();
  // signup and ranking stand on the same spot, so exactly one of them may be visible.
  detail.visible = signup.visible = item.option != nullptr;
  ranking.visible = !item.option;
  item.option ? fillOption(*item.option) : fillRecord(item.record);
}

Label& MatchRow::addGame(uint16_t kind, const std::string& name, Picture badge) {
  words_.add<Sprite>(at(70, Level + 1), Picture(GameListInfo.getIconPath(kind)), Size{90, 90});
  words_.add<Sprite>(at(70, 25), badge);
  return words_.add<Label>(at(134, Upper, Left), cutToWidth(name, 220, 24), 28, StrongInk).strong();
}

// ---- On offer

void MatchRow::fillOption(const MatchOption& match) {
  // A match that has started shows that badge even if the player has joined; one neither started
  // nor joined gets an empty picture.
  addGame(match.wKindID, match.szMatchName, match.started() ? "match_status_2" : match.joined() ? "match_status_1" : Picture());
  words_.add<Label>(at(134, Lower, Left), signupText(match), 22, CaptionInk);
  addStart(match);
  fillSignup(match);
}

// The lower line carries the notice and the upper one the times. Without GroupDetail there is no
// start to show, and the upper line holds at most the daily hours of an immediate match.
void MatchRow::addStart(const MatchOption& match) {
  auto notice = startNotice(match);
  auto& words = words_.add<LabelRow>(at(StartX, Lower));
  words.label(notice.text, 22, notice.callsToEnter ? Tint::Cinnabar : Tint::Jade);
  if (notice.callsToEnter) words.label("弃权！", 22, Red).strong();

  auto& time = words_.add<LabelRow>(at(StartX, Upper), 10);
  if (match.cbMatchType == df::MATCH_TYPE_IMMEDIATE) time.put<CImageText>(RES_MATCH_NUM, dailyHours(match), Tint::Jade);
  if (!match.GroupDetail) return;
  auto start = match.GroupDetail->MatchStartTime.date();
  // Both dates come from the match's own group detail, so a wrongly set device clock does not
  // change what counts as today.
  bool today = start.sameDay(match.GroupDetail->ServerLocalTime.date());
  if (today) time.put<Sprite>("match_quest_num_j");
  // The letters y and r in the format stand behind month and day as picture signs: 12 October
  // becomes 10y12r.
  if (!today) time.put<CImageText>(RES_MATCH_NUM, start.text("%my%dr"), Tint::Cinnabar);
  time.put<CImageText>(RES_MATCH_NUM, start.text("%H:%M"), Tint::Jade);
  if (today && notice.callsToEnter) time.put<Sprite>("match_quest_start_tip");
}

void MatchRow::fillSignup(const MatchOption& match) {
  // Only a player who has not joined sees a fee, and a fee of 0 counts as free.
  bool costs = !match.joined() && match.lSignupFee;
  signup.enabled = match.joined() || match.cbOptionStatus == df::OPTION_STATUS_SERVICE;
  // The order of the cases matters: joined comes first and keeps the button enabled whatever the
  // status, then a closed sign-up is grey, and only then does the fee decide. An unjoined match in
  // service with a fee of 500 gets match_btn_status_1.
  signup.normal = signup.pressed = match.joined()    ? "match_btn_status_2"
                                   : !signup.enabled ? "match_btn_status_1_gray"
                                   : costs           ? "match_btn_status_1"
                                                     : "match_btn_status_free";
  // The button moves up from 62 to 74 to make room for the fee below it. It is set in both cases
  // because the same button is used again by the next fill.
  signup.pos.y = costs ? 74 : Level;
  if (!costs) return;
  auto& fee = words_.add<LabelRow>(at(ButtonX, 24), 4);
  fee.put<Sprite>(MS_GetQuestFeeTypeImage(match.cbFeeType));
  fee.label(GetMatchFeeNum(match.lSignupFee), 20, CaptionInk);
}

// ---- Finished

void MatchRow::fillRecord(const MatchRecord& record) {
  // A record has no second line under its name, so the name moves from the upper line to the
  // middle of the row.
  addGame(record.wKindID, record.szMatchName, "match_status_3").pos.y = Level;
  addFact({428, Upper}, "match_plaza_text_start", record.szMatchStartTime, 240);
  addFact({428, Lower}, "match_plaza_text_end", record.szMatchFinishTime, 240);
  addFact({770, Upper}, "match_plaza_text_rank", std::to_string(record.wRankID), 170);
  addFact({770, Lower}, "match_plaza_text_reward", cutToWidth(GetRewardName(record.reward, "无"), 155, 24), 180);
}

void MatchRow::addFact(Point where, const char* caption, const std::string& text, double width) {
  words_.add<Sprite>(at(where, Left), caption);
  fitWidth(words_.add<Label>(at(where + Point{78, 0}, Left), text, 24, Ink), width);
}
