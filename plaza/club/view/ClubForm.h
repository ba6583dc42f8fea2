// The form in which a club is founded or changed: name, introduction, and three rows of choices.
#pragma once
#include <optional>
#include <vector>

#include "client/Dialog.h"
#include "floor/widget/TextField.h"
#include "plaza/club/ClubRules.h"
#include "plaza/club/view/CTeaHouse.h"

class ClubForm : public Dialog {
 public:
  enum { BT_CONFIRM = 700, BT_DISSOLVE, EDIT_NAME, EDIT_DESC };

 protected:
  explicit ClubForm(const char* title);
  static constexpr Point NamePlace{252, 524};
  void showChoices(const TeaHouseOption&);  // only what the station allows, marked as `chosen_` has it
  std::optional<ClubSettings> checked();    // nothing, after a toast, when the introduction is too long
  virtual void onOperateConfirm() = 0;

  ClubSettings chosen_;
  TextField& introduction_;

 private:
  struct Offer {
    const char* caption;
    int value;
    bool allowed = true;
  };
  void addChoices(double y, const char* caption, std::vector<Offer>, int shown, int& value);
  Node& choices_;
};

class CTeaHouseCreateDlg : public ClubForm {
 public:
  explicit CTeaHouseCreateDlg(CTeaHouse&);

 private:
  void setCreateOption(const TeaHouseOption&);
  void onOperateConfirm() override;
  CTeaHouse& club_;
  TextField& name_;
};

class CTeaHouseModifyDlg : public ClubForm {
 public:
  explicit CTeaHouseModifyDlg(CTeaHouse&);

 private:
  void setCurInfo(const tagIMGroupItem&);
  void onOperateConfirm() override;
  CTeaHouse& club_;
};
