// What a mouse wheel and the Tab key do. Neither reaches what lies under a Modal.
#pragma once
#include "floor/base/Geometry.h"

void scrollUnder(Point onStage, double distance);  // scrolls the topmost scroller there that can move
void focusNextField(int step);                     // 1: the next text field, -1: the one before
