// Whoever can open a private table: the private-room service, or the club frame. The create page drives either.
#pragma once
#include "wire/ClubRecords.h"

class BattleFrame {
 public:
  virtual ~BattleFrame() = default;
  virtual void onNCreateTable(const tagCreateConfig&, uint32_t dwConfigID) = 0;  // dwConfigID: a club's preset, or 0
  virtual bool isTeaHouse() const { return false; }                              // also while no club is entered
  virtual const tagIMGroupItem* getCurTeaHouse() const { return nullptr; }
};

TH_CreateTable createTableRequest(const tagCreateConfig&);  // of the player who is logged on; a club adds its own fields
