#include "plaza/link/ServiceFrame.h"

bool ServiceFrame::ask(CCmd_Data question) { return begin(std::move(question), false); }
bool ServiceFrame::askOnce(CCmd_Data question) { return begin(std::move(question), true); }

bool ServiceFrame::begin(CCmd_Data question, bool once) {
  if (isSocketServer()) return false;
  question_ = std::move(question);
  once_ = once;
  return onConnectPlaza();
}

void ServiceFrame::onSocketEvent(const CCmd_Data& message) {
  switch (answers_.take(message)) {
    case MessageTable::Handled:
      break;
    case MessageTable::Unreadable:
      return finish({-1, BadAnswer});
    case MessageTable::Nobody:
      return finish({-1, "未知命令码：" + std::to_string(message.main) + "-" + std::to_string(message.sub)});
  }
}
