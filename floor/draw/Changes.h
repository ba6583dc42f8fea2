// The rectangles of the stage that must be drawn again.
#pragma once
#include <vector>

#include "floor/draw/Painter.h"

std::vector<Rect> changes(const Frame& before, const Frame& now);  // merged into a few; empty when nothing has changed
