// The clubs' presets and tables.
#include <algorithm>

#include "floor/base/Lookup.h"
#include "practice/world/Clubs.h"
#include "practice/world/PrivateRules.h"

static constexpr char NoPreset[] = "该玩法不存在，请重新选择！", BadPreset[] = "玩法设置有误，请重新选择！";

// Overwrites the rules of the game only; the user, club and preset numbers of the table stay as
// they were.
static void applyPreset(const tagCreateConfig& preset, TH_CreateTable& table) {
  table.wKindID = preset.wKindID, table.wPlayerCount = preset.wPlayerCount, table.lBaseScore = preset.lBaseScore;
  table.cbSettleKind = preset.cbSettleKind, table.wPlayCount = preset.wPlayCount, table.dwPlayTime = preset.dwPlayTime;
  table.options.assign(preset.options().begin(), preset.options().end());
}

// Tries the preset on a scratch table: it is playable if priceOf() knows a price for it.
static bool playable(const tagCreateConfig& preset) {
  TH_CreateTable table;
  applyPreset(preset, table);
  return priceOf(table).has_value();
}

// ---- Presets

Clubs::Refusal Clubs::appendPreset(Account& owner, const TH_AppendConfig& asked) {
  // whyNotManage() also refuses an unknown club, so byID() can be dereferenced after it. The other
  // preset methods rely on the same order.
  if (auto why = whyNotManage(owner, asked.dwGroupID); !why.empty()) return why;
  auto& club = *byID(asked.dwGroupID);
  if (club.presets.size() >= Option.wMaxBattleConfigCount) return "茶馆玩法已达上限！";
  if (!playable(asked.config)) return BadPreset;
  // lastID_ also numbers the applications, so a preset and an application never get the same
  // number from it.
  club.presets[++lastID_] = asked.config;
  presetAdded(club, lastID_);
  return {};
}

Clubs::Refusal Clubs::modifyPreset(Account& owner, const TH_ModifyConfig& asked) {
  if (auto why = whyNotManage(owner, asked.dwGroupID); !why.empty()) return why;
  auto& club = *byID(asked.dwGroupID);
  // Checked before the assignment below, because [] would otherwise create a preset under an
  // unknown number.
  if (!club.presets.contains(asked.dwConfigID)) return NoPreset;
  if (!playable(asked.config)) return BadPreset;
  club.presets[asked.dwConfigID] = asked.config;
  presetChanged(club, asked.dwConfigID);
  return {};
}

Clubs::Refusal Clubs::deletePreset(Account& owner, const TH_DeleteConfig& asked) {
  if (auto why = whyNotManage(owner, asked.dwGroupID); !why.empty()) return why;
  auto& club = *byID(asked.dwGroupID);
  if (!club.presets.erase(asked.dwConfigID)) return NoPreset;
  presetGone(club, asked.dwConfigID);
  return {};
}

// ---- Tables

std::vector<const PrivateTable*> Clubs::tablesOf(const Club& club) const {
  // The pointers lead into tables_ itself, so they hold only as long as their tables do. The
  // vector is a separate list, which lets dissolve() close tables while going through it.
  std::vector<const PrivateTable*> own;
  for (auto& table : tables_.all())
    if (table.info.dwGroupID == club.id()) own.push_back(&table);
  return own;
}

// Gives only the three numbers; the rules of a preset are copied into a request by admit().
PrivateTable* Clubs::openByPreset(const Club& club, uint32_t dwConfigID, uint32_t dwUserID) {
  TH_CreateTable table;
  table.dwUserID = dwUserID;
  table.dwGroupID = club.id();
  table.dwConfigID = dwConfigID;
  return tables_.create(table).table;
}

