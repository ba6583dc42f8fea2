// The servers the lobby knows, and the game the player is heading for. Filled by the log-on server's lists.
#pragma once
#include <ctime>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "client/GameListInfo.h"
#include "floor/store/Value.h"
#include "plaza/user/BattleOption.h"
#include "plaza/user/BattleRecordItem.h"
#include "wire/GatewayRecords.h"

struct MatchOption;

struct ServerTableOfGames {
  using Rooms = std::vector<GameServerItem>;

  int nCurGameKind = MahjongKind;
  std::map<int, Rooms> roomlist;                               // by game kind, in the server's order
  std::map<int, double> lUpdateTime;                           // when they came, on the stage's clock
  Rooms matchlist;                                             // match rooms of the last answer
  std::vector<tagAccessItem> TeaHouseServer;                   // gateways
  std::map<int, std::vector<tagCreateOptionItem>> optionlist;  // one for each number of players that a private table may have
  std::map<int, BattleOptionSpecial> optionSpecialList;        // a game's own rules for private tables

  // The room or private table that is entered or played.
  std::optional<int> nCurServerID;
  uint32_t dwCurMappedNum = 0;  // the private room's number of six digits, 0 without one
  uint16_t wBattleTableID = df::INVALID_TABLE, wServerPort = 0;
  std::string szBattlePassword, szServerDomain;
  uint32_t dwServerAddrDX = 0;
  std::optional<uint32_t> nCurGroupID;  // the club whose game it is
  void SetCurBattleTable(const TH_TableInfo&);

  std::vector<TH_TableInfo> tableList;  // the player's own private tables
  std::vector<TH_TableParam> battleParamList;
  std::vector<BattleRecordItem> battleRecordList;  // those he has played at, the newest first
  std::shared_ptr<MatchOption> MatchItem;          // the match that the player has chosen
  bool bTeahouseNotice = false;

  // Kind 0 and server 0 mean the current ones.
  const Rooms* GetRoomList(int kindID = 0) const;
  const GameServerItem* GetRoomInfo(int serverID = 0, int kindID = 0) const;
  const GameServerItem* SeachRoomInfo(int serverID = 0) const;                 // in any kind
  const GameServerItem* GetMatchInfo(int serverID = 0, int kindID = 0) const;  // in matchlist; no page of this edition asks
  const GameServerItem* lockedRoom() const;  // where a hand of the player still runs, if its game is offered
  const std::vector<tagCreateOptionItem>* GetBattleOption(int kindID = 0) const;
  const BattleOptionSpecial* GetBattleOptionSpecial(int kindID = 0) const;

  // What an outside link started the client with: a room's number, a club, a replay. Empty: nothing, or done.
  std::string GetMapNum() const;
  void SetMapNum(const std::string& num = {}) const;

  // Small things that outlive the process.
  void SaveRecordBattleMap(uint32_t mapid) const;
  void CleanRecordBattleMap() const;
  Value GetRecordBattleMap() const;  // {mapid, time}
  uint32_t recentBattleMap() const;  // its number, if it has six digits and was saved in the last two hours; else 0
  uint32_t ownBattleMap() const { return dwCurMappedNum ? dwCurMappedNum : recentBattleMap(); }  // current, else recent
  void SaveRecordBattleConfig(int kindID, Value config) const;  // last choices on the create page
  Value GetRecordBattleConfig(int kindID) const;
  void SaveRecordLogShare(uint32_t userid) const;
  bool GetRecordLogShare(uint32_t userid) const;  // shared today?
  struct Benefit {
    int roll = 0, dibao = 0;  // spins left on the wheel; can the subsidy be claimed?
  };
  void SaveRecordLogBenefit(uint32_t userid, Benefit) const;
  std::optional<Benefit> GetRecordLogBenefit(uint32_t userid) const;  // only today's
  void SaveRecordActive() const;  // the events page was shown today, in this version of the lobby
  bool GetRecordActive() const;
  void SaveRecordNotice(int64_t noticeid) const;  // the last notice that was read; no page of this edition keeps one
  int64_t GetRecordNotice() const;
  void SaveRecordHideScore(uint32_t groupid, Value list) const;
  Value GetRecordHideScore(uint32_t groupid) const;  // {data, time}
};
inline ServerTableOfGames ServerManage;
