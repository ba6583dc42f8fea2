// Finished club rooms as a list, which fetches its next page when it is pulled past its end.
#pragma once
#include "floor/widget/Button.h"
#include "plaza/kit/PagedList.h"
#include "plaza/kit/RecordRow.h"
#include "plaza/link/club/ClubQueries.h"

class CTeaHouse;

class ScoreRow : public RecordRow {
 public:
  using Item = GroupBattleRecord;
  enum { BT_DETAIL = 760, BT_COPY, BT_HIDE };
  ScoreRow();
  void fill(const Item&);
  CTeaHouse* club = nullptr;  // set by the list
  Button& copy;

 protected:
  void fill(const Item&, std::optional<std::size_t> winner);
  Item record_;

 private:
  void copyBattleScore();
};

struct ResultPages : Pages<GroupBattleRecord> {  // of one query
  Period period = Period::Today;
  uint32_t user = 0;  // 0: of the whole club
  int kind = 0;       // 0: of every game
  void take(const GroupBattlePage&);
};

class ResultList : public PagedList<ScoreRow> {
 public:
  static constexpr double Height = 465;
  explicit ResultList(CTeaHouse&, double height = Height);

  // The pages belong to the list's owner. If none has arrived yet, the first one is asked for.
  void showPages(ResultPages&, bool withCopyButtons = false);
  std::function<void(const ResultPages&, const GroupBattleConsume&, bool first)> arrived;

 private:
  void pulled();
  void askNextPage();
  void pageCame(ResultPages&, const std::optional<GroupBattlePage>&);
  CTeaHouse& club_;
  ResultPages* pages_ = nullptr;
  std::vector<ScoreRow*> madeRows_;
  bool withCopyButtons_ = false;
  double lastPull_ = -10;  // in whole seconds
};
