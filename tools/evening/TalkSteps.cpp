/*
 * Drives the table's chat and microphone by touch, then polls the table's chat record until it has
 * grown. Both steps count the entries before their first touch, because a count taken later could
 * already include the answer and the wait would then never see growth. Typed text must also be
 * visible on the screen.
 */
#include "tools/evening/TalkSteps.h"

#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "plaza/talk/view/ChatControl.h"
#include "plaza/talk/view/NewChatView.h"
#include "tools/evening/Evening.h"

static std::size_t entries(Evening& evening) {
  // Zero without a table keeps the polled conditions valid even if the table goes away during a
  // wait.
  return evening.table() ? evening.table()->control<ChatControl>()->record().size() : 0;
}

bool typeChat(Evening& evening, const std::string& text) {
  auto& run = evening.run;
  auto before = entries(evening);
  if (!evening.touch("the chat button", run.tap(TableControl::buttonTag(TableControl::Chat)))) return false;
  run.tap(NewChatView::FIELD);
  run.type(text);
  evening.picture("chat-window");
  return evening.touch("the send button", run.tap(NewChatView::BT_SEND)) &&
         evening.reach("chat-bubble", [&] { return entries(evening) > before && run.sees(text); }, 10);
}

bool speak(Evening& evening, double seconds) {
  auto& run = evening.run;
  auto before = entries(evening);
  Node* button = run.find(TableControl::buttonTag(TableControl::Speak));
  if (!evening.touch("the microphone", button)) return false;
  // Press and release share one stage point, taken before time passes, so the button pointer is
  // not needed afterwards.
  Point finger = button->toStage(button->middle());
  run.stage.touch({Touch::Began, finger});
  run.pass(seconds);
  run.stage.touch({Touch::Ended, finger});
  return evening.reach("voice-message", [&] { return entries(evening) > before; }, 10);
}
