// A message that passes: it never blocks and ends by itself. Code that draws nothing else may show one, too.
#pragma once
#include <string>

#include "floor/base/Geometry.h"

class Node;

// Without a context it lies over the current scene.
void showToast(Node* context, std::string message, double seconds = 1, Colour = White);
