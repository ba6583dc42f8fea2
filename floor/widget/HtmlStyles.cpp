#include "floor/widget/HtmlStyles.h"

#include <algorithm>
#include <cctype>
#include <cstdint>
#include <cstdlib>
#include <regex>

static constexpr std::string_view Properties =
    " background background-color border border-bottom border-collapse border-color border-left border-right border-spacing"
    " border-style border-top border-width color display font-size font-weight height line-height list-style-type"
    " margin margin-bottom margin-left margin-right margin-top max-width padding padding-bottom padding-left padding-right"
    " padding-top text-align text-decoration text-indent vertical-align white-space width ";
static constexpr std::string_view Displays = " none block inline inline-block list-item ";
static constexpr std::size_t LongestValue = 100, LongestSelector = 40, LongestSheets = 3000;
static constexpr int MostRules = 30;
static constexpr double MostPixels = 4000, MostPercent = 400, MostOfOtherUnits = 100;

std::string lowered(std::string_view text) {
  std::string low(text);
  for (char& sign : low)
    if (sign >= 'A' && sign <= 'Z') sign = char(sign - 'A' + 'a');
  return low;
}

bool isAmong(std::string_view word, std::string_view words) {
  return word.find(' ') == word.npos && words.find(" " + std::string(word) + " ") != words.npos;
}

static bool madeOf(std::string_view text, std::string_view signs) {  // letters and digits are always allowed
  return std::ranges::all_of(text, [=](char sign) { return std::isalnum(uint8_t(sign)) || signs.find(sign) != signs.npos; });
}

static std::string_view takeUpTo(std::string_view& text, std::string_view ends) {
  auto piece = text.substr(0, text.find_first_of(ends));
  text.remove_prefix(std::min(piece.size() + 1, text.size()));
  return piece;
}

static std::string spaced(std::string_view text) {  // one space between words, none around them
  std::string line;
  while (!text.empty())
    if (auto word = takeUpTo(text, " \t\r\n"); !word.empty()) (line += line.empty() ? "" : " ") += word;
  return line;
}

static std::string withoutComments(std::string_view text) {
  std::string rest = lowered(text);
  for (std::size_t from = 0; (from = rest.find("/*", from)) != rest.npos;)
    rest.erase(from, std::min(rest.find("*/", from + 2), rest.size()) + 2 - from);
  return rest;
}

static bool isSmall(const std::string& word) {
  char* end = nullptr;
  double number = std::abs(std::strtod(word.c_str(), &end));
  std::string_view unit = end;
  return number <= (unit.empty() || unit == "px" || unit == "pt" ? MostPixels
                    : unit == "%"                                ? MostPercent
                                                                 : MostOfOtherUnits) ||
         std::isalpha(uint8_t(word[0]));
}

bool HtmlStyles::bounded(std::string_view value) {
  if (value.find("var(") != value.npos) good = false;  // a page that is built on variables cannot be read without them
  if (value.empty() || value.size() > LongestValue || !madeOf(value, " #%.,-!()")) return false;
  while (!value.empty()) {
    auto end = value.find_first_of(" ,()!");
    bool function = end != value.npos && value[end] == '(';
    std::string word(takeUpTo(value, " ,()!"));
    if (function && word != "rgb" && word != "rgba") return false;
    if (!isSmall(word)) return good = false;
  }
  return true;
}

std::string HtmlStyles::declarations(std::string_view text) {
  std::string all = withoutComments(text), kept;
  for (std::string_view rest = all; !rest.empty();) {
    auto declaration = takeUpTo(rest, ";");
    auto name = spaced(takeUpTo(declaration, ":")), value = spaced(declaration);
    // Fitting lines around floats can go on for ever in the layout library: they stand in the line instead.
    if (name == "float" && isAmong(value, " left right ")) kept += "display:inline-block;";
    if (!isAmong(name, Properties) || (name == "display" && !isAmong(value, Displays))) continue;
    if (bounded(value)) kept += name + ":" + value + ";";
  }
  return kept;
}

// A tag, a class or an id, and at most one more around it.
static bool isSimple(const std::string& selector) {
  static const std::regex Simple("[a-z0-9*]*([.#][a-z0-9_-]+)?( [a-z0-9*]*([.#][a-z0-9_-]+)?)?");
  return !selector.empty() && selector.size() <= LongestSelector && std::regex_match(selector, Simple);
}

static void skipInnerRules(std::string_view& rest, std::string_view begun) {
  for (auto open = std::ranges::count(begun, '{'); open > 0 && !rest.empty(); --open)
    open += std::ranges::count(takeUpTo(rest, "}"), '{');
}

std::string HtmlStyles::sheet(std::string_view text) {
  std::string all = withoutComments(text), kept;
  for (std::string_view rest = all; !rest.empty();) {
    auto head = takeUpTo(rest, "{"), body = takeUpTo(rest, "}");
    if (body.find('{') != body.npos) {  // @media and its like
      skipInnerRules(rest, body);
      continue;
    }
    auto looks = "{" + declarations(body) + "}";
    while (!head.empty() && rules_ < MostRules) {
      auto rule = spaced(takeUpTo(head, ","));
      if (!isSimple(rule)) continue;
      rule += looks;
      ++rules_;
      if ((length_ += rule.size()) <= LongestSheets) kept += rule;
    }
  }
  return kept;
}
