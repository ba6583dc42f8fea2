#include "floor/stage/Stage.h"

#include <algorithm>
#include <chrono>
#include <cmath>

#include "floor/base/Log.h"
#include "floor/loop/Loop.h"

static Stage* current = nullptr;

Scene::Scene() {
  size = Screen;
  anchor = BottomLeft;
}

Stage::Stage() {
  current = this;
  wall = [] { return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count(); };
}

Stage::~Stage() {
  for (auto* scene : {old_.get(), scene_.get()})
    if (scene) {
      scene->leave();
      scene->end();
    }
  old_.reset();
  scene_.reset();
  removed_.clear();
  current = nullptr;
}

Stage& Stage::the() {
  if (!current) {  // a model that is used without a stage still needs a clock
    static Stage* alone = new Stage;
    current = alone;
  }
  return *current;
}

Scene& Stage::enterScene(double seconds, std::unique_ptr<Scene> next) {
  auto close = [this](std::unique_ptr<Scene>& scene) {
    if (!scene) return;
    scene->end();
    removed_.push_back(std::move(scene));
  };
  close(old_);
  if (scene_) {
    scene_->leave();
    scene_->end();
    old_ = std::move(scene_);
  }
  scene_ = std::move(next);
  Scene& scene = *scene_;
  scene.enter();
  fadeLife_.renew();
  auto arrive = [this, close] {
    fade = 0;
    close(old_);
    if (scene_) scene_->arrived();
  };
  fade = old_ && seconds > 0 ? 1 : 0;
  if (fade > 0) {
    scene.run(change(seconds, [this](double part) { fade = 1 - part; }));
    agenda.add(fadeLife_.token(), seconds, false, arrive);
  } else {
    agenda.add(fadeLife_.token(), 0, false, arrive);
  }
  return scene;
}

void Stage::turn(double to) {
  agenda.reach(to);
  while (Loop::the().turn(0)) {
  }
  advance(to);
}

void Stage::advance(double to) {
  ++depth_;
  agenda.advance(to, [this] {
    if (depth_ == 1) sweep();
  });
  --depth_;
  turnEnded();
}

void Stage::sweep() { std::exchange(removed_, {}).clear(); }
void Stage::turnEnded() {
  if (depth_ == 0) sweep();
}

// Topmost first; a node that clips gets no touch outside its box.
Node* Stage::claim(Node& node, const Touch& touch, const Node* only) {
  if (!node.visible || (node.clips && !node.under(touch.at))) return nullptr;
  auto& order = node.sorted();
  bool stops = node.takesOver(touch.at, touch.at);  // a list that glides, whatever is touched in it
  for (std::size_t i = stops ? 0 : order.size(); i-- > 0;) {
    if (i >= order.size()) continue;  // a handler has removed children
    if (Node* taker = claim(*order[i], touch, only)) return taker;
  }
  if (only && &node != only) return nullptr;
  bool taken = false;
  guarded("a touch", [&] { taken = node.touched(touch); });
  return taken ? &node : nullptr;
}

void Stage::cancelTouch() {
  if (Node* before = std::exchange(finger_, nullptr)) guarded("a touch", [&] { before->touched({Touch::Cancelled, began_}); });
}

bool Stage::isSecondTap(Point p) const {
  static constexpr double Pause = .5, Reach = 40;
  return now() - lastTap_.ended < Pause && std::hypot(p.x - lastTap_.at.x, p.y - lastTap_.at.y) < Reach;
}

void Stage::begin(const Touch& t) {
  cancelTouch();
  Node* only = nullptr;
  if (isSecondTap(t.at)) {
    only = lastTap_.taker;
    if (!only || !only->repeats || topmost(*scene_, only) != only) return;
  }
  began_ = t.at;
  Node* focused = focus_;
  Node* taker = claim(*scene_, t, only);
  if (taker && taker->onStage_) finger_ = taker;
  if (focused && focus_ == focused && taker != focused) focusOn(nullptr);
}

void Stage::touch(Touch t) {
  if (!scene_ || fade > 0) return;
  ++depth_;
  if (t.phase == Touch::Began) {
    begin(t);
  } else if (finger_) {
    if (t.phase == Touch::Ended && !finger_->takesOver(began_, t.at)) lastTap_ = {finger_, t.at, now()};
    for (Node* n = finger_; n; n = n->parent_)
      if (!n->visible) t.phase = Touch::Cancelled;  // a hidden node gets no touches
    if (t.phase == Touch::Moved)
      for (Node* n = finger_->parent_; n; n = n->parent_)
        if (n->takesOver(began_, t.at)) {
          Node* before = std::exchange(finger_, n);
          guarded("a touch", [&] { before->touched({Touch::Cancelled, t.at}); });
          if (finger_) guarded("a touch", [&] { finger_->touched({Touch::Began, began_}); });
          break;
        }
    Node* taker = finger_;
    if (t.phase != Touch::Moved) finger_ = nullptr;
    if (taker) guarded("a touch", [&] { taker->touched(t); });
  }
  --depth_;
  turnEnded();
}

Node* Stage::topmost(Node& node, const Node* orThis) {
  if (!node.visible) return nullptr;
  auto& order = node.sorted();
  for (auto it = order.rbegin(); it != order.rend(); ++it)
    if (Node* found = topmost(**it, orThis)) return found;
  return &node == orThis || node.covers() ? &node : nullptr;
}

void Stage::keyBack() {
  ++depth_;
  if (scene_ && fade == 0)
    guarded("the back key", [this] {
      Node* cover = topmost(*scene_);
      if (!cover || !cover->keyBack()) scene_->onKeyBack();
    });
  --depth_;
  turnEnded();
}

void Stage::focusOn(Node* node) {
  if (focus_ == node) return;
  Node* before = std::exchange(focus_, node);
  if (before && before->onStage_) guarded("the keyboard", [&] { before->focusLost(); });
}

void Stage::toKeyboard(const std::function<void(Node&)>& key) {
  if (focus_ && scene_ && topmost(*scene_, focus_) == focus_) guarded("the keyboard", [&] { key(*focus_); });
  turnEnded();
}
void Stage::type(std::string_view text) {
  toKeyboard([&](Node& node) { node.typed(text); });
}
void Stage::compose(std::string_view text) {
  toKeyboard([&](Node& node) { node.composing(text); });
}
void Stage::press(Key key) {
  toKeyboard([&](Node& node) { node.pressed(key); });
}
