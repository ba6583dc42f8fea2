// A player who sees the table as its engine does, decides as the computers do, and plays with a finger.
#pragma once
#include "floor/drive/Driver.h"
#include "game/sparrowkvmj/engine/TableEngine.h"
#include "game/sparrowkvmj/view/CardStrip.h"
#include "practice/table/ComputerPlayer.h"

template <class Wanted>
Wanted* findNode(Node& from) {
  if (auto* found = dynamic_cast<Wanted*>(&from)) return found;
  for (auto& child : from.children())
    if (auto* found = findNode<Wanted>(*child)) return found;
  return nullptr;
}

// All that can be seen, from below to the top.
template <class Wanted>
std::vector<Wanted*> seenNodes(Node& from) {
  std::vector<Wanted*> all;
  if (!from.visible) return all;
  if (auto* found = dynamic_cast<Wanted*>(&from)) all.push_back(found);
  for (auto& child : from.children())
    for (auto* found : seenNodes<Wanted>(*child)) all.push_back(found);
  return all;
}

struct TouchPlayer {
  TouchPlayer(Driver&, const TableEngine&, Node& page, uint16_t chair, uint32_t seed);

  PlayerView eyes() const;
  bool mustAct() const;
  // False: what had to be touched was not there.
  bool act();
  bool pick(CardData);   // among offered cards
  bool letGo(CardData);  // out of the own hand

  Driver& run;
  const TableEngine& engine;
  GameClientView& view;
  const uint16_t own;
  std::mt19937 dice;
};
