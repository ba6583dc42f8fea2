// Colours for `Node::tint`, and the white digits that are made to take them. Grey is `Node::grey`.
#pragma once
#include <cstdint>

#include "floor/widget/ImageText.h"
#include "floor/widget/Label.h"

namespace Tint {
// Light ones: on lacquer, on "ui/slice_dark" or on "ui/chip", never on paper.
inline constexpr Colour Gold{255, 214, 92}, Green{126, 240, 150}, Medal{255, 176, 120}, Time{255, 240, 194}, Red{255, 120, 96};
inline constexpr Colour Shadow{110, 110, 110};  // darkens a coloured picture
// Dark ones: on paper.
inline constexpr Colour Jade{38, 122, 106}, Cinnabar{216, 67, 26}, Lake{47, 118, 163}, Leaf{31, 125, 70};

constexpr Colour ofFee(uint8_t cbFeeType) {  // 0 coins, 1 medals, 2 diamonds
  return cbFeeType == 1 ? Medal : cbFeeType == 2 ? Green : Gold;
}
}  // namespace Tint

inline constexpr Strip WhiteDigits{"ui/num_white", {28, 44}, '/'};                 // '/' draws a comma
inline constexpr ImageFont RES_MATCH_NUM{"match_quest_num_", "0123456789:-/xyr"};  // 'y' draws 月 and 'r' 日
inline constexpr ImageFont RES_CLOCK_NUM{"clock_num_", "0123456789:", "point"};
inline constexpr ImageFont RES_REMIND_NUM{"remind_num_match_", "0123456789:"};
