#include "plaza/kit/TopTabs.h"

#include <algorithm>

#include "floor/widget/Choices.h"

static constexpr Size Bar{8, 74};  // around the boxes
static constexpr double Pitch = 196;

TopTabs::TopTabs(const std::string& pictures, std::vector<int> tags, int chosen, std::function<void(int)> changed)
    : Sprite("ui/tab_bar", Size{Bar.w + Pitch * double(tags.size()), Bar.h}, Caps{40, 40, 0, 0}) {
  auto& choice = add<Choice>([tags, changed](int number) { changed(tags[std::size_t(number)]); });
  choice.chosen = int(std::ranges::find(tags, chosen) - tags.begin());
  double x = (Bar.w + Pitch) / 2;
  for (int tag : tags) {
    auto picture = pictures + std::to_string(tag);
    choice.tab(at(x, Bar.h / 2).tagged(tag), picture);
    x += Pitch;
  }
}
