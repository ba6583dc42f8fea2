/*
 * Fills the dialog with three tabs in the order by which RecordsDialog numbers them; the
 * statistics tab keeps the answer for each period, so that choosing the period again draws it
 * without asking.
 */
#include "plaza/club/view/records/CTeaHouseMember.h"

#include "plaza/club/view/records/KindScoresView.h"
#include "plaza/club/view/records/ResultsTab.h"
#include "plaza/user/GlobalUserItem.h"

class CTeaHouseMember::OwnStatistics : public PeriodTab {
 public:
  explicit OwnStatistics(CTeaHouse& club)
      : club_(club), view_(add<KindScoresView>(at(0, 0), club, ClubUser::of(GlobalUserItem))) {
    addBigWinnerButton(club, [this] {
      if (games_[period()]) show();
    });
  }
  void show() override {
    if (auto& games = games_[period()]) return view_.show(*games, period());
    view_.showBlank();
    // The period asked for is captured, since another may be chosen before the answer comes: it is
    // filed under its own period and drawn only if that is still chosen. A failure leaves the slot
    // empty, so show() asks again.
    auto came = [this, asked = period()](const std::optional<GroupUserKindScores>& answer) {
      games_[asked] = answer;
      if (asked != period()) return;
      if (!answer) return view_.showFailure();
      show();
    };
    club_.getTeaHouseUserBalanceScore(bind(came), GlobalUserItem.dwUserID, period());
  }

 private:
  CTeaHouse& club_;
  KindScoresView& view_;
  ByPeriod<std::optional<GroupUserKindScores>> games_;
};

CTeaHouseMember::CTeaHouseMember(CTeaHouse& club) {
  addTab<ResultsTab>(club, GlobalUserItem.dwUserID);
  addTab<OwnStatistics>(club);
  members_ = &addTab<MembersTab<MemberRow>>(club);
  members_->add<Button>(at(RecordsLayout::Start - 12, RecordsLayout::FilterLine, Left).tagged(BT_EXIT), "club/bt_leave",
                        [&club] { club.showExitDlg(); });
}
