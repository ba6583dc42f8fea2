/*
 * Finds what can be tapped by walking the scene's tree instead of knowing its pages. The walk
 * keeps the visible nodes from the topmost modal on; of these, the ones that react and whose
 * middle is in view are given names by which a test can find them again.
 */
#include "tests/support/Controls.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <map>
#include <typeindex>

#include "floor/widget/Button.h"
#include "floor/widget/Choices.h"
#include "floor/widget/Scroller.h"
#include "floor/widget/TextField.h"
#include "plaza/lobby/Page.h"

template <class T>
static bool is(const Node* node) {
  return dynamic_cast<const T*>(node);
}

std::string className(const Node& node) {
  static std::map<std::type_index, std::string> known;
  auto& name = known[typeid(node)];
  if (name.empty()) {
    char* full = abi::__cxa_demangle(typeid(node).name(), nullptr, nullptr, nullptr);
    name = full;
    std::free(full);
    // The template arguments go first, as they may hold colons themselves: a::Box<b::C> becomes
    // a::Box, then Box.
    name = name.substr(0, name.find('<'));
    name = name.substr(name.rfind(':') + 1);
  }
  return name;
}

// In the order of drawing, from the topmost modal on.
static void collectUncovered(Node& node, std::vector<Node*>& all) {
  if (!node.visible || node.opacity <= 0) return;
  // All that was gathered so far is drawn beneath this modal and out of reach. The modal thus
  // becomes the first entry, on which topModal relies.
  if (is<Modal>(&node)) all.clear();
  all.push_back(&node);
  std::vector<Node*> children;
  for (auto& child : node.children()) children.push_back(child.get());
  std::ranges::stable_sort(children, {}, &Node::z);
  for (auto* child : children) collectUncovered(*child, all);
}

// Null when no modal is open. The scene itself must be visible, or there is no first entry.
Modal* topModal(Scene& scene) {
  std::vector<Node*> all;
  collectUncovered(scene, all);
  return dynamic_cast<Modal*>(all.front());
}

static bool isRow(const Node& node) {
  auto* list = node.above<Scroller>();
  return list && node.parent() == &list->content && !node.children().empty() && !is<Choice>(&node);
}

static bool isControl(const Node& node) {
  if (auto* button = dynamic_cast<const Button*>(&node)) return button->enabled && button->tapped;
  if (auto* choice = dynamic_cast<Choice*>(node.parent()))
    return std::size_t(choice->chosen) >= choice->children().size() ||
           choice->children()[std::size_t(choice->chosen)].get() != &node;
  return is<CheckBox>(&node) || is<TextField>(&node) || isRow(node);
}

static bool inView(const Node& node, Point place) {
  // The outermost node counts as a clip too: a control beyond the stage is out of reach.
  for (auto* owner = node.parent(); owner; owner = owner->parent())
    if ((owner->clips || !owner->parent()) && !owner->under(place)) return false;
  return true;
}

// Rows get neither tag nor place, so that all rows of a list share a name. The place serves only
// where both tag and words are missing. The node must have a parent.
static std::string nameOf(const Node& node) {
  auto* owner = node.parent();
  while (owner->parent() && !is<Page>(owner) && !is<Modal>(owner)) owner = owner->parent();
  auto name = className(*owner) + "/" + className(node);
  if (isRow(node) && !is<Button>(&node)) return name;
  auto* button = dynamic_cast<const Button*>(&node);
  auto words = button ? std::string(button->normal.words()) : "";
  if (node.tag >= 0) name += " " + std::to_string(node.tag);
  if (node.tag < 0 && words.empty()) name += " at " + std::to_string(int(node.pos.x)) + "," + std::to_string(int(node.pos.y));
  return words.empty() ? name : name + " " + words;
}

std::vector<Control> controlsInReach(Scene& scene) {
  std::vector<Node*> nodes;
  collectUncovered(scene, nodes);
  std::vector<Control> all;
  for (auto* node : nodes)
    if (Point place = node->toStage(node->middle()); isControl(*node) && inView(*node, place))
      all.push_back({node, place, nameOf(*node)});
  return all;
}

std::optional<Control> controlInReach(Scene& scene, std::string_view partOfName) {
  for (auto& control : controlsInReach(scene))
    if (control.name.find(partOfName) != std::string::npos) return control;
  return {};
}
