// Reads UTF-8 character by character.
#pragma once
#include <cstddef>
#include <string_view>

char32_t nextSign(std::string_view& utf8);  // removes the first character; a broken byte reads as U+FFFD
std::string_view withoutLast(std::string_view utf8);
std::size_t signs(std::string_view utf8);
