/*
 * Builds the sections of a form from an OptionGroup: a title on the left, then either a grid of
 * tappable items or a number field. Taps report the item's index and the field its number; what
 * follows is up to the listener.
 */
#include "plaza/battle/view/OptionControls.h"

#include "floor/widget/Button.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "plaza/kit/Fields.h"

static constexpr Colour TakenInk{23, 98, 82}, OfferedInk{88, 104, 94};

CSubControl::CSubControl(const OptionGroup& group, std::size_t rows, double titleWidth) {
  size = {WIDTH, ITEM_HEIGHT * double(rows)};
  fitWidth(add<Label>(at(10, size.h - ITEM_HEIGHT / 2, Left), group.name + "：", 28, CaptionInk).strong(), titleWidth - 6);
}

CSubRadioGroup::CSubRadioGroup(const OptionGroup& group, const Listener& touched, const char* off, const char* on)
    : CSubControl(group, (group.items.size() + ITEM_COLUMN - 1) / ITEM_COLUMN, TITLE_WIDTH) {
  for (std::size_t i = 0; i < group.items.size(); ++i) {
    auto& item = group.items[i];
    // A hidden item leaves its cell empty, because rows and positions count all items.
    if (!item.visible) continue;
    Point corner{TITLE_WIDTH + ITEM_WIDTH * double(i % ITEM_COLUMN), size.h - ITEM_HEIGHT * double(i / ITEM_COLUMN)};
    auto& area = add<Button>(at(corner, TopLeft), Size{ITEM_WIDTH, ITEM_HEIGHT}, [=] { touched(i); });
    // A taken radio item cannot be tapped again, while a taken check box still can, to clear it.
    if (item.taken && group.type == df::OPTION_TYPE_SINGLE) area.tapped = {};
    area.add<Sprite>(at(38, ITEM_HEIGHT / 2), item.taken ? on : off);
    auto& name = area.add<Label>(at(72, ITEM_HEIGHT / 2, Left), item.name, 28, item.taken ? TakenInk : OfferedInk);
    name.bold = item.taken;
    fitWidth(name, ITEM_WIDTH - 72);
  }
}

CSubNumInput::CSubNumInput(const OptionGroup& group, std::function<void(int64_t)> entered)
    : CSubControl(group, 1, CSubRadioGroup::TITLE_WIDTH) {
  auto limits = std::to_string(group.min) + "-" + std::to_string(group.max);
  auto& number = add<NumberField>(at(157, ITEM_HEIGHT / 2, Left), NumberField::Limits{group.min, group.max}, "输入底分" + limits);
  number.setOperateScore(group.value);
  // An emptied field is reported as 0.
  number.changed = [&number, entered = std::move(entered)] { entered(number.written().value_or(0)); };
  add<Label>(at(540, ITEM_HEIGHT / 2, Left), limits, 22, HintInk);
}
