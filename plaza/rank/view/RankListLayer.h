// The medal leaderboards, one on each tab. A tab that has rows is not asked for again during the visit.
#pragma once
#include "floor/widget/Choices.h"
#include "plaza/kit/PagedList.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/rank/Charts.h"

class RankListLayer : public Page {
 public:
  enum { CBT_ALL_RANK = 1, BT_BACK = 200 };  // the other tabs follow the first
  explicit RankListLayer(ClientScene&);
  void onEnterTransitionFinish() override { UpdateRankData(); }

 private:
  struct Row;
  void addTabs();
  void UpdateRankData();
  void onRankListAnalysis(const funex::WebResult&);
  void showRows();

  ClientScene& scene_;
  const std::vector<Chart> charts_ = Chart::ofThisEdition();
  std::vector<std::vector<ChartRow>> _rankData{charts_.size()};
  std::size_t _select = 0;
  PagedList<Row>* list_ = nullptr;
  Label* footer_ = nullptr;
};
