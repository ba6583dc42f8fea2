// The create page's column of games, of which one is selected.
#pragma once
#include "floor/widget/List.h"
#include "plaza/battle/CreateEntries.h"

class SubGameListView : public Node {
 public:
  // The first entry is selected from the start; the listener is called only for later changes.
  SubGameListView(const std::vector<CreateEntry>&, std::function<void(std::size_t)> selected);

 private:
  struct Cell;
  void select(std::size_t);
  void showArrows();
  std::function<void(std::size_t)> listener_;
  List<Cell>* list_;
  Node *up_, *down_;
  std::size_t m_nCurSelected = 0;
};
