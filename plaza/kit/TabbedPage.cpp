#include "plaza/kit/TabbedPage.h"

#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/PageHead.h"

static constexpr double Foot = 32;

static Node& paper(Node& page, bool inLogon) {
  if (inLogon) page.add<Sprite>(Middle, "ui/page");  // elsewhere the scene draws the background
  page.add<Sprite>(at(667, 325), "ui/panel_full");
  auto& window = page.add<Node>(at(0, Foot, BottomLeft));  // long documents end with the paper, above the version
  window.size = {Screen.w, Screen.h - Foot};
  window.clips = true;
  return window.add<Node>(at(0, -Foot, BottomLeft));
}

TabbedPage::TabbedPage(ClientScene& scene, const char* title, int backTag)
    : scene_(scene), content_(paper(*this, scene.shows(df::SCENE_LOGON))) {
  addPageHead(*this, title, backTag, [this] { scene_.onKeyBack(); });
}

void TabbedPage::addTabs(const std::string& pictures, const std::vector<int>& tags, int first) {
  add<TopTabs>(at(667, 616), pictures, tags, first, [this](int tab) { choose(tab); });
  choose(first);
}

void TabbedPage::choose(int tab) {
  content_.clear();
  open(tab, content_);
}
