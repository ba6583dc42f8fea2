// What pages are made of, each in its states.
#include "floor/widget/Button.h"
#include "floor/widget/Choices.h"
#include "floor/widget/HtmlView.h"
#include "floor/widget/Label.h"
#include "floor/widget/List.h"
#include "floor/widget/PictureEffects.h"
#include "floor/widget/Sprite.h"
#include "floor/widget/TextField.h"
#include "tests/gallery/Gallery.h"

namespace {
struct Row : Node {
  using Item = int;
  Label& words = add<Label>(at(20, 30, Left), "", 24, Ink);
  void fill(const int& i) { words.text = "第 " + std::to_string(i) + " 行"; }
};
}  // namespace

static Exhibit widgets{
    "widgets", "floor/widget/", [](Driver& run) {
      auto& scene = run.show<Scene>();
      scene.add<Sprite>(Middle, "ui/page");
      auto& paper = scene.add<Sprite>(Middle, "ui/panel", Size{1280, 700}, Caps{60, 60, 60, 60});
      auto button = [&](Point p) -> Button& { return paper.add<Button>(at(p), "bt_query_confirm", [] {}); };
      button({180, 600});
      button({440, 600}).enabled = false;
      paper.add<CheckBox>(at(110, 150), "ui/switch_off", "ui/switch_on", [](bool) {});
      paper.add<CheckBox>(at(230, 150), "ui/switch_off", "ui/switch_on", [](bool) {}).on = true;
      auto& tabs = paper.add<Choice>([](int) {});
      for (int i = 0; i < 3; ++i) {
        auto name = "ui/games_tab_" + std::to_string(i + 1);
        tabs.tab(at(720 + i * 185, 600), name);
      }
      auto& slider = paper.add<Slider>(at(60, 500, Left), "ui/slider_frame", "ui/slider_fill", "ui/slider_thumb", [](int) {});
      slider.value = 70;
      paper.add<Sprite>(at(620, 480, Left), "ui/input", Size{560, 64}, Caps{20, 20, 20, 20});
      auto& field = paper.add<TextField>(at(640, 480, Left), Size{520, 50}, "请输入", 32u);
      field.text = "山水之间 Table 12";
      field.focus();
      for (int i = 0; i < 4; ++i) {
        Node& mark = paper.add<Pie>(at(110 + i * 130, 370), "ui/round_settings_0", (i + 1) / 4.);
        mark.rotation = i * 30;
        mark.grey = i == 2;
      }
      paper.add<Label>(at(60, 250, Left), "一行很长的话会自己换行，标点不会站在行首，English words stay whole.", 26, Ink)
          .boxed({480, 140}, Left);
      auto& list = paper.add<List<Row>>(at(720, 250), Size{220, 300}, 60.);
      list.show({1, 2, 3, 4, 5, 6, 7, 8, 9});
      list.scrollTo(90);
      paper.add<HtmlView>(at(1030, 250), Size{320, 300},
                          "<h3>标题</h3><p>一段<b>文字</b>，有<a href=x>链接</a>。</p><ul><li>一<li>二</ul>");
    }};

static Exhibit effects{"picture-effects", "floor/widget/PictureEffects.cpp", [](Driver& run) {
                         auto& scene = run.show<Scene>();
                         scene.add<Fill>(Middle, Colour{20, 70, 63});
                         scene.add<SpotLight>(Middle, "ui/row", Screen, Point{930, 420}, 420.);
                         scene.add<RoundPic>(at(300, 375), "ui/lobby", Size{440, 300});
                         auto& edged = scene.add<RoundPic>(at(930, 420), "Active/active_1");
                         fitWidth(edged, 420);
                         edged.edge = .3;
                         edged.offset = .08;
                       }};
