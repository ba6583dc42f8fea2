#include "plaza/settings/view/TabbedPage.h"

#include "plaza/lobby/view/PageHead.h"

static Node& paper(Node& page, bool inLogon) {
  if (inLogon) page.add<Sprite>(Middle, "ui/page");  // everywhere else the scene lays the ground
  page.add<Sprite>(at(667, 315), "ui/panel_full");
  return page.add<Node>(at(0, 0, BottomLeft));
}

TabbedPage::TabbedPage(ClientScene& scene, const char* title, int backTag) : scene_(scene), content_(paper(*this, scene.shows(df::SCENE_LOGON))) {
  addPageHead(*this, title, backTag, [this] { scene_.onKeyBack(); });
}

void TabbedPage::addTabs(std::vector<TopTab> tabs, int first) {
  add<TopTabs>(at(667, 616), std::move(tabs), first, [this](int tab) { choose(tab); });
  choose(first);
}

void TabbedPage::choose(int tab) {
  content_.clear();
  open(tab, content_);
}
