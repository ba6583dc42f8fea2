// The chat window: history, phrases and emoticons, over a field to type in. It is hidden, not closed, and keeps its tab and text.
#pragma once
#include <array>

#include "plaza/talk/view/ChatView.h"

class NewChatView : public ChatView {
 public:
  enum { TAB_HISTORY = 2100, TAB_PHRASES, TAB_IMAGES, FIRST_IMAGE = BT_SEND + 1 };
  NewChatView(const ChatRecord&, Send);

 private:
  void addTabs();
  Node& addImages();
  void showTab(int index);
  void dismiss() override;
  void sendCode(const std::string&);

  std::array<Node*, 3> pages_{};
  bool m_bInputing = false;  // the keyboard of iOS is up: the next tap only puts it away
};
