// A chat window of one page: the history over a field to type in. This edition opens NewChatView, which adds tabs to it.
#pragma once
#include "client/Dialog.h"
#include "plaza/talk/view/ChatHistory.h"

struct TextField;

class ChatView : public Dialog {
 public:
  enum { FIELD = 2103, BT_SEND };
  using Send = std::function<void(const std::string&)>;
  ChatView(const ChatRecord&, Send, ChatHistory::Voices = ChatHistory::Growing);
  void show() { visible = true; }
  void onUpdateRecord() { history_.reload(); }

 protected:
  static constexpr Place AreaPlace = at(48, 124, BottomLeft);
  static constexpr Size Area{590, 388};
  void dismiss() override;
  void onSendUserChat(const std::string& text);

  ChatHistory& history_;
  TextField& field_;

 private:
  bool touched(const Touch&) override;
  void sendField();

  Send send_;
  double m_lRecordTime = -1e9;  // of the last send
};
