// Draws a frame without a window: pictures of pages, shares and tests.
#pragma once
#include <string>

#include "floor/base/Life.h"
#include "floor/draw/Painter.h"

Image rasterised(const Frame&, Size shown, double scale = 1);                           // transparent where nothing is drawn
Image pictureOf(Node&, double scale = 1);                                               // the node alone, cut to its own box
void capture(Node& what, const std::string& file, Reply<bool> done, double scale = 1);  // .png or .jpg, after this turn
