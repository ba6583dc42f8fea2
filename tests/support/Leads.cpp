/*
 * Reads the table of leads and checks presses against it. Leads turns the text into rows keyed by
 * owner and control, rowOf finds the key for a pressed control, and Lead judges what was noticed.
 */
#include "tests/support/Leads.h"

#include <algorithm>
#include <regex>
#include <sstream>

static bool isWords(const std::string& text) {
  // Bytes above 127 occur in UTF-8 only outside ASCII, as in Chinese words. A signed char would
  // never exceed 127.
  return std::ranges::any_of(text, [](unsigned char c) { return c > 127; });
}

// Signs between bars must all hold, and one such group is enough. In "a b | c" with only c
// holding, a fails the first group, the bar starts afresh, and the added last bar accepts c.
static bool anyAlternative(const std::string& lead, const auto& holds) {
  std::istringstream signs(lead + " |");
  bool all = true;
  for (std::string sign; signs >> sign; all = sign == "|" || (all && holds(sign)))
    if (sign == "|" && all) return true;
  return false;
}

bool Lead::fits(const Signs& noticed) const {
  return anyAlternative(text, [&](const std::string& sign) {
    // Plain signs must match whole, while words may be part of a longer noticed text.
    if (!isWords(sign)) return noticed.contains(sign);
    return std::ranges::any_of(noticed, [&](auto& one) { return one.find(sign) != one.npos; });
  });
}

bool Lead::possibleIn(const Signs& edition) const {
  static const Signs Editions = {"ios", "android", "windows", "edition", "everything"};
  // Only platform and profile signs can rule a group out; others count as possible.
  return anyAlternative(text, [&](const std::string& sign) { return edition.contains(sign) || !Editions.contains(sign); });
}

Leads::Leads(const std::string& table) {
  static const std::regex Owner(R"((\w+) *)"), Row(R"( +(.+?) +-> (.+?) *)"), Range(R"((\d+)\.\.(\d+))");
  std::istringstream lines(table);
  std::string owner;
  for (std::string line; std::getline(lines, line);) {
    line = line.substr(0, line.find('#'));
    std::smatch found, tags;
    if (std::regex_match(line, found, Owner)) owner = found.str(1) + "/";
    if (!std::regex_match(line, found, Row)) continue;
    // A row "101..103 -> x" becomes three rows, 101, 102 and 103, with the same lead.
    if (!std::regex_match(found[1].first, found[1].second, tags, Range))
      rows[owner + found.str(1)] = {found[2]};
    else
      for (int tag = std::stoi(tags[1]); tag <= std::stoi(tags[2]); ++tag) rows[owner + std::to_string(tag)] = {found[2]};
  }
}

// "ShopLayer/Button 101" is sought as "ShopLayer/101", then as "Dialog/101". If the last word is
// not ASCII, it replaces the whole name in the first try.
std::string Leads::rowOf(const std::string& control) const {
  static constexpr std::string_view Button = "Button ";
  auto slash = control.find('/') + 1;
  auto owner = control.substr(0, slash), name = control.substr(slash), words = name.substr(name.rfind(' ') + 1);
  if (auto at = name.find(Button); at != name.npos) name.erase(at, Button.size());
  for (auto& row : {owner + (isWords(words) ? words : name), "Dialog/" + name})
    if (rows.contains(row)) return row;
  return {};
}
