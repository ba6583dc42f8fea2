#include "plaza/link/CMatchFrame.h"

#include "client/Profile.h"
#include "floor/base/Log.h"
#include "floor/stage/Stage.h"
#include "plaza/user/GlobalUserItem.h"

static constexpr auto Main = df::MDM_GA_MATCH_SERVICE;

CMatchFrame::CMatchFrame(CGatewayFrame& gateway) : m_pSocketFrame(gateway) { listen(); }

// ---- On and off

bool CMatchFrame::startService() {
  m_pSocketFrame.setSocketAgent(*this);
  if (m_bService && session_ == m_pSocketFrame.session()) return true;  // in another session the lists are stale
  m_bService = false;
  m_pSocketFrame.isService() ? onConnectCompeleted() : m_pSocketFrame.onConnectGateway();
  return false;
}

static MS_EnterMatch visitor(uint16_t wKindID) { return {wKindID, GlobalUserItem.dwUserID, uint32_t(appdf.STATION_ID)}; }

void CMatchFrame::stopService() {
  m_bService = false;
  // Without a connection the request would only be reported as a failure, and to whoever is the agent by then.
  if (m_pSocketFrame.isService()) onLeaveMatch();
}

void CMatchFrame::onConnectCompeleted() {
  if (!view_) return;  // the hall was left while connecting
  m_bService = true;
  session_ = m_pSocketFrame.session();
  view_->onEventConnected();
}

// Also while the service is only starting: the hall is waiting for it.
void CMatchFrame::onSocketEventCallBack(const FrameResult& result) {
  m_bService = false;
  if (view_) view_->onSocketCallBack(result);
}

void CMatchFrame::onSocketEvent(const CCmd_Data& message) {
  if (!m_bService || messages_.take(message) != MessageTable::Handled)
    say("CMatchFrame", "not taken", message.main, message.sub, message.body.size(), "bytes");
}

// ---- Requests

void CMatchFrame::onEnterMatch(uint16_t wKindID) {
  m_pSocketFrame.sendSocketData({Main, df::SUB_GA_ENTER_MATCH, visitor(wKindID)});
}

void CMatchFrame::onLeaveMatch(uint16_t wKindID) {
  m_pSocketFrame.sendSocketData({Main, df::SUB_GA_LEAVE_MATCH, visitor(wKindID)});
}

void CMatchFrame::onSignupMatch(uint16_t wKindID, uint32_t dwMatchID) {
  asked_ = true;
  MS_QueryMatchGroup query{wKindID, dwMatchID, uint32_t(appdf.STATION_ID)};
  m_pSocketFrame.sendSocketData({Main, df::SUB_GA_QUERY_MATCH_GROUP, query});
}

void CMatchFrame::onContinueMatch(uint16_t wKindID, uint32_t dwMatchID) {
  auto* group = ownGroup(dwMatchID);
  if (!group || group->szServerDomain.empty()) return onSignupMatch(wKindID, dwMatchID);
  if (view_) view_->onEventMatchSignup(*group);
}

const MS_MatchGroupItem* CMatchFrame::ownGroup(uint32_t dwMatchID) const {
  auto last = std::find_if(m_MatchGroupList.rbegin(), m_MatchGroupList.rend(),
                           [=](auto& group) { return group.id.dwMatchID == dwMatchID; });
  return last == m_MatchGroupList.rend() ? nullptr : &*last;
}

// ---- The gateway's messages

