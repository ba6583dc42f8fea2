// Private tables at the gateway (create, find, list, dismiss) and their results on the web.
#include "practice/PracticeServers.h"
#include "practice/world/PrivateTables.h"
#include "practice/world/Results.h"
#include "wire/ClubRecords.h"

namespace {

constexpr auto Main = df::MDM_GA_BATTLE_SERVICE;

void fail(Peer& peer, const std::string& why) { peer.tell(Main, df::SUB_GA_OPERATE_FAILED, TH_OperateFailed{1, why}); }

class PrivateTableDesk {
 public:
  explicit PrivateTableDesk(PracticeServers& servers)
      : gateway_(servers.gateway),
        accounts_(servers.accounts),
        tables_(servers.world.get<PrivateTables>()),
        results_(servers.world.get<Results>()) {
    gateway_.on(Main, df::SUB_GA_CREATE_TABLE, "create", this, &PrivateTableDesk::create);
    gateway_.on(Main, df::SUB_GA_QUERY_TABLE, "query", this, &PrivateTableDesk::query);
    gateway_.on(Main, df::SUB_GA_GET_TABLE_USERLIST, "users", this, &PrivateTableDesk::tellUsers);
    gateway_.on(Main, df::SUB_GA_DISMISS_TABLE, "dismiss", this, &PrivateTableDesk::dismiss);
    gateway_.refuses(Main, [](Peer& peer, const CCmd_Data&) { fail(peer, Maintenance); });
    servers.web.onPlayer("GetBattleInfo", [this](const HttpRequest&, Account& account) { return GetBattleInfo(account); });
  }

 private:
  void create(Peer& peer, const TH_CreateTable& asked) {
    auto* account = gateway_.prove(peer, asked.dwUserID, asked.szLogonPass);
    if (!account) return fail(peer, NotYou);
    auto [table, refusal] = tables_.create(asked);
    if (!table) return fail(peer, refusal);
    if (table->info.dwGroupID) return;  // the club tells all its members, this one too
    peer.tell(df::MDM_GA_LOGIC_SERVICE, df::SUB_GA_WEALTH_UPDATE, TH_WealthUpdate{account->lUserIngot, account->lUserRoomCard});
    peer.tell(Main, df::SUB_GA_TABLE_ITEM, table->info);
  }

  void query(Peer& peer, const TH_QueryTable& asked) {
    auto* account = accounts_.byID(asked.dwUserID);
    if (!account) return fail(peer, NotYou);
    if (asked.cbQueryKind == df::QUERY_KIND_USERID) return tellOwnTables(peer, asked.dwUserID);
    auto* table = tables_.byNumber(asked.dwQueryArgKey);
    auto why = table ? tables_.whyNotSit(*table, *account) : PrivateTables::Unknown;
    why.empty() ? peer.tell(Main, df::SUB_GA_TABLE_ITEM, table->info) : fail(peer, why);
  }

  void tellOwnTables(Peer& peer, uint32_t dwUserID) {
    TH_TableList list;
    std::vector<TH_TableParam> progress;
    for (auto& table : tables_.all()) {
      if (table.info.dwOwnerID != dwUserID || table.info.dwGroupID) continue;
      list.tables.push_back(table.info);
      progress.push_back(table.progress());
    }
    peer.tell(Main, df::SUB_GA_TABLE_LIST, list);
    if (!progress.empty()) peer.tell(Main, df::SUB_GA_TABLE_PARAMLIST, progress);
  }

  void tellUsers(Peer& peer, const TH_GetTableUserList& asked) {
    auto* table = tables_.byNumber(asked.dwMappedNum);
    if (!table) return fail(peer, PrivateTables::Unknown);
    peer.tell(Main, df::SUB_GA_TABLE_USERLIST, TH_TableUserList{asked.dwMappedNum, table->progress().users});
  }

  static const char* whyNotDismiss(const PrivateTable* table, uint32_t dwUserID) {
    if (!table) return PrivateTables::Unknown;
    if (dwUserID == table->info.dwGroupCreaterID) return nullptr;
    if (table->info.dwGroupID) return "只有馆主才能解散茶馆的房间！";
    if (dwUserID != table->info.dwOwnerID) return "只有房主才能解散房间！";
    return table->begun() ? "游戏已经开始，请在牌桌上发起解散投票！" : nullptr;
  }

  void dismiss(Peer& peer, const TH_DismissTable& asked) {
    auto* table = tables_.byNumber(asked.dwMappedNum);
    auto* why = gateway_.prove(peer, asked.dwUserID, asked.szLogonPass) ? whyNotDismiss(table, asked.dwUserID) : NotYou;
    peer.tell(Main, df::SUB_GA_DISMISS_RESULT, TH_DismissResult{!why, why ? why : "房间解散成功！"});
    if (!why) tables_.close(*table);
  }

  HttpAnswer GetBattleInfo(const Account& account) const {
    static constexpr std::size_t Most = 10;  // as the records page promises
    Value::List list;
    for (auto& table : results_.all())
      if (table.player(account.dwUserID) && list.size() < Most) list.push_back(webRecord(table));
    return Web::yes(Value::Map{{"list", list}});
  }

  Gateway& gateway_;
  Accounts& accounts_;
  PrivateTables& tables_;
  Results& results_;
};

const bool known = Desks<PracticeServers>::add<PrivateTableDesk>();

}  // namespace
