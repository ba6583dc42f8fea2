#include "floor/widget/Desktop.h"

#include <algorithm>

#include "floor/stage/Stage.h"
#include "floor/widget/Modal.h"
#include "floor/widget/Scroller.h"
#include "floor/widget/TextField.h"

// The visible nodes of a kind in the order of drawing, from the topmost Modal on.
template <class T>
static void collect(Node& node, std::vector<T*>& found) {
  if (!node.visible) return;
  if (dynamic_cast<Modal*>(&node)) found.clear();
  if (auto* one = dynamic_cast<T*>(&node)) found.push_back(one);
  std::vector<Node*> children;
  for (auto& child : node.children()) children.push_back(child.get());
  std::ranges::stable_sort(children, {}, &Node::z);
  for (auto* child : children) collect(*child, found);
}

template <class T>
static std::vector<T*> inReach() {
  std::vector<T*> found;
  if (auto* scene = Stage::the().scene()) collect(*scene, found);
  return found;
}

void scrollUnder(Point at, double distance) {
  auto all = inReach<Scroller>();
  auto top = std::find_if(all.rbegin(), all.rend(), [at](auto* one) { return one->under(at) && one->furthest() > 0; });
  if (top == all.rend()) return;
  Scroller& scroller = **top;
  bool pastEnd = distance > 0 && scroller.offset() >= scroller.furthest();
  scroller.scrollTo(scroller.offset() + distance);
  if (pastEnd && scroller.pulledPastEnd) scroller.pulledPastEnd();
}

void focusNextField(int step) {
  auto fields = inReach<TextField>();
  if (fields.empty()) return;
  auto count = std::ssize(fields), at = std::ranges::find_if(fields, &TextField::focused) - fields.begin();
  fields[std::size_t(at == count ? 0 : (at + step + count) % count)]->focus();
}
