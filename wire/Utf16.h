// The servers write text as UTF-16; the client holds UTF-8.
#pragma once
#include <cstddef>
#include <string>
#include <string_view>

std::string fromUtf16(std::string_view bytes);                          // ends at the first zero unit
std::string toUtf16(std::string_view text, std::size_t units = ~0ULL);  // at most so many units, never half a character
