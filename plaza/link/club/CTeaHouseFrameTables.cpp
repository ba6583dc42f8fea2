// The model's presets and tables.
#include <algorithm>

#include "floor/base/Lookup.h"
#include "plaza/link/club/BattlePreset.h"
#include "plaza/link/club/CTeaHouseFrame.h"
#include "plaza/user/Signed.h"

// ---- Presets

const ClubPresets* CTeaHouseFrame::getBattleConfig(uint32_t group) const { return lookUp(m_BattleConfig, group); }

static ClubPresets readPresets(const TH_BattleConfig& list) {  // one that cannot be read is left out
  ClubPresets presets;
  for (auto& record : list.configs)
    if (auto preset = readPreset(record)) presets[record.dwConfigID] = *preset;
  return presets;
}

void CTeaHouseFrame::listenToPresets() {
  constexpr auto Main = df::MDM_GA_GROUP_SERVICE;
  messages_.on<TH_BattleConfig>(Main, df::SUB_GA_BATTLE_CONFIG, [this](auto& list) {
    view().onEventBattleConfig(list.dwGroupID, m_BattleConfig[list.dwGroupID] = readPresets(list));
  });
  messages_.on<TH_BattleConfig>(Main, df::SUB_GA_CONFIG_APPEND, [this](auto& added) {
    presetTimeout_.stop();
    m_BattleConfig[added.dwGroupID].merge(readPresets(added));  // a known preset stays as it is
    view().onEventConfigOperate(added.dwGroupID);
  });
  messages_.on<TH_BattleConfig>(Main, df::SUB_GA_CONFIG_MODIFY, [this](auto& changed) {
    presetTimeout_.stop();
    auto* presets = lookUp(m_BattleConfig, changed.dwGroupID);
    for (auto& [id, preset] : readPresets(changed))
      if (presets && presets->contains(id)) {
        (*presets)[id] = preset;
        return view().onEventConfigOperate(changed.dwGroupID);
      }
  });
  messages_.on<TH_ConfigDelete>(Main, df::SUB_GA_CONFIG_DELETE, [this](auto& gone) {
    if (auto* presets = lookUp(m_BattleConfig, gone.dwGroupID)) presets->erase(gone.dwConfigID);
    view().onEventConfigOperate(gone.dwGroupID);
  });
}

// ---- Tables

const ClubTables* CTeaHouseFrame::getBattleTableList(uint32_t group) const { return lookUp(m_BattleTableList, group); }

const ClubTable* CTeaHouseFrame::findTable(uint32_t group, uint32_t room, std::optional<uint16_t> kind) const {
  if (auto* tables = getBattleTableList(group))
    for (auto& table : *tables)
      if (table.dwMappedNum == room && table.wKindID == kind.value_or(table.wKindID)) return &table;
  return nullptr;
}

ClubTable* CTeaHouseFrame::heldTable(uint32_t group, uint32_t room) { return const_cast<ClubTable*>(findTable(group, room)); }

TH_TableParam* CTeaHouseFrame::progress(uint32_t group, uint32_t room) {
  auto* table = heldTable(group, room);
  return table && table->tagTableParam ? &*table->tagTableParam : nullptr;
}

// A table that opens while the player enters comes twice: as news and in the list.
static void put(ClubTables& tables, ClubTable table) {
  auto known = std::ranges::find_if(
      tables, [&](auto& one) { return one.dwMappedNum == table.dwMappedNum && one.wKindID == table.wKindID; });
  (known == tables.end() ? tables.emplace_back() : *known) = std::move(table);
}

void CTeaHouseFrame::listenToTables() {
  constexpr auto Main = df::MDM_GA_BATTLE_SERVICE;
  messages_.on<TH_TableInfo>(Main, df::SUB_GA_TABLE_ITEM, [this](auto& table) { onTableItem(table); });
  messages_.on<TH_TableList>(Main, df::SUB_GA_TABLE_LIST, [this](auto& list) {
    for (auto& table : list.tables)
      if (auto* tables = lookUp(m_BattleTableList, table.dwGroupID)) put(*tables, {table, {}});
    view().onEventBattleTableList();
  });
  messages_.on<std::vector<TH_TableParam>>(Main, df::SUB_GA_TABLE_PARAMLIST, [this](auto& list) {
    if (!listedGroup()) return;
    for (auto& param : list)
      if (auto* table = heldTable(listedGroup(), param.dwMappedNum)) table->tagTableParam = param;
    view().onEventBattleTableParamList();
  });
  messages_.on<TH_TableUserList>(Main, df::SUB_GA_TABLE_USERLIST, [this](auto& list) {
    if (!listedGroup()) return;
    if (auto* param = progress(listedGroup(), list.dwMappedNum)) param->users = list.users;
    view().onEventBattleTableUserList(list.dwMappedNum);
  });
  messages_.on<TH_DismissResult>(Main, df::SUB_GA_DISMISS_RESULT, [this](auto& result) {
    view().onEventBattleDismissResult(result.cbResultCode, result.szDescribeString);
  });
  messages_.on<TH_OperateFailed>(Main, df::SUB_GA_OPERATE_FAILED, [this](auto& refusal) {
    view().onEventOperateFailure(refusal.lResultCode, refusal.szDescribe);
  });
  messages_.on<TH_UserSitdown>(Main, df::SUB_GA_USER_SITDOWN, [this](auto& seat) { onUserSitdown(seat); });
  messages_.on<TH_UserStandup>(Main, df::SUB_GA_USER_STANDUP, [this](auto& seat) { onUserStandup(seat); });
  messages_.on<TH_TableDismiss>(Main, df::SUB_GA_TABLE_DISMISS, [this](auto& gone) { onTableDismiss(gone); });
  messages_.on<TH_TableParamEX>(Main, df::SUB_GA_TABLE_PARAM, [this](auto& push) {
    auto* param = progress(curGroupID(), push.dwMappedNum);
    if (!param) return;
    param->wFinishCount = push.wFinishCount;
    view().onEventBattleTableParam(push.dwMappedNum, push);
  });
}

