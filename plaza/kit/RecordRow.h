// A finished private table as a row of a list, 150 high: the game, the terms, and each player with his score. A list's own
// row derives from it and adds its buttons right of the rule.
#pragma once
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "plaza/user/BattleRecordItem.h"

struct RecordRowStyle {
  double width = 1280;
  double rule = 968;         // where the facts end and the buttons begin
  double icon = 104;         // side length of the game's icon
  bool scoreOnChip = false;  // scores in the clubs' light colours, on a dark chip
};

class RecordRow : public Node {
 public:
  static constexpr double Height = 150;
  explicit RecordRow(RecordRowStyle = {});
  void show(const BattleRecordItem& record) { show(record, lastBigWinner(record.UserScoreList), lengthToTheSecond(record)); }
  void show(const BattleRecordItem&, std::optional<std::size_t> winner, const std::string& length);

 protected:
  struct Player;
  Sprite& icon_;
  Label &room_, &type_, &base_, &time_;

 private:
  RecordRowStyle style_;
  Node& strip_;
};
