/*
 * Shows a message with a confirm button and, if asked for, a cancel button. Whichever way the box
 * is answered, the matching listener goes through answer.
 */
#include "plaza/match/view/CMatchAlert.h"

#include "floor/widget/Button.h"
#include "floor/widget/Label.h"

CMatchAlert::CMatchAlert(const std::string& message, MatchAnswers answers)
    : Dialog({.frame = "query_bg_def", .title = "ui/dialog_match_alert"}), answers_(std::move(answers)) {
  // Without a cancel button the confirm button stands in the middle; with one, each is a quarter
  // of the frame's width to its side.
  double middle = frame.width() / 2, aside = answers_.cancelButton ? frame.width() / 4 : 0;
  fitHeight(frame.add<Label>(at(middle, 275), message, 32, Ink).boxed({620, 0}), 240);
  frame.add<Button>(at(middle + aside, 85).tagged(BT_CONFIRM), "bt_query_confirm", [this] { answer(answers_.confirm); });
  if (answers_.cancelButton)
    frame.add<Button>(at(middle - aside, 85).tagged(BT_CANCEL), "bt_query_cancel", [this] { dismiss(); });
}

void CMatchAlert::show(Node& page, const std::string& message, MatchAnswers answers) {
  if (auto* open = page.child<CMatchAlert>()) open->remove();
  page.add<CMatchAlert>(message, std::move(answers));
}

void CMatchAlert::answer(const Reply<>& listener) {
  // The listener runs only if close() reports true, which keeps a second press from calling it
  // again.
  if (close()) listener();
}
