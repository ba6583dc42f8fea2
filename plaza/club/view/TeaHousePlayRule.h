// The list of the entered club's presets. The owner adds, changes and deletes them, and lets tables open by themselves.
#pragma once
#include "client/Dialog.h"
#include "floor/widget/Button.h"
#include "floor/widget/Choices.h"
#include "plaza/club/view/ClubNews.h"
#include "plaza/kit/PagedList.h"

class CTeaHouse;

class TeaHousePlayRule : public Dialog, public ClubNews {
 public:
  enum { BT_ADD = 41, BT_MODIFY, BT_DELETE, CBT_AUTO };
  TeaHousePlayRule(CTeaHouse&, bool owner);
  void setBattleConfig() override;
  void updateAutoBtn() override;

 private:
  struct Row;
  void addOwnersButtons(Row&);
  void onAutoCreate(bool on);

  CTeaHouse& club_;
  bool m_bOwner;
  PagedList<Row>* presets_;
  Label *tip_, *set_, *left_;
  Button* add_;
  CheckBox* auto_ = nullptr;
};
