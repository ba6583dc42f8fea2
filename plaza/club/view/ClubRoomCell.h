// One club table in a list: game, state, number, progress and seats. Whoever lists tables adds his own buttons.
#pragma once
#include <algorithm>
#include <array>

#include "floor/widget/Button.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "plaza/club/ClubRoomRow.h"

struct ClubRoomLook {  // for the light or the dark background
  double width;
  const char *ground, *roomIcon, *timeIcon;
  std::array<const char*, 3> badge;  // by ClubRoomRow::State
  Colour strong, plain, divider;
};

class ClubRoomCell : public Node {
 public:
  using Item = ClubRoomRow;
  static constexpr double Height = 105;
  explicit ClubRoomCell(const ClubRoomLook&, std::function<void()> seatTapped = {});
  void fill(const ClubRoomRow&);

 protected:
  ClubRoomRow row_;

 private:
  struct Seat;
  const ClubRoomLook& look_;
  Sprite *game_, *badge_;
  Label *number_, *type_;
  Fill *before_, *after_;  // the dividers around the seats
  std::array<Seat*, 5> seats_;
};

// A change of one table redraws its row, if the list has one, and no other.
void redrawRoom(auto& list, const ClubTable* table) {
  if (!table) return;
  auto row = std::ranges::find(list.items, table->dwMappedNum, &ClubRoomRow::dwMappedNum);
  if (row == list.items.end()) return;
  *row = ClubRoomRow(*table);
  list.refresh(int(row - list.items.begin()));
}
