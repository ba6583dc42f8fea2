#include "practice/Gateway.h"

#include "wire/GatewayRecords.h"

Gateway::Gateway(Misfortunes& luck, unsigned seed) : Service(luck, seed) {
  auto enter = [this](Peer& peer, const auto& asked) {
    peer.dwUserID = asked.dwUserID;
    std::vector<tagScrollMessageItem> list;
    for (auto& notice : notices) list.push_back({1, notice});
    peer.tell(df::MDM_GA_MESSAGE_SERVICE, df::SUB_GA_MESSAGE_LIST, list);
  };
  on<EnterMessage>(df::MDM_GA_MESSAGE_SERVICE, df::SUB_GA_ENTER_MESSAGE, "enter", enter);
  on<EnterMessagePush>(df::MDM_GA_MESSAGE_SERVICE, df::SUB_GA_ENTER_MESSAGE_PUSH, "enter", enter);

  auto closed = [this](Peer& peer, const CCmd_Data& question) { refuse(peer, question); };
  for (auto sub : {df::SUB_GA_CREATE_TABLE, df::SUB_GA_QUERY_TABLE, df::SUB_GA_DISMISS_TABLE, df::SUB_GA_GET_TABLE_USERLIST})
    on(df::MDM_GA_BATTLE_SERVICE, sub, "table", closed);
  on(df::MDM_GA_LOGIC_SERVICE, df::SUB_GA_LOGON_SERVER, "club", closed);
}

void Gateway::refuse(Peer& peer, const CCmd_Data& question) {
  static constexpr char Why[] = "功能尚未开放，敬请期待！";
  bool table = question.main == df::MDM_GA_BATTLE_SERVICE;
  peer.tell(question.main, table ? unsigned{df::SUB_GA_OPERATE_FAILED} : unsigned{df::SUB_GA_LOGON_FAILURE},
            OperateResult{1, Why});
}

void Gateway::push(const std::string& notice) {
  everybody([&](Peer& peer) { peer.tell(df::MDM_GA_MESSAGE_SERVICE, df::SUB_GA_MESSAGE_LIST, tagScrollMessageItem{1, notice}); });
}
