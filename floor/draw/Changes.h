// Which places of the stage must be drawn again.
#pragma once
#include <vector>

#include "floor/draw/Painter.h"

std::vector<Rect> changes(const Frame& before, const Frame& now);  // few; none when nothing has changed
