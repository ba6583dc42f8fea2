/*
 * Keeps separate pages for each period behind a single list, which fetches into them, and looks
 * for a room among the rows held before asking the club for it.
 */
#include "plaza/club/view/records/ResultsTab.h"

#include <algorithm>

#include "floor/widget/Toast.h"
#include "plaza/club/view/CTeaHouse.h"

ResultsTab::ResultsTab(CTeaHouse& club, uint32_t user, double radiosFrom)
    : PeriodTab(radiosFrom), club_(club), list_(add<ResultList>(RecordsLayout::Table, club)) {
  searchHint = "房号搜索";
  for (int number = 0; auto& pages : pages_) pages.period = Period(number++), pages.user = user;
  list_.arrived = [this](const ResultPages& pages, const GroupBattleConsume& totals, bool first) {
    // The totals go first, since an overriding show() may read them, as ClubResults does.
    totalsCame(pages.period, totals);
    if (first && pages.period == period()) show();  // sorts them; later pages follow as they come
  };
}

void ResultsTab::show() {
  auto& pages = pages_[period()];
  std::ranges::stable_sort(pages.rows, std::greater(), &GroupBattleRecord::dwCreateTime);
  list_.showPages(pages, period() == Period::Today);
}

void ResultsTab::search(std::optional<uint64_t> room) {
  auto& pages = pages_[period()];
  if (!pages.loaded()) return;
  if (!room) return list_.show(pages.rows);
  auto kept = std::ranges::find(pages.rows, *room, &GroupBattleRecord::dwMappedNum);
  if (kept != pages.rows.end()) return list_.show({*kept});
  // The request takes 32 bits: cast down, 4294967297 would ask for room 1, so such a number is
  // answered as not found.
  if (*room > UINT32_MAX) return showFound(GroupBattlePage());
  club_.getTeaHouseMapBattleRecord(bind([this](const std::optional<GroupBattlePage>& found) { showFound(found); }), period(),
                                   uint32_t(*room));
}

void ResultsTab::showFound(const std::optional<GroupBattlePage>& found) {
  if (!found) return showToast(nullptr, NoRecordsCame, 2);
  if (found->list.empty()) return showToast(nullptr, "房号不存在，暂无当前房号的战绩！", 2);
  // The found rooms are not added to the period's pages, so a search without a number brings the
  // former rows back.
  list_.show(found->list);
}
