/*
 * Provides what the table's controls share: a node of screen size, the registry they are built
 * from, their buttons and the wait for an answer.
 */
#include "plaza/table/view/TableControl.h"

#include "floor/widget/Button.h"
#include "plaza/table/view/GameModel.h"

TableControl::TableControl(GameModel& table) : table_(table), link_(table.link()) {
  size = Screen;
  anchor = BottomLeft;
}

std::map<TableControl::Slot, TableControl::Make>& TableControl::registry() {
  // Built on first use, because registrations run while the statics of other files are
  // initialised, in no fixed order.
  static std::map<Slot, Make> all;
  return all;
}

bool TableControl::endRequest() {
  // Must be read before stop() ends the wait.
  bool pending = answerTimeout_.running();
  answerTimeout_.stop();
  return pending;
}

Button& TableControl::addButton(Slot slot, const ControlButton& builtIn, std::function<void()> tapped) {
  auto look = table_.getControlButton(slot).value_or(builtIn);
  auto& button =
      add<Button>(at(look.pos).tagged(buttonTag(slot)), Picture(look.normal), Picture(look.pressed), std::move(tapped));
  button.scale = {look.scale, look.scale};
  return button;
}
