#include "plaza/talk/view/NewChatView.h"

#include <cmath>

#include "client/Profile.h"
#include "client/df.h"
#include "floor/widget/Button.h"
#include "floor/widget/Choices.h"
#include "floor/widget/Label.h"
#include "floor/widget/TextField.h"
#include "plaza/kit/Tints.h"

namespace {
// A finger may slip a little and still choose the phrase that it lifts from; a longer move scrolls.
class PhraseList : public Scroller {
 public:
  PhraseList(Size view, std::function<void(int)> chosen) : Scroller(view), chosen_(std::move(chosen)) {
    setLength(RowHeight * df::CHAT_WORD.size());
    for (double top = length(); auto* phrase : df::CHAT_WORD) {
      labels_.push_back(&content.add<Label>(at(8, top - RowHeight / 2, Left), phrase, 28, Ink));
      top -= RowHeight;
      content.add<Fill>(at(0, top, BottomLeft), PaperRule, Size{view.w, 2});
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

NewChatView::NewChatView(const ChatRecord& record, Send send) : ChatView(record, std::move(send), ChatHistory::Animated) {
  auto& phrases = frame.add<PhraseList>(AreaPlace, Area, [this](int phrase) { sendCode(df::CHAT_WORD_CODE(phrase)); });
  pages_ = {&history_, &phrases, &addImages()};
  addTabs();
  field_.began = [this] { m_bInputing = appdf.platform == Platform::iOS; };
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

void NewChatView::dismiss() {
  ChatView::dismiss();
  m_bInputing = false;
}

void NewChatView::sendCode(const std::string& code) {
  if (!std::exchange(m_bInputing, false)) onSendUserChat(code);
}
