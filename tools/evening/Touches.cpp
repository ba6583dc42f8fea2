#include "tools/evening/Touches.h"

#include "floor/widget/TextField.h"

bool openPage(Evening& evening, int button, const std::string& place, int page) {
  return evening.touch("the way to " + place, evening.run.tap(button)) &&
         evening.reach(place, [&] { return evening.shows(page); });
}

bool fillField(Driver& run, int tag, const std::string& text) {
  auto* field = dynamic_cast<TextField*>(run.find(tag));
  if (!field || !run.tap(tag)) return false;
  run.stage.press(Key::End);
  for (auto left = field->text.size(); left > 0; --left) run.stage.press(Key::Backspace);
  run.type(text);
  return field->focused();
}

bool tapInRow(Driver& run, std::string_view words, int tag) {
  for (Node* row = run.find(words); row; row = row->parent())
    if (Node* button = row->child(tag)) return run.tap(button->toStage(button->middle()));
  return false;
}
