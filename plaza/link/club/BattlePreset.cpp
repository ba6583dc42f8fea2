#include "plaza/link/club/BattlePreset.h"

#include "floor/base/Number.h"
#include "floor/store/Value.h"

static void readOptions(const std::string& text, tagCreateConfig& config) {  // "1|a|ff": hexadecimal
  for (std::size_t at = 0; at < text.size();) {
    auto end = std::min(text.find('|', at), text.size());
    config.addOption(asNumber<uint8_t>(text.substr(at, end - at), 16).value_or(0));
    at = end + 1;
  }
}

std::optional<tagCreateConfig> readPreset(const tagIMBattleConfig& preset) {
  auto json = Value::fromJson(preset.szBattleConfig);
  if (!json.isMap()) return std::nullopt;
  tagCreateConfig config;
  config.wKindID = preset.wKindID;
  json["SettleKind"].into(config.cbSettleKind);
  json["PlayTime"].into(config.dwPlayTime);
  json["PlayCount"].into(config.wPlayCount);
  json["BaseScore"].into(config.lBaseScore);
  json["PlayerCount"].into(config.wPlayerCount);
  json["PayType"].into(config.wPayType);
  json["CurrencyKind"].into(config.cbCurrencyKind);
  readOptions(json["GameOption"].text(), config);
  return config;
}
