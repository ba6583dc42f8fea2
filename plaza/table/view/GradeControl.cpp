/*
 * Puts a score panel and the button that toggles it on the page. Scores from the room reach the
 * panel through onEventTableGrade; until the first ones come, updateTableGrade can fill the wide
 * panel with the seated players and a score of 0. wanted must have returned true before
 * construction, since the reference cast to GradeHooks throws otherwise.
 */
#include "plaza/table/view/GradeControl.h"

#include "plaza/table/view/GameModel.h"
#include "plaza/table/view/GradePanel.h"

bool GradeControl::wanted(GameModel& table) { return table.isBattleMode() && dynamic_cast<GradeHooks*>(&table); }

GradeControl::GradeControl(GameModel& table)
    : TableControl(table),
      game_(dynamic_cast<GradeHooks&>(table)),
      m_bgScore(add<GradePanel>(at(game_.getBtScorePos(), TopRight),
                                game_.enableNewBattleScore() ? GradePanel::Wide : GradePanel::Narrow, game_.getSpriteBgScore())) {
  m_bgScore.visible = false;
  Point place{1282, table.getPlayCount() > 3 ? 678. : 698.};
  addButton(Grades, {"ui/round_grade_0", "ui/round_grade_1", place}, [this] { m_bgScore.visible = !m_bgScore.visible; });
}

void GradeControl::onEventTableGrade(const std::vector<TableGradeItem>& rows) {
  graded_ = true;
  std::vector<GradeLine> lines;
  for (auto& row : rows) {
    auto* user = table_.getUserItem(row.wChairID);
    // A row whose chair is empty keeps its name and score, but has no coins to show.
    lines.push_back({row.szNickName, row.lAddpuScore, user ? std::optional(user->lScore) : std::nullopt});
  }
  m_bgScore.show(lines);
}

void GradeControl::updateTableGrade() {
  if (graded_ || !game_.enableNewBattleScore()) return;
  std::vector<GradeLine> lines;
  for (uint16_t chair = 0; chair < table_.getPlayCount(); ++chair)
    if (auto* user = table_.getUserItem(chair)) lines.push_back({user->szNickName, 0, user->lScore});
  m_bgScore.show(lines);
}

static const bool known = registerTableControl<GradeControl>(TableControl::Grades);
