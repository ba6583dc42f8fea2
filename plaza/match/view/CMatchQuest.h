// The body of the match hall: the matches under four tabs, and on the last one the player's finished matches too.
#pragma once
#include <optional>

#include "plaza/kit/PagedList.h"
#include "plaza/match/view/MatchRow.h"

class CMatchQuest : public Node {
 public:
  enum Tab { CBT_ALL = 4, CBT_INSTANT, CBT_TIME, CBT_MINE };
  CMatchQuest();

  std::function<void(const std::shared_ptr<MatchOption>&)> detail, join;
  void updateMatchList(const MatchOptions&, std::optional<uint32_t> changed = {});

 private:
  void connect(MatchRow&);
  bool belongs(const MatchOption&) const;
  void GeneralMatchList();
  void onGetRecordList();

  Tab select_ = CBT_ALL;
  MatchOptions m_MatchOptionList;
  std::optional<std::vector<MatchRecord>> m_RecordList;  // none: the web has not answered yet
  PagedList<MatchRow>* rows_;
};
