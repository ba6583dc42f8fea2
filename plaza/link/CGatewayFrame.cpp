#include "plaza/link/CGatewayFrame.h"

#include <algorithm>

#include "client/Profile.h"
#include "floor/loop/Loop.h"
#include "phone/APNsHelp.h"
#include "plaza/link/ServerNotify.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"

CGatewayFrame::CGatewayFrame() {
  TAG = "CGatewayFrame";
  _overCheck = false;  // no answer timeout: the gateway may send nothing for hours
  longLived_ = true;
  setCallBack(life_.bind([this](const FrameResult& result) { onFailure(result); }));
  constexpr auto Main = df::MDM_GA_MESSAGE_SERVICE;
  messages_.on<std::vector<tagScrollMessageItem>>(
      Main, df::SUB_GA_MESSAGE_LIST, [this](const std::vector<tagScrollMessageItem>& items) { onSocketMessageList(items); });
  messages_.on<MatchRemind>(Main, df::SUB_GA_MATCH_REMIND, [this](const MatchRemind& remind) { notifyMatchRemind(remind); });
}

void CGatewayFrame::setSocketAgent(SocketAgent& agent) {
  if (this->agent() != &agent) ++session_;
  agent_ = &agent;
  agentLife_ = agent.agentLife_.token();
}

void CGatewayFrame::clearSocketAgent() {
  ++session_;
  agentLife_.reset();
}

// Reminders of matches come over this link on every page, so it returns by itself. The pauses grow until a connection lasts or
// a page asks: a gateway that accepts and hangs up is no better than none.
void CGatewayFrame::onFailure(const FrameResult& result) {
  bool wasReturn = std::exchange(returning_, false);
  if (result.error) {
    return_.after(pause_, [this, next = std::min(1.5 * pause_, LongestPause)] {
      if (isSocketServer()) return;
      onConnectGateway();
      returning_ = true;
      pause_ = next;
    });
  }
  if (auto* listener = agent(); listener && !wasReturn) listener->onSocketEventCallBack({result.code, result.message});
}

void CGatewayFrame::onConnectGateway() {
  returning_ = false;
  pause_ = FirstPause;
  if (working_) {
    Reply<> later = life_.bind([this] {
      if (working_) tellAgent();
    });
    return Loop::the().post(later);
  }
  if (isSocketServer()) return;  // still connecting: the agent is told on success
  if (ServerManage.TeaHouseServer.empty()) return report({FrameResult::Failed, "找不到服务器！"});
  auto& gateway = ServerManage.TeaHouseServer.front();
  onCreateSocket(gateway.szServiceAddr, gateway.wServicePort);
}

void CGatewayFrame::onConnectCompeleted() {
  static constexpr double Lasts = 5;  // a gateway that hangs up does so sooner
  working_ = true;
  returning_ = false;
  ++session_;
  lasts_.after(Lasts, [this] { pause_ = FirstPause; });
  listDue_.after(LongWait, [] {});
  enterMessageService();
  tellAgent();
}

void CGatewayFrame::onLinkClosed() {
  working_ = false;
  return_.stop();
  lasts_.stop();
}

void CGatewayFrame::enterMessageService() {
  auto station = uint32_t(appdf.STATION_ID);
  if (auto token = appdf.MatchVersion ? APNsHelp::getAPNsToken() : std::nullopt) GlobalUserItem.szPushToken = *token;
  if (appdf.APNsVersion)
    sendSocketData(
        {df::MDM_GA_MESSAGE_SERVICE, df::SUB_GA_ENTER_MESSAGE_PUSH,
         EnterMessagePush{GlobalUserItem.dwUserID, station, appdf.DEVICE_TYPE, df::APP_VERSION, GlobalUserItem.szPushToken}});
  else
    sendSocketData({df::MDM_GA_MESSAGE_SERVICE, df::SUB_GA_ENTER_MESSAGE, EnterMessage{GlobalUserItem.dwUserID, station}});
}

// The first list over a new connection holds all current notices. After a loss the player knows most of them. A gateway that has
// none may send no list: what comes later is news.
void CGatewayFrame::onSocketMessageList(const std::vector<tagScrollMessageItem>& items) {
  bool current = listDue_.running();
  listDue_.stop();
  for (auto& item : items) {
    bool known = !told_.emplace(GlobalUserItem.dwUserID, item.szMessage).second;
    if (!known || !current) ServerNotify.addPushNotify({item.cbType, noticePieces(item.szMessage)});
  }
  if (!items.empty()) ServerNotify.notifyPushDataChange();
}

void CGatewayFrame::tellAgent() {
  if (auto* listener = agent()) listener->onConnectCompeleted();
}

void CGatewayFrame::onSocketEvent(const CCmd_Data& message) {
  if (message.main != df::MDM_GA_MESSAGE_SERVICE) {
    if (auto* listener = agent()) listener->onSocketEvent(message);
  } else if (messages_.take(message) != MessageTable::Handled) {
    logUntaken(message);
  }
}
