// The chat window: history, phrases and emoticons, over a field to type in. It is hidden, not closed, and keeps its tab and text.
#pragma once
#include <array>

#include "client/Dialog.h"
#include "plaza/talk/ChatRecord.h"

class ChatHistory;
struct TextField;

class NewChatView : public Dialog {
 public:
  enum { TAB_HISTORY = 2100, TAB_PHRASES, TAB_IMAGES, FIELD, BT_SEND, FIRST_IMAGE };
  using Send = std::function<void(const std::string&)>;
  NewChatView(const ChatRecord&, Send);
  void show() { visible = true; }
  void onUpdateRecord();

 private:
  void addTabs();
  Node& addImages();
  void showTab(int index);
  void dismiss() override;
  bool touched(const Touch&) override;
  void sendField();
  void sendCode(const std::string&);
  void onSendUserChat(const std::string& text);

  Send send_;
  ChatHistory& history_;
  TextField& field_;
  std::array<Node*, 3> pages_{};
  double m_lRecordTime = -1e9;  // of the last send
  bool m_bInputing = false;     // the keyboard of iOS is up: the next tap only puts it away
};
