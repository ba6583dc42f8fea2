/*
 * Answers questions about the rooms the lobby knows, and keeps small records on the device that
 * outlast the process. The lookups search the lists held in memory and return pointers into them,
 * so a pointer must not be kept across a change of those lists; null means not found. The records
 * are plist files, some shared by the whole device, some with a player, game or club number in
 * their name. Those that go stale carry a time or a date, which is checked on reading, not by
 * deleting the file.
 */
#include "plaza/user/ServerManage.h"

#include <algorithm>

#include "client/FileList.h"
#include "client/PlazaConfig.h"
#include "client/Profile.h"
#include "floor/base/Lookup.h"
#include "floor/stage/Calendar.h"
#include "floor/stage/Stage.h"
#include "floor/store/Files.h"
#include "phone/Phone.h"
#include "plaza/user/GlobalUserItem.h"

void ServerTableOfGames::SetCurBattleTable(const TH_TableInfo& table) {
  nCurGameKind = table.wKindID;
  nCurServerID = table.wServerID;
  wBattleTableID = table.wTableID;
  dwCurMappedNum = table.dwMappedNum;
  szBattlePassword = table.szPassword;
  wServerPort = table.wServerPort;
  dwServerAddrDX = table.dwServerAddrDX;
  szServerDomain = table.szServerDomain;
  // Also written to disk, so that recentBattleMap() can still offer this number after the client
  // was closed.
  SaveRecordBattleMap(dwCurMappedNum);
}

// ---- Looking up

static const GameServerItem* roomOf(const ServerTableOfGames::Rooms& rooms, int serverID) {
  auto at = std::ranges::find_if(rooms, [=](auto& room) { return room.wServerID == serverID; });
  return at == rooms.end() ? nullptr : &*at;
}

const ServerTableOfGames::Rooms* ServerTableOfGames::GetRoomList(int kindID) const {
  return lookUp(roomlist, kindID ? kindID : nCurGameKind);
}

const GameServerItem* ServerTableOfGames::GetRoomInfo(int serverID, int kindID) const {
  auto* rooms = GetRoomList(kindID);
  return rooms ? roomOf(*rooms, serverID ? serverID : nCurServerID.value_or(0)) : nullptr;
}

// Kinds are searched in ascending order, and the first room with this number wins.
const GameServerItem* ServerTableOfGames::SeachRoomInfo(int serverID) const {
  for (auto& [kind, rooms] : roomlist)
    if (auto* room = roomOf(rooms, serverID ? serverID : nCurServerID.value_or(0))) return room;
  return nullptr;
}

const GameServerItem* ServerTableOfGames::GetMatchInfo(int serverID, int kindID) const {
  auto* room = roomOf(matchlist, serverID ? serverID : nCurServerID.value_or(0));
  // matchlist mixes the kinds, so the room is found by its server number first and dropped if its
  // kind is not the one asked for.
  return room && room->wKindID == (kindID ? kindID : nCurGameKind) ? room : nullptr;
}

const GameServerItem* ServerTableOfGames::lockedRoom() const {
  auto server = GlobalUserItem.wLockServerID;
  // Zero has to be caught here: SeachRoomInfo(0) would look for the current server instead of
  // none. The search covers roomlist only, so the result is null until the lists have come.
  auto* room = server && server != df::INVALID_ITEM ? SeachRoomInfo(server) : nullptr;
  return room && GameListInfo.isGameSupport(room->wKindID) ? room : nullptr;
}

const std::vector<tagCreateOptionItem>* ServerTableOfGames::GetBattleOption(int kindID) const {
  return lookUp(optionlist, kindID ? kindID : nCurGameKind);
}

const BattleOptionSpecial* ServerTableOfGames::GetBattleOptionSpecial(int kindID) const {
  return lookUp(optionSpecialList, kindID ? kindID : nCurGameKind);
}

std::string ServerTableOfGames::GetMapNum() const {
  return either(android(MainActivity, "getMapNum"), ios("GetMapNum")).value.text();
}

void ServerTableOfGames::SetMapNum(const std::string& num) const {
  android(MainActivity, "setMapNum", {num});
  ios("SetMapNum", {{"MapNum", num}});
}

// ---- Small files

static double now() { return Stage::the().wall(); }

static std::string today() { return Date::now().text("%Y-%m-%d"); }

static std::string recordFile(const char* name, int64_t of) { return writable(name + std::to_string(of) + ".plist"); }

