#include "floor/widget/Toast.h"
#include "plaza/lobby/Page.h"
#include "plaza/lobby/view/ClientScene.h"

void Page::beginWait() {
  ++waiting_;
  if (auto* scene = above<ClientScene>()) scene->showPopWait();
}

void Page::endWait() {
  if (--waiting_) return;
  if (auto* scene = above<ClientScene>()) scene->dismissPopWait();
}

Reply<FrameResult> Page::awaited(int number, Answered answered, Answered failed) {
  beginWait();
  return bind([=, this](const FrameResult& result) {
    after(0, [link = links_[number]] {});  // it is still speaking: let it end first
    links_.erase(number);
    endWait();
    if (result.code >= 0) return answered(result);
    if (failed) return failed(result);
    if (!result.message.empty()) showToast(above<Scene>(), result.message, 2, Red);
  });
}

void Page::ask(const WebQuestion& question, std::function<void(const funex::WebResult&)> onAnswer) {
  beginWait();
  Reply<funex::WebResult> answered = bind([=, this, failure = question.failure](const funex::WebResult& answer) {
    endWait();
    if (answer.Result) return onAnswer(answer);
    showToast(above<Scene>(), answer.Message.empty() ? failure : answer.Message, 2, Red);
  });
  question.form.empty() ? funex::onHttpJsionTable(question.url, answered)
                        : funex::onHttpJsionTable(question.url, question.form, answered);
}
