#include "plaza/kit/NumberPad.h"

#include "floor/base/Number.h"
#include "floor/widget/Button.h"

static constexpr Strip SlotDigits{"ui/num_room", {54, 80}, '0'};

static std::string digitOf(int key) { return key == NumberPad::ZeroKey ? "0" : std::to_string(key); }

NumberPad::NumberPad(std::function<void(uint32_t)> confirmed) : Sprite("ui/key_panel"), confirmed_(std::move(confirmed)) {
  for (std::size_t i = 0; i < Length; ++i) {
    auto& slot = add<Sprite>(at(120 + 100 * double(i), 531), "ui/digit_slot");
    slots_[i] = &slot.add<Digits>(at(slot.middle() + Point{0, 2}), SlotDigits);
  }
  add<Fill>(at(370, 454), PaperRule, Size{584, 2});
  for (int key = 1; key <= ConfirmKey; ++key) {
    auto name = key == DeleteKey ? "delete" : key == ConfirmKey ? "confirm" : digitOf(key);
    auto place = at(164 + 206 * ((key - 1) % 3), 387 - 100 * ((key - 1) / 3)).tagged(BT_NUMBER + key);
    add<Button>(place, "ui/key_" + name, [this, key] { press(key); }).repeats = key != ConfirmKey;
  }
}

void NumberPad::show(const std::string& digits) {
  digits_ = digits.substr(0, Length);
  for (std::size_t i = 0; i < Length; ++i) slots_[i]->text = i < digits_.size() ? digits_.substr(i, 1) : "";
}

void NumberPad::press(int key) {
  if (key == DeleteKey) return show(digits_.substr(0, digits_.size() - 1));
  if (key != ConfirmKey) show(digits_ + digitOf(key));
  if (digits_.size() == Length && (key == ConfirmKey || confirmsAtOnce)) confirmed_(asNumber<uint32_t>(digits_).value_or(0));
}
