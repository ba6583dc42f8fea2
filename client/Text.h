// Texts as the player reads them: characters, widths, grouped numbers.
#pragma once
#include <array>
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace funex {

// Characters of a UTF-8 text. Positions count from 1, negative ones from the end: -1 is the last character.
std::size_t SubStringGetByteCount(std::string_view text, std::size_t at);
std::string SubStringUTF8(std::string_view text, int first, int last = -1);
// Nothing in this edition calls these three.
int SubStringGetTotalIndex(std::string_view text);
std::size_t SubStringGetTrueIndex(std::string_view text, int n);  // the byte, from 1, at which the n-th character begins
std::pair<std::vector<std::string_view>, std::size_t> tab_cutText(std::string_view text);  // its characters, and its bytes

int gbkTextLen(std::string_view text);  // how the servers count lengths: a Latin letter 1, a Chinese character 2

// Widths of "A", "网", "a" and "2" in one font size: enough to cut a text without laying it out.
struct TextWidthTable {
  double upperEnSize = 0, cnSize = 0, lowerEnSize = 0, numSize = 0;
};
TextWidthTable getConfigSys(double points);
TextWidthTable getConfig(const std::string& fontFile, double points);  // for other editions' fonts; zeros for a broken file
std::string EllipsisByConfig(std::string_view text, double width, const TextWidthTable&);            // "..." when cut
std::vector<std::string> cutTextToArry(std::string_view text, double width, const TextWidthTable&);  // into lines

// 1234567 becomes 1,234,567; a number with a fraction keeps two decimals.
std::string formatNumberThousands(int64_t number, std::string_view separator = ",");
std::string formatNumberThousands(double number, std::string_view separator = ",");
template <std::integral T>
std::string formatNumberThousands(T number, std::string_view separator = ",") {
  return formatNumberThousands(int64_t(number), separator);
}
std::string switchSystemUnitStr(int64_t count);  // 12345 becomes 1.23万

std::string HexadecimalToString(std::string_view digits);  // names in web answers: two-byte characters as hexadecimal digits
std::string toIP(uint32_t address);                        // as records carry it: the lowest byte comes first
int log2(int64_t number);                                  // for other games: rounded down; -1 for numbers below 1

// Four version parts in one number, as the log-on records want them. Nothing in this edition takes one apart.
constexpr uint32_t VersionValue(unsigned p, unsigned m, unsigned s, unsigned b) { return p << 24 | m << 16 | s << 8 | b; }
constexpr std::array<unsigned, 4> ValuetoVersion(uint32_t value) {
  return {value >> 24, value >> 16 & 255, value >> 8 & 255, value & 255};
}

}  // namespace funex

std::string cutToWidth(std::string_view text, double width, double points);  // with "..." when cut
// A grouped number for Digits: the strips draw the comma in the cell of "/".
inline std::string stripNumber(auto number) { return funex::formatNumberThousands(number, "/"); }
inline std::string textOr(const std::string& text, const std::string& otherwise) { return text.empty() ? otherwise : text; }
