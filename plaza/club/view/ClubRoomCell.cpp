/*
 * Draws one club table as a row of a list. The constructor builds the pictures, texts, dividers
 * and five seats once and keeps pointers to the parts that vary. fill() then changes their content
 * and places, so the same row can be filled again for another table. Each seat shows either a
 * player or an empty chair.
 */
#include "plaza/club/view/ClubRoomCell.h"

#include "client/GameListInfo.h"
#include "client/Text.h"
#include "plaza/media/view/HeadImage.h"

static constexpr double SeatPitch = 85;

struct ClubRoomCell::Seat : Node {
  Sprite& chair = add<Sprite>(at(0, 62), "teahouse2_flag_face");
  HeadImage& head = add<HeadImage>(at(0, 62), HeadOwner{}, 64);
  Label& name = add<Label>(at(0, 15), "", 16);

  void show(const tagTableUserItem* user) {
    chair.visible = !user;
    head.visible = name.visible = user;
    // An empty seat keeps its former name and head, which are hidden by now.
    if (!user) return;
    head.show(*user);
    name.text = cutToWidth(user->szNickName, 82, 16);
    fitWidth(name, 82);
  }
};

// The look is kept by reference, so it must outlive the cell. An empty seatTapped leaves the seats
// without buttons.
ClubRoomCell::ClubRoomCell(const ClubRoomLook& look, std::function<void()> seatTapped) : look_(look) {
  add<Sprite>(at(look.width / 2, Height / 2), Picture(look.ground), Size{look.width, Height + 4}, PlateCaps);
  game_ = &add<Sprite>(at(52, 58), Picture(), Size{75, 75});
  badge_ = &add<Sprite>(at(52, 22));
  add<Sprite>(at(114, 73), look.roomIcon);
  add<Sprite>(at(114, 33), look.timeIcon);
  number_ = &add<Label>(at(134, 73, Left), "", 26, look.strong).strong();
  type_ = &add<Label>(at(134, 33, Left), "", 22, look.plain);
  before_ = &add<Fill>(at(0, Height / 2), look.divider, Size{2, 68});
  after_ = &add<Fill>(at(0, Height / 2), look.divider, Size{2, 68});
  for (auto& seat : seats_) {
    seat = &add<Seat>(at(0, 0, BottomLeft));
    seat->name.colour = look.plain;
    if (seatTapped) seat->add<Button>(at(0, 62), Size{77, 77}, seatTapped);
  }
}

void ClubRoomCell::fill(const ClubRoomRow& row) {
  row_ = row;
  game_->picture = GameListInfo.getIconPath(row.wKindID);
  // The state is the index into three badges, so it must stay within 0 to 2.
  badge_->picture = look_.badge[row.state()];
  number_->text = std::to_string(row.dwMappedNum);
  type_->text = row.type();
  fitWidth(*number_, 94);
  fitWidth(*type_, 94);
  bool crowded = row.wPlayerCount >= seats_.size();
  before_->pos.x = crowded ? 232 : 250;
  after_->pos.x = crowded ? 662 : 640;
  for (std::size_t i = 0; i < seats_.size(); ++i) {
    bool taken = i < row.tableUserList.size();
    // Five seats start at 277 and end at 277 + 4 * 85 = 617, between dividers at 232 and 662. Four
    // start at 317 and end at 572, between 250 and 640.
    seats_[i]->pos.x = (crowded ? 277 : 317) + SeatPitch * double(i);
    // A seated player shows even beyond wPlayerCount, but players after the fifth have no seat
    // here.
    seats_[i]->visible = taken || i < row.wPlayerCount;
    seats_[i]->show(taken ? &row.tableUserList[i] : nullptr);
  }
}
