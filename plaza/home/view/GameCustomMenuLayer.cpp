#include "plaza/home/view/GameCustomMenuLayer.h"

#include <algorithm>
#include <cmath>

#include "client/GameListInfo.h"
#include "floor/stage/Stage.h"

static constexpr double Gap = 4, Slip = 10;  // a finger that moved less has tapped

GameCustomMenuLayer::GameCustomMenuLayer(const std::vector<int>& kinds, Size s, std::function<void(int)> chosen)
    : chosen_(std::move(chosen)), window_(add<Node>(at(s.w / 2, s.h / 2))) {
  size = s;
  repeats = true;
  for (int kind : kinds) games_.push_back(&window_.add<Sprite>(GameListInfo.getGameButtonPath(kind) + "_0"));
  if (games_.empty()) return;
  pitch_ = games_[0]->height() + Gap;
  window_.size = {s.w, 3 * pitch_};
  window_.clips = true;
  turnTo(0);
}

void GameCustomMenuLayer::turnTo(double turned) {
  turned_ = turned;
  double high = window_.size.h;
  for (double y = high - pitch_ / 2 + turned; auto* game : games_) {
    double round = loops() ? std::floor((y + pitch_ / 2) / strip()) * strip() : 0;  // who leaves at one end enters at the other
    game->pos = {size.w / 2, y - round};
    double scale = loops() ? std::max(.6, 1 - std::abs(game->pos.y - high / 2) / (2 * high)) : 1;
    game->scale = {scale, scale};
    y -= pitch_;
  }
}

bool GameCustomMenuLayer::touched(const Touch& touch) {
  static constexpr double Pause = .28;
  double now = Stage::the().now(), y = toLocal(touch.at).y;
  if (touch.phase == Touch::Began) {
    if (games_.empty() || !under(touch.at)) return false;
    held_ = now - began_ > Pause;
    if (!held_) return true;
    stopActions();
    moved_ = now < glideEnds_;  // it has stopped the strip between two places
    glideEnds_ = 0;
    began_ = now;
    finger_ = from_ = y;
  }
  if (!held_) return true;
  if (touch.phase == Touch::Moved && std::abs(y - finger_) > Slip) {
    moved_ = true;
    if (loops()) turnTo(turned_ + y - finger_);
    finger_ = y;
  }
  if (touch.phase == Touch::Cancelled) release(0, 0);
  if (touch.phase == Touch::Ended) moved_ || std::abs(y - from_) > Slip ? release(y - from_, now - began_) : tappedAt(touch.at);
  return true;
}

void GameCustomMenuLayer::release(double way, double seconds) {
  static constexpr double Swift = 14;  // points in 10 ms
  double speed = way / std::max(1., seconds * 100);
  std::abs(speed) > Swift ? glide(4 * way, 10 * seconds) : glide(4 * speed, .2);
}

// A small one above or below the middle turns the strip that way; the one in the middle is chosen.
void GameCustomMenuLayer::tappedAt(Point onStage) {
  auto game = std::ranges::find_if(games_, [&](auto* one) { return one->under(onStage); });
  if (!window_.under(onStage) || game == games_.end()) return;
  if ((*game)->scale.y > .999) return chosen_(int(game - games_.begin()));
  glide((*game)->pos.y > window_.size.h / 2 ? pitch_ : -pitch_, .2);
}

void GameCustomMenuLayer::glide(double way, double seconds) {
  if (!loops()) return;
  double from = turned_, to = std::round((from + way) / pitch_) * pitch_;
  glideEnds_ = Stage::the().now() + seconds;
  auto turn = [=, this](double part) { turnTo(from + (to - from) * part); };
  run(eased(change(seconds, turn), [](double part) { return part * (2 - part); }));
}
