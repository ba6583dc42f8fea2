// The history for the back key: the tags of the current page and of those below. Only the current page exists as a node.
#pragma once
#include <algorithm>
#include <optional>
#include <vector>

class PageStack {
 public:
  std::optional<int> top() const { return tags_.empty() ? std::nullopt : std::optional(tags_.back()); }
  std::optional<int> below() const { return tags_.size() < 2 ? std::nullopt : std::optional(tags_[tags_.size() - 2]); }
  void push(int tag) { tags_.push_back(tag); }
  void replaceTop(int tag) { tags_.back() = tag; }
  void pop() { tags_.pop_back(); }
  // Drops all between the top and the deepest such tag below it, so that one step back leads there.
  bool cutDownTo(int tag) {
    if (tags_.empty() || tags_.back() == tag) return false;
    auto found = std::find(tags_.begin(), tags_.end() - 1, tag);
    if (found == tags_.end() - 1) return false;
    tags_.erase(found + 1, tags_.end() - 1);
    return true;
  }

 private:
  std::vector<int> tags_;
};
