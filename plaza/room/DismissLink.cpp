#include "plaza/room/DismissLink.h"

#include "plaza/room/GameFrameEngine.h"

static constexpr auto Main = df::MDM_GF_FRAME;

DismissLink::DismissLink(GameFrameEngine& link) : RoomPart(link) {
  messages_.on<DismissNotify>(Main, df::SUB_GF_DISMISS_NOTIFY, [this](auto& notice) { onSocketDismissNotify(notice); });
  messages_.on<DismissBallot>(Main, df::SUB_GF_DISMISS_BALLOT, [this](auto& ballot) { onSocketDismissBallot(ballot); });
  messages_.on(Main, df::SUB_GF_DISMISS_SUCCESS, [this] { onSocketDismissSuccess(); });
  messages_.on<UserDismissResult>(df::MDM_GR_USER, df::SUB_GR_USER_DISMISS_RESULT,
                                  [this](auto& result) { onSocketUserDismissResult(result); });
}

bool DismissLink::sendLaunchDismiss() { return link_.sendSocketData({Main, df::SUB_GF_LAUNCH_DISMISS}); }
bool DismissLink::sendBallotDismiss(bool agree) {
  return link_.sendSocketData({Main, df::SUB_GF_BALLOT_DISMISS, BallotDismiss{agree}});
}
bool DismissLink::sendTableDismiss(uint16_t wTableID) {
  return link_.sendSocketData({df::MDM_GR_USER, df::SUB_GR_USER_DISMISS_TABLE, UserDismissTable{wTableID}});
}

void DismissLink::note(uint32_t dwUserID, bool agrees) {
  if (auto* user = link_.findAtTable(dwUserID))
    m_dismissState[user->wChairID] = agrees ? df::USER_DISMISS_AGREE : df::USER_DISMISS_REJECT;
}

void DismissLink::onSocketDismissNotify(const DismissNotify& notice) {
  m_dismissState.clear();
  note(notice.dwUserID, true);
  link_.tell(&DismissEvents::onEventDismissNotify, notice, m_dismissState);
}

void DismissLink::onSocketDismissBallot(const DismissBallot& ballot) {
  note(ballot.dwUserID, ballot.bAgreeDissmiss == 1);
  link_.tell(&DismissEvents::onEventDismissBallot, m_dismissState);
}

void DismissLink::onSocketDismissSuccess() {
  m_dismissState.clear();
  link_.tell(&DismissEvents::onDismissSuccess);
}

void DismissLink::onSocketUserDismissResult(const UserDismissResult& result) {
  auto* view = link_.getViewFrame();
  if (!view || !view->onDismissResult(result.cbFailureCode, result.szDescribe))
    return link_.onSystemMessage(df::SMT_CLOSE_GAME, result.szDescribe);
  link_.onCloseSocket();
  link_.setViewFrame(nullptr);
}

static const bool known = registerRoomPart<DismissLink>();
