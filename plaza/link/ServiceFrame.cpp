#include "plaza/link/ServiceFrame.h"

bool ServiceFrame::ask(CCmd_Data question) {
  if (!isSocketServer()) question_ = std::move(question);
  return onConnectPlaza();
}

void ServiceFrame::finish(FrameResult result) {
  closeLink();
  report(std::move(result));
}

void ServiceFrame::onSocketEvent(const CCmd_Data& message) {
  switch (answers_.take(message)) {
    case MessageTable::Handled:
      break;
    case MessageTable::Unreadable:
      return finish({-1, "服务器回答有误，请重试。"});
    case MessageTable::Nobody:
      return finish({-1, "未知命令码：" + std::to_string(message.main) + "-" + std::to_string(message.sub)});
  }
}
