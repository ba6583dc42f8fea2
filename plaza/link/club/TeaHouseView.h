// The club frame's callbacks to its one view. Each call comes after the model has changed; a view overrides what it needs.
#pragma once
#include <string>

#include "floor/base/Life.h"
#include "plaza/link/club/ClubModel.h"

class TeaHouseView {
 public:
  virtual ~TeaHouseView() = default;

  // ---- The service
  virtual void onSocketCallBack(int /*code*/, const std::string& /*message*/) {}  // -1: logged off; a lost link returns by itself
  virtual void onEventGroupOption(const tagIMGroupOption&) {}
  virtual void onEventOperateFailure(int /*code*/, const std::string& /*text*/) {}
  virtual void onEventOperateSuccess(int /*code*/, const std::string& /*notice*/) {}
  virtual void onEventSystemMessage(unsigned /*type*/, const std::string& /*text*/) {}

  // ---- Finding and applying
  virtual void onEventSeachResult(const std::vector<tagIMGroupProperty>&) {}
  virtual void onEventApplyMessage() {}
  virtual void onEventApplyDelResult(bool /*success*/, const std::string& /*text*/) {}

  // ---- Clubs and members
  virtual void onEventGroupItem(const tagIMGroupItem&) {}
  virtual void onEventGroupInfo() {}
  virtual void onEventGroupUpdate(uint32_t /*group*/) {}
  virtual void onEventGroupDelete(uint32_t /*group*/) {}
  virtual void onEventMemberInsert(uint32_t /*group*/, const tagIMGroupMemberUser&) {}
  virtual void onEventMemberDelete(uint32_t /*group*/, uint32_t /*member*/, uint32_t /*the club that was current, or 0*/) {}
  virtual void onEventGroupUserCount(uint32_t /*group*/) {}
  virtual void onEventMemberUpdate(uint32_t /*group*/, const tagIMGroupMember&) {}
  virtual void onEventEnterSuccess() {}
  virtual void onEventEnterFailure(int /*code*/, const std::string& /*text*/) {}

  // ---- Presets
  virtual void onEventBattleConfig(uint32_t /*group*/, const ClubPresets&) {}
  virtual void onEventConfigOperate(uint32_t /*group*/) {}

  // ---- Tables, by room number
  virtual void onEventTableItem(const TH_TableInfo&, const tagIMGroupProperty* /*its club, if the player owns that*/) {}
  virtual void onEventBattleTableList() {}
  virtual void onEventBattleTableParamList() {}
  virtual void onEventBattleTableUserList(uint32_t /*room*/) {}
  virtual void onEventBattleDismissResult(int /*code*/, const std::string& /*text*/) {}
  virtual void onEventBattleTableDismiss(uint32_t /*room*/) {}
  virtual void onEventBattleUserUpdate(uint32_t /*room*/, const TH_TableParam&) {}
  virtual void onEventBattleTableParam(uint32_t /*room*/, const TH_TableParamEX&) {}

 private:
  friend class CTeaHouseFrame;
  Life binding_;
};
