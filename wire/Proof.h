// What proves something without saying it: a password, a code from a phone, an answered challenge.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

std::string passwordDigest(std::string_view clear);  // as every server knows a password

// The digest of an answer behind a word that both sides know.
std::string proof(const std::string& word, std::string_view typed);  // of "1-2-3-4" for 1234
std::string proof(const std::string& word, uint32_t challenge);      // its four bytes as characters, lowest first, in capitals
