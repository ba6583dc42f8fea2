// One page of the lobby. The scene shows one at a time and calls these hooks; a page overrides what it needs.
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "client/Web.h"
#include "floor/stage/Node.h"
#include "plaza/link/BaseFrame.h"

struct WebQuestion {
  std::string url;
  funex::Form form;                                // none: a plain question
  std::string failure = "网络连接失败，请重试！";  // when nothing comes, or a refusal without words
};

struct Page : Node {
  Page() {
    size = Screen;
    anchor = BottomLeft;
  }
  const char* background = "ui/page";

  // The scene, on the page that goes:
  virtual void onDestroy() {}
  virtual void onExitTransitionStart() {}
  virtual void onExit() {}
  // and on the page that comes, most of which ask their first question in the last:
  virtual void onSceneAniFinish() {}
  virtual void onEnter() {}
  virtual void onEnterTransitionFinish() {}

  virtual bool onKeyBack() { return false; }  // true: the page had its own use for the key
  // News for the page on show:
  virtual void onCustomFaceInfo(uint32_t /*dwUserID*/, int32_t /*dwCustomID*/) {}
  virtual void onDownloadInfo(uint32_t /*match*/) {}
  virtual void onSocreUpdate() {}
  virtual void serverNotifyChange() {}
  virtual void pushNotifyChange() {}
  virtual bool onStartMapNum(const std::string& /*room number*/) { return false; }
  virtual bool onStartGroup(uint32_t /*club*/) { return false; }

  // Asks a server while the wait layer stands. The link is the page's own: when the page goes, it closes and is not heard of
  // again. What fails is told to the player, unless the page has its own use for it.
  //
  //   ask([=](BankFrame& bank) { bank.onSaveScore(score); }, [this](const FrameResult&) { showScore(); });
  //   ask({"http://…", form}, [this](const funex::WebResult& answer) { show(answer.Data); });
  using Answered = std::function<void(const FrameResult&)>;
  template <class Request>
  void ask(Request request, Answered onAnswer, Answered onFailure = {}) {
    using Link = typename decltype(linkOf(&Request::operator()))::type;
    int number = ++asked_;
    auto link = std::make_shared<Link>(awaited(number, std::move(onAnswer), std::move(onFailure)));
    links_[number] = link;
    request(*link);
  }
  void ask(const WebQuestion&, std::function<void(const funex::WebResult&)> onAnswer);

 private:
  template <class T, class R, class Link>
  static std::type_identity<Link> linkOf(R (T::*)(Link&) const);
  Reply<FrameResult> awaited(int number, Answered, Answered failed);
  void beginWait();
  void endWait();  // with the last answer that is still expected
  std::map<int, std::shared_ptr<void>> links_;
  int asked_ = 0, waiting_ = 0;
};
