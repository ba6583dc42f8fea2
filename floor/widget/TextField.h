// A one-line text input. It draws no frame: the page places it over one.
#pragma once
#include <functional>
#include <string>

#include "floor/stage/Node.h"

struct TextField : Node {
  enum Keys { Any, Number, Decimal };
  TextField(Size, std::string hint, std::size_t limit, Keys = Any);
  std::string text, hint;
  bool masked = false, centred = false;
  double points = 28;
  Colour colour = Ink;
  std::function<void()> changed, returned, began;
  std::function<bool(char32_t)> accepts;  // optional filter: false refuses the character
  void focus();
  bool focused() const;
  bool fits(std::string_view hint) const;  // in the field's one line

 protected:
  void draw(Painter&) const override;
  bool touched(const Touch&) override;
  void typed(std::string_view) override;
  void composing(std::string_view) override;
  void pressed(Key) override;
  void focusLost() override;
  std::string_view reads() const override { return text.empty() ? std::string_view(hint) : masked ? std::string_view() : text; }

  std::string shown() const;
  std::size_t shownBeforeCaret() const;                 // bytes
  virtual Point placeOf(std::size_t shownBytes) const;  // the caret's position there, after scrolling
  void drawCaret(Painter&) const;

 private:
  void placeCaretNear(Point);
  double textStart() const;
  std::string unfinished_;         // what an input method is still composing
  std::size_t limit_, caret_ = 0;  // caret: in bytes
  Keys keys_;
  bool blink_ = false;
};
