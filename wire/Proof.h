// Digests that are sent in place of a secret: a password, an SMS code, the answer to a challenge.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

std::string passwordDigest(std::string_view clear);  // the form in which servers know a password

// The digest of a shared secret `word` followed by the answer.
std::string proof(const std::string& word, std::string_view typed);  // of "1-2-3-4" for 1234
std::string proof(const std::string& word, uint32_t challenge);      // its four bytes as characters, lowest first, in capitals
