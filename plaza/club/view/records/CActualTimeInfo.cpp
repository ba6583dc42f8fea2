/*
 * Fetches the club's latest rooms for a chosen time range and shows those that have not been
 * hidden. A choice of range leads through onGetData() and onHttpDataResult() to flushView(). all_
 * keeps the whole answer and hidden_ knows what was ticked off; flushView() works out the visible
 * list from the two. Hiding a room or showing all again therefore needs no new request.
 */
#include "plaza/club/view/records/CActualTimeInfo.h"

#include "plaza/club/view/CTeaHouseTableView.h"
#include "plaza/club/view/records/RecordsDialog.h"
#include "plaza/club/view/records/ResultList.h"
#include "plaza/kit/Fields.h"
#include "plaza/user/WebActions.h"

using namespace RecordsLayout;
static constexpr char Total[] = "最新总数：", HiddenTotal[] = "隐藏总数：";

struct CActualTimeInfo::CTH_ActualTimeItem : ScoreRow {
  CTH_ActualTimeItem() {
    // Moves the row's copy control up, so that the hide button fits below it in the same column.
    copy.pos.y = 106;
    add<Button>(at(copy.pos.x, 42).tagged(BT_HIDE), "club/bt_hide",
                [this] { above<CActualTimeInfo>()->onHideData(record_.RecordID); });
  }
  void fill(const Item& record) { ScoreRow::fill(record, lastBigWinner(record.UserScoreList)); }
};

// hidden_ is built from group_, so group_ must stay declared before it in the class.
CActualTimeInfo::CActualTimeInfo(CTeaHouse& club)
    : Dialog(largeClubDialog("club/title_latest", Entrance::AtOnce)),
      group_(club.curGroupID()),
      hidden_(group_),
      list_(frame.add<PagedList<CTH_ActualTimeItem>>(Table, Size{ClubTableWidth, ResultList::Height}, ScoreRow::Height,
                                                     "club/no_latest")),
      foot_(frame.add<LabelRow>(at(Start, FootLine, Left), 100.)),
      total_(foot_.label(Total, 22, StrongInk).strong()),
      hiddenCount_(foot_.label(HiddenTotal, 22, StrongInk).strong()) {
  auto chosen = [this](int range) {
    HiddenResults::rememberRange(range);
    onGetData(range);
  };
  addRadios(frame, {Start, FilterLine}, {"最近3分钟", "最近30分钟", "最近1小时"}, 220, chosen, CBT_RANGE).chosen = range_;
  frame.add<Button>(at(End + 6, FilterLine, Right).tagged(BT_SHOW_ALL), "club/bt_show_all", [this] {
    hidden_.showAll(range_);
    // With no rooms there is nothing to bring back, and a redraw would replace the loading sign or
    // the note.
    if (!all_.empty()) flushView();
  });
  addFairPlayNotice(frame);
  list_.made = [&club](CTH_ActualTimeItem& row) { row.club = &club; };
  list_.showLoading();
  // range_ is read when the timer fires, so a range chosen in the meantime is the one asked for.
  after(.3, [this] { onGetData(range_); });
}

void CActualTimeInfo::onGetData(int range) {
  using namespace funex;
  range_ = range;
  all_.clear();
  list_.showLoading();
  // Renewed before the new callback is bound to it, so that a late answer for an earlier range
  // does not fill the list of this one.
  asked_.renew();
  auto came = [this](const WebResult& answer) {
    onHttpDataResult(readGroupBattleRecords(answer.Result ? answer.Data["list"] : Value()));
    // This has to follow onHttpDataResult(), because flushView() in there updates the list and
    // would replace the note.
    if (!answer.Result) list_.showNote(NoRecordsCame);
  };
  onHttpJsionTable(groService("GetGroupNewBattleInfo", signGroup({{"groupid", group_}, servertime(), {"typeid", range}})),
                   asked_.bind(came));
}

void CActualTimeInfo::onHttpDataResult(std::vector<GroupBattleRecord> rooms) {
  all_ = std::move(rooms);
  // Sorts by creation time, the earliest first; rooms of the same time keep the order of the
  // answer.
  std::ranges::stable_sort(all_, {}, &GroupBattleRecord::dwCreateTime);
  flushView();
}

void CActualTimeInfo::onHideData(const std::string& RecordID) {
  hidden_.hide(range_, RecordID);
  flushView();
}

void CActualTimeInfo::flushView() {
  // The hidden rooms are erased from a copy, since all_ must keep them for the button that shows
  // all.
  auto shown = all_;
  auto hidden = std::erase_if(shown, [this](auto& room) { return hidden_.hides(range_, room.RecordID); });
  // The total includes the hidden rooms: with 12 fetched and 3 hidden the labels say 12 and 3, and
  // the list has 9 rows.
  total_.text = Total + std::to_string(all_.size());
  hiddenCount_.text = HiddenTotal + std::to_string(hidden);
  list_.update(std::move(shown));
}
