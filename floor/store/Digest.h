// Digests and the encodings that web requests need.
#pragma once
#include <string>
#include <string_view>

std::string md5(std::string_view);  // 32 lower-case hexadecimal digits
std::string md5InCapitals(std::string_view);
std::string getFileMd5(const std::string& file);  // empty when it cannot be read
std::string toBase64(std::string_view);
std::string fromBase64(std::string_view);      // empty for invalid input
std::string percentEncoded(std::string_view);  // all but letters, digits and - _ . ~
std::string percentDecoded(std::string_view);
