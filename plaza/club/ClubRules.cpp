/*
 * Works out what the club pages show and send: the change that an owner's settings make, the
 * presets as display rows, and two small files for each club. Settings are compared with the
 * club's present state, and cbUpdateKind collects the blocks that differ. loadWinnerScore() takes
 * its games from presetRows(), so what counts as a listed preset also decides which saved scores
 * are read.
 */
#include "plaza/club/ClubRules.h"

#include <algorithm>

#include "client/GameListInfo.h"
#include "client/RuleNames.h"
#include "floor/store/Files.h"
#include "plaza/user/ServerManage.h"

std::string memberCount(const tagIMGroupProperty& club) {
  return std::to_string(club.wMemberCount) + "/" + std::to_string(club.wMaxMemberCount);
}

std::optional<int64_t> clubWealth(const tagIMGroupItem& club) {
  if (club.GroupBattleRule.cbCurrencyKind == df::CURRENCY_KIND_INGOT) return club.GroupWealth.lIngot;
  if (club.GroupBattleRule.cbCurrencyKind == df::CURRENCY_KIND_ROOMCARD) return club.GroupWealth.lRoomCard;
  return std::nullopt;
}

GroupChange settingsChange(const tagIMGroupItem& club, const TeaHouseOption& option, const ClubSettings& wanted) {
  GroupChange change;
  // The whole rule is copied first, so fields that are not taken keep the club's present values in
  // the change.
  change.rule = club.GroupBattleRule;
  auto take = [&](uint8_t& field, int value, bool offered) {
    // The comparison with -1 has to precede the cast, which would turn -1 into 255.
    if (!offered || value == -1 || value == field) return;
    field = uint8_t(value);
    change.cbUpdateKind |= df::UPDATE_KIND_BATTLERULE;
  };
  bool currency = wanted.currencyKind == df::CURRENCY_KIND_INGOT || wanted.currencyKind == df::CURRENCY_KIND_ROOMCARD;
  take(change.rule.cbBattleMask, wanted.battleMask, true);
  // Payment and currency can change only where the option allows both ways. The currency must also
  // be one of the two known kinds, or it is left as it was.
  take(change.rule.cbPayType, wanted.payType, option.byOwner && option.byUser);
  take(change.rule.cbCurrencyKind, wanted.currencyKind, currency && option.byDiamond && option.byRoomCard);
  // Emptying the introduction counts as a change too.
  if (wanted.introduction != club.GroupProperty.szGroupIntroduce) {
    change.property.szGroupIntroduce = wanted.introduction;
    change.cbUpdateKind |= df::UPDATE_KIND_PROPERTY;
  }
  return change;
}

// ---- Presets

static std::string chosenItems(int kind, const BattleOptionSpecial::Option& option, unsigned value) {  // "title:item item "
  std::string text;
  for (std::size_t i = 0; i < option.items.size(); ++i) {
    // A single choice stores the index of its item, so 2 chooses the third. A multiple choice
    // stores a bit mask: with items of value 1, 2 and 4, the value 5 chooses the first and the
    // third. Other types choose nothing.
    bool chosen = option.type == df::OPTION_TYPE_SINGLE
                      ? i == value
                      : option.type == df::OPTION_TYPE_MULTIPLE && option.items[i].value & value;
    if (chosen) text += GF::GetRealDes(kind, option.items[i].describe) + " ";
  }
  // The title is added only when an item was chosen, so an option without a choice leaves no trace
  // in the text.
  return text.empty() ? text : GF::GetRealDes(kind, option.name) + ":" + text;
}

static std::string specialText(const GroupBattleConfig& preset) {
  if (!preset.cbOptionCount) return "无其他特殊玩法";
  auto* records = ServerManage.GetBattleOption(preset.wKindID);
  // The number of players is mentioned only for a game with more than one battle option record.
  auto text = records && records->size() > 1 ? std::to_string(preset.wPlayerCount) + "人 " : "";
  // The preset and the rules may disagree on the number of options, so the loop ends with the
  // shorter of the two.
  if (auto* rules = ServerManage.GetBattleOptionSpecial(preset.wKindID))
    for (std::size_t i = 0; i < preset.cbOptionCount && i < rules->config.size(); ++i)
      text += chosenItems(preset.wKindID, rules->config[i], preset.cbGameOption[i]);
  return text;
}

std::vector<PresetRow> presetRows(const ClubPresets* presets) {
  std::vector<PresetRow> rows;
  if (!presets) return rows;
  for (auto& [id, preset] : *presets)
    if (auto* game = GameListInfo.isGameSupport(preset.wKindID))
      rows.push_back({id, preset, game->id == MahjongKind ? "连环扣" : game->cn,
                      settleText(preset.cbSettleKind, preset.dwPlayTime, preset.wPlayCount), specialText(preset)});
  // The sort is stable, so presets of one game keep the order in which the club holds them.
  std::ranges::stable_sort(rows, {}, [](auto& row) { return row.config.wKindID; });
  return rows;
}

// ---- Files

static std::string rankTypeFile(uint32_t group) { return writable("THRankType_" + std::to_string(group) + ".plist"); }

RankType loadRankType(uint32_t group) {
  auto saved = Value::load(rankTypeFile(group));
  // A default RankType supplies the values for keys that the file lacks: 0 for balanceType and 2
  // for memberType.
  RankType usual;
  return {int(saved["balanceType"].number(usual.balanceType)), int(saved["memberType"].number(usual.memberType))};
}

void saveRankType(uint32_t group, RankType type) {
  Value(Value::Map{{"balanceType", type.balanceType}, {"memberType", type.memberType}}).save(rankTypeFile(group));
}

static std::string winnerScoreFile(uint32_t group) { return writable("THBigWinnerScore_" + std::to_string(group) + ".plist"); }

bool saveWinnerScore(uint32_t group, const WinnerScores& scores) {
  Value::Map list;
  // The keys are game numbers as text; loadWinnerScore() builds the same keys to find them.
  for (auto& [kind, score] : scores) list[std::to_string(kind)] = score;
  return Value(Value::Map{{"list", list}}).save(winnerScoreFile(group));
}

WinnerScores loadWinnerScore(uint32_t group, const ClubPresets* presets) {
  auto saved = Value::load(winnerScoreFile(group));
  WinnerScores scores;
  // A game without a saved score gets no entry, and isBigWin() then counts each of its scores.
  // Several presets of one game just read the same score again.
  for (auto& row : presetRows(presets))
    if (auto& score = saved["list"][std::to_string(row.config.wKindID)]) scores[row.config.wKindID] = score.number();
  return scores;
}
