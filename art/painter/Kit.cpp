#include "Kit.h"

#include <algorithm>
#include <fstream>
#include <nlohmann/json.hpp>
#include <sstream>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

std::string fileOf(const std::string& source) {
  return source.starts_with('@') ? source.substr(1) : "templates/" + source + ".svg";
}

std::string escaped(std::string_view text) {
  std::string out;
  for (char c : text) {
    if (c == '&')
      out += "&amp;";
    else if (c == '<')
      out += "&lt;";
    else if (c == '"')
      out += "&quot;";
    else
      out += c;
  }
  return out;
}

Values defaultsOf(std::string_view svg) {
  constexpr std::string_view Head = "<!-- placeholders:";
  auto from = svg.find(Head);
  if (from == svg.npos) return {};
  from += Head.size();
  return parseValues(svg.substr(from, svg.find("-->", from) - from));
}

bool isName(std::string_view text) {
  return !text.empty() && text.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789-") == text.npos;
}

}  // namespace

std::string readFile(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  if (!in) throw std::runtime_error("there is no " + file.string());
  return (std::ostringstream() << in.rdbuf()).str();
}

Values parseValues(std::string_view text) {
  Values out;
  while (true) {
    text.remove_prefix(std::min(text.find_first_not_of(" \t"), text.size()));
    if (text.empty()) return out;
    const auto equals = text.find("=\"");
    const auto end = equals == text.npos ? text.npos : text.find('"', equals + 2);
    if (end == text.npos) throw std::runtime_error("not name=\"value\": " + std::string(text.substr(0, 40)));
    const std::string name(text.substr(0, equals));
    if (!isName(name)) throw std::runtime_error("not a placeholder's name: " + name);
    if (!out.emplace(name, text.substr(equals + 2, end - equals - 2)).second) throw std::runtime_error(name + " is given twice");
    text.remove_prefix(end + 1);
  }
}

Kit::Kit(fs::path folder) : folder_(std::move(folder)) {
  const auto tones = nlohmann::json::parse(readFile(folder_ / "tones.json"));
  for (const auto& [tone, colours] : tones.at("tones").items()) tones_[tone] = colours.get<Values>();
}

std::string Kit::drawing(const std::string& source, Values given) const { return filled(fileOf(source), std::move(given)); }

std::vector<std::string> Kit::matching(const std::string& value) const {
  const auto star = value.find('*');
  if (!value.starts_with('@') || star == value.npos) return {value};
  const std::string before = value.substr(1, star - 1), after = value.substr(star + 1);
  std::vector<std::string> out;
  for (const auto& entry : fs::directory_iterator((folder_ / before).parent_path())) {
    const std::string file = entry.path().lexically_relative(folder_).string();
    if (file.starts_with(before) && file.ends_with(after)) out.push_back("@" + file);
  }
  if (out.empty()) throw std::runtime_error("there is no " + value.substr(1));
  std::ranges::sort(out);
  return out;
}

bool Kit::asksFor(const std::string& source, const std::string& placeholder) const {
  return defaultsOf(text(fileOf(source))).contains(placeholder);
}

const std::string& Kit::text(const std::string& file) const {
  auto known = texts_.find(file);
  if (known == texts_.end()) known = texts_.emplace(file, readFile(folder_ / file)).first;
  return known->second;
}

std::string Kit::filled(const std::string& file, Values given) const {
  const std::string_view svg = text(file);
  Values values = defaultsOf(svg);
  for (auto& [name, value] : given) {
    if (!values.contains(name)) throw std::runtime_error(file + " has no placeholder " + name);
    values[name] = std::move(value);
  }
  if (const auto tone = values.find("tone"); tone != values.end()) {
    const auto colours = tones_.find(tone->second);
    if (colours == tones_.end()) throw std::runtime_error("there is no tone " + tone->second);
    values.insert(colours->second.begin(), colours->second.end());
  }

  std::string out;
  for (std::size_t at = 0; at < svg.size();) {
    const auto open = std::min(svg.find('{', at), svg.size());
    out += svg.substr(at, open - at);
    if (open == svg.size()) break;
    const auto close = svg.find('}', open);
    const std::string name(svg.substr(open + 1, close - open - 1));
    const auto value = values.find(name);
    if (close == svg.npos || value == values.end())
      throw std::runtime_error(file + " wants {" + name.substr(0, 20) + "}, which has no value");
    out += value->second.starts_with('@') ? markup(value->second) : escaped(value->second);
    at = close + 1;
  }
  return out;
}

// What stands inside the <svg> element of a drawing.
std::string Kit::markup(const std::string& value) const {
  const std::string svg = filled(fileOf(value), {});
  const auto open = svg.find("<svg");
  const auto from = svg.find('>', open), to = svg.rfind("</svg>");
  if (open == svg.npos || to == svg.npos || to < from) throw std::runtime_error(fileOf(value) + " is no drawing");
  return svg.substr(from + 1, to - from - 1);
}
