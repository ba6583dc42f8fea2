/*
 * Provides two parts for club tables: column heads that act as a radio group, and a plate that
 * shows a score. A tap on a head moves the gold arrow and then reports the column's index to the
 * owner.
 */
#include "plaza/club/view/CTeaHouseTableView.h"

#include "floor/draw/Font.h"
#include "plaza/kit/Tints.h"

SortButtons::SortButtons(std::vector<Column> columns, int chosen, std::function<void(int)> changed) {
  for (auto& column : columns) {
    int number = int(arrows_.size());
    double word = textWidth(column.head, 24);
    auto& button = add<Button>(at(column.x, ColumnHeads::Height / 2), Size{word + 64, 64}, [=, this] {
      if (number == chosen_) return;
      mark(number);
      changed(number);
    });
    arrows_.push_back(&button.add<Sprite>(at(word + 46, 32), "club/sort"));
  }
  // Marks the initial choice without calling `changed`, so the owner loads its first data itself.
  mark(chosen);
}

void SortButtons::mark(int chosen) {
  chosen_ = chosen;
  for (int n = 0; auto* arrow : arrows_) arrow->tint = n++ == chosen ? Tint::Gold : Colour{88, 140, 128};
}

ScoreChip::ScoreChip(double width, double points)
    : Sprite("ui/chip", Size{width, points + 10}, Caps{14, 14, 14, 14}),
      label_(add<Label>(at(middle() + Point{0, 1}), "", points).strong()) {}

void ScoreChip::show(std::string text, Colour colour) {
  label_.text = std::move(text);
  label_.colour = colour;
  // Leaves 8 free on either side of the centred text.
  fitWidth(label_, width() - 16);
}
