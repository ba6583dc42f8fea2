// What the owner's and the member's records dialogs have in common: three tabs, one search field, and the notice at the foot.
#pragma once
#include <array>
#include <optional>

#include "client/Dialog.h"
#include "floor/widget/TextField.h"
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/club/view/ClubStyles.h"

namespace RecordsLayout {  // in the large panel's units
inline constexpr double Start = 62, End = 1208, FilterLine = 588, FootLine = 54, TotalsWidth = 440;
inline constexpr Place Table = at(630, 548, Top);
}  // namespace RecordsLayout

void addFairPlayNotice(Node& frame);

// A tab keeps its rows and choices while another one is shown.
class RecordsTab : public Node {
 public:
  const char* searchHint = nullptr;  // none: the tab has no search
  double searchShift = 0;            // to the left, making room for a button
  virtual void show() = 0;
  virtual void search(std::optional<uint64_t> /*none: the whole list*/) {}
};

class PeriodTab : public RecordsTab {  // show() shows the chosen period
 public:
  enum { CBT_PERIOD = 770, BT_BIG_WINNER = CBT_PERIOD + 4 };
  Period period() const { return period_; }

 protected:
  explicit PeriodTab(double radiosFrom = RecordsLayout::Start);
  void addBigWinnerButton(CTeaHouse&, std::function<void()> thresholdsChanged);

 private:
  Period period_ = Period::Today;
};

template <class T>
struct ByPeriod : std::array<T, 4> {
  T& operator[](Period period) { return this->at(std::size_t(period)); }
};

class RecordsDialog : public Dialog, public ClubNews {
 public:
  enum Tab { Results = 1, Statistics, Members };
  enum { BT_SEARCH = 780, EDIT_SEARCH };

 protected:
  RecordsDialog();
  template <class T, class... A>
  T& addTab(A&&... a) {  // in the order of Tab
    auto& tab = frame.add<T>(at(0, 0), std::forward<A>(a)...);
    tab.visible = false;
    tabs_.push_back(&tab);
    return tab;
  }

 private:
  void opened() override;
  void showTab(int);
  void onSeach();
  std::vector<RecordsTab*> tabs_;
  RecordsTab* shown_ = nullptr;
  Node& searchBox_;
  TextField& search_;
};
