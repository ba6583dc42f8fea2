#include "plaza/kit/Tick.h"

#include "floor/widget/Button.h"

Tick::Tick(const std::string& text, bool on, Colour ink)
    : words(add<Label>(at(52, 32, Left), text, 24, ink)),
      box(add<CheckBox>(at(20, 32), "Logon/bt_check_0", "Logon/bt_check_1", [](bool) {})) {
  box.on = on;
  size = {52 + words.width(), 64};
  add<Button>(at(0, 0, BottomLeft), size, [this] { box.on = !box.on; });
}
