#include "plaza/settings/view/LastErrorView.h"

#include "floor/widget/Button.h"
#include "floor/widget/Label.h"

LastErrorView::LastErrorView()
    : Dialog({.dim = 200, .layer = Layers::OverDialogs}), area_(frame.add<Scroller>(Middle, Size{Screen.w, 500})) {
  frame.add<Button>(at(1272, 690).tagged(BT_CLOSE), "General/bt_close", [this] { close(); });
}

void LastErrorView::show(const std::string& text) {
  area_.content.clear();
  auto& label = area_.content.add<Label>(at(0, 0, BottomLeft), text, 24, LightText).boxed({Screen.w, 0}, TopLeft);
  area_.setLength(label.height());
  area_.scrollTo(0);
}
