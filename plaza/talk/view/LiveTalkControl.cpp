// In builds with live voice and video, the players of one table share a channel for as long as they sit there.
#include "phone/LuaAgoraHelp.h"
#include "plaza/table/view/GameModel.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"

namespace {
class LiveTalkControl : public TableControl {
 public:
  static bool wanted(GameModel& table) { return LuaAgoraHelp::supported && !table.isVideoMode(); }
  explicit LiveTalkControl(GameModel& table) : TableControl(table) { join(); }

 private:
  void onEnterTable() override { join(); }
  void onExitRoom() override { service_->leaveAV(); }
  void join() { service_->joinAV(channel(), GlobalUserItem.dwUserID); }
  std::string channel() const {
    if (link_.isBattleMode()) return std::to_string(ServerManage.dwCurMappedNum);
    return std::to_string(ServerManage.nCurServerID.value_or(0)) + "-" + std::to_string(link_.getTableID());
  }

  std::unique_ptr<CAgoraHelp> service_ = LuaAgoraHelp::createMode();
};
}  // namespace

static const bool known = registerTableControl<LiveTalkControl>(TableControl::LiveTalk);
