/*
 * Draws the compass from four plates, four wind words and a two-digit number. The dealer's view
 * fixes which wind each plate shows, and the current view decides which word is lit and which
 * plate glows. Give the dealer first, since setEastDirection redraws the words with none lit.
 */
#include "game/sparrowkvmj/view/ClockView.h"

#include "game/sparrowkvmj/view/CardStrip.h"

static constexpr Point Heart{667, 475};
static constexpr Strip Numbers{"game/chess/sparrowkvmj/res/game_num_1", {28, 52}, '0'};

std::string twoDigits(int n) {
  if (n < 0 || n > 99) return "";
  return {char('0' + n / 10), char('0' + n % 10)};
}

ClockView::ClockView() {
  add<Sprite>(at(Heart), res("game_time_back"));
  // Entry 0 is unused, so that views 1 to 4 index these tables directly.
  static constexpr Point Aside[] = {{}, {0, 55}, {55, 0}, {0, -55}, {-55, 0}};
  static constexpr double Turn[] = {0, 180, -90, 0, 90};
  for (auto* row : {&plates_, &words_})
    for (std::size_t v = 1; v <= 4; ++v) {
      (*row)[v] = &add<Sprite>(at(Heart + Aside[v]), res("game_time_normal_back"));
      (*row)[v]->rotation = Turn[v];
    }
  number_ = &add<Digits>(at(Heart.x - 28, Heart.y, Left), Numbers, "00");
  words(3, 0);
}

ClockView::Wind ClockView::windOf(int dealer, int plate) {
  static constexpr int Around[] = {0, 2, 1, 0, 3};  // how far a plate is from the own side, against the clock
  // Dealer 4 and plate 3 give (0 - 3 + 4) % 4 = 1, South; adding 4 keeps the remainder from going
  // negative.
  return Wind((Around[plate] - Around[dealer] + 4) % 4);
}

void ClockView::words(int dealer, int lit) {
  static constexpr const char* Names[] = {"game_east_", "game_south_", "game_west_", "game_north_"};
  for (int v = 1; v <= 4; ++v)
    words_[std::size_t(v)]->picture = res(std::string(Names[windOf(dealer, v)]) + (v == lit ? "1" : "0"));
}

void ClockView::rest() {
  for (std::size_t v = 1; v <= 4; ++v) {
    plates_[v]->stopActions();
    plates_[v]->picture = res("game_time_normal_back");
  }
}

void ClockView::setEastDirection(int view) {
  dealer_ = view >= 2 && view <= 4 ? view : 3;
  words(dealer_, 0);
}

void ClockView::setCurDirection(int view) {
  // Repeated calls for the same view leave the running glow alone instead of starting it over.
  if (current_ == view) return;
  current_ = view;
  rest();
  if (view < 1 || view > 4) return;
  words(dealer_, view);
  std::vector<Picture> glow;
  for (int n = 1; n <= 4; ++n) {
    glow.push_back(res("game_time_normal_back"));
    glow.push_back(res("game_time_" + std::to_string(n) + "_back"));
  }
  plates_[std::size_t(view)]->run(forever(frames(glow, .5)));
}

void ClockView::setCurDirection() {
  // With no view remembered, the next call is carried out whichever view it names. dealer_ keeps
  // its value although the words are drawn for 3.
  current_.reset();
  rest();
  words(3, 0);
}

void ClockView::setClockNum(int seconds) { number_->text = twoDigits(seconds); }
