#include "floor/widget/TextField.h"

#include <algorithm>

#include "floor/draw/Font.h"
#include "floor/draw/Painter.h"
#include "floor/stage/Stage.h"

static constexpr Colour Faint{154, 156, 134, 255};  // of the hint

TextField::TextField(Size s, std::string hint, std::size_t limit, Keys keys)
    : hint_(std::move(hint)), limit_(limit), keys_(keys) {
  size = s;
  clips = true;
}

bool TextField::focused() const { return Stage::the().focus() == this; }

void TextField::focus() {
  if (focused()) return;
  Stage::the().focusOn(this);
  caret_ = text.size();
  blink_ = true;
  run(forever(wait(.5), call([this] { blink_ = !blink_; })));
  if (began) began();
}
void TextField::focusLost() {
  stopActions();
  unfinished_.clear();
}

std::string TextField::shown() const {
  if (!masked) return text.substr(0, std::min(caret_, text.size())) + unfinished_ + text.substr(std::min(caret_, text.size()));
  std::string dots;
  for (std::size_t i = signs(text); i > 0; --i) dots += "●";
  return dots;
}

void TextField::draw(Painter& p) const {
  std::string now = shown();
  Rect all{2, 0, size.w - 4, size.h};
  if (now.empty() && !focused()) return p.text(hint_, points * .9, Faint, all, Left);
  std::size_t before = masked ? 3 * signs(std::string_view(text).substr(0, std::min(caret_, text.size())))
                              : std::min(caret_, text.size()) + unfinished_.size();
  double caret = textWidth(std::string_view(now).substr(0, before), points), wide = textWidth(now, points);
  double shift = focused() ? std::max(0., caret - all.w + 4) : 0;  // the caret stays in view
  p.text(now, {.points = points, .colour = colour}, {all.x - shift, 0, std::max(all.w, wide), size.h}, Left, false);
  if (focused() && blink_) p.fill({all.x + caret - shift, (size.h - points * 1.2) / 2, 2, points * 1.2}, colour);
}

bool TextField::touched(const Touch& t) {
  if (t.phase == Touch::Began) return under(t.at);
  if (t.phase == Touch::Ended && under(t.at)) focus();
  return true;
}

void TextField::typed(std::string_view more) {
  unfinished_.clear();
  caret_ = std::min(caret_, text.size());
  std::size_t count = signs(text);
  bool any = false;
  while (!more.empty()) {
    std::string_view before = more;
    char32_t sign = nextSign(more);
    bool digit = sign >= '0' && sign <= '9';
    if (sign < ' ' || count >= limit_ || (keys_ == Number && !digit) || (keys_ == Decimal && !digit && sign != '.')) continue;
    if (accepts && !accepts(sign)) continue;
    text.insert(caret_, before.substr(0, before.size() - more.size()));
    caret_ += before.size() - more.size();
    ++count;
    any = true;
  }
  if (any && changed) changed();
}

void TextField::composing(std::string_view some) { unfinished_ = some; }

void TextField::pressed(Key key) {
  if (!unfinished_.empty()) return;  // the keys belong to the input method
  caret_ = std::min(caret_, text.size());
  std::size_t left = withoutLast(std::string_view(text).substr(0, caret_)).size(), right = caret_;
  if (caret_ < text.size()) {
    std::string_view rest = std::string_view(text).substr(caret_);
    nextSign(rest);
    right = text.size() - rest.size();
  }
  auto erase = [&](std::size_t from, std::size_t to) {
    if (from == to) return;
    text.erase(from, to - from);
    caret_ = from;
    if (changed) changed();
  };
  switch (key) {
    case Key::Backspace:
      return erase(left, caret_);
    case Key::Delete:
      return erase(caret_, right);
    case Key::Left:
      caret_ = left;
      break;
    case Key::Right:
      caret_ = right;
      break;
    case Key::Home:
      caret_ = 0;
      break;
    case Key::End:
      caret_ = text.size();
      break;
    case Key::Return:
      if (returned) returned();
  }
}
