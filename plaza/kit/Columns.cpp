#include "plaza/kit/Columns.h"

#include "floor/draw/Painter.h"
#include "plaza/kit/Tints.h"

ColumnHeads::ColumnHeads(double width, std::span<const Column> columns) : Sprite("ui/row_dark", Size{width, Height}, PlateCaps) {
  for (auto& column : columns) add<Label>(at(column.x, Height / 2 + 1, column.anchor), column.head, 24, LightText);
}

void TableRow::draw(Painter& p) const {
  constexpr double Shadow = 2;  // the pictures carry a margin, so they may reach into the neighbouring rows
  if (marked || index % 2 == 0) p.picture(marked ? "ui/row_on" : "ui/well", {0, -Shadow, size.w, size.h + 2 * Shadow}, PlateCaps);
}

PlaceMark::PlaceMark(int64_t place) : picture_(add<Sprite>(at(0, 0))), digits_(add<Digits>(at(0, 0), WhiteDigits)) {
  digits_.tint = Tint::Jade;
  show(place);
}

void PlaceMark::show(int64_t place) {
  constexpr int Medals = 3;
  picture_.picture = place > Medals ? Picture() : place > 0 ? Picture("ui/place_" + std::to_string(place)) : "ui/place_none";
  digits_.text = place > Medals ? std::to_string(place) : "";
  fitWidth(digits_, 112);
}
