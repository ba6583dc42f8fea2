// A player who sees the table as its engine does, decides as the computers do, and plays with a finger.
#pragma once
#include "floor/drive/Driver.h"
#include "game/sparrowkvmj/engine/TableEngine.h"
#include "game/sparrowkvmj/view/CardStrip.h"
#include "practice/table/ComputerPlayer.h"
#include "tools/evening/Nodes.h"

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
