// What the egret says; the bubble is as large as her words.
#pragma once
#include "client/Text.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"

struct TipBubble : Sprite {
  TipBubble() : Sprite("ui/bubble", Size{72, 60}, Caps{24, 24, 10, 20}) {}
  void say(const std::string& text, int firstLine) {  // so many characters stand in the first of two lines
    words.text = funex::SubStringUTF8(text, 1, firstLine) + "\n" + funex::SubStringUTF8(text, firstLine + 1);
    words.boxed({});
    size = {words.width() + 44, words.height() + 34};
    words.pos = {size.w / 2 + 4, size.h / 2 + 2};
    words.boxed(words.box(), Left);
  }
  Label& words = add<Label>(at(0, 0), "", 22, StrongInk);
};
