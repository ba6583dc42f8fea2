/*
 * Runs the frame shared by the records dialogs: a row of tabs and one search box lent to the tab
 * that is shown. Derived constructors add the tabs, opened() shows the first, and a change of tab
 * goes through showTab(). A search is passed to the shown tab, which decides what the number
 * means.
 */
#include "plaza/club/view/records/RecordsDialog.h"

#include "floor/base/Number.h"
#include "floor/widget/Button.h"
#include "floor/widget/Label.h"
#include "plaza/kit/Fields.h"
#include "plaza/kit/TopTabs.h"

using namespace RecordsLayout;

void addFairPlayNotice(Node& frame) {
  frame.add<Label>(at(End, FootLine, Right), "茶馆仅供休闲娱乐，以牌会友拓展自己的社交圈，切勿利用茶馆进行赌博等非法行为。", 18,
                   CaptionInk);
}

PeriodTab::PeriodTab(double radiosFrom) {
  auto chosen = [this](int number) {
    // The radio's number becomes the Period as it is, so the captions must stand in that enum's
    // order.
    period_ = Period(number);
    show();
  };
  addRadios(*this, {radiosFrom, FilterLine}, {"今日", "昨天", "本周", "上周"}, 140, chosen, CBT_PERIOD);
}

void PeriodTab::addBigWinnerButton(CTeaHouse& club, std::function<void()> thresholdsChanged) {
  Reply<bool> closed = bind([thresholdsChanged](bool saved) {
    if (saved) thresholdsChanged();
  });
  add<Button>(at(End + 6, FilterLine, Right).tagged(BT_BIG_WINNER), "club/bt_big_winner",
              [&club, closed] { club.showBigWinnerDlg(closed); });
}

RecordsDialog::RecordsDialog()
    : Dialog(largeClubDialog({}, Entrance::Slide)),
      searchBox_(frame.add<Node>(at(0, FilterLine))),
      search_(addInput(searchBox_, at(1000, 0).tagged(EDIT_SEARCH), {.limit = 10, .keys = TextField::Number})) {
  frame.add<TopTabs>(at(frame.width() / 2, frame.height() - 13), "club/records_tab_",
                     std::vector<int>{Results, Statistics, Members}, Results, [this](int tab) { showTab(tab); });
  searchBox_.add<Button>(at(1180, 0).tagged(BT_SEARCH), "ui/round_search", [this] { onSeach(); });
  searchBox_.visible = false;
  search_.returned = [this] { onSeach(); };
  addFairPlayNotice(frame);
}

void RecordsDialog::opened() {
  // This waits for the opening because the derived class has added no tabs yet when the base
  // constructor runs.
  if (!shown_) showTab(Results);
}

void RecordsDialog::showTab(int tab) {
  // Tabs count from Results = 1, so Members = 3 is tabs_[2]; all three must have been added.
  shown_ = tabs_[std::size_t(tab - Results)];
  for (auto* one : tabs_) one->visible = one == shown_;
  searchBox_.visible = shown_->searchHint;
  searchBox_.pos.x = -shown_->searchShift;
  if (shown_->searchHint) search_.hint = shown_->searchHint;
  shown_->show();
}

// Ten digits may exceed 32 bits, as 9999999999 does, so the number is read as 64.
void RecordsDialog::onSeach() { shown_->search(asNumber<uint64_t>(search_.text)); }
