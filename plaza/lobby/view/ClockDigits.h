#pragma once
#include "floor/widget/Label.h"

inline constexpr Strip ClockDigits{"ui/num_clock", {34, 56}, '0'};  // on dark ground; ':' follows the 9
