/*
 * Shows a person's scores game by game, with the sum and the number of big wins below. The caller
 * fetches the games and hands them to show(), or calls showBlank() while waiting and showFailure()
 * when none came. The rows reach back to the view for the club scene, the user and the period when
 * their buttons are pressed.
 */
#include "plaza/club/view/records/KindScoresView.h"

#include "client/GameListInfo.h"
#include "client/Text.h"
#include "plaza/club/ClubTallies.h"
#include "plaza/club/view/CTeaHouseTableView.h"
#include "plaza/club/view/records/RecordsDialog.h"
#include "plaza/kit/Tints.h"

struct KindScoresView::Row : TableRow {
  using Item = GroupUserKindScore;
  static constexpr double Height = 80;
  static constexpr Column Columns[] = {
      {"游戏", 120, Left}, {"分数", 430}, {"约战次数", 670}, {"大赢家次数", 870}, {"操作", 1088}};
  static constexpr Colour Won{243, 86, 30}, Lost{133, 202, 9};
  Sprite& icon = add<Sprite>(at(70, 40), Picture(), Size{62, 62});
  Label& name = cell(Columns[0], 26, StrongInk).strong();
  ScoreChip& score = add<ScoreChip>(in(Columns[1]), 160., 26.);
  Button& note = add<Button>(at(542, 40).tagged(BT_NOTE), "club/bt_note", [this] {
    view().club_.showAlertDlg("因斗十四分值过大。\n将对分值除以100倍计算。\n仅为统计需要，不影响实际约战分数。");
  });
  Label &rooms = cell(Columns[2], 28, StrongInk).strong(), &wins = cell(Columns[3], 28, StrongInk).strong();
  int kind = 0;

  Row() : TableRow(Height) {
    add<Button>(in(Columns[4], -1).tagged(BT_HISTORY), "club/bt_history",
                [this] { view().club_.showUserBattleDlg(view().user_, view().period_, kind); });
  }
  KindScoresView& view() const { return *above<KindScoresView>(); }
  void fill(const Item& game) {
    // Kept for the history button, which reads it when pressed and so opens the game the row shows
    // by then.
    kind = game.wKindID;
    icon.picture = GameListInfo.getIconPath(kind);
    name.text = GameListInfo.find(kind) ? cutToWidth(GameListInfo.getGameName(kind), 200, 26) : "--";
    // A score of 0 takes the colour of a win.
    score.show(kindScoreText(game), game.lScore >= 0 ? Won : Lost);
    note.visible = kind == KindInHundredths;
    rooms.text = std::to_string(game.nBattleCount);
    wins.text = std::to_string(game.nWinCount);
  }
};

KindScoresView::KindScoresView(CTeaHouse& club, ClubUser user)
    : club_(club),
      user_(std::move(user)),
      list_(add<CTeaHouseTableView<Row>>(RecordsLayout::Table, 465., "club/no_statistics").list),
      foot_(add<LabelRow>(at(RecordsLayout::Start, RecordsLayout::FootLine, Left))) {}

// Big wins are counted against the thresholds as they stand now, so showing the same games again
// after a change brings the count up to date. Both figures must be taken before the games are
// moved into the list.
void KindScoresView::show(GroupUserKindScores games, Period period) {
  period_ = period;
  int64_t wins = countBigWins(games, club_.getWinnerScore());
  auto total = totalScoreText(games);
  foot_.clear();
  foot_.label("总战绩：", 22, StrongInk).strong();
  foot_.label(total, 22, total[0] == '+' ? Tint::Cinnabar : Tint::Leaf).strong();
  foot_.space(30);
  foot_.label("大赢家：" + funex::formatNumberThousands(wins) + "次", 22, StrongInk).strong();
  fitWidth(foot_, RecordsLayout::TotalsWidth);
  list_.show(std::move(games));
}

void KindScoresView::showBlank() { list_.showBlank(); }
void KindScoresView::showFailure() { list_.showNote(NoRecordsCame); }
