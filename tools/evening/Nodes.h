// Looking for nodes by their class.
#pragma once
#include <vector>

#include "floor/stage/Node.h"

template <class Wanted>
Wanted* findNode(Node& from) {
  if (auto* found = dynamic_cast<Wanted*>(&from)) return found;
  for (auto& child : from.children())
    if (auto* found = findNode<Wanted>(*child)) return found;
  return nullptr;
}

// All that can be seen, from below to the top.
template <class Wanted>
std::vector<Wanted*> seenNodes(Node& from) {
  std::vector<Wanted*> all;
  if (!from.visible) return all;
  if (auto* found = dynamic_cast<Wanted*>(&from)) all.push_back(found);
  for (auto& child : from.children())
    for (auto* found : seenNodes<Wanted>(*child)) all.push_back(found);
  return all;
}
