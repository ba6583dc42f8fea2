#include "floor/widget/Modal.h"

#include "floor/draw/Painter.h"
#include "floor/stage/Stage.h"

Modal::Modal(int dim) : dim(dim) {
  size = Screen;
  anchor = BottomLeft;
}

void Modal::draw(Painter& p) const {
  if (dim) p.fill({0, 0, size.w, size.h}, {0, 0, 0, uint8_t(dim)});
}

void Modal::takeKeyboard() {
  const Node* node = Stage::the().focus();
  while (node && node != this) node = node->parent();
  if (!node) Stage::the().focusOn(nullptr);
}

bool Modal::beside(Point p) const {
  for (auto& c : children())
    if (c->visible && c->under(p)) return false;
  return true;
}

bool Modal::touched(const Touch& t) {
  if (t.phase == Touch::Began) began_ = beside(t.at);
  if (t.phase == Touch::Ended && began_ && beside(t.at)) outside();
  return true;
}
