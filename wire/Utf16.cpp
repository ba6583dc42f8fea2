#include "wire/Utf16.h"

#include "floor/base/Utf8.h"

static constexpr char32_t Unknown = 0xFFFD;

static void append(std::string& out, char32_t c) {
  auto put = [&](char32_t bits) { out += char(bits); };
  if (c < 0x80) return put(c);
  if (c < 0x800) {
    put(0xC0 | c >> 6);
  } else if (c < 0x10000) {
    put(0xE0 | c >> 12);
    put(0x80 | (c >> 6 & 0x3F));
  } else {
    put(0xF0 | c >> 18);
    put(0x80 | (c >> 12 & 0x3F));
    put(0x80 | (c >> 6 & 0x3F));
  }
  put(0x80 | (c & 0x3F));
}

std::string fromUtf16(std::string_view bytes) {
  auto unit = [&](std::size_t i) -> char32_t {
    if (i + 1 >= bytes.size()) return 0;
    return static_cast<unsigned char>(bytes[i]) | static_cast<char32_t>(static_cast<unsigned char>(bytes[i + 1])) << 8;
  };
  std::string out;
  for (std::size_t i = 0; char32_t c = unit(i); i += 2) {
    char32_t low = unit(i + 2);
    if (c >= 0xD800 && c < 0xDC00 && low >= 0xDC00 && low < 0xE000) {
      c = 0x10000 + ((c - 0xD800) << 10) + (low - 0xDC00);
      i += 2;
    } else if (c >= 0xD800 && c < 0xE000) {
      c = Unknown;
    }
    append(out, c);
  }
  return out;
}

std::string toUtf16(std::string_view text, std::size_t units) {
  std::string out;
  auto put = [&](char32_t unit) {
    out += char(unit);
    out += char(unit >> 8);
  };
  while (!text.empty()) {
    char32_t c = nextSign(text);
    if (out.size() / 2 + (c < 0x10000 ? 1 : 2) > units) break;
    if (c < 0x10000) {
      put(c);
    } else {
      put(0xD800 + ((c - 0x10000) >> 10));
      put(0xDC00 + ((c - 0x10000) & 0x3FF));
    }
  }
  return out;
}
