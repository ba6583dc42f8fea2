// Content larger than its window. Taps belong to the children, drags to the scroller.
#pragma once
#include <algorithm>
#include <functional>
#include <vector>

#include "floor/stage/Node.h"

struct Scroller : Node {
  enum Way { Down, Across };
  explicit Scroller(Size view, Way = Down);
  Node& content;  // its start lies at the top, or left
  std::function<void()> moved, pulledPastEnd;

  double offset() const { return offset_; }
  void scrollTo(double offset);   // at once, never past the ends
  void setLength(double length);  // of the content along its way
  double length() const { return length_; }
  double furthest() const { return std::max(0., length_ - view()); }
  double view() const { return way_ == Down ? size.h : size.w; }

 protected:
  bool touched(const Touch&) override;
  bool takesOver(Point from, Point to) override;
  virtual void laidOut() {}        // the content stands elsewhere now
  virtual void tappedAt(Point) {}  // in the content's own units
  Way way_;

 private:
  void slideTo(double offset, double seconds);
  void put(double offset);
  double along(Point onStage) const;
  double offset_ = 0, length_ = 0, from_ = 0, finger_ = 0, speed_ = 0, last_ = 0, lastTime_ = 0;
  bool dragged_ = false;
};

// Makes only the rows in view. Row names its Item and has fill(const Item&), which says how it looks and does nothing else.
template <class Row>
struct List : Scroller {
  using Item = typename Row::Item;
  List(Size view, double rowLength, Way way = Down) : Scroller(view, way), rowLength_(rowLength) {}
  std::vector<Item> items;
  std::function<void(const Item&)> tapped;

  void show(std::vector<Item> all) {  // back to the start
    items = std::move(all);
    refresh();
    scrollTo(0);
  }
  void refresh() {  // stays where it is
    for (auto& r : rows_) r.item = -1;
    setLength(rowLength_ * double(items.size()));
    laidOut();
  }

 protected:
  void laidOut() override {
    int first = std::max(0, int(offset() / rowLength_)),
        end = std::min(int(items.size()), int((offset() + view()) / rowLength_) + 1);
    for (auto& r : rows_)
      if (r.item < first || r.item >= end) r.item = -1, r.row->visible = false;
    for (int i = first; i < end; ++i) {
      auto shown = std::ranges::find_if(rows_, [i](auto& r) { return r.item == i; });
      if (shown == rows_.end()) {
        auto free = std::ranges::find_if(rows_, [](auto& r) { return r.item < 0; });
        if (free == rows_.end()) free = rows_.insert(rows_.end(), {-1, &content.template add<Row>(at(0, 0, BottomLeft))});
        shown = free;
        shown->item = i;
        shown->row->visible = true;
        shown->row->size = way_ == Down ? Size{size.w, rowLength_} : Size{rowLength_, size.h};
        shown->row->fill(items[std::size_t(i)]);
      }
      shown->row->pos = way_ == Down ? Point{0, length() - (i + 1) * rowLength_} : Point{i * rowLength_, 0};
    }
  }
  void tappedAt(Point p) override {
    int i = int((way_ == Down ? length() - p.y : p.x) / rowLength_);
    if (tapped && i >= 0 && i < int(items.size())) {
      Item item = items[std::size_t(i)];  // the tap may show others
      tapped(item);
    }
  }

 private:
  struct Shown {
    int item;
    Row* row;
  };
  std::vector<Shown> rows_;
  double rowLength_;
};
