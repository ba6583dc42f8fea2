#include "plaza/link/club/CTeaHouseFrame.h"

#include "floor/base/Log.h"
#include "plaza/user/Signed.h"

CTeaHouseFrame::CTeaHouseFrame(CGatewayFrame& gateway) : m_pSocketFrame(gateway) {
  constexpr auto Main = df::MDM_GA_LOGIC_SERVICE;
  messages_.on<TH_LogonFailure>(Main, df::SUB_GA_LOGON_FAILURE,
                                [this](auto& refusal) { onSocketEventCallBack({-1, refusal.szDescribe}); });
  messages_.on<TH_SystemMessage>(Main, df::SUB_GA_SYSTEM_MESSAGE, [this](auto& message) {
    if (message.wType & df::SMT_CLOSE_LINK) stopService();  // he has logged on elsewhere
    view().onEventSystemMessage(message.wType, message.szString);
  });
  listenToLogic();
  listenToGroups();
  listenToPresets();
  listenToTables();
}

void CTeaHouseFrame::setViewFrame(TeaHouseView* view) {
  _viewFrame = view;
  viewLives_ = view ? view->binding_.token() : std::weak_ptr<void>();
}

void CTeaHouseFrame::releaseViewFrame(const TeaHouseView& view) {
  if (_viewFrame == &view) setViewFrame(nullptr);
}

TeaHouseView& CTeaHouseFrame::view() const {
  static TeaHouseView nobody;
  return viewLives_.expired() ? nobody : *_viewFrame;
}

// A log-on counts only in the session it was made in: a new connection knows nothing of it, and while the gateway served
// another agent the model missed its updates.
bool CTeaHouseFrame::isService() const { return session_ && session_ == m_pSocketFrame.session(); }

bool CTeaHouseFrame::startService() {
  m_bService = true;
  if (!m_pSocketFrame.isService())
    m_pSocketFrame.onConnectGateway();
  else if (!isService())
    onConnectCompeleted();
  else
    return true;
  return false;
}

void CTeaHouseFrame::stopService() {
  if (isService()) sendSocketData({df::MDM_GA_LOGIC_SERVICE, df::SUB_GA_LEAVE_SERVER});
  m_bService = false;
  presetTimeout_.stop();
  onInitData();
  moveTo(Place::Outside);
  onCloseSocket();
}

void CTeaHouseFrame::onInitData() {
  session_ = 0;
  m_OwnerGroup = m_UserGroup = {};
  m_RequestMessage = m_RespondMessage = {};
  if (place_ != Place::Outside) moveTo(Place::Wanted, placeID());  // back into the same club
  m_TeaHouseOption.reset();
  m_MemberList.clear();
  m_BattleConfig.clear();
  m_BattleTableList.clear();
  m_BattleDetail.clear();
}

void CTeaHouseFrame::sendSocketData(const CCmd_Data& message) {
  if (m_pSocketFrame.isService()) m_pSocketFrame.sendSocketData(message);
}

void CTeaHouseFrame::onConnectCompeleted() {
  if (isService() || !m_bService) return;
  onInitData();  // the log-on brings everything anew
  session_ = m_pSocketFrame.session();
  sendSocketData({df::MDM_GA_LOGIC_SERVICE, df::SUB_GA_LOGON_SERVER, signedByUser(TH_LogonServer{})});
}

void CTeaHouseFrame::onSocketEvent(const CCmd_Data& message) {
  if (messages_.take(message) == MessageTable::Unreadable)
    say("CTeaHouseFrame", "dropped", message.main, message.sub, "of", message.body.size(), "bytes");
}

void CTeaHouseFrame::onSocketEventCallBack(const FrameResult& result) {
  if (!m_bService) return;
  session_ = 0;
  view().onSocketCallBack(result.code, result.message);
}
