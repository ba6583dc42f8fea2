/*
 * Splits UTF-8 text into characters by their lead bytes, and builds counting, substrings and
 * cutting to a width on that; the other functions format numbers and decode hexadecimal names and
 * addresses. The split yields views into the caller's text, which must outlive them. Widths are
 * estimated from a TextWidthTable, without any layout.
 */
#include "client/Text.h"

#include <algorithm>
#include <bit>
#include <charconv>
#include <cstdio>

#include "wire/Utf16.h"

namespace funex {

using Byte = unsigned char;

// Looks at the lead byte alone: 231 means 3 bytes. Stray bytes count as 1, and a character cut off
// by the end gets what is left. Inside the text the result is at least 1, so the loop in
// characters() moves on until the 0 at the end.
std::size_t SubStringGetByteCount(std::string_view text, std::size_t at) {
  if (at >= text.size()) return 0;
  auto lead = Byte(text[at]);
  std::size_t length = lead < 192 || lead >= 248 ? 1 : lead < 224 ? 2 : lead < 240 ? 3 : 4;
  return std::min(length, text.size() - at);
}

static std::vector<std::string_view> characters(std::string_view text) {
  std::vector<std::string_view> all;
  for (std::size_t at = 0, length; (length = SubStringGetByteCount(text, at)); at += length)
    all.push_back(text.substr(at, length));
  return all;
}

std::pair<std::vector<std::string_view>, std::size_t> tab_cutText(std::string_view text) {
  return {characters(text), text.size()};
}

int SubStringGetTotalIndex(std::string_view text) { return int(characters(text).size()); }

// In "a网b" the first two characters take 1 + 3 bytes, so the third begins at 5. An n past the end
// gives the size plus 1.
std::size_t SubStringGetTrueIndex(std::string_view text, int n) { return SubStringUTF8(text, 1, std::max(n - 1, 0)).size() + 1; }

std::string SubStringUTF8(std::string_view text, int first, int last) {
  auto all = characters(text);
  auto count = int(all.size());
  // Of 5 characters, -2 becomes 4. The loop then clamps both ends, and a range that is crossed
  // gives an empty text.
  if (first < 0) first += count + 1;
  if (last < 0) last += count + 1;
  std::string part;
  for (int i = std::max(first, 1); i <= std::min(last, count); i++) part += all[std::size_t(i - 1)];
  return part;
}

int gbkTextLen(std::string_view text) {
  int length = 0;
  for (auto c : characters(text)) {
    auto lead = Byte(c[0]);
    // Bytes that cannot begin a character count nothing.
    length += lead == 0 ? 0 : lead < 128 ? 1 : lead >= 192 && lead < 248 ? 2 : 0;
  }
  return length;
}

static double widthOf(std::string_view character, const TextWidthTable& widths) {
  char c = character[0];
  if (Byte(c) >= 128) return widths.cnSize;
  if (c >= 'A' && c <= 'Z') return widths.upperEnSize;
  if (c >= 'a' && c <= 'z') return widths.lowerEnSize;
  return widths.numSize;
}

std::string EllipsisByConfig(std::string_view text, double width, const TextWidthTable& widths) {
  // Keeps two digit widths free for the dots. The test below comes before adding, so the character
  // that crosses the limit still stays: with a room of 80 and characters 30 wide, three are kept,
  // 90 in all. Spaces take no room.
  double room = width - 2 * widths.numSize, used = 0;
  std::size_t fitting = 0;
  for (auto c : characters(text)) {
    if (c != " ") {
      if (used > room) break;
      used += widthOf(c, widths);
    }
    fitting += c.size();
  }
  if (!fitting) return "...";
  return std::string(text.substr(0, fitting)) + (fitting < text.size() ? "..." : "");
}

// A line ends with the character that reaches the width, so it can be wider: at 100, characters 30
// wide go four to a line. Stray bytes are kept but add no width.
std::vector<std::string> cutTextToArry(std::string_view text, double width, const TextWidthTable& widths) {
  std::vector<std::string> lines;
  std::string line;
  double used = 0;
  for (auto c : characters(text)) {
    line += c;
    bool stray = c.size() == 1 && Byte(c[0]) >= 128;
    used += stray ? 0 : widthOf(c, widths);
    if (used < width) continue;
    lines.push_back(std::move(line));
    line.clear();
    used = 0;
  }
  if (!line.empty()) lines.push_back(std::move(line));
  return lines;
}

static std::string grouped(std::string text, std::string_view separator) {
  std::size_t first = text.starts_with('-') ? 1 : 0;
  std::size_t end = std::min(text.find('.'), text.size());
  // Works leftwards from the decimal point, so an insertion never shifts a place still to come.
  // For 1234567 end goes 7, 4, 1. Counting from first keeps a separator from following the minus
  // sign.
  while (end > first + 3) {
    end -= 3;
    text.insert(end, separator);
  }
  return text;
}

std::string formatNumberThousands(int64_t number, std::string_view separator) {
  return grouped(std::to_string(number), separator);
}

std::string formatNumberThousands(double number, std::string_view separator) {
  // The largest double has 309 digits before the point, so sign and decimals fit too.
  char text[400];
  std::snprintf(text, sizeof text, "%.2f", number);
  return grouped(text, separator);
}

std::string switchSystemUnitStr(int64_t count) {
  constexpr int64_t Wan = 10'000, Yi = 100'000'000;
  if (count < Wan) return std::to_string(count);
  int64_t unit = count < Yi ? Wan : Yi, units = count / unit;
  const char* name = unit == Wan ? "万" : "亿";
  // Digits are cut off, not rounded: 123456789 leaves 23456789 after 1亿, so 2 and 3, giving 1.23亿.
  int64_t tenths = count % unit / (unit / 10), hundredths = count % (unit / 10) / (unit / 100);
  // Larger counts lose decimals: 1234567 gives 123.4万, and 12345678 gives 1234万.
  if (units > 100) hundredths = 0;
  if (units > 1000) tenths = 0;
  std::string text = std::to_string(units);
  if (tenths || hundredths) text += "." + std::to_string(tenths);
  if (hundredths) text += std::to_string(hundredths);
  return text + name;
}

std::string HexadecimalToString(std::string_view digits) {
  constexpr std::size_t Longest = 64;  // bytes: 32 characters
  std::string bytes;
  for (std::size_t at = 0; at + 1 < digits.size() && bytes.size() < Longest; at += 2) {
    unsigned byte = 0;
    auto [end, trouble] = std::from_chars(&digits[at], &digits[at] + 2, byte, 16);
    // A pair that is not two hexadecimal digits is skipped, and an odd last digit is ignored.
    if (end == &digits[at] + 2) bytes += char(byte);
  }
  return fromUtf16(bytes);
}

std::string toIP(uint32_t address) {
  std::string text;
  // The shift binds tighter than the mask: 0x0100007F gives 127.0.0.1.
  for (int i = 0; i < 4; i++) text += (i ? "." : "") + std::to_string(address >> 8 * i & 255);
  return text;
}

// 8 is four bits wide, which gives 3.
int log2(int64_t number) { return number < 1 ? -1 : int(std::bit_width(uint64_t(number))) - 1; }

}  // namespace funex

std::string cutToWidth(std::string_view text, double width, double points) {
  return funex::EllipsisByConfig(text, width, funex::getConfigSys(points));
}
