// The player's own hand: ten places and, apart on the right, the card he has drawn.
#pragma once
#include <array>
#include <vector>

#include "game/sparrowkvmj/view/TableScene.h"
#include "stage/Node.h"

struct Sprite;

struct HandCard : Node {
  explicit HandCard(TableScene&);
  void setCardData(const std::vector<CardData>&, CardData drawn = 0);  // right-aligned
  void setCurCard(CardData);                                           // slides into the drawn place
  bool addCardData(const std::vector<CardData>&);                      // a step of the deal; false: they do not fit
  CardData getCurCard() const;
  void setPositively(bool mayPlay);
  void setTouchEnabled(bool);
  void SetTingCardFlag(CardData);  // marks every such card
  void SetTingCardFlag();          // no marks
  void setAllCardGray(bool);
};
