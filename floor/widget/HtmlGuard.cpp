#include "floor/widget/HtmlGuard.h"

#include <gumbo.h>

#include <algorithm>
#include <memory>
#include <string_view>

static constexpr std::size_t LongestPage = 1 << 18, LongestSelector = 400;
static constexpr int MostTags = 4000, Deepest = 200;

static bool bearableSheet(std::string_view sheet) {
  for (std::size_t rule; (rule = sheet.find('{')) != sheet.npos;) {
    if (rule > LongestSelector) return false;
    sheet.remove_prefix(std::min(sheet.find('}', rule), sheet.size() - 1) + 1);
  }
  return true;
}

static bool bearable(const GumboNode& node, int depth) {
  if (node.type == GUMBO_NODE_TEXT) return node.parent->v.element.tag != GUMBO_TAG_STYLE || bearableSheet(node.v.text.text);
  if (node.type != GUMBO_NODE_ELEMENT) return true;
  auto& children = node.v.element.children;
  for (unsigned i = 0; i < children.length; ++i)
    if (depth == Deepest || !bearable(*static_cast<GumboNode*>(children.data[i]), depth + 1)) return false;
  return true;
}

bool bearable(const std::string& html) {
  if (html.size() > LongestPage || std::count(html.begin(), html.end(), '<') > MostTags) return false;
  auto free = [](GumboOutput* tree) { gumbo_destroy_output(&kGumboDefaultOptions, tree); };
  std::unique_ptr<GumboOutput, decltype(free)> tree(gumbo_parse(html.c_str()));
  return bearable(*tree->root, 0);
}
