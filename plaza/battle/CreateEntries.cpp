#include "plaza/battle/CreateEntries.h"

#include <algorithm>

#include "client/GameListInfo.h"
#include "plaza/user/ServerManage.h"

static constexpr int DISABLE_TH = 28;  // this game is not offered in a club whose players share the price

static bool canBeCreated(int kind) {
  auto* records = GameListInfo.isGameSupport(kind) ? ServerManage.GetBattleOption(kind) : nullptr;
  return records && !records->empty();
}

static std::vector<CreateEntry> presetEntries(const std::map<uint32_t, tagCreateConfig>& presets) {
  std::vector<CreateEntry> entries;
  for (auto& [id, preset] : presets)
    if (canBeCreated(preset.wKindID))
      entries.push_back({preset.wKindID, *ServerManage.GetBattleOption(preset.wKindID), preset, id});
  std::ranges::stable_sort(entries, {}, &CreateEntry::id);
  std::map<int, int> numbered;
  for (auto& entry : entries)
    if (std::ranges::count(entries, entry.id, &CreateEntry::id) > 1) entry.configIndex = ++numbered[entry.id];
  return entries;
}

std::vector<CreateEntry> createEntries(const BattleCreateParam& param, const BattleFrame& frame) {
  if (!param.battleConfig.empty()) return presetEntries(param.battleConfig);
  auto* club = frame.getCurTeaHouse();
  bool shared = club && club->GroupBattleRule.cbPayType == df::PAY_TYPE_USER;
  std::vector<CreateEntry> entries;
  for (auto& game : GameListInfo.INFO)
    if (canBeCreated(game.id) && !(shared && game.id == DISABLE_TH))
      entries.push_back({game.id, *ServerManage.GetBattleOption(game.id), rememberedConfig(game.id)});
  return entries;
}

// The file holds the currency plus one.
void rememberConfig(const tagCreateConfig& config) {
  ServerManage.SaveRecordBattleConfig(config.wKindID,
                                      Value::Map{{"cbKind", config.cbSettleKind},
                                                 {"wCount", config.wPlayCount},
                                                 {"dwTime", config.dwPlayTime},
                                                 {"cellScore", config.lBaseScore},
                                                 {"cbCurrencyKind", config.cbCurrencyKind + 1},
                                                 {"options", Value::List(config.options().begin(), config.options().end())},
                                                 {"wPlayerCount", config.wPlayerCount},
                                                 {"wPayType", config.wPayType}});
}

BattleRecordConfig rememberedConfig(int kind) {
  auto saved = ServerManage.GetRecordBattleConfig(kind);
  if (saved.entries().empty()) return std::nullopt;
  tagCreateConfig config;
  saved["wCount"].into(config.wPlayCount);
  saved["dwTime"].into(config.dwPlayTime);
  saved["cellScore"].into(config.lBaseScore);
  saved["wPlayerCount"].into(config.wPlayerCount);
  saved["wPayType"].into(config.wPayType);
  config.cbCurrencyKind = saved["cbCurrencyKind"].number() == 1 ? df::CURRENCY_KIND_INGOT : df::CURRENCY_KIND_ROOMCARD;
  for (auto& option : saved["options"].list()) config.addOption(uint8_t(option.number()));
  return config;
}
