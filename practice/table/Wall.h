// The 72 cards in drawing order: shuffled, or written down for a hand that chance seldom brings.
#pragma once
#include <deque>
#include <random>

#include "game/sparrowkvmj/rules/Cards.h"

class Wall {
 public:
  Wall() = default;
  explicit Wall(const std::vector<CardData>& inDrawingOrder) : cards_(inDrawingOrder.begin(), inDrawingOrder.end()) {}
  static Wall shuffled(std::mt19937&);

  CardData draw();
  CardData drawTail();  // the replacement after a gang
  std::vector<CardData> draw(int count);
  int left() const { return int(cards_.size()); }

 private:
  std::deque<CardData> cards_;
};

// Hands in play order, the banker's first, and the draws that follow; whatever is not named comes from the rest in a fixed order.
std::vector<CardData> scriptedWall(std::array<std::vector<CardData>, cmd::PLAYER_COUNT> hands,
                                   const std::vector<CardData>& draws);
