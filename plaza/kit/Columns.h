// A table on paper: a dark band of column heads over a list of striped rows.
#pragma once
#include <span>
#include <string>

#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"

struct Column {
  const char* head;
  double x;  // from the table's left edge
  Point anchor = Centre;
};

struct ColumnHeads : Sprite {
  static constexpr double Height = 60;
  ColumnHeads(double width, std::span<const Column>);
};

struct TableRow : Node {  // the base of a table's rows
  explicit TableRow(double height = 78) : middle_(height / 2) {}
  int index = 0;        // set by the list: every second row is striped
  bool marked = false;  // the player's own row, or the one that a search found

 protected:
  Place in(const Column& column, double up = 0) const { return at(column.x, middle_ + up, column.anchor); }
  Label& cell(const Column& column, double points = 24, Colour ink = Ink) { return add<Label>(in(column), "", points, ink); }
  void draw(Painter&) const override;

 private:
  double middle_;
};

struct PlaceMark : Node {  // a medal for the first three places, digits for the others, 未上榜 for place 0
  explicit PlaceMark(int64_t place = 0);
  void show(int64_t place);

 private:
  Sprite& picture_;
  Digits& digits_;
};
