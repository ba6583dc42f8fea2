/*
 * Keeps the hall's matches and shows those that belong to the chosen tab. The player's own tab
 * also lists his finished matches, which are fetched from the web the first time they are needed.
 * A tab press, a new list and the arrival of the records all go through GeneralMatchList, which
 * builds the rows anew.
 */
#include "plaza/match/view/CMatchQuest.h"

#include "floor/widget/Toast.h"
#include "plaza/kit/TopTabs.h"
#include "plaza/lobby/Ask.h"
#include "plaza/match/view/CMatchRecordRank.h"

CMatchQuest::CMatchQuest() {
  size = Screen;
  add<TopTabs>(at(667, 606), "ui/match_tab_", std::vector<int>{CBT_ALL, CBT_INSTANT, CBT_TIME, CBT_MINE}, select_,
               [this](int tab) {
                 select_ = Tab(tab);
                 GeneralMatchList();
               });
  rows_ = &add<PagedList<MatchRow>>(at(667, 562, Top), Size{MatchRow::Box.w, 532}, MatchRow::Box.h, "match_empty_tip");
  rows_->made = [this](MatchRow& row) { connect(row); };
}

void CMatchQuest::connect(MatchRow& row) {
  auto item = [this, &row] { return rows_->items[std::size_t(row.index)]; };  // a copy: the tap may change the list
  // The item is looked up at the tap through the row's index, so it is the one the row stands for
  // at that moment.
  row.detail.tapped = [=, this] { detail(item().option); };
  row.signup.tapped = [=, this] { join(item().option); };
  row.ranking.tapped = [=, this] { add<CMatchRecordRank>(item().record); };
}

void CMatchQuest::updateMatchList(const MatchOptions& options, std::optional<uint32_t> changed) {
  m_MatchOptionList = options;
  // Without an id the whole list may differ and is rebuilt; with one, only rows of that match are
  // drawn again.
  if (!changed) return GeneralMatchList();
  for (int index = 0; auto& item : rows_->items) {  // a row shares its option with the list, so it only needs drawing again
    // Rows of finished matches have no option and are passed over.
    if (item.option && item.option->dwMatchID == changed) rows_->refresh(index);
    ++index;
  }
}

bool CMatchQuest::belongs(const MatchOption& match) const {
  switch (select_) {
    case CBT_INSTANT:
      return match.cbMatchType == df::MATCH_TYPE_IMMEDIATE;
    case CBT_TIME:
      return match.cbMatchType == df::MATCH_TYPE_LOCKTIME;
    case CBT_MINE:
      return match.joined();
    case CBT_ALL:
      break;
  }
  return true;
}

void CMatchQuest::GeneralMatchList() {
  std::vector<MatchRow::Item> items;
  for (auto& match : m_MatchOptionList)
    if (belongs(*match)) items.push_back({.option = match});
  // Each item holds either an option or a record; finished matches come after the current ones.
  if (select_ == CBT_MINE && m_RecordList)
    for (auto& record : *m_RecordList) items.push_back({.record = record});
  rows_->show(std::move(items));
  // An empty list of records still counts as fetched, so a player without any is not asked for
  // again.
  if (select_ != CBT_MINE || m_RecordList) return;
  if (rows_->items.empty()) rows_->showBlank();  // until the records have been asked for
  // While a Question is open on this page, no second request is sent.
  if (!child<Question>()) onGetRecordList();
}

void CMatchQuest::onGetRecordList() {
  auto onRecordListAnalysis = [this](const funex::WebResult& answer) {
    if (!answer.answered) return showToast(nullptr, "比赛记录获取失败，请稍后再试", 2);  // it is asked again the next time
    if (!answer.Result) showToast(nullptr, answer.Message);
    // A refused request is stored as an empty list. Left unset, it would make the call below ask
    // again at once, and so on without end.
    m_RecordList = readMatchHistory(answer.Result ? answer.Data : Value());
    GeneralMatchList();
  };
  // The same function takes success and failure, and tells them apart by answered.
  ask(*this, GetMatchHistory(), onRecordListAnalysis, {.failed = onRecordListAnalysis});
}
