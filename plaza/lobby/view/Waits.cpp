#include "plaza/lobby/view/Waits.h"

#include <algorithm>
#include <vector>

#include "floor/stage/Stage.h"
#include "plaza/link/BaseFrame.h"
#include "plaza/lobby/view/ClientScene.h"

WaitHold Waits::hold(Wait wait) {
  if (!layer_) layer_ = &scene_.add<PopWaitEx>(wait.dimmed, [this] { cancelDue(); });
  changeMessage(wait.message);
  double delay = wait.cancel ? wait.delay : BaseFrame::LongWait;
  auto held = held_.insert(held_.end(), {std::move(wait.cancel), Stage::the().now() + delay});
  show();
  Reply<> release = scene_.bind([this, held] {  // does nothing once the scene is destroyed
    held_.erase(held);
    show();
  });
  return WaitHold(held->life.bind([release] { release(); }));
}

void Waits::changeMessage(const std::string& message) {
  if (layer_ && !message.empty()) layer_->show(message);
}

void Waits::show() {
  if (held_.empty()) {
    std::exchange(layer_, nullptr)->remove();
    return scene_.askForBalances();
  }
  double first = Never;
  for (auto& held : held_) first = std::min(first, held.cancelFrom);
  layer_->showCloseButton(first - Stage::the().now());
}

// The holds end before their callbacks run: a callback may take a new one.
void Waits::cancelDue() {
  std::vector<Reply<>> owners;
  std::erase_if(held_, [&](Held& held) {
    bool due = held.cancelFrom <= Stage::the().now() + 1e-6;
    if (due) owners.push_back(held.cancel);
    return due;
  });
  show();
  for (auto& cancel : owners) cancel();
  scene_.refreshBalances();
}
