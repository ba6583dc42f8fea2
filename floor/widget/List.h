// Scrolling lists that create only the visible rows, and recycle them.
#pragma once
#include <algorithm>
#include <functional>
#include <vector>

#include "floor/widget/Scroller.h"

// Row declares a type Item and fill(const Item&), which sets the row's appearance and nothing else. Before each fill the row gets
// its size and, if it has an `int index`, its position in the list.
template <class Row>
struct List : Scroller {
  using Item = typename Row::Item;
  List(Size view, double rowLength, Way way = Down, int abreast = 1)
      : Scroller(view, way), rowLength_(rowLength), abreast_(abreast) {}
  std::vector<Item> items;
  std::function<void(const Item&)> tapped;
  std::function<void(Row&)> made;  // once for each new row, before its first fill: connects the row's buttons

  void show(std::vector<Item> all) {  // scrolls back to the start
    update(std::move(all));
    scrollTo(0);
  }
  void update(std::vector<Item> all) {  // keeps the scroll position if the new length allows
    items = std::move(all);
    refresh();
  }
  virtual void refresh() {  // after `items` was changed; keeps the scroll position
    for (auto& r : rows_) r.item = -1;
    setLength(rowLength_ * ((count() + abreast_ - 1) / abreast_));
  }
  void refresh(int index) {  // after one item was changed
    for (auto& r : rows_)
      if (r.item == index) r.row->fill(items[std::size_t(index)]);
  }

  void reveal(int index) { scrollTo(std::min(std::max(offset(), endingWith(index)), startOf(index))); }  // scrolls the least
  void revealAtEnd(int index) { scrollTo(endingWith(index)); }  // at the bottom or right edge, as far as the list scrolls

 protected:
  void laidOut() override {
    int first = std::max(0, int(offset() / rowLength_)) * abreast_,
        end = std::min(count(), (int((offset() + view()) / rowLength_) + 1) * abreast_);
    for (auto& r : rows_)
      if (r.item < first || r.item >= end) r.item = -1, r.row->visible = false;
    for (int i = first; i < end; ++i) {
      double aside = i % abreast_ * breadth();
      Row& row = rowFor(i);
      row.pos = way_ == Down ? Point{aside, length() - startOf(i) - rowLength_} : Point{startOf(i), size.h - aside - breadth()};
      row.opacity = opacityOf(i);
    }
  }
  void tappedAt(Point p) override {
    double along = way_ == Down ? length() - p.y : p.x, aside = way_ == Down ? p.x : size.h - p.y;
    int i = int(along / rowLength_) * abreast_ + std::clamp(int(aside / breadth()), 0, abreast_ - 1);
    if (tapped && i >= 0 && i < count()) {
      Item item = items[std::size_t(i)];  // a copy: the callback may replace the items
      tapped(item);
    }
  }

 private:
  struct Shown {
    int item;
    Row* row;
  };
  int count() const { return int(items.size()); }
  double breadth() const { return (way_ == Down ? size.w : size.h) / abreast_; }
  double startOf(int index) const { return index / abreast_ * rowLength_; }
  double endingWith(int index) const { return startOf(index) + rowLength_ - view(); }
  int opacityOf(int index) const {  // a row fades once a third of it is cut off, so that no stark scraps of text remain
    double seen = std::min(startOf(index) + rowLength_, offset() + view()) - std::max(startOf(index), offset());
    double part = std::clamp(1.5 * seen / rowLength_, .4, 1.);
    return int(255 * part * part);
  }

  Row& rowFor(int index) {
    auto shown = std::ranges::find(rows_, index, &Shown::item);
    if (shown != rows_.end()) return *shown->row;
    shown = std::ranges::find(rows_, -1, &Shown::item);
    if (shown == rows_.end()) {
      shown = rows_.insert(rows_.end(), {-1, &content.template add<Row>(at(0, 0, BottomLeft))});
      shown->row->size = way_ == Down ? Size{breadth(), rowLength_} : Size{rowLength_, breadth()};
      if (made) made(*shown->row);
    }
    shown->item = index;
    shown->row->visible = true;
    if constexpr (requires { shown->row->index = index; }) shown->row->index = index;
    shown->row->fill(items[std::size_t(index)]);
    return *shown->row;
  }

  std::vector<Shown> rows_;
  double rowLength_;
  int abreast_;
};

template <class Cell>
struct Grid : List<Cell> {  // filled row by row; the columns share the view's width
  Grid(Size view, double rowHeight, int columns) : List<Cell>(view, rowHeight, Scroller::Down, columns) {}
};
