/*
 * Opens two dialogs about one person, each with his picture and name on top and, below, the answer
 * its caller already holds.
 */
#include "plaza/club/view/records/OneMemberDialogs.h"

#include "plaza/club/view/records/KindScoresView.h"
#include "plaza/club/view/records/RecordsDialog.h"
#include "plaza/media/view/HeadImage.h"

static void addPerson(Node& frame, const ClubUser& user) {
  auto& line = frame.add<LabelRow>(at(RecordsLayout::Start + 12, RecordsLayout::FilterLine + 2, Left), 20.);
  line.put<HeadImage>(user, 60, HeadImage::Round);
  line.label(user.szNickName, 28, StrongInk).strong();
  line.label(user.dwGameID ? "ID:" + std::to_string(user.dwGameID) : "", 24, CaptionInk);
}

CTeaHouseUserBalance::CTeaHouseUserBalance(CTeaHouse& club, const ClubUser& user, Period period, const GroupUserKindScores& games)
    : Dialog(largeClubDialog("club/title_statistics", Entrance::Grow)) {
  addPerson(frame, user);
  frame.add<KindScoresView>(at(0, 0), club, user).show(games, period);
}

CTeaHouseUserBattle::CTeaHouseUserBattle(CTeaHouse& club, const ClubUser& user, Period period, int kind,
                                         const GroupBattlePage& first)
    : Dialog(largeClubDialog("club/title_results", Entrance::Grow)), pages_{{}, period, user.dwUserID, kind} {
  addPerson(frame, user);
  // The first page must be taken before showPages(), which would otherwise find nothing loaded and
  // ask for it again. Further pages are asked for with the user, period and kind set in pages_.
  pages_.take(first);
  frame.add<ResultList>(RecordsLayout::Table, club, 504.).showPages(pages_);
}
