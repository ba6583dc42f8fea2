/*
 * Builds longer gestures out of single taps, keys and short waits. The functions for an Evening
 * pass their outcome through its touch and reach calls, while those for a bare Driver just return
 * it. Results are chained with &&, so the first touch that fails keeps the later ones from
 * happening.
 */
#include "tools/evening/Touches.h"

#include <algorithm>

#include "client/df.h"
#include "floor/widget/TextField.h"
#include "plaza/lobby/SceneTags.h"

static bool settle(Evening& evening) {
  evening.run.pass(.5);
  return true;
}

bool press(Evening& evening, const std::string& what, int tag) {
  return evening.touch(what, evening.run.tap(tag)) && settle(evening);
}
bool press(Evening& evening, const std::string& words) { return choose(evening, {words}) && settle(evening); }

bool choose(Evening& evening, const std::vector<std::string>& words) {
  // Stops at the first word that cannot be tapped; an empty list succeeds.
  return std::ranges::all_of(words, [&](auto& one) { return evening.touch(one, evening.run.tap(one)); });
}

bool fill(Evening& evening, int tag, const std::string& text) {
  return evening.touch("a field", fillField(evening.run, tag, text));
}

bool confirm(Evening& evening, const std::string& place) { return evening.reachWords(place, "确定") && press(evening, "确定"); }

bool openPage(Evening& evening, int button, const std::string& place, int page) {
  return evening.touch("the way to " + place, evening.run.tap(button)) && evening.reachPage(place, page);
}

bool goBack(Evening& evening, int page) {
  evening.run.stage.keyBack();
  return evening.touch("the way back", evening.run.until([&] { return evening.shows(page); }));
}

bool goHome(Evening& evening) {
  // Eight presses at most, so a page that ignores the key cannot hold the loop. At home already,
  // none is sent.
  for (int presses = 0; presses < 8 && !evening.shows(df::SCENE_GAMELIST); ++presses) {
    evening.run.stage.keyBack();
    settle(evening);
  }
  return evening.reachPage("home", df::SCENE_GAMELIST);
}

bool fillField(Driver& run, Node& node, const std::string& text) {
  auto* field = dynamic_cast<TextField*>(&node);
  if (!field) return false;
  run.tap(node);
  run.stage.press(Key::End);
  // The number of presses is fixed before the text begins to shrink, and the cursor stands at the
  // end so that each one has something to delete.
  for (auto left = field->text.size(); left > 0; --left) run.stage.press(Key::Backspace);
  run.type(text);
  return field->focused();
}

bool fillField(Driver& run, int tag, const std::string& text) {
  Node* field = run.find(tag);
  return field && fillField(run, *field, text);
}

bool tapInRow(Driver& run, std::string_view words, int tag) {
  // Climbs from the words towards the root and takes the first ancestor that has such a button, so
  // the nearest row wins over others using the same tag.
  for (Node* row = run.find(words); row; row = row->parent())
    if (Node* button = row->child(tag)) return run.tap(*button);
  return false;
}