// A table without a user is the club's own: the gateway lets no such request in.
std::string Clubs::admit(TH_CreateTable& asked) {
  auto* club = byID(asked.dwGroupID);
  if (!club) return Unknown;
  auto& rule = club->item.GroupBattleRule;
  // The owner and the club's own tables skip these checks; other members need the club's
  // permission and may have one open table at a time.
  if (asked.dwUserID && asked.dwUserID != club->owner()) {
    if (!club->members.contains(asked.dwUserID)) return NoMember;
    if (rule.cbBattleMask != df::GROUP_BATTLE_MASK_GYKF) return "本茶馆只有馆主可以开设房间！";
    if (std::ranges::any_of(tablesOf(*club), [&](auto* open) { return open->info.dwOwnerID == asked.dwUserID; }))
      return "每位成员最多同时开设一个房间！";
  }
  // A preset replaces whatever rules the request brought. A club with presets refuses any other
  // number, while a club with none leaves the request's own rules in place.
  if (auto* preset = lookUp(club->presets, asked.dwConfigID))
    applyPreset(*preset, asked);
  else if (!club->presets.empty())
    return NoPreset;
  // Who pays, and in what, is the club's decision, so these fields are overwritten even if the
  // request filled them.
  asked.dwGroupCreaterID = club->owner();
  asked.wPayType = rule.cbPayType;
  asked.cbCurrencyKind = rule.cbCurrencyKind;
  return {};
}

// An empty answer means that the player may sit.
std::string Clubs::whyNotSit(const TH_TableInfo& table, uint32_t dwUserID) {
  auto* club = byID(table.dwGroupID);
  return !club ? Unknown : club->members.contains(dwUserID) ? "" : NoMember;
}

// Points into the club's own wealth, so a change through it is a change of the club, and it must
// not outlive the club. Every currency other than room cards falls to lIngot.
int64_t* Clubs::purse(const TH_TableInfo& table) {
  auto* club = byID(table.dwGroupID);
  if (!club) return nullptr;
  auto& wealth = club->item.GroupWealth;
  return table.cbCurrencyKind == df::CURRENCY_KIND_ROOMCARD ? &wealth.lRoomCard : &wealth.lIngot;
}

void Clubs::listenToTables() {
  tables_.sponsor = this;
  tables_.made.listen(
      life_.bind([this](const PrivateTable& table) { count(table, table.info.dwOwnerID, &tagIMGroupMember::dwCreateCount); }));
  // A table that closes before its first hand is no battle for anyone.
  tables_.gone.listen(life_.bind([this](const PrivateTable& table) {
    if (table.hands.empty()) return;
    for (auto& player : table.players) count(table, player.dwUserID, &tagIMGroupMember::dwBattleCount);
  }));
  // openByItself() walks through all clubs and presets and opens tables on the way, so it must not
  // start while a signal's sender is still in the middle of its own change.
  auto lookAgain = [this](const auto&...) { opener_.after(0, [this] { openByItself(); }); };  // not inside another change
  tables_.sat.listen(life_.bind(lookAgain));
  tables_.gone.listen(life_.bind(lookAgain));
  updated.listen(life_.bind(lookAgain));
  presetAdded.listen(life_.bind(lookAgain));
}

// Where the owner has asked for it, every preset has a table with a free chair.
void Clubs::openByItself() {
  for (auto& [id, club] : all_) {
    if (!club.item.GroupBattleRule.bAutoCreated) continue;
    for (auto& preset : club.presets) {
      // A full table does not count: once the third of three chairs is taken, the next look opens
      // another table for that preset.
      auto free = [&](auto* table) {
        return table->dwConfigID == preset.first && table->players.size() < table->info.wPlayerCount;
      };
      if (std::ranges::none_of(tablesOf(club), free)) openByPreset(club, preset.first);
    }
  }
}

// The counter is a pointer to the member field to raise. Someone who has left the club, or whose
// club is gone, is passed over silently.
void Clubs::count(const PrivateTable& table, uint32_t dwUserID, uint32_t tagIMGroupMember::* counter) {
  auto* club = byID(table.info.dwGroupID);
  auto* member = club ? lookUp(club->members, dwUserID) : nullptr;
  if (!member) return;
  ++(member->*counter);
  // Only battles move the time of the last battle; opening a table does not.
  if (counter == &tagIMGroupMember::dwBattleCount) member->BattleDateTime = SystemTime::of(Date::now());
  world_.save();
  memberChanged(*club, dwUserID);
}
