#include "plaza/home/view/GameColumn.h"

#include <algorithm>
#include <array>

#include "floor/draw/Painter.h"
#include "plaza/home/HomeRules.h"

static constexpr Size RowSize{447, 157};
static constexpr int MostRows = 3;

struct GameColumn::Row : Node {
  using Item = int;  // the kind
  Button& button = add<Button>(at(223.5, 78.5), "", [this] { above<GameColumn>()->chosen(kind); });
  int kind = 0;
  void fill(int item) {
    kind = item;
    auto art = GameListInfo.getGameButtonPath(kind);
    button.normal = art + "_0";
    button.pressed = art + "_1";
    button.tag = GAME_TAG + kind;
  }
};

// The light on a button. It stays on the face, whose corners are scooped out.
struct GameColumn::Light : Node {
  static constexpr double Width = 416, Height = 126, Corner = 34;
  Picture beam = "ui/sweep";
  double passed = 0;  // 0: left of the face, 1: right of it

 protected:
  void draw(Painter& p) const override {
    auto [w, h] = beam.size();
    double left = passed * (Width + w) - w;
    std::array corners{0., Corner, Width - Corner, Width};
    std::array<Point, 2 * corners.size()> outline;
    for (std::size_t i = 0; i < corners.size(); ++i) {
      double x = std::clamp(corners[i], left, left + w), cut = std::max({0., Corner - x, x - (Width - Corner)});
      outline[i] = {x, cut};
      outline[outline.size() - 1 - i] = {x, Height - cut};
    }
    p.cutOut(beam, {left, (Height - h) / 2, w, h}, outline);
  }
};

GameColumn::GameColumn(std::function<void(int)> chosen) : chosen(std::move(chosen)) {
  size = {RowSize.w, RowSize.h * MostRows};
  for (auto [arrow, art, y] : {std::tuple{&up_, "ui/round_up_0", 464.}, {&down_, "ui/round_down_0", 7.}}) {
    *arrow = &add<Sprite>(at(RowSize.w / 2, y).above(1), art);
    (*arrow)->scale = {.66, .66};
    (*arrow)->run(pulse(.66, 1));
  }
  onReviewGameList();
}

void GameColumn::onReviewGameList() {
  auto rows = home::gameColumn();
  if (_listView) _listView->remove();
  auto shown = std::min(rows.size(), std::size_t(MostRows));
  _listView =
      &add<List<Row>>(at(middle() + Point{0, shown < MostRows ? 25. : 0}), Size{RowSize.w, RowSize.h * double(shown)}, RowSize.h);
  _listView->moved = [this] { showArrows(); };
  _listView->show(std::move(rows));
  showArrows();
  light_ = &_listView->content.add<Light>(at(0, 0).above(1));
  light_->size = {Light::Width, Light::Height};
  _curAniIndex = -1;
  light_->run(wait(1.5),
              forever(call([this] { moveLight(); }), change(1.2, [this](double part) { light_->passed = part; }), wait(.3)));
}

void GameColumn::showArrows() {
  bool many = _listView->items.size() > MostRows;
  up_->visible = many && _listView->offset() > 0;
  down_->visible = many && _listView->offset() < _listView->furthest();
}

void GameColumn::moveLight() {
  _curAniIndex = (_curAniIndex + 1) % int(_listView->items.size());
  light_->pos = {RowSize.w / 2, _listView->length() - (_curAniIndex + .5) * RowSize.h};
}
