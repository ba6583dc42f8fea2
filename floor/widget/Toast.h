// A short message that blocks nothing and disappears by itself. Code outside the views may show one too.
#pragma once
#include <string>

#include "floor/base/Geometry.h"

class Node;

// Without a context it lies over the current scene.
void showToast(Node* context, std::string message, double seconds = 1, Colour = White);
