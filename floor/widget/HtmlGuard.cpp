#include "floor/widget/HtmlGuard.h"

#include <gumbo.h>

#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <map>
#include <memory>

#include "floor/base/Number.h"
#include "floor/widget/HtmlStyles.h"

namespace {
constexpr std::string_view Tags =
    " a blockquote body br center div h1 h2 h3 h4 h5 h6 hr img li ol p span table tbody td tfoot th thead tr ul ";
constexpr std::string_view Emphases = " b em i small strong u ";
constexpr std::string_view Wordless = " iframe math object script select svg textarea title ";  // left out with all they hold
constexpr std::string_view Values = " align bgcolor border cellpadding cellspacing height valign width ";
constexpr std::string_view Spaces = " \t\r\n\f";
constexpr std::size_t LongestPage = 150'000, LongestName = 40;
constexpr int MostTags = 4000, MostElements = 2000, Deepest = 24, MostCellsInARow = 100;

bool isSpan(std::string_view value) {  // the layout library uses it as an index
  int number = asNumber<int>(value).value_or(0);
  return number >= 1 && number <= MostCellsInARow;
}

class Rewriter {
 public:
  explicit Rewriter(std::string_view html) : rest_(html) {
    while (styles.good && !rest_.empty()) {
      page += takeUpTo("<");
      if (!rest_.empty()) markup();
    }
  }
  std::string page;
  HtmlStyles styles;

 private:
  using Attributes = std::map<std::string, std::string_view>;

  std::string_view take(std::size_t count) {
    auto piece = rest_.substr(0, count);
    rest_.remove_prefix(piece.size());
    return piece;
  }
  std::string_view takeUpTo(std::string_view signs) { return take(rest_.find_first_of(signs)); }
  bool skip(std::string_view start) { return rest_.starts_with(start) && !take(start.size()).empty(); }
  void skipAll(std::string_view signs) { take(rest_.find_first_not_of(signs)); }
  std::string_view takeThrough(std::string_view end) {  // a missing end marks the page as broken
    auto found = std::ranges::search(rest_, end, {}, [](char sign) { return char(std::tolower(uint8_t(sign))); });
    if (found.empty()) styles.good = false;
    auto inside = take(std::size_t(found.begin() - rest_.begin()));
    take(end.size());
    return inside;
  }

  void markup() {
    if (skip("<!--")) return void(takeThrough("-->"));
    if (skip("<!") || skip("<?")) return void(takeThrough(">"));
    bool closes = skip("</");
    if (!closes) skip("<");
    if (rest_.empty() || !std::isalpha(uint8_t(rest_[0]))) return void(page += "&lt;");
    auto name = lowered(takeUpTo(" \t\r\n\f/>"));
    auto all = attributes();
    closes ? close(name) : open(name, all);
  }

  Attributes attributes() {
    Attributes all;
    for (skipAll(" \t\r\n\f/"); !rest_.empty() && !skip(">"); skipAll(" \t\r\n\f/")) {
      auto name = lowered(takeUpTo(" \t\r\n\f/>="));
      skipAll(Spaces);
      if (!skip("=")) continue;
      skipAll(Spaces);
      all.emplace(name, skip("\"") ? takeThrough("\"") : skip("'") ? takeThrough("'") : takeUpTo(" \t\r\n\f>"));
    }
    return all;
  }

  std::string known(const Attributes& all) {
    std::string kept, style;
    for (auto& [name, value] : all) {
      if (name == "color") style += styles.declarations("color:" + std::string(value));
      if (name == "style") style += styles.declarations(value);
      bool keeps = isAmong(name, " href src ") || (isAmong(name, " class id ") && value.size() <= LongestName) ||
                   (isAmong(name, " colspan rowspan ") && isSpan(value)) ||
                   (isAmong(name, Values) && styles.bounded(lowered(value)));
      if (keeps && value.find('"') == value.npos) kept += " " + name + "=\"" + std::string(value) + "\"";
    }
    return style.empty() ? kept : kept + " style=\"" + style + "\"";
  }

  // The parser copies every open emphasis into each later paragraph, but no more than three that are alike: they stay bare.
  void open(const std::string& name, const Attributes& all) {
    if (name == "style") page += "<style>" + styles.sheet(content(name)) + "</style>";
    if (isAmong(name, Wordless)) content(name);
    if (isAmong(name, Tags)) page += "<" + name + known(all) + ">";
    if (isAmong(name, Emphases)) page += "<" + name + ">";
    if (name == "font" || (isAmong(name, Emphases) && !all.empty())) page += "<span" + known(all) + ">";
  }
  void close(const std::string& name) {
    if (name == "font") page += "</span>";
    if (isAmong(name, Tags) || isAmong(name, Emphases)) page += "</" + name + ">";
  }
  std::string_view content(const std::string& name) {
    auto inside = takeThrough("</" + name);
    attributes();
    return inside;
  }

  std::string_view rest_;
};

// What the parser makes of the page: the layout library follows it by recursion, and keeps a grid for every table.
struct Shape {
  int elements = 0, depth = 0;
  bool tooWide = false;

  static int span(const GumboElement& cell, const char* name) {
    auto* told = gumbo_get_attribute(&cell.attributes, name);
    return told ? std::atoi(told->value) : 1;
  }
  int measure(const GumboNode& node, int level) {  // gives the cells of a grid that it takes
    if (node.type != GUMBO_NODE_ELEMENT) return 0;
    auto& element = node.v.element;
    ++elements;
    depth = std::max(depth, level);
    int cells = 0;
    for (unsigned i = 0; i < element.children.length && level <= Deepest; ++i)
      cells += measure(*static_cast<GumboNode*>(element.children.data[i]), level + 1);
    tooWide = tooWide || (element.tag == GUMBO_TAG_TR && cells > MostCellsInARow);
    return span(element, "colspan") * span(element, "rowspan");
  }
};
}  // namespace

std::optional<std::string> harmlessPage(std::string_view html) {
  if (html.empty() || html.size() > LongestPage || std::ranges::count(html, '<') > MostTags) return std::nullopt;
  Rewriter written(html);
  if (!written.styles.good) return std::nullopt;
  auto free = [](GumboOutput* tree) { gumbo_destroy_output(&kGumboDefaultOptions, tree); };
  auto options = kGumboDefaultOptions;
  options.max_errors = 0;  // each would hold a copy of all open tags
  auto page = "<!DOCTYPE html>" + written.page;
  std::unique_ptr<GumboOutput, decltype(free)> tree(gumbo_parse_with_options(&options, page.data(), page.size()));
  Shape shape;
  shape.measure(*tree->root, 0);
  if (shape.elements > MostElements || shape.depth > Deepest || shape.tooWide) return std::nullopt;
  return page;
}
