#include "plaza/table/view/DismissControl.h"

#include "client/Text.h"
#include "floor/widget/Button.h"
#include "floor/widget/Toast.h"
#include "plaza/table/view/DismissLayer.h"
#include "plaza/table/view/GameModel.h"

static constexpr uint16_t Free = 0;  // every game's status between two hands

bool DismissControl::wanted(GameModel& table) { return !table.isVideoMode(); }

DismissControl::DismissControl(GameModel& table)
    : TableControl(table),
      terms_(link_.part<PrivateTableLink>()),
      m_btDismiss(addButton(Vote, {"ui/round_dissolve_0", "ui/round_dissolve_1", {52, 628}}, [this] { onShowStartDismiss(); })) {
  updateButton();
}

void DismissControl::updateButton() {
  bool begun = table_.getGameStatus() != Free || terms_.finishedHands() > 0;
  m_btDismiss.visible = link_.isAllowAgreementDismiss() && begun && !ended_;
}

void DismissControl::onEnterTable() {
  ended_ = false;
  if (answerTimeout_.running()) giveUpAnswer();  // the request was lost with the line
  removeListDismiss();                           // the vote may have ended while disconnected; a running one is sent again
  updateButton();
}

void DismissControl::onGameStatus(uint16_t status) {
  if (status == Free && !table_.isBattleMode()) removeListDismiss();
  updateButton();
}

void DismissControl::onShowStartDismiss() {
  if (table_.isBattleMode() && !terms_.finishedHands()) return;
  removeListDismiss();
  table_.add<StartDismissLayer>(bind([this] {
    awaitAnswer();
    link_.part<DismissLink>().sendLaunchDismiss();
  }));
}

// The server refuses a launch or a ballot in words, or by saying nothing.
void DismissControl::awaitAnswer() {
  answerTimeout_.after(BaseFrame::AnswerTime, [this] { giveUpAnswer(); });
}

void DismissControl::giveUpAnswer() {
  answerTimeout_.stop();
  showToast(nullptr, BaseFrame::NoAnswer, 2);
}

void DismissControl::removeListDismiss() {
  if (auto* question = table_.child<StartDismissLayer>()) question->close();
  if (auto* vote = table_.child<DismissLayer>()) vote->close();
}

std::vector<ClientUserItem> DismissControl::voters() const {
  int count = table_.getDismissCount().value_or(terms_.rulePlayerCount().value_or(table_.getPlayCount()));
  std::vector<ClientUserItem> players(std::size_t(std::max(count, 0)));
  for (uint16_t chair = 0; chair < players.size(); ++chair) {
    auto name = terms_.gradeName(chair);
    players[chair].szNickName = textOr(name, "游戏玩家");
    if (auto* user = table_.getUserItem(chair)) players[chair] = *user;
  }
  return players;
}

void DismissControl::onEventDismissNotify(const DismissNotify& notice, const DismissStates& states) {
  answerTimeout_.stop();
  removeListDismiss();
  table_.add<DismissLayer>(DismissLayer::Vote{notice, voters(), table_.getMeChairID()}, states, bind([this](bool agree) {
                             awaitAnswer();
                             link_.part<DismissLink>().sendBallotDismiss(agree);
                           }));
}

void DismissControl::onEventDismissBallot(const DismissStates& states) {
  auto* vote = table_.child<DismissLayer>();
  if (vote) vote->setAgreeDismiss(states);
  if (states.contains(table_.getMeChairID()) || (vote && vote->failed())) answerTimeout_.stop();
}

void DismissControl::onDismissSuccess() {
  if (table_.child<DismissLayer>()) showToast(nullptr, "经过玩家的决议，当前房间解散成功！", 2);
  end();
}

void DismissControl::end() {
  ended_ = true;
  answerTimeout_.stop();
  removeListDismiss();
  updateButton();
}

static const bool known = registerTableControl<DismissControl>(TableControl::Vote);
