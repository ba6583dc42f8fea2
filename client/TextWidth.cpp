/*
 * Fills a TextWidthTable by measuring one sample character for each class, in the order of its
 * fields, at the given size.
 */
#include "client/Text.h"
#include "floor/draw/Font.h"

namespace funex {

TextWidthTable getConfigSys(double points) {
  return {textWidth("A", points), textWidth("网", points), textWidth("a", points), textWidth("2", points)};
}

TextWidthTable getConfig(const std::string& fontFile, double points) {
  auto width = [&](char32_t sign) { return Font::the().advanceIn(fontFile, sign) * points; };
  return {width('A'), width(U'网'), width('a'), width('2')};
}

}  // namespace funex
