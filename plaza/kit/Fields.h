// What forms are made of: fields in their frames, a number between minus and plus, radio buttons with captions.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "floor/widget/Choices.h"
#include "floor/widget/TextField.h"

struct Input {
  Size frame{280, 62};
  std::string hint = {};
  std::size_t limit = 32;  // characters
  TextField::Keys keys = TextField::Any;
  double points = 26;
};
TextField& addInput(Node& parent, Place, const Input&);     // the place's tag goes to the field
TextField& addTextArea(Node& parent, Place, const Input&);  // several lines

class NumberField : public Node {
 public:
  enum { BT_MINUS = 9011, BT_PLUS, FIELD };
  struct Limits {
    int64_t min = 0, max = 9'999'999'999;  // the minimum wins when it exceeds the maximum
  };
  explicit NumberField(Limits, std::string hint = {}, std::size_t digits = 10, double frameWidth = 220);  // shows the minimum
  TextField& field;
  Limits limits;
  bool stepsFromEmpty = true;     // plus and minus take an empty field for 0; otherwise they leave it alone
  std::function<void()> changed;  // called after typing, plus or minus

  std::optional<int64_t> written() const;  // the number as typed, even outside the limits
  int64_t getInputValue();                 // clamps to the limits and shows the result; for other forms
  void setOperateScore(int64_t number) { field.text = std::to_string(number); }
  void onOperateScore(int64_t by);
};

// Radio buttons in a row, `pitch` apart; the place is the left end of the first. Option n has the tag `firstTag` + n.
Choice& addRadios(Node& parent, Point, const std::vector<std::string>& captions, double pitch, std::function<void(int)> changed,
                  int firstTag = 9100);
