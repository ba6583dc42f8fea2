// A list whose rows come from a server: blank until they arrive, and an "empty" picture when there are none.
#pragma once
#include <optional>

#include "floor/widget/Label.h"
#include "floor/widget/List.h"
#include "floor/widget/ScrollThumb.h"
#include "floor/widget/Sprite.h"

// The rows fetched so far. The page number advances only when rows arrive, so a failed or cancelled page is asked again.
template <class Item>
struct Pages {
  std::vector<Item> rows;
  int page = 0;                  // the last one that arrived; 0 before the first
  std::optional<int> pageCount;  // none: the server did not say
  bool loaded() const { return page > 0; }
  bool hasMore() const { return page < pageCount.value_or(0); }
  void append(const std::vector<Item>& more) {
    if (loaded() && more.empty()) return;
    rows.insert(rows.end(), more.begin(), more.end());
    ++page;
  }
};

// Further pages: ask in `pulledPastEnd`, append the answer to the Pages, and `update` the list with their rows.
template <class Row>
struct PagedList : List<Row> {
  // `empty` is a picture of the template "empty"; it shrinks to fit a low list.
  PagedList(Size view, double rowLength, Picture empty, Scroller::Way way = Scroller::Down, int abreast = 1)
      : List<Row>(view, rowLength, way, abreast),
        emptySign_(this->template add<Sprite>(at(view.w / 2, view.h / 2), empty)),
        note_(this->template add<Label>(at(view.w / 2, view.h / 2), "", 26, Ink)),
        empty_(empty) {
    fitHeight(emptySign_, view.h - 16);
    emptySign_.visible = false;
    if (way == Scroller::Down) this->template add<ScrollThumb>(*this);
  }

  void showBlank() {  // for loading under a wait layer
    this->show({});
    emptySign_.visible = false;
  }
  void showNote(std::string words) {  // in place of rows: why there are none
    this->show({});
    emptySign_.picture = "ui/egret_tea";
    note_.text = std::move(words);
    note_.pos.y = emptySign_.pos.y - emptySign_.height() * emptySign_.scale.y * .42;  // where the "empty" picture has its text
  }
  void showLoading() { showNote("正在加载中…"); }  // for loading without a wait layer
  using List<Row>::refresh;
  void refresh() override {
    List<Row>::refresh();
    emptySign_.picture = empty_;
    emptySign_.visible = this->items.empty();
    note_.text.clear();
  }

 private:
  Sprite& emptySign_;
  Label& note_;
  Picture empty_;
};
