#include "plaza/lobby/Ask.h"

#include "client/Text.h"
#include "floor/widget/Toast.h"
#include "plaza/lobby/view/ClientScene.h"

using funex::WebResult;

void Question::entered() {
  auto* scene = above<ClientScene>();
  if (quiet_ || !scene) return;
  Wait wait{.dimmed = dimmed_, .delay = cancelAfter_.value_or(0), .message = message_};
  if (cancelAfter_)
    wait.cancel = bind([this] {
      remove();
      if (cancelled_) cancelled_();
    });
  hold_ = scene->hold(std::move(wait));
}

// Whatever was asked for may have been done and paid all the same.
void Question::leaving() {
  auto* scene = above<ClientScene>();
  if (!answered_ && !quiet_ && scene) scene->refreshBalances();
  hold_.end();
}

static void complain(const std::string& words) { showToast(nullptr, words, 2, Red); }

Answered<FrameResult> sortedOut(Answered<FrameResult> onAnswer, Answered<FrameResult> failed) {
  return [=](const FrameResult& result) {
    if (result.code >= 0) return onAnswer(result);
    failed ? failed(result) : complain(result.message);
  };
}

void ask(Node& asker, const funex::WebAction& action, Answered<WebResult> onAnswer, const AskOptions<WebResult>& options) {
  auto sortOut = [onAnswer, failed = options.failed](const WebResult& answer) {
    if (answer.Result) return onAnswer(answer);
    failed ? failed(answer) : complain(textOr(answer.Message, "网络连接失败，请重试！"));
  };
  auto closable = options;
  if (!closable.cancelAfter) {  // closing the wait counts as no answer: the page warns before an exchange is sent twice
    closable.cancelAfter = BaseFrame::LongWait;
    closable.cancelled = [sortOut] { sortOut({}); };
  }
  waitFor<WebResult>(asker, [&](Reply<WebResult> done) { funex::onHttpJsionTable(action, std::move(done)); }, sortOut, closable);
}

answer<WebResult> answerTo(Node& asker, funex::WebAction action) {
  return {asker, [&asker, action](Reply<WebResult> done) { ask(asker, action, done, {.failed = done}); }};
}
