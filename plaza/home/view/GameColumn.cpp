#include "plaza/home/view/GameColumn.h"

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
  auto& face = _listView->content.add<Node>(at(0, 0).above(1));  // the light stays on a button's face
  face.size = {416, 126};
  face.clips = true;
  light_ = &face.add<Sprite>(at(-80, 63), "ui/sweep");
  _curAniIndex = -1;
  light_->run(wait(1.5), forever(call([this] { moveLight(); }), moveTo({496, 63}, 1.2), wait(.3)));
}

void GameColumn::showArrows() {
  bool many = _listView->items.size() > MostRows;
  up_->visible = many && _listView->offset() > 0;
  down_->visible = many && _listView->offset() < _listView->furthest();
}

void GameColumn::moveLight() {
  _curAniIndex = (_curAniIndex + 1) % int(_listView->items.size());
  light_->parent()->pos = {RowSize.w / 2, _listView->length() - (_curAniIndex + .5) * RowSize.h};
  light_->pos.x = -80;
}
