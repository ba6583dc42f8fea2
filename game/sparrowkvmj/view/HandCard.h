// The player's own hand: ten places and, apart on the right, the card he has drawn. The first tap raises a card, the second
// plays it; a quick flick upwards plays it at once.
#pragma once
#include <array>
#include <vector>

#include "floor/stage/Node.h"
#include "game/sparrowkvmj/view/TableLayout.h"
#include "game/sparrowkvmj/view/TableScene.h"

struct HandCard : Node {
  static constexpr double SPACE_Y = 20;  // how far a card is raised
  explicit HandCard(TableScene&);

  void setCardData(const std::vector<CardData>&, CardData drawn = 0);  // right-aligned
  void setCurCard(CardData);                                           // slides into the drawn place
  bool addCardData(const std::vector<CardData>&);                      // a step of the deal; false: they do not fit
  CardData getCurCard() const;
  void setPositively(bool mayPlay) { m_bPositively = mayPlay; }
  void setTouchEnabled(bool);
  void SetTingCardFlag(CardData);  // marks every such card
  void SetTingCardFlag();          // no marks
  void setAllCardGray(bool dim) { opacity = dim ? 50 : 255; }

 private:
  struct Slot;
  Slot& slot(int i) const { return *slots_[std::size_t(i)]; }
  int getSelectIndex(Point) const;  // 0: none
  void updateShoot(int slot);       // and lowers the others
  void look(int slot, Point);
  bool onOperateCard(int slot);
  bool touched(const Touch&) override;
  bool began(Point);
  void moved(Point);
  void ended(Point);

  TableScene& scene_;
  std::array<Slot*, table::Drawn + 1> slots_{};  // from 1
  int _cardCount = 0;                            // 0: the hand ignores touches
  bool m_bPositively = false, feels_ = true;
  struct Finger {
    int down = 0;            // the slot it is on
    int raised = 0;          // the slot that a tap has left raised
    double y = 0, time = 0;  // where and when it was last over a card
  } finger_;
};
