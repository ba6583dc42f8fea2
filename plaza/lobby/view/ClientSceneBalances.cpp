// How the player's balances become true again after a request, a wait or a game that ended without an answer.
#include <algorithm>

#include "plaza/account/BankFrame.h"
#include "plaza/lobby/Ask.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/ClientScene.h"

void ClientScene::refreshBalances() {
  doubtBalances(0);
  askForBalances();
}

// The balances may change for so many seconds more: only an answer that comes later ends the doubt.
void ClientScene::doubtBalances(double seconds) {
  balancesDoubtful_ = std::max(balancesDoubtful_, std::optional(Stage::the().now() + seconds));
}

// Never beside a request of the player's own: an older answer could arrive after its answer. So this is called again when a wait
// ends, and with every page, until both questions are answered.
void ClientScene::askForBalances() {
  balances_.clear();
  if (shows(df::SCENE_LOGON)) balancesDoubtful_.reset();  // the log-on brings them
  if (!balancesDoubtful_ || isWaiting()) return;
  static const AskOptions<FrameResult> unseen{.failed = [](auto&) {}, .quiet = true};
  auto done = [this](const FrameResult&) {
    if (balancesDoubtful_ <= Stage::the().now()) balancesDoubtful_.reset();
  };
  ask(
      balances_, [](BankFrame& bank) { bank.onFlushWealth(); },
      [=, this](const FrameResult&) { ask(balances_, [](BankFrame& bank) { bank.onFlushBank(); }, done, unseen); }, unseen);
}

WaitHold ClientScene::hold(Wait wait) {
  balances_.clear();
  return waits_.hold(std::move(wait));
}
