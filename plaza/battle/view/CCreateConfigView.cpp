#include "plaza/battle/view/CCreateConfigView.h"

#include <algorithm>
#include <cmath>

#include "floor/widget/Button.h"
#include "floor/widget/Sprite.h"
#include "plaza/battle/view/OptionControls.h"

static constexpr Size View{CSubControl::WIDTH, 524};
static constexpr double SPACE_Y = 10, MostSpread = 40;

// A short form is spread, and one that is only a little too long is squeezed so that nothing has to be scrolled to.
static double extraGap(double needed, std::size_t sections) {
  double fitting = std::floor((View.h - needed) / double(std::max<std::size_t>(sections, 1)));
  return fitting < -SPACE_Y ? 0 : std::min(fitting, MostSpread);
}

CCreateConfigView::CCreateConfigView(CreateForm form, std::function<void()> changed)
    : Scroller(View), form_(std::move(form)), changed_(std::move(changed)), sections_(content.add<Node>(at(0, 0, BottomLeft))) {
  auto& more = add<Sprite>(at(View.w - 50, 34), "Battle/battle_page_down");
  moved = [this, &more] { more.visible = offset() < furthest(); };
  onResetLayOut();
}

Node& CCreateConfigView::addSection(const OptionGroup& group) {
  auto touched = [this, group](std::size_t item) {
    form_.choose(group, item);
    onResetLayOut();
    changed_();
  };
  if (group.type == df::OPTION_TYPE_SINGLE) return sections_.add<CSubRadioGroup>(at(0, 0, TopLeft), group, touched);
  if (group.type == df::OPTION_TYPE_MULTIPLE) return sections_.add<CSubCheckBoxGroup>(at(0, 0, TopLeft), group, touched);
  return sections_.add<CSubNumInput>(at(0, 0, TopLeft), group, [this, group](int64_t number) { form_.enter(group, number); });
}

// Sections hang downwards from the top of the content.
void CCreateConfigView::onResetLayOut() {
  sections_.clear();
  std::vector<Node*> shown;
  double needed = 0;
  for (auto& group : form_.sections()) needed += shown.emplace_back(&addSection(group))->height() + SPACE_Y;
  if (!m_nSpaceEX) m_nSpaceEX = extraGap(needed, shown.size());

  double gap = SPACE_Y + *m_nSpaceEX, y = 0;
  for (auto* section : shown) {
    if (section != shown.front()) sections_.add<Sprite>(at(View.w / 2, -y), "Battle/form_rule");
    section->pos.y = -y - gap / 2;
    y += section->height() + gap;
  }
  sections_.pos.y = std::max(y, View.h);
  setLength(sections_.pos.y);
}

std::variant<tagCreateConfig, std::string> CCreateConfigView::getConfigResult() {
  auto result = form_.getConfigResult();
  onResetLayOut();  // numbers have been brought within their limits
  return result;
}

void CCreateConfigView::cover() {
  sections_.opacity = 170;
  add<Button>(at(middle()), size, nullptr);  // takes the taps; drags still go to the scroller
}
