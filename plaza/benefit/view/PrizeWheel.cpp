#include "plaza/benefit/view/PrizeWheel.h"

#include "floor/base/Chance.h"
#include "floor/widget/Label.h"

using namespace benefit;

Sprite& addPrizePicture(Node& parent, Place place, const std::string& name, double widest) {
  auto& picture = parent.add<Sprite>(place, Picture::exists(name) ? name : AnyPrize);
  fitWidth(picture, widest);
  return picture;
}

// Upright, with the wheel's centre at 0, 0.
static void fillSlot(Node& slot, const Prize& prize, Colour ink) {
  bool physical = prize.type == Prize::Physical;
  fitWidth(slot.add<Label>(at(0, 229), physical ? prize.name() : std::to_string(prize.count), 25, ink).strong(), 104);
  addPrizePicture(slot, at(0, 185), prize.wheelPicture(), prize.type == Prize::Coins ? 75 : physical ? 64 : 52);
  if (!prize.memberOrder) return;
  if (auto badge = "Benefit/diamond_type_" + std::to_string(prize.memberOrder); Picture::exists(badge))
    fitWidth(slot.add<Sprite>(at(0, 139), badge), 30);
  fitWidth(slot.add<Label>(at(0, 113), std::to_string(prize.memberDays) + "天", 20, ink).strong(), 50);
}

PrizeWheel::PrizeWheel() : disc_(add<Sprite>(at(0, 0), "ui/wheel")) {
  add<Sprite>(at(0, 0), "ui/wheel_rim");
  add<Sprite>(at(0, 290), "ui/wheel_pointer");
}

void PrizeWheel::onUpdateLuckRollList(const std::vector<Prize>& prizes) {
  disc_.clear();
  for (std::size_t i = 0; i < prizes.size() && i < Slots; ++i) {
    auto& slot = disc_.add<Node>(at(disc_.middle()));
    slot.rotation = double(i * SlotAngle);
    fillSlot(slot, prizes[i], i % 2 ? White : AmberInk);
  }
}

void PrizeWheel::startRoll(int position, std::function<void()> endRoll) {
  disc_.run(eased(rotateBy(turnTo(position, roll(-MostOffCentre, MostOffCentre)), 5)), wait(.1), call(std::move(endRoll)));
}