void CTeaHouseFrame::onTableItem(const TH_TableInfo& table) {
  TH_TableParam fresh;
  fresh.dwMappedNum = table.dwMappedNum;
  if (auto* tables = lookUp(m_BattleTableList, table.dwGroupID)) put(*tables, {table, fresh});
  view().onEventTableItem(table, lookUp(m_OwnerGroup, table.dwGroupID));
}

void CTeaHouseFrame::onTableDismiss(const TH_TableDismiss& gone) {
  if (auto* tables = lookUp(m_BattleTableList, gone.dwGroupID)) {
    auto table = std::ranges::find(*tables, gone.dwMappedNum, &ClubTable::dwMappedNum);
    if (table != tables->end()) tables->erase(table);
  }
  if (isInside(gone.dwGroupID)) view().onEventBattleTableDismiss(gone.dwMappedNum);
}

void CTeaHouseFrame::onUserSitdown(const TH_UserSitdown& seat) {
  auto* param = progress(curGroupID(), seat.dwMappedNum);
  if (!param) return;
  auto taken = std::ranges::find(param->users, seat.TableUserItem.wChairID, &tagTableUserItem::wChairID);
  (taken == param->users.end() ? param->users.emplace_back() : *taken) = seat.TableUserItem;
  view().onEventBattleUserUpdate(seat.dwMappedNum, *param);
}

void CTeaHouseFrame::onUserStandup(const TH_UserStandup& seat) {
  auto* param = progress(curGroupID(), seat.dwMappedNum);
  if (param && std::erase_if(param->users, [&](auto& user) { return user.wChairID == seat.wChairID; }))
    view().onEventBattleUserUpdate(seat.dwMappedNum, *param);
}

// ---- Requests

void CTeaHouseFrame::onNCreateTable(const tagCreateConfig& config, uint32_t dwConfigID) {
  if (!getCurTeaHouse()) return view().onEventOperateFailure(-1, "未找到茶馆配置！");
  if (!isService()) return view().onEventOperateFailure(-1, "网络断开。");
  auto& rule = m_CurTeaHouse.GroupBattleRule;
  if (rule.cbCurrencyKind > df::CURRENCY_KIND_ROOMCARD) return view().onEventOperateFailure(-1, "支付货币有误！");
  auto table = createTableRequest(config);
  table.dwGroupID = curGroupID();
  table.dwGroupCreaterID = m_CurTeaHouse.GroupProperty.dwCreaterID;
  table.dwConfigID = dwConfigID;
  table.wPayType = rule.cbPayType;
  table.cbCurrencyKind = rule.cbCurrencyKind;
  sendSocketData({df::MDM_GA_BATTLE_SERVICE, df::SUB_GA_CREATE_TABLE, table});
}

void CTeaHouseFrame::onDismissTable(uint16_t kind, uint32_t room) {
  sendSocketData({df::MDM_GA_BATTLE_SERVICE, df::SUB_GA_DISMISS_TABLE, signedByUser(TH_DismissTable{kind, room, 0, {}})});
}

void CTeaHouseFrame::sendQueryTableUser(uint16_t kind, uint32_t room) {
  sendSocketData({df::MDM_GA_BATTLE_SERVICE, df::SUB_GA_GET_TABLE_USERLIST, TH_GetTableUserList{kind, room}});
}

// No page waits for the answer, so the frame tells of one that does not come, also when the link was lost.
void CTeaHouseFrame::sendPreset(const CCmd_Data& request) {
  presetTimeout_.after(BaseFrame::AnswerTime,
                       [this] { view().onEventOperateFailure(-1, "当前网络超时，未能确认玩法是否已保存。"); });
  sendSocketData(request);
}

void CTeaHouseFrame::appendConfig(uint32_t group, const tagCreateConfig& config) {
  sendPreset({df::MDM_GA_LOGIC_SERVICE, df::SUB_GA_APPEND_CONFIG, signedByUser(TH_AppendConfig{0, {}, group, config})});
}

void CTeaHouseFrame::modifyConfig(uint32_t group, uint32_t dwConfigID, const tagCreateConfig& config) {
  sendPreset(
      {df::MDM_GA_LOGIC_SERVICE, df::SUB_GA_MODIFY_CONFIG, signedByUser(TH_ModifyConfig{0, {}, group, dwConfigID, config})});
}