void CMatchFrame::listen() {
  messages_.on<std::vector<MS_tagMatchViewOption>>(Main, df::SUB_GA_MATCH_OPTION_LIST, [this](auto& all) { onOptionList(all); });
  messages_.on<std::vector<MS_MatchOptionStatus>>(Main, df::SUB_GA_MATCH_OPTION_STATUS,
                                                  [this](auto& all) { onOptionStatus(all); });
  messages_.on<MS_MatchGroupItem>(Main, df::SUB_GA_MATCH_GROUP_ITEM, [this](auto& group) { onGroupItem(group); });
  messages_.on<std::vector<MS_MatchGroupItem>>(Main, df::SUB_GA_MATCH_GROUP_LIST, [this](auto& all) { onGroupList(all); });
  messages_.on<MS_MatchGroupDetail>(Main, df::SUB_GA_MATCH_GROUP_DETAIL, [this](auto& detail) { onGroupDetail(detail); });
  messages_.on<MS_MatchOptionSignup>(Main, df::SUB_GA_MATCH_GROUP_SIGNUP, [this](auto& counts) { onGroupSignup(counts); });
  messages_.on<MS_MatchGroupStatus>(Main, df::SUB_GA_MATCH_GROUP_STATUS, [this](auto& status) { onGroupStatus(status); });
  messages_.on(Main, df::SUB_GA_MATCH_ENTER_FINISH, [this] {
    if (view_) view_->onEventMatchEnterFinish();
  });
  messages_.on(Main, df::SUB_GA_OPERATE_SUCCESS, [this] {
    if (view_) view_->onEventOperateSuccess();
  });
  messages_.on<TH_OperateFailure>(Main, df::SUB_GA_OPERATE_FAILURE, [this](auto& refusal) {
    if (view_) view_->onEventOperateFailure(refusal.szDescribe);
  });
}

void CMatchFrame::onOptionList(const std::vector<MS_tagMatchViewOption>& options) {
  m_MatchOptionList.clear();
  for (auto& option : options) m_MatchOptionList.push_back(std::make_shared<MatchOption>(option));
  if (view_) view_->onEventMatchOptionList({});
}

void CMatchFrame::onOptionStatus(const std::vector<MS_MatchOptionStatus>& statuses) {
  if (m_MatchOptionList.empty()) return;
  for (auto& status : statuses)
    for (auto& option : m_MatchOptionList)
      if (option->dwMatchID == status.dwMatchID) option->cbOptionStatus = status.cbOptionStatus;
  std::erase_if(m_MatchOptionList, [](auto& option) { return option->cbOptionStatus == df::OPTION_STATUS_FINISH; });
  if (view_) view_->onEventMatchOptionStatus();
}

void CMatchFrame::onGroupItem(const MS_MatchGroupItem& group) {
  if (view_) asked_ ? view_->onEventMatchSignup(group) : view_->onEventMatchGroupItem();
}

void CMatchFrame::onGroupList(const std::vector<MS_MatchGroupItem>& groups) {
  m_MatchGroupList = groups;
  for (auto& option : m_MatchOptionList) {
    auto* group = ownGroup(option->dwMatchID);
    option->cbMatchStatus = group ? group->cbMatchStatus : uint8_t{df::MS_FREE};
  }
  if (view_) view_->onEventMatchGroupList();
}

void CMatchFrame::onGroupDetail(const MS_MatchGroupDetail& detail) {
  change(detail.id.dwMatchID, [&detail](MatchOption& option) {
    option.count({detail.id, detail.wStartCount, detail.wSignupCount});
    option.MobileLocalTime = Stage::the().now();
    option.GroupDetail.reset();
    if (detail.cbMatchType == df::MATCH_TYPE_LOCKTIME) option.GroupDetail.emplace(detail.GroupDetail);
  });
}

void CMatchFrame::onGroupSignup(const MS_MatchOptionSignup& counts) {
  change(counts.id.dwMatchID, [&counts](MatchOption& option) { option.count(counts); });
}

void CMatchFrame::onGroupStatus(const MS_MatchGroupStatus& status) {
  uint8_t now = status.cbMatchStatus == df::MS_MATCHEND ? uint8_t{df::MS_FREE} : status.cbMatchStatus;
  change(status.id.dwMatchID, [now](MatchOption& option) { option.cbMatchStatus = now; });
}

void CMatchFrame::change(uint32_t dwMatchID, const std::function<void(MatchOption&)>& apply) {
  std::optional<uint32_t> changed;
  for (auto& option : m_MatchOptionList) {
    if (option->dwMatchID != dwMatchID) continue;
    apply(*option);
    changed = dwMatchID;
  }
  if (view_) view_->onEventMatchOptionList(changed);
}
