// A second base for a club dialog that must be notified of changes. The model has changed already: the dialog reads it again.
#pragma once
#include <vector>

#include "wire/ClubRecords.h"

class ClubNews {
 public:
  virtual ~ClubNews() = default;
  virtual void setMessageData() {}   // applications came, changed or went
  virtual void setMemberInfo() {}    // a member of the entered club came or went
  virtual void setBattleConfig() {}  // its presets changed
  virtual void updateAutoBtn() {}    // its rule changed
  virtual void onUpdateCurTeaHouse(const std::vector<tagIMGroupProperty>& /*what a search found*/) {}
  virtual void upDateUserBalance(uint32_t /*dwDateID*/, uint32_t /*member*/, int /*count*/) {}
};
