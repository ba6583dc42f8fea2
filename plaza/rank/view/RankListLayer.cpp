#include "plaza/rank/view/RankListLayer.h"

#include "client/Text.h"
#include "client/df.h"
#include "floor/widget/Toast.h"
#include "plaza/kit/Columns.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/PageHead.h"

static constexpr double X = 802, Width = 818, RowHeight = 78;
static constexpr Column Columns[] = {{"名次", 84}, {"玩家", 219, Left}, {"奖牌", 769, Right}};

struct RankListLayer::Row : TableRow {
  using Item = ChartRow;
  PlaceMark& place = add<PlaceMark>(in(Columns[0]));
  Label& name = add<Label>(in(Columns[1], 14), "", 26, StrongInk).strong();
  Label& id = add<Label>(in(Columns[1], -17), "", 20, CaptionInk);
  Label& medals = cell(Columns[2], 30, StrongInk).strong();

  void fill(const ChartRow& row) {
    marked = index == 0;
    place.show(row.ChartID);
    name.text = cutToWidth(row.NickName, 200, 26);
    id.text = "ID:" + std::to_string(row.GameID);
    medals.text = row.UserMedal ? funex::formatNumberThousands(*row.UserMedal) : "-";
  }
};

RankListLayer::RankListLayer(ClientScene& scene) : scene_(scene) {
  addPageHead(*this, "ui/title_rank", BT_BACK, [this] { scene_.onKeyBack(); });
  add<Sprite>(at(X, 326), "rank/panel");
  addTabs();
  add<ColumnHeads>(at(X, 576), Width, Columns);
  list_ = &add<PagedList<Row>>(at(X, 544, Top), Size{Width, 6 * RowHeight}, RowHeight, "rank/empty");
  footer_ = &add<Label>(at(1170, 54, Right), "", 20, CaptionInk);
}

void RankListLayer::addTabs() {
  auto& tabs = add<Choice>(at(0, 0, BottomLeft), [this](int tab) {
    _select = std::size_t(tab);
    UpdateRankData();
  });
  for (int i = 0; i < std::ssize(charts_); ++i) {
    auto art = "rank/tab_" + std::to_string(i + 1);
    auto place = at(228, 476 - 240 * i);
    tabs.tab(place.tagged(CBT_ALL_RANK + i), art);
    add<Sprite>(at(place.pos + Point{-6, 28}), art + "_icon");
  }
}

void RankListLayer::UpdateRankData() {
  showRows();
  if (!_rankData[_select].empty()) return;
  list_->showBlank();
  auto answered = [this](const funex::WebResult& answer) { onRankListAnalysis(answer); };
  ask(*this, charts_[_select].request(), answered, {.failed = answered});
}

void RankListLayer::onRankListAnalysis(const funex::WebResult& answer) {
  if (!answer.Result || !answer.Data["list"].isList())
    return showToast(this, answer.answered ? answer.Message : "排行榜获取失败，请稍后再试");
  _rankData[_select] = readChart(charts_[_select], answer.Data["list"]);
  showRows();
}

void RankListLayer::showRows() {
  list_->show(_rankData[_select]);
  footer_->text = charts_[_select].footer(_rankData[_select].size());
}

static const bool known = ClientScene::registerPage(df::SCENE_RANK, [](ClientScene& scene, const std::any&) {
  return df::RankSupport ? std::make_unique<RankListLayer>(scene) : nullptr;
});
