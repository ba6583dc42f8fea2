/*
 * Lays a control bar and a progress plate over a replayed table. The buttons pass taps to
 * playback_, and its callback SetCurStep brings the plate and the buttons in line with its state.
 * That callback uses the widget pointers, so it must not run before the constructor has created
 * them all.
 */
#include "plaza/table/view/VideotapeLayer.h"

#include "floor/widget/Button.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "plaza/lobby/view/AlertLayer.h"
#include "plaza/table/view/GameModel.h"

bool VideotapeLayer::wanted(GameModel& table) { return table.isVideoMode() && dynamic_cast<VideoGame*>(&table); }

VideotapeLayer::VideotapeLayer(GameModel& table)
    : TableControl(table),
      game_(dynamic_cast<VideoGame&>(table)),
      playback_(link_.part<VideoLink>(), game_, [this] { SetCurStep(); }) {
  link_.part<VideoLink>().onVideoAnalysis(game_);
  plate_ = &add<Sprite>(at(667, 535), "ui/replay_progress");
  progress_ = &plate_->add<Label>(at(plate_->middle()), "", 24, GoldText).strong();
  addBar();
  // Both buttons can carry the same tag, since spread shows just one of them at a time.
  fold_ = &add<Button>(at(1012, BarPlace.y).tagged(BT_SPREAD), "ui/replay_fold", [this] { spread(false); });
  unfold_ = &add<Button>(at(BarPlace).tagged(BT_SPREAD), "ui/replay_unfold", [this] { spread(true); });
  spread(true);
  SetCurStep();
}

void VideotapeLayer::addBar() {
  bar_ = &add<Sprite>(at(BarPlace), "ui/replay_bar");
  auto button = [this](int place, int tag, const char* picture, std::function<void()> tapped) {
    // Six places, 100 apart, lie around the bar's middle: place 0 is at -250, place 5 at +250.
    // Pause and play share place 3, and SetCurStep shows one of them.
    return &bar_->add<Button>(at(bar_->middle() + Point{(place - 2.5) * 100, 0}).tagged(tag), picture, std::move(tapped));
  };
  seatLeft_ = button(0, BT_USER_LEFT, "ui/replay_seat_left", [this] { playback_.changeSeat(1, table_.getPlayCount()); });
  seatRight_ = button(1, BT_USER_RIGHT, "ui/replay_seat_right", [this] { playback_.changeSeat(-1, table_.getPlayCount()); });
  auto* back = button(2, BT_VIDEO_BACK, "ui/replay_back", [this] { playback_.onVideoBack(); });
  pause_ = button(3, BT_VIDEO_STOP, "ui/replay_pause", [this] { playback_.onVideoPause(); });
  play_ = button(3, BT_VIDEO_START, "ui/replay_play", [this] { playback_.onVideoPlay(); });
  forward_ = button(4, BT_VIDEO_FORWARD, "ui/replay_forward", [this] { playback_.onVideoForward(); });
  button(5, BT_EXIT, "ui/replay_exit", [this] { onVideoExit(); });
  for (auto* step : {seatLeft_, seatRight_, back, forward_}) step->repeats = true;
}

void VideotapeLayer::SetBarHeight(double y) { bar_->pos.y = fold_->pos.y = unfold_->pos.y = y; }

void VideotapeLayer::spread(bool unfolded) {
  bar_->visible = fold_->visible = unfolded;
  unfold_->visible = !unfolded;
}

void VideotapeLayer::SetCurStep() {
  // -1 gives 00, 7 gives 07 and 12 gives 12.
  auto padded = [](int count) { return (count < 10 ? "0" : "") + std::to_string(std::max(count, 0)); };
  progress_->text = "进度:" + padded(playback_.step()) + "/" + padded(playback_.steps());
  plate_->visible = !playback_.ended();
  play_->visible = playback_.stopped();
  pause_->visible = !playback_.stopped();
  // The back button is left enabled, so that the player can return from the end.
  seatLeft_->enabled = seatRight_->enabled = forward_->enabled = !playback_.ended();
}

void VideotapeLayer::onVideoExit() {
  // The game is asked first and can take over the exit by returning true; a question already open
  // is not put a second time.
  if (game_.onVideoExit() || table_.child<AlertLayer>()) return;
  table_.add<AlertLayer>("是否退出当前录像?", bind([this] { table_.onExitGame(); }), bind([] {}));
}

static const bool known = registerTableControl<VideotapeLayer>(TableControl::Replay);
