/*
 * Shows each member's rooms and big wins in a period, with the sums below. show() draws from
 * members_ when the period has been fetched; otherwise it calls ask(), whose answer leads back to
 * show(). members_ keeps the answers by period, so going back to one needs no new request. The
 * consumption totals lie in totals_, which belongs to the caller and may be filled from elsewhere.
 */
#include "plaza/club/view/records/BalanceTab.h"

#include <algorithm>

#include "client/Text.h"
#include "plaza/club/ClubTallies.h"
#include "plaza/club/view/CTeaHouse.h"

static constexpr int ByWins = 0, ByRooms = 1;

std::vector<std::string> consumptionTexts(const CTeaHouse& club, const GroupBattleConsume& totals) {
  auto* entered = club.getCurTeaHouse();
  // -1 stands for no entered club and matches neither currency, so both texts come out, cards
  // first. A club with one of the two currencies gets that one's text alone.
  int currency = entered ? entered->GroupBattleRule.cbCurrencyKind : -1;
  std::vector<std::string> texts;
  if (currency != df::CURRENCY_KIND_INGOT) texts.push_back("消耗房卡：" + funex::formatNumberThousands(totals.tCard));
  if (currency != df::CURRENCY_KIND_ROOMCARD) texts.push_back("消耗钻石：" + funex::formatNumberThousands(totals.tIngot));
  return texts;
}

BalanceTab::BalanceTab(CTeaHouse& club, ClubTotals& totals)
    : club_(club),
      totals_(totals),
      m_BalanceRank(club.getRankType().balanceType == ByRooms ? ByRooms : ByWins),
      table_(add<CTeaHouseTableView<BalanceRow>>(RecordsLayout::Table, 465., "club/no_statistics")),
      foot_(add<LabelRow>(at(RecordsLayout::Start, RecordsLayout::FootLine, Left), 80.)),
      wins_(foot_.label("", 22, StrongInk).strong()),
      consumed_(foot_.label("", 22, StrongInk).strong()) {
  searchHint = "ID搜索";
  searchShift = 190;
  addBigWinnerButton(club, [this] { updateWinCount(); });
  // The order of this pair has to agree with ByWins and ByRooms, as m_BalanceRank goes in and the
  // chosen order comes back into it.
  table_.heads.add<SortButtons>(at(0, 0), std::vector{BalanceRow::Columns[4], BalanceRow::Columns[3]}, m_BalanceRank,
                                [this](int order) { updateSortBalance(order); });
  table_.list.made = [this](BalanceRow& row) {
    row.opened = [this](const GroupBalanceItem& member) { club_.showUserGameBalanceDlg(ClubUser::of(member), period()); };
  };
}

void BalanceTab::show() {
  // The totals can be there before the members are, so they are written first. back() is the
  // club's own currency, or the diamonds when both texts came.
  if (auto& totals = totals_[period()]) consumed_.text = consumptionTexts(club_, *totals).back();
  auto& members = members_[period()];
  if (!members) return ask();
  updateWinCount();
  // Sorts the kept list itself, the highest first. Members who tie keep their earlier order: after
  // a change from rooms to wins, those with equal wins still stand by rooms.
  std::ranges::stable_sort(*members, std::greater(),
                           m_BalanceRank == ByRooms ? &GroupBalanceItem::nBattleCount : &GroupBalanceItem::nWinCount);
  table_.list.show(*members);
}

void BalanceTab::ask() {
  table_.list.showBlank();
  // The period is noted when asking, because another may be chosen before the answer comes. The
  // answer is kept under the period it was asked for, but drawn only if that one is still current.
  auto came = [this, asked = period()](const std::optional<GroupBalance>& answer) {
    if (answer) members_[asked] = answer->list, totals_.take(asked, answer->consume);
    if (asked != period()) return;
    // members_ stays empty for this period after a failure, so the next show() asks again.
    if (!answer) return table_.list.showNote(NoRecordsCame);
    show();
  };
  club_.getBalanceInfo(bind(came), period());
}

void BalanceTab::updateWinCount() {  // the rows keep their order
  auto& members = members_[period()];
  if (!members) return;
  wins_.text = "大赢家总数：" + funex::formatNumberThousands(countBigWins(*members, club_.getWinnerScore()));
  fitWidth(foot_, RecordsLayout::TotalsWidth);
  table_.list.show(*members);
}

void BalanceTab::updateSortBalance(int balanceType) {
  m_BalanceRank = balanceType;
  club_.saveRankType({balanceType, club_.getRankType().memberType});
  // Before the members have come, show() would send another request. The new order is stored
  // already and applies when the answer arrives.
  if (members_[period()]) show();
}

void BalanceTab::search(std::optional<uint64_t> gameID) {
  // A copy, so that the search does not remove members from the kept list. Without a gameID
  // nothing is erased and the full list returns.
  auto found = members_[period()];
  if (!found) return;
  std::erase_if(*found, [&](auto& member) { return gameID && member.dwGameID != *gameID; });
  table_.list.show(std::move(*found));
}

// Date id and user id must both match, as one member can have a record for more than one date.
void BalanceTab::upDateUserBalance(uint32_t dwDateID, uint32_t member, int count) {
  if (auto& members = members_[period()])
    for (auto& one : *members)
      if (one.dwDateID == dwDateID && one.dwUserID == member) one.nBalanceCount = count;
}
