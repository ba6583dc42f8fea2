#include "plaza/talk/view/ChatView.h"

#include "floor/stage/Stage.h"
#include "floor/widget/Button.h"
#include "floor/widget/ScrollThumb.h"
#include "floor/widget/Toast.h"
#include "plaza/kit/Fields.h"

ChatView::ChatView(const ChatRecord& record, Send send, ChatHistory::Voices voices)
    : Dialog({.frame = "ui/chat_panel", .at = {660, 402}, .close = {}, .dim = 0, .layer = Layers::Dialog - 1}),
      history_(frame.add<ChatHistory>(AreaPlace, Size{Area.w, Area.h - 14}, record, voices)),
      field_(addInput(frame, at(266, 76).tagged(FIELD), {.frame = {440, 68}, .hint = "请输入聊天信息", .limit = 64})),
      send_(std::move(send)) {
  if (voices == ChatHistory::Growing) history_.add<ScrollThumb>(history_);
  frame.add<Fill>(at(340, 123), PaperRule, Size{584, 2});
  frame.add<Button>(at(566, 74).tagged(BT_SEND), "ui/chat_send", [this] { sendField(); });
  field_.returned = [this] { sendField(); };
}

void ChatView::dismiss() {
  if (field_.focused()) Stage::the().focusOn(nullptr);
  visible = false;
}

bool ChatView::touched(const Touch& touch) {
  if (touch.phase == Touch::Began && !frame.under(touch.at)) dismiss();
  return true;
}

void ChatView::sendField() { onSendUserChat(std::exchange(field_.text, {})); }

void ChatView::onSendUserChat(const std::string& text) {
  static constexpr double Pause = 2;
  if (text.empty()) return;
  double now = Stage::the().now();
  if (now - m_lRecordTime <= Pause) return showToast(parent(), "请不要发送太频繁，亲~");
  m_lRecordTime = now;
  dismiss();
  send_(text);
}
