#include "plaza/talk/view/NewChatView.h"

#include <cmath>

#include "client/Profile.h"
#include "client/df.h"
#include "floor/stage/Stage.h"
#include "floor/widget/Button.h"
#include "floor/widget/Label.h"
#include "floor/widget/Toast.h"
#include "plaza/kit/Fields.h"
#include "plaza/kit/Tints.h"
#include "plaza/talk/view/ChatHistory.h"

static constexpr Place AreaPlace = at(48, 124, BottomLeft);
static constexpr Size Area{590, 388};

namespace {
// A finger may slip a little and still choose the phrase that it lifts from; a longer move scrolls.
class PhraseList : public Scroller {
 public:
  explicit PhraseList(std::function<void(int)> chosen) : Scroller(Area), chosen_(std::move(chosen)) {
    setLength(RowHeight * df::CHAT_WORD.size());
    for (double top = length(); auto* phrase : df::CHAT_WORD) {
      labels_.push_back(&content.add<Label>(at(8, top - RowHeight / 2, Left), phrase, 28, Ink));
      top -= RowHeight;
      content.add<Fill>(at(0, top, BottomLeft), PaperRule, Size{Area.w, 2});
    }
  }

 private:
  static constexpr double RowHeight = 60, Slip = 20;

  bool touched(const Touch& touch) override {
    if (!Scroller::touched(touch)) return false;
    if (touch.phase == Touch::Began) down_ = touch.at;
    bool held = touch.phase == Touch::Began || touch.phase == Touch::Moved;
    int row = under(touch.at) ? int(std::floor((length() - content.toLocal(touch.at).y) / RowHeight)) : -1;
    for (int i = 0; auto* label : labels_) label->colour = i++ == row && held ? Tint::Cinnabar : Ink;
    if (touch.phase == Touch::Ended && CheckMove(touch.at) && row >= 0 && row < int(labels_.size())) chosen_(row);
    return true;
  }
  bool CheckMove(Point to) const { return std::abs(to.x - down_.x) <= Slip && std::abs(to.y - down_.y) <= Slip; }

  std::function<void(int)> chosen_;
  std::vector<Label*> labels_;
  Point down_;
};
}  // namespace

NewChatView::NewChatView(const ChatRecord& record, Send send)
    : Dialog({.frame = "ui/chat_panel", .at = {660, 402}, .close = {}, .dim = 0, .layer = Layers::Dialog - 1}),
      send_(std::move(send)),
      history_(frame.add<ChatHistory>(AreaPlace, Size{Area.w, Area.h - 14}, record)),
      field_(addInput(frame, at(266, 76).tagged(FIELD), {.frame = {440, 68}, .hint = "请输入聊天信息", .limit = 64})) {
  auto& phrases = frame.add<PhraseList>(AreaPlace, [this](int phrase) { sendCode(df::CHAT_WORD_CODE(phrase)); });
  pages_ = {&history_, &phrases, &addImages()};
  addTabs();
  frame.add<Fill>(at(340, 123), PaperRule, Size{584, 2});
  frame.add<Button>(at(566, 74).tagged(BT_SEND), "ui/chat_send", [this] { sendField(); });
  field_.began = [this] { m_bInputing = appdf.platform == Platform::iOS; };
  field_.returned = [this] { sendField(); };
}

void NewChatView::addTabs() {
  auto& tabs = frame.add<Choice>(at(0, 0, BottomLeft), [this](int index) { showTab(index); });
  for (int i = 0; i < int(pages_.size()); ++i) {
    auto picture = "ui/chat_tab_" + std::to_string(i + 1);
    tabs.tab(at(-48, 432 - 96 * i).tagged(TAB_HISTORY + i), picture);
  }
  showTab(tabs.chosen = TAB_IMAGES - TAB_HISTORY);
}

Node& NewChatView::addImages() {
  auto& page = frame.add<Node>(AreaPlace);
  for (int i = 0; i < df::CHAT_IMAGES; ++i) {
    Picture face = df::CHAT_IMAGE_PATH(i + 1);
    auto place = at(60 + 116 * (i % 5), 308 - 116 * (i / 5)).tagged(FIRST_IMAGE + i);
    page.add<Button>(place, face, face, [this, i] { sendCode(df::CHAT_IMAGE(i + 1)); }).scale = {.5, .5};
  }
  return page;
}

void NewChatView::showTab(int index) {
  m_bInputing = false;
  for (int i = 0; auto* page : pages_) page->visible = i++ == index;
}

void NewChatView::onUpdateRecord() { history_.reload(); }

void NewChatView::dismiss() {
  if (field_.focused()) Stage::the().focusOn(nullptr);
  visible = m_bInputing = false;
}

bool NewChatView::touched(const Touch& touch) {
  if (touch.phase == Touch::Began && !frame.under(touch.at)) dismiss();
  return true;
}

// ---- Sending

void NewChatView::sendField() { onSendUserChat(std::exchange(field_.text, {})); }

void NewChatView::sendCode(const std::string& code) {
  if (!std::exchange(m_bInputing, false)) onSendUserChat(code);
}

void NewChatView::onSendUserChat(const std::string& text) {
  static constexpr double Pause = 2;
  if (text.empty()) return;
  double now = Stage::the().now();
  if (now - m_lRecordTime <= Pause) return showToast(parent(), "请不要发送太频繁，亲~");
  m_lRecordTime = now;
  dismiss();
  send_(text);
}
