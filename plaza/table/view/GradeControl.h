// The button that shows and hides the running score of a private table.
#pragma once
#include "floor/draw/Picture.h"
#include "plaza/room/PrivateTableLink.h"
#include "plaza/table/view/TableControl.h"

class GradePanel;

struct GradeHooks {  // a game whose engine derives from this has the button and the panel
  virtual ~GradeHooks() = default;
  virtual bool enableNewBattleScore() const { return false; }           // the wide panel, with the players' coins
  virtual Picture getSpriteBgScore() const { return "ui/slice_dark"; }  // the panel's ground, stretched
  virtual Point getBtScorePos() const { return {1330, 632}; }           // the panel's upper right corner
};

class GradeControl : public TableControl, public PrivateTableEvents {
 public:
  static bool wanted(GameModel&);
  explicit GradeControl(GameModel&);
  void updateTableGrade();  // for other games: fills the wide panel with the seated players, until the first score has come

 private:
  void onEventTableGrade(const std::vector<TableGradeItem>&) override;
  const GradeHooks& game_;
  GradePanel& m_bgScore;
  bool graded_ = false;
};
