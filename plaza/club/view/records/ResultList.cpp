/*
 * Shows finished rooms and fetches them page by page. showPages() draws the rows already held or
 * asks for the first page, a pull past the end asks for the next, and pageCame() merges the
 * answer, redraws and tells the owner through `arrived`. The list only refers to the pages, so
 * they must outlive the requests made for them.
 */
#include "plaza/club/view/records/ResultList.h"

#include <cmath>
#include <set>

#include "floor/stage/Stage.h"
#include "floor/widget/Toast.h"
#include "phone/IntentHelp.h"
#include "plaza/club/ClubTallies.h"
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/club/view/CTeaHouseTableView.h"

ScoreRow::ScoreRow()
    : RecordRow({.width = ClubTableWidth, .rule = 880, .icon = 88, .scoreOnChip = true}),
      copy(add<Button>(at(958, 74).tagged(BT_COPY), "club/bt_copy", [this] { copyBattleScore(); })) {
  add<Button>(at(1088, 74).tagged(BT_DETAIL), "teahouse2_bt_detail", [this] { club->showBattleDetailDlg(record_); });
}

void ScoreRow::fill(const Item& record) { fill(record, firstBigWinner(record.UserScoreList)); }

void ScoreRow::fill(const Item& record, std::optional<std::size_t> winner) {
  record_ = record;
  show(record, winner, lengthToTheMinute(record));
}

void ScoreRow::copyBattleScore() { IntentHelp::copyAndConfirm(resultCopyText(record_)); }

// A room that ends between two pages shifts them: one known room comes again, and there may be one page more.
void ResultPages::take(const GroupBattlePage& answer) {
  if (!loaded() || answer.consume.tPageCount) pageCount = answer.consume.tPageCount;
  append(answer.list);
  std::set<std::string> seen;
  // Rooms without a RecordID are kept, as they can't be told apart; otherwise the earlier copy
  // stays, so A B followed by B C gives A B C.
  std::erase_if(rows, [&](auto& room) { return !room.RecordID.empty() && !seen.insert(room.RecordID).second; });
}

ResultList::ResultList(CTeaHouse& club, double height)
    : PagedList({ClubTableWidth, height}, ScoreRow::Height, "club/no_results"), club_(club) {
  pulledPastEnd = [this] { pulled(); };
  made = [this](ScoreRow& row) {
    row.club = &club_;
    row.copy.visible = withCopyButtons_;
    madeRows_.push_back(&row);
  };
}

void ResultList::showPages(ResultPages& pages, bool withCopyButtons) {
  pages_ = &pages;
  withCopyButtons_ = withCopyButtons;
  for (auto* row : madeRows_) row->copy.visible = withCopyButtons;
  if (pages.loaded()) return show(pages.rows);
  showBlank();
  askNextPage();
}

void ResultList::pulled() {
  double second = std::floor(Stage::the().now());
  // Whole seconds are compared: after a pull at 10.9, one at 11.9 is ignored (11 - 10 = 1) and one
  // at 12.0 counts.
  if (!pages_ || second - lastPull_ <= 1) return;
  lastPull_ = second;
  // With nothing loaded this asks too, so a pull retries a first page that failed.
  if (!pages_->loaded() || pages_->hasMore()) return askNextPage();
  if (pages_->pageCount) showToast(nullptr, "数据已提供完毕，暂无更多数据。", 2);
}

void ResultList::askNextPage() {
  auto& pages = *pages_;
  ClubAnswer<GroupBattlePage> done = bind([this, &pages](const std::optional<GroupBattlePage>& page) { pageCame(pages, page); });
  if (pages.user)
    club_.getTeaHouseUserBattleRecord(done, pages.user, pages.period, pages.page + 1, pages.kind);
  else
    club_.getTeaHouseBattleRecord(done, pages.period, pages.page + 1);
}

void ResultList::pageCame(ResultPages& pages, const std::optional<GroupBattlePage>& page) {
  // `first` must be read before take() adds the page.
  bool shown = &pages == pages_, first = !pages.loaded();
  if (!page) {
    if (shown && first) showNote(NoRecordsCame);
    if (shown && !first) showToast(nullptr, NoRecordsCame, 2);
    return;
  }
  pages.take(*page);
  // Pages no longer shown are still filled and reported, so an answer isn't lost when the period
  // was changed meanwhile.
  if (shown) update(pages.rows);
  if (arrived) arrived(pages, page->consume, first);
}
