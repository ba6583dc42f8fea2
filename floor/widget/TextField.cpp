/*
 * Edits and draws UTF-8 text while the node holds the stage's focus. A touch gives focus and
 * places the caret; typed, composing and pressed then change text, unfinished_ and caret_. Drawing
 * goes through shown(), which merges the text with the composition or masks it, so byte offsets
 * into text and into shown() can differ. placeOf takes the second kind and is virtual, so a
 * subclass can lay the text out otherwise and still use the caret code.
 */
#include "floor/widget/TextField.h"

#include <algorithm>
#include <cmath>

#include "floor/draw/Font.h"
#include "floor/draw/Painter.h"
#include "floor/stage/Stage.h"

TextField::TextField(Size s, std::string words, std::size_t limit, Keys keys)
    : hint(std::move(words)), limit_(limit), keys_(keys) {
  size = s;
  clips = repeats = true;
}

bool TextField::focused() const { return Stage::the().focus() == this; }

void TextField::focus() {
  // A second call must not start another blinking action or move the caret to the end again.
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
  // The caret may lie beyond the end, since text is public and can be replaced from outside; hence
  // the clamping.
  if (!masked) return text.substr(0, std::min(caret_, text.size())) + unfinished_ + text.substr(std::min(caret_, text.size()));
  std::string dots;
  for (std::size_t i = signs(text); i > 0; --i) dots += "●";
  return dots;
}

std::size_t TextField::shownBeforeCaret() const {
  std::string_view before = std::string_view(text).substr(0, caret_);
  // Each dot takes three bytes in UTF-8, whatever the length of the character it hides. Unmasked,
  // the caret stands behind the composition.
  return masked ? 3 * signs(before) : before.size() + unfinished_.size();
}

static constexpr double Inset = 2, HintScale = .9;

bool TextField::fits(std::string_view words) const {
  double wide = 0;
  nextLine(words, points * HintScale, false, 0, &wide);
  // nextLine takes the line it measured off words, so a rest means that more than one line is
  // needed.
  return words.empty() && wide <= size.w - 2 * Inset;
}

double TextField::textStart() const {  // a long text is scrolled so far that the caret stays in view
  if (double spare = centred ? size.w - textWidth(shown(), points) : 0; spare > 4 * Inset) return spare / 2;
  // With w 200 and 250 of text before the caret the start is 2 - (250 - 200 + 8) = -56, which puts
  // the caret at 194.
  return Inset - (focused() ? std::max(0., textWidth(shown().substr(0, shownBeforeCaret()), points) - size.w + 4 * Inset) : 0);
}

Point TextField::placeOf(std::size_t bytes) const {
  return {textStart() + textWidth(shown().substr(0, bytes), points), size.h / 2};
}

void TextField::drawCaret(Painter& p) const {
  if (!focused() || !blink_) return;
  Point middle = placeOf(shownBeforeCaret());
  p.fill({middle.x, middle.y - points * .6, 2, points * 1.2}, colour);
}

void TextField::draw(Painter& p) const {
  std::string now = shown();
  if (now.empty() && !focused())
    return p.text(hint, points * HintScale, HintInk, {Inset, 0, size.w - 2 * Inset, size.h}, centred ? Centre : Left);
  p.text(now, {.points = points, .colour = colour}, {textStart(), 0, size.w, size.h}, Left, false);
  drawCaret(p);
}

bool TextField::touched(const Touch& t) {
  if (t.phase == Touch::Began) return under(t.at);
  if (t.phase != Touch::Ended || !under(t.at)) return true;
  bool first = !focused();
  focus();
  if (!first || keys_ == Any) placeCaretNear(toLocal(t.at));  // first behind a number: 25 typed before its 0 would read 250
  return true;
}

void TextField::placeCaretNear(Point finger) {
  constexpr double LineFirst = 1000;  // the nearest line counts before the nearest character
  std::size_t nearest = text.size();
  double least = HUGE_VAL;
  // Masked or composing, the loop is skipped and the caret goes to the end, because offsets into
  // text would not match the shown ones. Otherwise it tries the character boundaries from the end
  // down to 0; on a tie the later one wins.
  for (std::string_view before = text; !masked && unfinished_.empty(); before = withoutLast(before)) {
    Point off = placeOf(before.size()) - finger;
    double distance = std::abs(off.y) * LineFirst + std::abs(off.x);
    if (distance < least) least = distance, nearest = before.size();
    if (before.empty()) break;
  }
  caret_ = nearest;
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
    // The limit counts characters, not bytes. A refused character is skipped and the rest still
    // tried.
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
  // left and right are the boundaries next to the caret. With caret 3 in "aéb" they are 1 and 4,
  // so Backspace takes both bytes of é.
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
