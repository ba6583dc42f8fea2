// What the screens of a running match have in common: title, scenery and large numbers.
#pragma once
#include "floor/widget/ImageText.h"
#include "floor/widget/LabelRow.h"
#include "floor/widget/Sprite.h"

struct MatchTitle : Sprite {  // positions itself
  MatchTitle(uint16_t wKindID, const std::string& szMatchName);
};

void addDragonBoats(Node& lake);

struct BigNumber : CImageText {  // digits and : / -; 'y' draws 月 and 'r' 日
  BigNumber(std::string text, Colour, double scale = 1);
};

class FeePlate : public Sprite {  // an amount and its currency on a dark plate that grows to fit
 public:
  FeePlate(int64_t amount, uint8_t cbFeeType);
};
