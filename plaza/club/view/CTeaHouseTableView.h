// A table of the club dialogs: the heads that its Row names, over a list of such rows.
#pragma once
#include "floor/widget/Button.h"
#include "plaza/kit/Columns.h"
#include "plaza/kit/PagedList.h"

inline constexpr double ClubTableWidth = 1168;

template <class Row>
struct CTeaHouseTableView : Node {
  CTeaHouseTableView(double height, Picture empty, double width = ClubTableWidth)
      : heads(add<ColumnHeads>(at(0, height, TopLeft), width, Row::Columns)),
        list(add<PagedList<Row>>(at(0, 0, BottomLeft), Size{width, height - ColumnHeads::Height}, Row::Height, empty)) {
    size = {width, height};
  }
  ColumnHeads& heads;
  PagedList<Row>& list;
};

// Makes column heads a radio group: each gets an arrow, and the chosen one's is gold.
struct SortButtons : Node {
  SortButtons(std::vector<Column>, int chosen, std::function<void(int)> changed);  // add it to the heads, at (0, 0)

 private:
  void mark(int chosen);
  std::vector<Node*> arrows_;
  int chosen_ = 0;
};

inline constexpr Colour ChipYellow{255, 232, 12}, ChipCyan{2, 245, 219};

// A light-coloured score on its dark plate.
struct ScoreChip : Sprite {
  ScoreChip(double width, double points);
  void show(std::string text, Colour);

 private:
  Label& label_;
};
