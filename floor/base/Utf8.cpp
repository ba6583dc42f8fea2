#include "floor/base/Utf8.h"

#include <cstdint>

char32_t nextSign(std::string_view& text) {
  constexpr char32_t Unknown = 0xFFFD;
  auto first = uint8_t(text[0]);
  std::size_t length = first < 0x80 ? 1 : first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
  char32_t sign = length == 1 ? first : first & (0xFFU >> (length + 1));
  bool whole = (first < 0x80 || first >= 0xC2) && first < 0xF5 && length <= text.size();
  for (std::size_t i = 1; whole && i < length; ++i) {
    auto next = uint8_t(text[i]);
    whole = (next & 0xC0) == 0x80;
    sign = sign << 6 | (next & 0x3F);
  }
  text.remove_prefix(whole ? length : 1);
  return whole && sign < 0x110000 && (sign < 0xD800 || sign >= 0xE000) ? sign : Unknown;
}

std::string_view withoutLast(std::string_view text) {
  while (!text.empty() && (text.back() & 0xC0) == 0x80) text.remove_suffix(1);
  if (!text.empty()) text.remove_suffix(1);
  return text;
}

std::size_t signs(std::string_view text) {
  std::size_t count = 0;
  for (; !text.empty(); ++count) nextSign(text);
  return count;
}
