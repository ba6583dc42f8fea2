/*
 * Draws what surrounds the playing area: two dice that remove themselves, a top bar that renews
 * its clock and battery every minute, and a strip that lets queued messages cross one at a time.
 * Bar and strip keep themselves going, the bar by setting its timer again at each update, the
 * strip by calling next() when a text has left.
 */
#include "game/sparrowkvmj/view/TableTop.h"

#include <algorithm>
#include <cmath>

#include "floor/base/Log.h"
#include "floor/stage/Calendar.h"
#include "floor/stage/Stage.h"
#include "floor/widget/Button.h"
#include "game/sparrowkvmj/view/CardStrip.h"
#include "game/sparrowkvmj/view/TableLayout.h"

// ---- Dice

bool SiceView::isThrow(int a, int b) { return a >= 1 && a <= 6 && b >= 1 && b <= 6; }

void SiceView::startSice(int die1, int die2) {
  // Dice of an earlier throw may still lie there.
  clear();
  double x = 622;
  for (int die : {die1, die2}) {
    std::vector<Picture> roll;
    for (int i = 0; i < 9; ++i) roll.push_back(Picture(res("sice_" + std::to_string(die))).cell(i, {133, 207}));
    auto& sprite = add<Sprite>(at(x, 365), roll[0]);
    // Nine pictures of .1 second and a rest of .5 make up the 1.4 seconds of Time; change them
    // together.
    sprite.run(frames(roll, .1), wait(.5), removeSelf());
    x += 90;
  }
}

// ---- Top bar

GameTopInfoView::GameTopInfoView(std::string roomName, std::function<void(int)> tapped, std::function<int()> battery)
    : percent_(std::move(battery)) {
  static constexpr Colour Gold{255, 204, 102, 255};
  add<Sprite>(at(667, table::END_Y - 50), res("bg_top_menu"));
  add<Label>(at(172, table::END_Y - 5, TopLeft), roomName, 16, Gold);
  clock_ = &add<Label>(at(1107, table::END_Y - 5, TopRight), "", 16, Gold);
  battery_ = &add<Sprite>(at(1135, table::END_Y - 15), res("battery_05"));
  double x = 532;
  int tag = Talk;
  for (const char* name : {"game_menu_talk", "game_menu_auto", "game_menu_menu", "game_menu_back"}) {
    // The names stand in the order of the enum, since the tag just counts up from Talk.
    add<Button>(at(x, table::END_Y - 40).tagged(tag), res(name), [tapped, tag] { tapped(tag); });
    x += 90;
    ++tag;
  }
  // Needs clock_, battery_ and percent_, so it comes last.
  onUpdateTopInfo();
}

// Six pictures share the range evenly: 16 gives 0, 17 gives 1, 50 gives 3. 100 would give 6 and is
// clamped to 5.
int GameTopInfoView::batteryPicture(int percent) { return std::clamp(percent * 6 / 100, 0, 5); }

void GameTopInfoView::onUpdateTopInfo() {
  clock_->text = Date::now().text("%-H:%M");
  battery_->picture = res("battery_0" + std::to_string(batteryPicture(percent_())));
  // Waits for the next full minute, not for 60 seconds: 10.5 seconds into a minute it waits 49.5.
  minute_.after(60 - std::fmod(Stage::the().wall(), 60), [this] { onUpdateTopInfo(); });
}

// ---- Message strip

NotifyView::NotifyView() : Fill({10, 47, 43, 230}, {Screen.w, 36}) {
  visible = false;
  clips = true;
}

void NotifyView::notifyMessage(std::string text) {
  if (!text.empty()) waiting_.push_back(std::move(text));
  // While a text is crossing, its end calls next(), so starting here as well would overlap the
  // two.
  if (!running_) next();
}

void NotifyView::next() {
  running_ = visible = !waiting_.empty();
  if (!running_) return;
  auto& text = add<Label>(at(width(), height() / 2, Left), std::move(waiting_.front()), 22);
  waiting_.pop_front();
  say("NotifyView", "start text:", text.text);
  // The text starts at the right edge and ends fully beyond the left one, in 10 seconds whatever
  // its length. The callback uses the label by reference and therefore has to run before
  // removeSelf().
  text.run(moveTo({-text.width(), text.pos.y}, 10), call([this, &text] {
             say("NotifyView", "finish text:", text.text);
             next();
           }),
           removeSelf());
}
