#include "Catalogue.h"

#include <algorithm>
#include <charconv>
#include <iterator>
#include <map>
#include <sstream>
#include <stdexcept>

namespace {

constexpr std::string_view SheetMark = ".plist/";  // "rain.plist/rain_1.png" is a frame of the sheet rain.png

std::string taken(Values& values, const char* name) {
  const auto node = values.extract(name);
  return node ? node.mapped() : "";
}

int number(std::string_view text) {
  int out = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), out);
  if (error != std::errc() || end != text.data() + text.size() || out <= 0)
    throw std::runtime_error("not a size: " + std::string(text));
  return out;
}

Cell cellOf(const std::string& text) {  // "28x35"
  if (text.empty()) return {};
  const auto x = text.find('x');
  if (x == text.npos) throw std::runtime_error("a cell is written like 28x35, not " + text);
  return {number(std::string_view(text).substr(0, x)), number(std::string_view(text).substr(x + 1))};
}

class Reader {
 public:
  explicit Reader(const Kit& kit) : kit_(kit) {}

  void read(const std::string& text, int line) {
    if (text.empty() || text.starts_with('#')) {
      if (text.starts_with("# ")) chapter_ = text.substr(2);
    } else if (text.starts_with('[')) {
      folder_ = text.substr(1, text.find(']') - 1) + "/";
    } else {
      addPicture(text, line);
    }
  }

  std::vector<Picture> pictures;

 private:
  void addPicture(const std::string& text, int line) {
    std::istringstream columns(text);
    std::string file, source, given;
    std::getline(columns, file, '\t');
    std::getline(columns, source, '\t');
    std::getline(columns, given);
    if (source.empty()) throw std::runtime_error("a line is: file, tab, template, tab, values");

    Values values = parseValues(given);
    const Cell cell = cellOf(taken(values, "cell"));
    const bool words = source == "caption" || source.starts_with("digits-");
    std::vector<Drawing> drawings = drawingsOf(source, std::move(values));

    file = folder_ + file;
    const bool goesOn = cell.w && !pictures.empty() && pictures.back().file == file;
    if (!lines_.emplace(file, line).second && !goesOn)
      throw std::runtime_error("line " + std::to_string(lines_[file]) + " makes the same file");
    if (const auto mark = file.find(SheetMark); mark != file.npos) {
      drawings.front().name = file.substr(mark + SheetMark.size());
      file = file.substr(0, mark) + ".png";
    }
    if (pictures.empty() || pictures.back().file != file) pictures.push_back({file, chapter_, line, cell, words, {}});
    std::ranges::move(drawings, std::back_inserter(pictures.back().drawings));
  }

  std::vector<Drawing> drawingsOf(const std::string& source, Values values) const {
    Drawing drawing;
    if (!kit_.asksFor(source, "w"))
      if (const auto w = taken(values, "w"); !w.empty()) drawing.width = number(w);
    const auto many = std::ranges::find_if(values, [](const auto& value) { return value.second.find('*') != std::string::npos; });
    std::vector<Drawing> out;
    for (const std::string& one : many == values.end() ? std::vector<std::string>{""} : kit_.matching(many->second)) {
      if (many != values.end()) many->second = one;
      drawing.svg = kit_.drawing(source, values);
      out.push_back(drawing);
    }
    return out;
  }

  const Kit& kit_;
  std::string folder_, chapter_;
  std::map<std::string, int> lines_;
};

}  // namespace

std::size_t Picture::digest() const {
  constexpr const char* format = "unfiltered ";  // a change of it paints every picture anew
  std::size_t out = std::hash<std::string>()(format + file + std::to_string(cell.w) + "x" + std::to_string(cell.h));
  for (const auto& [name, svg, width] : drawings)
    for (const std::size_t part : {std::hash<std::string>()(name), std::hash<std::string>()(svg), std::hash<double>()(width)})
      out = out * 31 + part;
  return out;
}

std::vector<Picture> readCatalogue(const std::filesystem::path& file, const Kit& kit, std::vector<Trouble>& troubles) {
  Reader reader(kit);
  std::istringstream lines(readFile(file));
  std::string text;
  for (int line = 1; std::getline(lines, text); ++line) try {
      reader.read(text, line);
    } catch (const std::exception& error) {
      troubles.push_back({line, error.what()});
    }
  return std::move(reader.pictures);
}
