/*
 * Fills the dialog with the club's results, the balances and a sortable list of members. The
 * results and the balance tab refer to the same m_Consume, so totals that arrive with the results
 * are there for both. News of members and balances is passed on to the tab concerned.
 */
#include "plaza/club/view/records/CTeaHouseOwner.h"

#include "client/Text.h"
#include "plaza/club/ClubTallies.h"
#include "plaza/club/view/records/MembersTab.h"
#include "plaza/club/view/records/ResultsTab.h"

using namespace RecordsLayout;

class CTeaHouseOwner::ClubResults : public ResultsTab {
 public:
  ClubResults(CTeaHouse& club, ClubTotals& totals) : ResultsTab(club, 0, Start + 142), club_(club), totals_(totals) {
    add<Button>(at(Start - 12, FilterLine, Left).tagged(BT_LATEST), "club/bt_latest", [this] { club_.showActualTimeDlg(); });
  }
  // ResultsTab hands the totals to totalsCame() before it calls show() for a first page, so the
  // foot can be built from what has just come.
  void show() override {
    ResultsTab::show();
    auto& totals = totals_[period()];
    if (!totals) return;
    foot_.clear();
    foot_.label("建房总数：" + funex::formatNumberThousands(totals->tBattle), 22, StrongInk).strong();
    for (auto& text : consumptionTexts(club_, *totals)) foot_.label(text, 22, StrongInk).strong();
    fitWidth(foot_, TotalsWidth);
  }

 private:
  void totalsCame(Period asked, const GroupBattleConsume& totals) override { totals_.take(asked, totals); }
  CTeaHouse& club_;
  ClubTotals& totals_;
  LabelRow& foot_ = add<LabelRow>(at(Start, FootLine, Left), 100.);
};

class CTeaHouseOwner::SortedMembers : public MembersTab<MemberExRow> {
 public:
  explicit SortedMembers(CTeaHouse& club) : MembersTab(club), m_MemberRank(club.getRankType().memberType) {
    std::vector<Column> orders(MemberExRow::Columns + 1, MemberExRow::Columns + 5);  // as MemberOrder numbers them
    table_.heads.add<SortButtons>(at(0, 0), orders, m_MemberRank, [this](int order) {
      m_MemberRank = order;
      // saveRankType() takes both orders at once, so the balance order is read back and saved
      // unchanged.
      club_.saveRankType({club_.getRankType().balanceType, order});
      show();
    });
  }

 private:
  // show(), search() and setMemberInfo() of MembersTab take their rows from here, so the chosen
  // order holds in all three.
  std::vector<tagIMGroupMemberUser> rows() const override {
    auto all = MembersTab::rows();
    sortMember(all, m_MemberRank);
    return all;
  }
  int m_MemberRank;
};

CTeaHouseOwner::CTeaHouseOwner(CTeaHouse& club) {
  addTab<ClubResults>(club, m_Consume);
  statistics_ = &addTab<BalanceTab>(club, m_Consume);
  members_ = &addTab<SortedMembers>(club);
}

void CTeaHouseOwner::setMemberInfo() { members_->setMemberInfo(); }

void CTeaHouseOwner::upDateUserBalance(uint32_t dwDateID, uint32_t member, int count) {
  statistics_->upDateUserBalance(dwDateID, member, count);
}
