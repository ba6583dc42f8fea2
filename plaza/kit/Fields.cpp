#include "plaza/kit/Fields.h"

#include <algorithm>

#include "floor/base/Number.h"
#include "floor/widget/Button.h"
#include "floor/widget/TextArea.h"

static constexpr double Margin = 20, Stepper = 62, StepperGap = 10;

template <class Field>
static TextField& addFramed(Node& parent, Place place, const Input& input, double marginAbove) {
  auto& frame = parent.add<Sprite>(place.tagged(-1), "ui/input", input.frame, Caps{20, 20, 20, 20});
  Size inside{input.frame.w - 2 * Margin, input.frame.h - 2 * marginAbove};
  auto& field = frame.add<Field>(at(frame.middle()).tagged(place.tag), inside, input.hint, input.limit, input.keys);
  field.points = input.points;
  return field;
}

TextField& addInput(Node& parent, Place place, const Input& input) { return addFramed<TextField>(parent, place, input, 4); }
TextField& addTextArea(Node& parent, Place place, const Input& input) { return addFramed<TextArea>(parent, place, input, 12); }

NumberField::NumberField(Limits l, std::string hint, std::size_t digits, double frameWidth)
    : field(addInput(*this, at(Stepper + StepperGap, Stepper / 2, Left).tagged(FIELD),
                     {{frameWidth, Stepper}, std::move(hint), digits, TextField::Number})),
      limits(l) {
  size = {frameWidth + 2 * (Stepper + StepperGap), Stepper};
  add<Button>(at(0, Stepper / 2, Left).tagged(BT_MINUS), "Option/bt_minus", [this] { onOperateScore(-1); }).repeats = true;
  add<Button>(at(size.w, Stepper / 2, Right).tagged(BT_PLUS), "Option/bt_plus", [this] { onOperateScore(1); }).repeats = true;
  field.centred = true;
  field.changed = [this] {
    if (changed) changed();
  };
  setOperateScore(limits.min);
}

std::optional<int64_t> NumberField::written() const { return asNumber<int64_t>(field.text); }

static int64_t within(NumberField::Limits limits, int64_t number) { return std::max(limits.min, std::min(limits.max, number)); }

int64_t NumberField::getInputValue() {
  int64_t number = within(limits, written().value_or(0));
  setOperateScore(number);
  return number;
}

void NumberField::onOperateScore(int64_t by) {
  if (!written() && !stepsFromEmpty) return;
  int64_t sum = 0;  // limits come from servers and may lie at the very end of the range
  if (__builtin_add_overflow(written().value_or(0), by, &sum)) return;
  setOperateScore(within(limits, sum));
  if (changed) changed();
}

Choice& addRadios(Node& parent, Point from, const std::vector<std::string>& captions, double pitch,
                  std::function<void(int)> changed, int firstTag) {
  auto& radios = parent.add<Choice>(at(from, BottomLeft), std::move(changed));
  for (int n = 0; auto& caption : captions) {
    radios.option(at(n * pitch, 0, Left).tagged(firstTag + n), "Battle/cbt_new_0", "Battle/cbt_new_1", caption);
    ++n;
  }
  return radios;
}
