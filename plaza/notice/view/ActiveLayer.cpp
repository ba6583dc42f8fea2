#include "plaza/notice/view/ActiveLayer.h"

#include "floor/widget/Button.h"
#include "floor/widget/Choices.h"
#include "plaza/lobby/Dialogs.h"
#include "plaza/user/ServerManage.h"

static constexpr struct {
  int id;
  const char* title;
} SUPPORT_ACTIVE[] = {{1, "中秋豪礼"}, {2, "有奖找BUG"}};
static constexpr Colour ChosenTitle{102, 51, 0, 255};

ActiveLayer::ActiveLayer()
    : Dialog({.frame = "ui/panel_tabs",
              .title = "ui/dialog_events",
              .at = {667, 360},
              .close = BT_CLOSE,
              .entrance = Entrance::Grow}) {
  ServerManage.SaveRecordActive();
  auto& tabs = frame.add<Choice>([this](int tab) { upDateActive(tab); });
  for (double y = 458; auto& event : SUPPORT_ACTIVE) {
    auto& tab = tabs.option(at(156, std::exchange(y, y - 96)), "ui/event_tab_0", "ui/event_tab_1");
    titles_.push_back(&tab.add<Label>(at(tab.middle() + Point{-7, 2}), event.title, 30).strong());
    fitWidth(*titles_.back(), 144);
  }
  action_ = &picture_.add<Button>(at(520, 84).tagged(BT_ACTIVE), "Active/bt_active_1", [] {});  // the event has no page to go to
  upDateActive(0);
}

void ActiveLayer::upDateActive(int tab) {
  int id = SUPPORT_ACTIVE[tab].id;
  for (int i = 0; auto* title : titles_) title->colour = i++ == tab ? ChosenTitle : White;
  picture_.picture = "Active/active_" + std::to_string(id);
  action_->visible = id == 1;
}

static const bool known = Dialogs::announce<ActiveLayer>(EVENTS);
