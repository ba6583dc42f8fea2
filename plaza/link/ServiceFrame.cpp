#include "plaza/link/ServiceFrame.h"

#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"

bool ServiceFrame::ask(CCmd_Data question) { return begin(std::move(question), false); }
bool ServiceFrame::askOnce(CCmd_Data question) { return begin(std::move(question), true); }

bool ServiceFrame::begin(CCmd_Data question, bool once) {
  if (isSocketServer()) return false;
  question_ = std::move(question);
  once_ = once;
  gateway_.reset();
  player_ = GlobalUserItem.dwUserID;
  return onConnectPlaza();
}

bool ServiceFrame::askGateway(CCmd_Data question) {
  if (isSocketServer()) return false;
  question_ = std::move(question);
  _bPlaza = false;
  player_ = GlobalUserItem.dwUserID;
  if (connectGateway(0)) return true;
  report({FrameResult::Failed, "找不到服务器！"});
  return false;
}

bool ServiceFrame::connectGateway(std::size_t index) {
  auto& gateways = ServerManage.TeaHouseServer;
  if (index >= gateways.size()) return false;
  gateway_ = index;
  onCreateSocket(gateways[index].szServiceAddr, gateways[index].wServicePort);  // reports a bad address itself
  return true;
}

void ServiceFrame::onConnectCompeleted() {
  if (once_) heard();  // the time for its answer begins now
  sendSocketData(question_);
}

bool ServiceFrame::onReConnect(LinkState before) {
  if (gateway_) return connectGateway(*gateway_ + 1);
  if (!once_ || before != Connected) return BaseFrame::onReConnect(before);
  report({FrameResult::Failed, MayBeDone, lastError_});
  return true;
}

void ServiceFrame::onSocketEvent(const CCmd_Data& message) {
  if (player_ != GlobalUserItem.dwUserID) return onCloseSocket();  // the balances in it are not those of the next player
  switch (answers_.take(message)) {
    case MessageTable::Handled:
      break;
    case MessageTable::Unreadable:
      return finish({FrameResult::Failed, once_ ? MayBeDone : BadAnswer, ERROR_SOCKET_RECV});
    case MessageTable::Nobody:
      return onForeign({-1, "未知命令码：" + std::to_string(message.main) + "-" + std::to_string(message.sub)});
  }
}
