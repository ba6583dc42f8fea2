#include "client/Text.h"
#include "floor/draw/Font.h"

namespace funex {

TextWidthTable getConfigSys(double points) {
  return {textWidth("A", points), textWidth("网", points), textWidth("a", points), textWidth("2", points)};
}

}  // namespace funex
