#include "plaza/battle/BattleCreateFrame.h"

#include <algorithm>

#include "client/Text.h"
#include "plaza/user/ServerManage.h"
#include "plaza/user/Signed.h"

static constexpr auto Battle = df::MDM_GA_BATTLE_SERVICE;

BattleCreateFrame::BattleCreateFrame(Reply<FrameResult> callback) : ServiceFrame(std::move(callback)) {
  TAG = "BattleCreateFrame";
  listenToTables();
  listenToWealth();
}

// ---- Requests

template <class Record>
void BattleCreateFrame::start(Result operation, unsigned sub, Record request) {
  if (isSocketServer()) return;
  operation_ = operation;
  mayHaveCreated_ = false;
  askGateway({Battle, sub, std::move(request)});
}

void BattleCreateFrame::onQueryTable(df::QueryKind kind, uint32_t key) {
  start(OP_MODE_QUERYTABLE, df::SUB_GA_QUERY_TABLE, TH_QueryTable{0, GlobalUserItem.dwUserID, kind, key});
}

void BattleCreateFrame::onNCreateTable(const tagCreateConfig& config, uint32_t) {
  start(OP_MODE_CREATETABLE, df::SUB_GA_CREATE_TABLE, createTableRequest(config));
}

void BattleCreateFrame::onDismissTable(uint16_t wKindID, uint32_t dwMappedNum) {
  start(OP_MODE_DISMISSTABLE, df::SUB_GA_DISMISS_TABLE, signedByUser(TH_DismissTable{wKindID, dwMappedNum, 0, {}}));
}

void BattleCreateFrame::onQueryTableUserList(uint16_t wKindID, uint32_t dwMappedNum) {
  start(OP_MODE_TABLEUSER, df::SUB_GA_GET_TABLE_USERLIST, TH_GetTableUserList{wKindID, dwMappedNum});
}

void BattleCreateFrame::onFlushWealth() {
  if (ask({df::MDM_GP_USER_SERVICE, df::SUB_GP_QUERY_WEALTH_USER, QueryWealth{GlobalUserItem.dwUserID}}))
    operation_ = OP_MODE_FLUSHWEALTH;
}

void BattleCreateFrame::onConnectCompeleted() {
  mayHaveCreated_ = operation_ == OP_MODE_CREATETABLE;
  ServiceFrame::onConnectCompeleted();
}

// A table costs money, so a request for one that has gone out is not repeated at the next gateway.
bool BattleCreateFrame::onReConnect(LinkState before) {
  return operation_ != OP_MODE_FLUSHWEALTH && !mayHaveCreated_ && ServiceFrame::onReConnect(before);
}

// ---- Answers

void BattleCreateFrame::listenToTables() {
  answers_.on<TH_TableInfo>(Battle, df::SUB_GA_TABLE_ITEM, [this](const TH_TableInfo& table) {
    ServerManage.SetCurBattleTable(table);
    finish({operation_});
  });
  answers_.on<TH_TableList>(Battle, df::SUB_GA_TABLE_LIST, [this](const TH_TableList& list) {
    ServerManage.tableList = list.tables;
    if (list.tables.empty()) finish({TableList});  // otherwise their progress follows
  });
  answers_.on<std::vector<TH_TableParam>>(Battle, df::SUB_GA_TABLE_PARAMLIST, [this](const auto& progress) {
    ServerManage.battleParamList = progress;
    finish({TableList});
  });
  answers_.on<TH_TableUserList>(Battle, df::SUB_GA_TABLE_USERLIST, [this](const TH_TableUserList& list) {
    auto table = std::ranges::find(ServerManage.battleParamList, list.dwMappedNum, &TH_TableParam::dwMappedNum);
    if (table != ServerManage.battleParamList.end()) table->users = list.users;
    finish({operation_});
  });
  answers_.on<TH_DismissResult>(Battle, df::SUB_GA_DISMISS_RESULT, [this](const TH_DismissResult& result) {
    finish({result.cbResultCode == 1 ? OP_MODE_DISMISSTABLE : -1, result.szDescribeString});
  });
  answers_.on<TH_OperateFailed>(Battle, df::SUB_GA_OPERATE_FAILED, [this](const TH_OperateFailed& refusal) {
    mayHaveCreated_ = false;
    finish({-1, textOr(refusal.szDescribe, "操作失败!")});
  });
}

void BattleCreateFrame::listenToWealth() {
  answers_.on<TH_WealthUpdate>(df::MDM_GA_LOGIC_SERVICE, df::SUB_GA_WEALTH_UPDATE, [](const TH_WealthUpdate& wealth) {
    GlobalUserItem.setWealth(Wealth::Diamonds, wealth.lIngot);
    GlobalUserItem.setWealth(Wealth::RoomCards, wealth.lRoomCard);
  });
  answers_.on<UserWealth>(df::MDM_GP_USER_SERVICE, df::SUB_GR_USER_WEALTH, [this](const UserWealth& wealth) {
    GlobalUserItem.apply(wealth);
    finish({OP_MODE_FLUSHWEALTH});
  });
  answers_.on<OperateResult>(df::MDM_GP_USER_SERVICE, df::SUB_GP_OPERATE_FAILURE,
                             [this](const OperateResult& refusal) { finish({-1, refusal.szDescribe}); });
}

void BattleCreateFrame::onSocketEvent(const CCmd_Data& message) {
  // The log-on server and the gateway use the same main codes for different services.
  bool expected = operation_ == OP_MODE_FLUSHWEALTH ? message.main == df::MDM_GP_USER_SERVICE
                                                    : message.main == Battle || message.main == df::MDM_GA_LOGIC_SERVICE;
  auto taken = expected ? answers_.take(message) : MessageTable::Nobody;
  if (taken == MessageTable::Unreadable) finish({-1, BadAnswer, ERROR_SOCKET_RECV});
  if (taken == MessageTable::Nobody) logUntaken(message);
}
