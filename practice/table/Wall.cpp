/*
 * Builds the order in which cards are drawn and hands them out from both ends: normal draws from
 * the front, replacements from the back. Chance or a script sets that order, and both start from
 * the same full set. Callers check left() first, since drawing needs a card to be there.
 */
#include "practice/table/Wall.h"

#include <algorithm>

#include "game/sparrowkvmj/rules/GameLogic.h"

using namespace cmd;

namespace {

// Four of each index; the + 1 makes MAX_INDEX itself part of the range.
std::vector<CardData> allCards(std::mt19937& chance) {
  CardIndex all;
  std::fill(&all[FIRST_INDEX], &all[MAX_INDEX] + 1, uint8_t{4});
  auto cards = GameLogic::SwitchToCardData(all);
  std::ranges::shuffle(cards, chance);
  return cards;
}

}  // namespace

Wall Wall::shuffled(std::mt19937& chance) { return Wall(allCards(chance)); }

CardData Wall::draw() {
  CardData card = cards_.front();
  cards_.pop_front();
  return card;
}

CardData Wall::drawTail() {
  CardData card = cards_.back();
  cards_.pop_back();
  return card;
}

std::vector<CardData> Wall::draw(int count) {
  std::vector<CardData> cards;
  while (count-- > 0) cards.push_back(draw());
  return cards;
}

std::vector<CardData> scriptedWall(std::array<std::vector<CardData>, PLAYER_COUNT> hands, const std::vector<CardData>& draws) {
  std::mt19937 fixed(1);
  auto rest = allCards(fixed);
  // Each named card leaves the rest, so the wall still holds every card just four times.
  for (auto& hand : hands)
    for (CardData card : hand) rest = withoutFirst(rest, card);
  for (CardData card : draws) rest = withoutFirst(rest, card);
  for (std::size_t seat = 0; seat < hands.size(); ++seat)
    for (; hands[seat].size() < (seat ? 10 : 11); rest.pop_back()) hands[seat].push_back(rest.back());

  std::vector<CardData> wall;
  // Dealt in rounds of 4, 4 and 2 cards per hand; the banker's eleventh card follows.
  for (auto& [from, to] : {std::pair{0, 4}, {4, 8}, {8, 10}})
    for (auto& hand : hands) wall.insert(wall.end(), hand.begin() + from, hand.begin() + to);
  wall.push_back(hands[0][10]);
  wall.insert(wall.end(), draws.begin(), draws.end());
  wall.insert(wall.end(), rest.begin(), rest.end());
  return wall;
}
