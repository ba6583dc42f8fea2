#include "plaza/notice/view/TopInfoView.h"

#include "client/Profile.h"
#include "floor/widget/Label.h"
#include "plaza/notice/NoticeRoll.h"

static constexpr double Fall = .3;
static constexpr Size Plate{594, 46}, Window{445, 30};

TopInfoView::TopInfoView() : Sprite("ui/marquee", Plate, Caps{60, 60, 0, 0}), _Infotips(stationNotices()) {
  auto& window = add<Node>(at(57, Plate.h / 2, Left));
  window.size = Window;
  window.clips = true;
  label_ = &window.add<Label>(at(0, 0, Left), "", 22, Colour{255, 191, 123, 255});
  if (appdf.platform != Platform::Windows) label_->outlined(1).outlineColour = {79, 48, 35, 255};
  onChangeNotify(_Infotips[0]);
}

void TopInfoView::onChangeNotify(const std::string& msg) {
  label_->stopActions();
  label_->text = msg;
  if (msg.empty()) return;
  label_->pos = {0, Window.h * 1.5};
  double rest = Pass - 2 * Fall, over = label_->width() - Window.w;  // it pauses to be read; a long one scrolls to its end
  auto nextNotice = [this] {
    if (++_tipIndex >= _Infotips.size()) _tipIndex = 0;
    onChangeNotify(_Infotips.empty() ? "" : _Infotips[_tipIndex]);
  };
  auto fall = [] { return moveBy({0, -Window.h}, Fall); };
  label_->run(ornament(fall(), over > 0 ? moveBy({-over, 0}, rest) : wait(rest), fall(), call(nextNotice)));
}
