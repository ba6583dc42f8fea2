// Texts whose digest proves something, behind a word that both sides know: a code from a phone, an answered challenge.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

std::string dashed(std::string_view typed);  // 1234: "1-2-3-4"
std::string dashed(uint32_t challenge);      // its four bytes as characters, lowest first and in capitals: "A-B-C-D"
