#include "wire/Proof.h"

#include "floor/store/Digest.h"

std::string passwordDigest(std::string_view clear) { return md5InCapitals(clear); }

std::string proof(const std::string& word, std::string_view typed) {
  std::string dashed;
  for (char c : typed) dashed += dashed.empty() ? std::string{c} : std::string{'-', c};
  return md5(word + dashed);
}

std::string proof(const std::string& word, uint32_t challenge) {
  std::string bytes;
  for (int shift = 0; shift < 32; shift += 8) {
    auto c = char(challenge >> shift & 0xFF);
    bytes += c >= 'a' && c <= 'z' ? char(c - 'a' + 'A') : c;
  }
  return proof(word, bytes);
}
