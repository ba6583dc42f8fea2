// A private table's messages outside the game: its terms and progress, the running score, and the final results.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "floor/stage/Timer.h"
#include "plaza/room/RoomPart.h"
#include "plaza/user/BattleRecordItem.h"

struct BattleParam : TableParam {
  std::string exString = {};  // the rules as words: "/3人/8局/"
};

struct PrivateTableEvents {
  virtual ~PrivateTableEvents() = default;
  virtual void onEventTableParam(const TableParam&) {}
  virtual void onEventTableParamEx(const std::vector<std::string>& /*rules*/) {}
  virtual void onEventTableGrade(const std::vector<TableGradeItem>&) {}  // never empty
  virtual void onEventBattleResult(const BattleRecordItem&) {}           // the table has ended
};

class PrivateTableLink : public RoomPart {
 public:
  explicit PrivateTableLink(GameFrameEngine&);

  const BattleParam* getBattleParam() const { return m_BattleParam ? &*m_BattleParam : nullptr; }  // nullptr: not received
  int finishedHands() const { return m_BattleParam ? m_BattleParam->wFinishCount : 0; }
  std::optional<int> rulePlayerCount() const { return m_PlayCountEx; }
  std::string gradeName(uint16_t chair) const;   // who sat there at the last running score; empty: nobody
  bool ended() const { return ended_; }          // the results have come: the connection is not needed any more
  void onChairLost(const std::string& refusal);  // the room does not let him back to his table

 private:
  void onConnected() override;
  void onCleanRoom() override;
  void onSocketTableParam(const TableParam&);
  void onSocketTableParamEx(const std::string& rules);
  void onSocketTableGrade(const std::string& body);
  void onSocketTableBattle(const std::string& body);
  void end(const BattleRecordItem&);

  std::optional<BattleParam> m_BattleParam;
  std::optional<int> m_PlayCountEx;
  std::vector<TableGradeItem> m_BattleUserInfo;
  Timer delayedClose_;
  Life records_;  // the question for the results of a table that ended without him
  bool ended_ = false;
};

std::vector<std::string> Split(std::string_view text, std::string_view separator);  // empty pieces too
std::vector<std::string> ruleWords(const std::string& rules);                       // "/3人/8局/": its first character separates
std::optional<int> playerCountOf(const std::vector<std::string>& rules);            // the first one that is named
