// The operator's details. The system page and the service page show it.
#pragma once
#include "floor/stage/Node.h"

struct AboutPanel : Node {
  AboutPanel();
};