// The time is set last and replaces an entry of that name, in whole seconds.
static Value stamped(Value::Map entries) {
  entries["time"] = int64_t(now());
  return entries;
}

// The time is tested first, so a record without one never counts as today's.
static bool isToday(const Value& record) { return record["time"] && Date::at(record["time"].real()).sameDay(Date::now()); }

void ServerTableOfGames::SaveRecordBattleMap(uint32_t mapid) const {
  stamped({{"mapid", mapid}}).save(writable("battlemap.plist"));
}
void ServerTableOfGames::CleanRecordBattleMap() const { Value(Value::Map{}).save(writable("battlemap.plist")); }
Value ServerTableOfGames::GetRecordBattleMap() const { return Value::load(writable("battlemap.plist")); }
uint32_t ServerTableOfGames::recentBattleMap() const {
  auto record = GetRecordBattleMap();
  auto number = record["mapid"].number();
  // The range test also turns away an emptied record, which has no mapid. A number saved 7199
  // seconds ago is still returned, one saved 7200 seconds ago is not.
  return number >= 100000 && number <= 999999 && now() - record["time"].real() < 7200 ? uint32_t(number) : 0;
}

void ServerTableOfGames::SaveRecordBattleConfig(int kindID, Value config) const {
  // The choices sit under a key of their own, so their entries cannot clash with "kindid".
  Value(Value::Map{{"kindid", kindID}, {"config", std::move(config)}}).save(recordFile("battleconfig_", kindID));
}
Value ServerTableOfGames::GetRecordBattleConfig(int kindID) const {
  return Value::load(recordFile("battleconfig_", kindID))["config"];
}

void ServerTableOfGames::SaveRecordLogShare(uint32_t userid) const { stamped({}).save(recordFile("logshare_", userid)); }
bool ServerTableOfGames::GetRecordLogShare(uint32_t userid) const {
  return isToday(Value::load(recordFile("logshare_", userid)));
}

void ServerTableOfGames::SaveRecordLogBenefit(uint32_t userid, Benefit benefit) const {
  stamped({{"countroll", benefit.roll}, {"countdibao", benefit.dibao}}).save(recordFile("logbenifit_", userid));
}
// Nothing means that no count was saved today, which differs from a Benefit of two zeros: that one
// was saved today and says there is nothing left.
std::optional<ServerTableOfGames::Benefit> ServerTableOfGames::GetRecordLogBenefit(uint32_t userid) const {
  auto record = Value::load(recordFile("logbenifit_", userid));
  if (!isToday(record)) return std::nullopt;
  return Benefit{int(record["countroll"].number()), int(record["countdibao"].number())};
}

// Empty if the lobby's file list cannot be loaded. SaveRecordActive() then writes nothing and
// GetRecordActive() says false.
static Value lobbyVersion() {
  auto list = FileList::load(lobbyList());
  return list ? list->logic : Value();
}

void ServerTableOfGames::SaveRecordActive() const {
  if (auto version = lobbyVersion())
    Value(Value::Map{{"date", today()}, {"version", version}}).save(installed("activedate.plist"));
}
bool ServerTableOfGames::GetRecordActive() const {
  auto record = Value::load(installed("activedate.plist"));
  auto version = lobbyVersion();
  // The version must exist before it is compared; otherwise a missing list and a missing record,
  // both empty, could pass as equal.
  return version && record["version"] == version && record["date"].text() == today();
}

void ServerTableOfGames::SaveRecordNotice(int64_t noticeid) const {
  Value(Value::Map{{"noticeid", noticeid}}).save(installed("notice.plist"));
}
int64_t ServerTableOfGames::GetRecordNotice() const { return Value::load(installed("notice.plist"))["noticeid"].number(); }

void ServerTableOfGames::SaveRecordHideScore(uint32_t groupid, Value list) const {
  // Group 0 stands for no club: nothing is saved for it, and reading gives an empty value.
  if (groupid) stamped({{"data", std::move(list)}}).save(recordFile("hide_score_", groupid));
}
Value ServerTableOfGames::GetRecordHideScore(uint32_t groupid) const {
  return groupid ? Value::load(recordFile("hide_score_", groupid)) : Value();
}

static const bool begins = PlazaConfig::step("ServerManage", [] {
  // The match rooms are moved out before the reset and put back after it, since the assignment
  // clears every field. The files on disk are not touched, so recentBattleMap() still works
  // afterwards.
  auto matches = std::move(ServerManage.matchlist);
  ServerManage = {};
  ServerManage.matchlist = std::move(matches);
});
