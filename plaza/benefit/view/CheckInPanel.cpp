#include "plaza/benefit/view/CheckInPanel.h"

#include <algorithm>

#include "client/Dialog.h"
#include "floor/widget/Button.h"
#include "floor/widget/LabelRow.h"
#include "plaza/benefit/view/PrizeWheel.h"
#include "plaza/kit/Tints.h"

using benefit::Prize;

static constexpr double X = 290, Pitch = 108;
static constexpr std::size_t UpperRow = 4;

void CheckInPanel::Day::show(const Prize& gift) const {
  prize->clear();
  addPrizePicture(*prize, at(50, 62), gift.dayPicture(), gift.type == Prize::Diamonds || gift.type == Prize::RoomCards ? 48 : 76);
  fitWidth(prize->add<Label>(at(50, 23), std::to_string(gift.count), 20, StrongInk).strong(), 82);
}

CheckInPanel::CheckInPanel(std::function<void()> checkIn) : Sprite("Benefit/panel_sign") {
  addDialogTitle(*this, "Benefit/title_sign");
  for (std::size_t i = 0; i < days_.size(); ++i) {
    auto place = i < UpperRow ? at(X + Pitch * (double(i) - 1.5), 398) : at(X + Pitch * (double(i) - 5), 266);
    auto& frame = add<Sprite>(place, "Benefit/frame_sign_" + std::to_string(i + 1));
    days_[i] = {&frame.add<Node>(at(0, 0)), &add<Sprite>(at(place.pos + Point{44, 57}).above(1), "Benefit/sign_mark")};
    days_[i].show({});
  }
  auto& line = add<LabelRow>(at(X, 168), 10);
  line.put<Sprite>("Benefit/word_signed");
  daysInARow_ = &line.put<Digits>(WhiteDigits);
  daysInARow_->tint = Tint::Cinnabar;
  line.put<Sprite>("Benefit/word_days");
  add<Button>(at(X, 86).tagged(BT_SIGNIN), "ui/bt_sign", std::move(checkIn));
  add<Sprite>(at(X, 86).tagged(TIP_SIGNIN), "Benefit/signed_today");
  showState(0, false);
}

void CheckInPanel::onUpdateSignList(const std::vector<Prize>& gifts, bool member) {
  for (std::size_t i = 0; i < gifts.size() && i < days_.size(); ++i)
    days_[i].show({.type = gifts[i].type, .count = member ? gifts[i].memberCount : gifts[i].count});
}

void CheckInPanel::showState(int64_t daysInARow, bool doneToday) {
  auto marked = std::size_t(std::clamp<int64_t>(daysInARow, 0, benefit::Days));
  daysInARow_->text = std::to_string(marked);
  for (std::size_t i = 0; i < days_.size(); ++i) days_[i].mark->visible = i < marked;
  child(BT_SIGNIN)->visible = !doneToday;
  child(TIP_SIGNIN)->visible = doneToday;
}
