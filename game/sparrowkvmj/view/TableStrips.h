// The line under the top bar that says under which rules the table plays: number and stake in a public room, stake, number and
// progress in a private one, the round's rules in a match. And the cards left in the wall.
#pragma once
#include <string>
#include <vector>

#include "floor/stage/Timer.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "wire/RoomRecords.h"

struct MatchRoundInfo {  // of the round that is played
  enum Promote { OutGame, FixedGame, FixedTable };
  int game = 1, games = 1;  // this one, of how many
  int64_t lBaseScore = 0, lEliminateScore = 0;
  int wPromoteCount = 0;
  int cbPromoteMode = OutGame;
  bool last = false;
};

struct TableStrips : Node {
  TableStrips();
  void setCellScore(int64_t);
  void centreCellScore() { cell_.pos.x = -54; }  // where no table number stands beside it
  void setDeskNum(int table);                    // from 0; below 0: none
  void setBattleInfo(int64_t cellScore, const TableParam&);
  void setMatchInfo(const MatchRoundInfo*);
  void setLastCard(int left) { wall_.text = std::to_string(left); }
  void hideDesk() { desk_.visible = false; }
  void hideForMatch();  // all that only other rooms have
  void exitClean() { second_.stop(); }

  static std::string timeLeft(const TableParam&);  // "18.30": the strip's font draws a colon

 private:
  Node &desk_, &cell_, &battle_, &match_;
  Digits& wall_;
  Digits* progress_ = nullptr;
  Sprite* progressWord_ = nullptr;
  TableParam param_;
  Timer second_;
};
