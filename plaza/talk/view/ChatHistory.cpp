#include "plaza/talk/view/ChatHistory.h"

#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "plaza/media/VoiceControl.h"

static constexpr double NameHeight = 34, LineHeight = 30, VoiceHeight = 60, Gap = 12, Bubble = 244, LongestBubble = 566;
static constexpr Colour OwnName{31, 111, 99, 255};

static double heightOf(const ChatEntry& entry) {
  return NameHeight + (entry.isVoice() ? VoiceHeight : LineHeight * double(entry.lines.size())) + Gap;
}

struct ChatHistory::Cell : Node {  // its origin is its top left corner
  Label& name = add<Label>(at(6, -NameHeight / 2, Left), "", 22).strong();
  Node& lines = add<Node>(at(6, -NameHeight));
  Sprite& bubble = add<Sprite>(at(2, -NameHeight, TopLeft), "ui/chat_voice", Size{}, PlateCaps);
  Sprite& ear = bubble.add<Sprite>(at(46, 31));
  Label& seconds = bubble.add<Label>(at(0, 31, Right), "", 26, StrongInk).strong();
  const ChatEntry* shown = nullptr;

  void fill(const ChatEntry& entry, Voices voices) {
    shown = &entry;
    name.text = entry.szNickName + "：";
    name.colour = entry.own ? OwnName : CaptionInk;
    bubble.visible = entry.isVoice();
    bubble.size = {voices == Growing ? std::min(Bubble + Bubble * entry.seconds / 10, LongestBubble) : Bubble, VoiceHeight};
    seconds.pos.x = bubble.size.w - 24;
    seconds.text = std::to_string(entry.seconds) + "'";
    lines.clear();
    for (double y = -LineHeight / 2; auto& line : entry.lines) {
      fitWidth(lines.add<Label>(at(0, y, Left), line, 28, Ink), 580);
      y -= LineHeight;
    }
  }
};

ChatHistory::ChatHistory(Size view, const ChatRecord& record, Voices voices)
    : Scroller(view), record_(record), voices_(voices), empty_(add<Sprite>(at(middle()), "ui/chat_empty")) {
  reload();
}

void ChatHistory::reload() {
  for (auto* cell : cells_) cell->shown = nullptr;
  empty_.visible = record_.empty();
  ends_.clear();
  double depth = 0;
  for (auto& entry : record_) ends_.push_back(depth += heightOf(entry));
  setLength(depth);
  scrollTo(furthest());
}

std::size_t ChatHistory::entryAt(double depth) const {
  return std::size_t(std::ranges::upper_bound(ends_, depth) - ends_.begin());
}

void ChatHistory::laidOut() {
  for (auto* cell : cells_) cell->visible = false;
  std::size_t first = entryAt(offset()), end = std::min(ends_.size(), entryAt(offset() + view()) + 1);
  while (first + cells_.size() < end) cells_.push_back(&content.add<Cell>());
  for (std::size_t i = first; i < end; ++i) {
    auto& entry = record_[i];
    auto& cell = *cells_[i % cells_.size()];  // an entry keeps its cell while it scrolls
    if (cell.shown != &entry) cell.fill(entry, voices_);
    cell.visible = true;
    cell.pos = {0, length() - ends_[i] + heightOf(entry)};
    cell.ear.picture = "ui/ear_" + std::to_string(entry.voice == playing_ ? ear_ : RestingEar);
  }
}

void ChatHistory::tappedAt(Point p) {
  auto i = entryAt(length() - p.y);
  if (i < ends_.size() && record_[i].isVoice() && playing_.empty() && !VoiceControl.isMediaPlaying()) play(record_[i]);
}

void ChatHistory::play(const ChatEntry& entry) {
  VoiceControl.playMediaRecord(entry.voice);
  if (voices_ == Growing) return;
  playing_ = entry.voice;
  earClock_.every(.25, [this] {
    ear_ = ear_ % RestingEar + 1;
    laidOut();
  });
  playClock_.after(entry.seconds, [this] {
    earClock_.stop();
    playing_.clear();
    laidOut();
  });
}
