// The sheet at the end of a hand: one player at a time, with his cards, what he won and lost, and why.
#pragma once
#include "floor/widget/Modal.h"
#include "game/sparrowkvmj/view/EndInfo.h"
#include "game/sparrowkvmj/view/TableScene.h"

struct Button;
struct Choice;
struct Digits;
struct Label;
struct Scroller;
struct Sprite;

struct ScoreView : Modal {
  enum { BT_GAME_CONTINUE = 1, BT_CHANGE_DESK, BT_GAME_EXIT, BT_GAME_SHARE, MORE_BELOW };
  explicit ScoreView(TableScene&);
  void setEndInfo(const EndInfo&);
  const EndInfo& info() const { return m_Info; }
  void changeCurrentUser(int tab);  // 0 own, 1 left, 2 right
  void setClockNum(int seconds);
  void onPreShare();  // only the own result, with the client's name, for a picture
  void onShareResult();

 private:
  void placeButtons();
  void showResult(const EndInfo::Row&);
  void showCards(const EndInfo::Row&);
  void showLines(const EndInfo::Row&);

  TableScene& scene_;
  EndInfo m_Info;
  Sprite *result_, *figure_, *logo_;
  Digits *total_, *clock_;
  Node* cards_;
  Scroller* area_;
  Choice* tabs_;
  Button *continue_, *change_, *exit_, *share_;
  Node* mark_;
};
