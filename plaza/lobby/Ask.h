// Any node of the lobby (page, dialog, tab) sends a request in one line, under the wait layer. The request is a hidden child of
// the asker: when the asker is removed or clears its children, the link closes, the wait ends and no callback runs.
//
//   ask(*this, [=](BankFrame& bank) { bank.onSaveScore(score); }, [this](const FrameResult&) { showScore(); });
//   ask(*this, proService("GetAwardList", form), [this](const WebResult& answer) { show(answer.Data); }, {.cancelAfter = 3});
//   waitFor<Rows>(*this, [&](Reply<Rows> done) { frame.query(done); }, [this](const Rows& rows) { show(rows); });
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "client/Web.h"
#include "floor/stage/Steps.h"
#include "plaza/link/BaseFrame.h"
#include "plaza/lobby/Wait.h"

template <class Result>
using Answered = std::function<void(const Result&)>;

template <class Result>
struct AskOptions {
  Answered<Result> failed = {};            // called on refusal or timeout; without it the player gets a red toast
  std::optional<double> cancelAfter = {};  // seconds until the player may close the wait layer, which drops the answer
  std::function<void()> cancelled = {};
  std::string message = {};  // on the wait layer
  bool quiet = false;        // no wait layer
  bool dimmed = true;
};

class Question : public Node {
 public:
  template <class Result>
  explicit Question(const AskOptions<Result>& options)
      : cancelAfter_(options.cancelAfter),
        cancelled_(options.cancelled),
        message_(options.message),
        quiet_(options.quiet),
        dimmed_(options.dimmed) {
    visible = false;
  }
  template <class Result>
  Reply<Result> answeredBy(Answered<Result> then) {  // only the first answer counts
    return bind([this, then = std::move(then)](const Result& result) {
      answered_ = isAnswer(result);
      remove();
      then(result);
    });
  }
  std::shared_ptr<void> link;  // freed with the question when the turn ends, never inside its own callback

 private:
  static bool isAnswer(const funex::WebResult& result) { return result.answered; }
  static bool isAnswer(const FrameResult& result) { return !result.error; }
  static bool isAnswer(const auto&) { return true; }
  void entered() override;
  void leaving() override;
  std::optional<double> cancelAfter_;
  std::function<void()> cancelled_;
  std::string message_;
  bool quiet_, dimmed_;
  bool answered_ = false;
  WaitHold hold_;
};

// Anything that answers through a Reply. Every answer goes to onAnswer.
template <class Result>
void waitFor(Node& asker, const std::function<void(Reply<Result>)>& begin, Answered<Result> onAnswer,
             const AskOptions<Result>& options = {}) {
  begin(asker.add<Question>(options).answeredBy(std::move(onAnswer)));
}

// A web request. onAnswer gets only an answer whose Result is true.
void ask(Node& asker, const funex::WebAction&, Answered<funex::WebResult> onAnswer, const AskOptions<funex::WebResult>& = {});
answer<funex::WebResult> answerTo(Node& asker, funex::WebAction);  // for co_await; it returns failures too

// A request on a link of its own, of the class that `request` takes. onAnswer gets only a code that is not negative.
Answered<FrameResult> sortedOut(Answered<FrameResult> onAnswer, Answered<FrameResult> failed);
template <class T, class R, class Link>
std::type_identity<Link> linkOf(R (T::*)(Link&) const);
template <class Request, class Link = typename decltype(linkOf(&Request::operator()))::type>
void ask(Node& asker, Request request, Answered<FrameResult> onAnswer, const AskOptions<FrameResult>& options = {}) {
  auto& question = asker.add<Question>(options);
  auto link = std::make_shared<Link>(question.answeredBy(sortedOut(std::move(onAnswer), options.failed)));
  question.link = link;
  link->quiet = options.quiet;
  request(*link);
}
