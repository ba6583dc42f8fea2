// The head of every full page: its title and the back button.
#pragma once
#include <functional>

#include "floor/widget/Button.h"
#include "floor/widget/Sprite.h"

inline Button& addPageHead(Node& page, const Picture& title, int backTag, std::function<void()> back) {
  page.add<Sprite>(at(667, 701), Picture("ui/band_top"), Size{Screen.w, 98});
  page.add<Sprite>(at(108, 705, Left), title);
  return page.add<Button>(at(52, 704).tagged(backTag), "General/bt_return", std::move(back));
}
