#include "wire/Proof.h"

std::string dashed(std::string_view typed) {
  std::string text;
  for (char c : typed) text += text.empty() ? std::string{c} : std::string{'-', c};
  return text;
}

std::string dashed(uint32_t challenge) {
  std::string bytes;
  for (int shift = 0; shift < 32; shift += 8) {
    auto c = char(challenge >> shift & 0xFF);
    bytes += c >= 'a' && c <= 'z' ? char(c - 'a' + 'A') : c;
  }
  return dashed(bytes);
}
