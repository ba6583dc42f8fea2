#include "plaza/kit/Tick.h"

#include "floor/widget/Button.h"

Tick::Tick(const std::string& text, bool on, Colour ink)
    : words(add<Label>(at(44, 32, Left), text, 24, ink)),
      box(add<CheckBox>(at(17, 32), "Logon/bt_check_0", "Logon/bt_check_1", [](bool) {})) {
  box.on = on;
  size = {44 + words.width(), 64};
  add<Button>(at(0, 0, BottomLeft), size, [this] { box.on = !box.on; });
}
