/*
 * Shows the games as a scrolling column of five visible cells and reports the place of a newly
 * selected one. A tap goes through select, which stores the place, redraws the cells so that the
 * frame moves, and then calls the listener.
 */
#include "plaza/battle/view/SubGameListView.h"

#include "client/GameListInfo.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"

static constexpr Size CellSize{350, 115};
static constexpr std::size_t InView = 5;

struct SubGameListView::Cell : Node {
  struct Item {
    std::size_t place;
    int kind, configIndex;
  };
  static constexpr Point Mid{CellSize.w / 2, CellSize.h / 2};
  Sprite& frame = add<Sprite>(at(Mid), "Battle/battle_frame_1", CellSize, PlateCaps);
  Sprite& button = add<Sprite>(at(Mid));
  Sprite& badge = button.add<Sprite>(at(66, 116), "Battle/icon_gamebtn_cfg");
  Label& preset = badge.add<Label>(at(badge.middle() + Point{0, 2}), "", 32).strong();

  void fill(const Item& entry) {
    frame.visible = entry.place == above<SubGameListView>()->m_nCurSelected;
    button.picture = GameListInfo.getGameButtonPath(entry.kind) + "_0";
    button.scale = Point{1, 1} * (frame.visible ? .75 : .65);
    // Index 0 means no preset, so the badge carrying the text is hidden.
    badge.visible = entry.configIndex;
    badge.rotation = -20;
    preset.text = "玩法" + std::to_string(entry.configIndex);
  }
};

SubGameListView::SubGameListView(const std::vector<CreateEntry>& entries, std::function<void(std::size_t)> selected)
    : listener_(std::move(selected)) {
  size = {CellSize.w, CellSize.h * InView};
  list_ = &add<List<Cell>>(at(middle()), size, CellSize.h);
  up_ = &add<Sprite>(at(size.w / 2, size.h - 8), "Battle/battle_page_up");
  down_ = &add<Sprite>(at(size.w / 2, 34), "Battle/battle_page_down");
  up_->visible = down_->visible = false;

  std::vector<Cell::Item> cells;
  // The size before the push is the cell's own place, 0 for the first, and matches its index in
  // entries.
  for (auto& entry : entries) cells.push_back({cells.size(), entry.id, entry.configIndex});
  list_->show(std::move(cells));
  list_->tapped = [this](const Cell::Item& cell) { select(cell.place); };
  // Five entries or fewer fit, so the arrows stay hidden and are not animated.
  if (entries.size() <= InView) return;
  list_->moved = [this] { showArrows(); };
  for (auto* arrow : {up_, down_}) arrow->run(pulse(1, 1.5));
}

void SubGameListView::select(std::size_t place) {
  // Stores the new place and compares the old one; tapping the selected game again does not reach
  // the listener.
  if (std::exchange(m_nCurSelected, place) == place) return;
  list_->refresh();
  listener_(place);
}

void SubGameListView::showArrows() {
  // Each arrow shows only while there is something left to scroll to on its side.
  up_->visible = list_->offset() > 0;
  down_->visible = list_->offset() < list_->furthest();
}
