#include "plaza/rank/Charts.h"

#include "client/GameListInfo.h"
#include "client/df.h"
#include "plaza/user/WebActions.h"

using namespace funex;

static constexpr int Top = 50;

std::vector<Chart> Chart::ofThisEdition() {
  return {{"GetChartsUserMedal"}, {"GetChartsBattleMedal", MahjongKind, df::PLATFORM_NAME + "棋舟苑首届连环扣争霸赛。"}};
}

WebAction Chart::request() const {
  Form form{servertime(), stationid()};
  if (kind) form.emplace_back("kindid", *kind);
  return proService(action, form + Form{userid("UserID"), password("Password"), {"Top", Top}}).bare();
}

std::string Chart::footer(std::size_t rows) const {
  if (!rows) return {};
  return (kind ? tip + "只记录前 " : "记录前 ") + std::to_string(rows - 1) + " 名，排名每天 0 点刷新";
}

std::vector<ChartRow> readChart(const Chart& chart, const Value& list) {
  auto rows = readEach(list, [](const Value& row) {
    return ChartRow{row["NickName"].text(), row["GameID"].number(), row["ChartID"].number(), row["UserMedal"].number()};
  });
  if (chart.kind && !rows.empty() && rows[0].ChartID == 0) rows[0].UserMedal.reset();
  return rows;
}
