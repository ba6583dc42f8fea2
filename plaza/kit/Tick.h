// A check box with its words; touching either one ticks it.
#pragma once
#include "floor/widget/Choices.h"
#include "floor/widget/Label.h"

struct Tick : Node {
  Tick(const std::string& words, bool on, Colour ink);
  Label& words;
  CheckBox& box;
};
