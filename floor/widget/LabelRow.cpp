#include "floor/widget/LabelRow.h"

#include <algorithm>

Size LabelRow::natural() const {
  Size all;
  for (auto& child : children()) {
    Size one = child->visible ? child->box() : Size{};
    if (one.w > 0 && all.w > 0) all.w += gap;
    child->pos.x = all.w;
    all = {all.w + one.w * child->scale.x, std::max(all.h, one.h * child->scale.y)};
  }
  for (auto& child : children()) child->pos.y = all.h / 2;
  return all;
}
