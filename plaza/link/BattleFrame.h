// Creates private tables: implemented by the private-room service and by the club frame. The create page uses either.
// It also asks the web for the results of the player's finished tables.
#pragma once
#include "floor/base/Life.h"
#include "wire/ClubRecords.h"

class BattleFrame {
 public:
  virtual ~BattleFrame() = default;
  virtual void onNCreateTable(const tagCreateConfig&, uint32_t dwConfigID) = 0;  // dwConfigID: a club's preset, or 0
  virtual bool isTeaHouse() const { return false; }  // true for the club frame, even with no club entered
  virtual const tagIMGroupItem* getCurTeaHouse() const { return nullptr; }

  static void onHttpGetBattleInfo(Reply<bool> done);  // fills battleRecordList; a failure leaves it empty
};

TH_CreateTable createTableRequest(const tagCreateConfig&);  // for the logged-on player; a club adds its own fields
