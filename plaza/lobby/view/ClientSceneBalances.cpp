// How the player's balances become true again after a request, a wait or a game that ended without an answer.
#include "plaza/account/BankFrame.h"
#include "plaza/lobby/Ask.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/room/GameFrameEngine.h"

void ClientScene::refreshBalances() {
  balancesDoubtful_ = true;
  askForBalances();
}

// Never beside a request of the player's own: an older answer could arrive after its answer. So this is called again when a wait
// ends, and with every page, until both questions are answered.
void ClientScene::askForBalances() {
  balances_.clear();
  if (shows(df::SCENE_LOGON)) balancesDoubtful_ = false;  // the log-on brings them
  if (!balancesDoubtful_ || isWaiting()) return;
  static const AskOptions<FrameResult> unseen{.failed = [](auto&) {}, .quiet = true};
  auto done = [this](const FrameResult&) {
    auto* me = _gameFrame->isVideoMode() ? nullptr : _gameFrame->getMeUserItem();
    balancesDoubtful_ = me && me->cbUserStatus >= df::US_PLAYING;  // the hand that he has left may still run
  };
  ask(
      balances_, [](BankFrame& bank) { bank.onFlushWealth(); },
      [=, this](const FrameResult&) { ask(balances_, [](BankFrame& bank) { bank.onFlushBank(); }, done, unseen); }, unseen);
}

WaitHold ClientScene::hold(Wait wait) {
  balances_.clear();
  return waits_.hold(std::move(wait));
}
