#include "plaza/lobby/view/TopTabs.h"

#include "widget/Choices.h"

static constexpr Size Bar{8, 74};  // around the boxes
static constexpr double Pitch = 196;

TopTabs::TopTabs(std::vector<TopTab> tabs, int chosen, std::function<void(int)> changed)
    : Sprite("ui/tab_bar", Size{Bar.w + Pitch * double(tabs.size()), Bar.h}, Caps{40, 40, 0, 0}) {
  auto& choice = add<Choice>([tabs, changed](int number) { changed(tabs[std::size_t(number)].tag); });
  choice.chosen = -1;
  for (int i = 0; i < int(tabs.size()); ++i) {
    auto& tab = tabs[std::size_t(i)];
    if (tab.tag == chosen) choice.chosen = i;
    choice.option(at((Bar.w + Pitch) / 2 + Pitch * i, Bar.h / 2).tagged(tab.tag), tab.picture + "_0", tab.picture + "_1");
  }
}
