/*
 * Turns a stored preset, a JSON text, into the configuration for creating a table. Numbers are
 * read by key and the option bytes are split out of one string; text that is not a JSON map gives
 * no configuration.
 */
#include "plaza/club/BattlePreset.h"

#include "floor/base/Number.h"
#include "floor/store/Value.h"

static void readOptions(const std::string& text, tagCreateConfig& config) {  // "1|a|ff": hexadecimal
  // Pieces beyond the array's size are dropped. An unreadable piece counts as 0 so that later
  // options keep their places: "1|a|ff" gives 1, 10 and 255.
  for (std::size_t at = 0; at < text.size() && config.cbOptionCount < config.cbGameOption.size();) {
    auto end = std::min(text.find('|', at), text.size());
    auto piece = text.substr(at, end - at);
    config.cbGameOption[config.cbOptionCount++] = asNumber<uint8_t>(piece, 16).value_or(0);
    at = end + 1;
  }
}

std::optional<tagCreateConfig> readPreset(const tagIMBattleConfig& preset) {
  auto json = Value::fromJson(preset.szBattleConfig);
  if (!json.isMap()) return std::nullopt;
  auto read = [&](const char* name, auto& field) { field = static_cast<std::decay_t<decltype(field)>>(json[name].number()); };
  tagCreateConfig config;
  config.wKindID = preset.wKindID;
  read("SettleKind", config.cbSettleKind);
  read("PlayTime", config.dwPlayTime);
  read("PlayCount", config.wPlayCount);
  read("BaseScore", config.lBaseScore);
  read("PlayerCount", config.wPlayerCount);
  read("PayType", config.wPayType);
  read("CurrencyKind", config.cbCurrencyKind);
  readOptions(json["GameOption"].text(), config);
  return config;
}
