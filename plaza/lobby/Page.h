// One page of the lobby. The scene shows one at a time and calls these hooks; a page overrides what it needs.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "floor/stage/Node.h"
#include "plaza/lobby/Ask.h"

struct Page : Node {
  Page() {
    size = Screen;
    anchor = BottomLeft;
  }
  const char* background = "ui/page";

  // Called in this order on the page that leaves:
  virtual void onDestroy() {}
  virtual void onExitTransitionStart() {}
  virtual void onExit() {}
  // Called in this order on the new page; most pages send their first request in the last:
  virtual void onSceneAniFinish() {}
  virtual void onEnter() {}
  virtual void onEnterTransitionFinish() {}

  virtual bool onKeyBack() { return false; }  // true: the page has handled the key
  // Events for the current page:
  virtual void onCustomFaceInfo(uint32_t /*dwUserID*/, int32_t /*dwCustomID*/) {}
  virtual void onDownloadInfo(uint32_t /*match*/) {}
  virtual void onSocreUpdate() {}
  virtual void serverNotifyChange(const std::vector<std::string>& /*notices*/) {}
  virtual void pushNotifyChange() {}
  virtual bool onStartMapNum(const std::string& /*room number*/) { return false; }
  virtual bool onStartGroup(uint32_t /*club*/) { return false; }
};
