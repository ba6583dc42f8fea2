// The large dialogs about one match, and the panes that they share.
#pragma once
#include "client/Dialog.h"
#include "floor/stage/Timer.h"
#include "floor/widget/Label.h"
#include "plaza/kit/PagedList.h"
#include "plaza/user/MatchOption.h"

class MatchPopup : public Dialog {
 public:
  enum { CBT_AWARD = 5, CBT_RULE };
  explicit MatchPopup(const std::string& szMatchName);
  void onDownloadInfo();  // some match's rule picture has arrived

 protected:
  static constexpr double PaneWidth = 900;
  static constexpr Place PaneTop = at(500, 462, Top);
  void addTabs(const std::string& pictures, int first, int chosen);  // the first, then prizes and rules; shows the chosen one
  virtual void showTab() {}                                          // fills the pane, which is empty

  int select_ = 0;
  Node& pane_;
};

struct RewardPane : Node {
  enum Medals { ByRow, ForTopRanks };  // which of the first three rows get one
  RewardPane(Size, const MatchOption&, Medals);
};

class RulePane : public Node {
 public:
  RulePane(Size, uint32_t dwMatchID);
  void refresh();  // shows the picture, if it has come

 private:
  uint32_t dwMatchID_;
  Node& loading_;
  Timer dots_;
  int ticks_ = 0;
};

class RankPane : public Node {
 public:
  struct Line {
    int rank = 0;
    std::string name;
    uint32_t dwGameID = 0;
    std::string gain;  // a score or a prize
    int medal = 0;
    bool own = false;
  };
  RankPane(Size, const char* lastHead);
  void show(std::vector<Line>);
  void showFailure();

 private:
  struct Row;
  PagedList<Row>* rows_;
};
