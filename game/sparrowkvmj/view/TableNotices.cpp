/*
 * Small panels laid over the table, each of which shows and hides itself. The two banners are
 * built once and switched by their callers, the second one counting down on its own timer. The
 * tips are rebuilt from a TipsItem at each call, while the phrase list reports a choice through a
 * callback and then removes itself. The value returned by touched decides whether a touch goes on
 * to what lies below.
 */
#include "game/sparrowkvmj/view/TableNotices.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "game/sparrowkvmj/view/CardStrip.h"
#include "game/sparrowkvmj/view/SeatView.h"

// ---- Waiting for players

ReadyBanner::ReadyBanner()
    : words_(add<Sprite>(at(667, 310), res("game_ready_text_wait"))), dots_(add<Sprite>(at(882, 310, Left), res("dot_1"))) {
  visible = false;
}

void ReadyBanner::showWait(int mode) {
  struct Look {
    const char* words;
    double dots;
  };
  static constexpr Look Looks[] = {{"game_ready_text_wait", 882}, {"game_ready_text_start", 905}, {"game_query_text_wait", 848}};
  if (mode <= 0) {
    visible = false;
    dots_.stopActions();
    return;
  }
  // A mode above 3 has no entry in Looks and leaves the words as they were, though the banner
  // still appears.
  if (mode <= 3) {
    words_.picture = res(Looks[mode - 1].words);
    dots_.pos.x = Looks[mode - 1].dots;
  }
  // Tested before visible is set, so a mere change of words does not start the dots anew.
  if (!visible) dots_.run(forever(frames({res("dot_1"), res("dot_2"), res("dot_3")}, .33)));
  visible = true;
}

TrusteeBanner::TrusteeBanner() {
  add<Sprite>(at(667, 320), res("bg_tips"));
  time_ = &add<Label>(at(535, 300, Bottom), "", 32);
  add<Label>(at(370, 300, Bottom), "有玩家未出牌，", 32);
  add<Label>(at(840, 300, Bottom), " 后仍未出牌，系统将托管完当局。", 32);
  visible = false;
}

void TrusteeBanner::start() {
  visible = true;
  left_ = 300;
  time_->text = "5 : 00";
  second_.every(1, [this] { tick(); });
}
void TrusteeBanner::stop() {
  visible = false;
  second_.stop();
}
void TrusteeBanner::tick() {
  // The first tick turns 300 into 299 and shows 04 : 59. After 300 ticks it reads 00 : 00, and the
  // one after that closes the banner.
  if (left_-- < 1) return stop();
  char text[16];
  std::snprintf(text, sizeof text, "%02d : %02d", left_ / 60, left_ % 60);
  time_->text = text;
}

// ---- What a hand waits for

void FanTipsView::showFanTips(const TipsItem& item, Point p, Side side) {
  static constexpr Strip Numbers{"game/chess/sparrowkvmj/res/game_checkting_num", {21, 23}, '0'};
  clear();
  visible = item.cbTipsCount > 0;
  if (!visible) return;
  double width = 115 + 100. * item.cbTipsCount, gap = side == OverCard ? 15 : 0;
  // LeftOf puts the right edge at p.x, OverCard the middle. The panel is then pushed back into the
  // screen: two tips are 315 wide, so over a card at x = 100 the left edge becomes 0 instead of
  // -57.5.
  double left = std::floor(std::max(0., std::min(p.x - (side == OverCard ? width / 2 : width), Screen.w - width)));
  // Over a card the halves stop 15 short of the middle, which leaves 30 for the centre piece.
  Size half{width / 2 - gap, 130};
  add<Sprite>(at(left, p.y, Left), Picture(res("game_checkting_back_left")), half, Caps{75, 0, 0, 0});
  add<Sprite>(at(left + width, p.y, Right), Picture(res("game_checkting_back_right")), half, Caps{0, 30, 0, 0});
  if (side == OverCard) add<Sprite>(at(left + width / 2, p.y), res("game_checkting_back_row"));

  double x = left + 75;
  for (std::size_t i = 0; i < item.cbTipsCount && i < item.cbChiHuCard.size(); ++i) {
    // A skipped entry does not advance x, so the tips shown stay side by side; the width still
    // counts it.
    if (!GameLogic::isCard(item.cbChiHuCard[i])) continue;
    add<CardFace>(at(x + 22, p.y), CardStrip::Standing, item.cbChiHuCard[i]).scale = {.5, .5};
    add<Digits>(at(x + 47, p.y, BottomLeft), Numbers, std::to_string(item.cbChiHuFan[i]));
    add<Digits>(at(x + 47, p.y - 28, BottomLeft), Numbers, std::to_string(item.cbLastCount[i]));
    add<Sprite>(at(x + 80, p.y), res("game_checkting_text"));
    x += 100;
  }
}

// It may hide the offer's buttons, so the touch that closes it goes no further.
bool FanTipsView::touched(const Touch& t) {
  bool on = std::ranges::any_of(children(), [&](auto& part) { return part->under(t.at); });
  if (on) visible = false;
  return on;
}

// ---- Phrases

QuickChatView::QuickChatView(std::function<void(int)> chosen)
    : chosen_(std::move(chosen)), panel_(add<Sprite>(at(667, 365), res("game_talk_bg"))) {
  // Eight rows from 610 down to 120. The boxes are as high as the step, 70, so there is no dead
  // strip between phrases, and a short phrase can be touched along the full 680.
  double y = 610;
  for (const char* phrase : QuickPhrases) {
    phrases_.push_back(&add<Label>(at(342, y, Left), phrase, 36).boxed({680, 70}, Left));
    y -= 70;
  }
}

int QuickChatView::phraseAt(Point onStage) const {
  auto found = std::ranges::find_if(phrases_, [=](Label* l) { return l->under(onStage); });
  return found == phrases_.end() ? -1 : int(found - phrases_.begin());
}

bool QuickChatView::touched(const Touch& t) {
  if (t.phase == Touch::Began && !panel_.under(t.at)) {
    remove();
    return false;
  }
  int on = phraseAt(t.at);
  // The phrase under the finger is lit while it moves; lifting it turns them all white.
  for (int i = 0; i < int(phrases_.size()); ++i)
    phrases_[std::size_t(i)]->colour = i == on && t.phase != Touch::Ended ? Colour{250, 250, 0, 255} : White;
  if (t.phase != Touch::Ended) return true;
  // The callback runs before remove, while the node is still in place. Lifting the finger on the
  // panel but on no phrase keeps the list open.
  if (on >= 0) chosen_(on);
  if (on >= 0 || !panel_.under(t.at)) remove();
  return true;
}
