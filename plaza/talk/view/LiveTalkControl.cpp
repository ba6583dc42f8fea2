// In builds with live voice and video, the players of one table share a channel for as long as they sit there.
#include <utility>

#include "phone/LuaAgoraHelp.h"
#include "plaza/room/PrivateTableLink.h"
#include "plaza/table/view/GameModel.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"

namespace {
class LiveTalkControl : public TableControl, public PrivateTableEvents {
 public:
  static bool wanted(GameModel& table) { return LuaAgoraHelp::supported && !table.isVideoMode(); }
  explicit LiveTalkControl(GameModel& table) : TableControl(table) { join(); }

 private:
  void onEnterTable() override { join(); }
  void onExitRoom() override { service_->leaveAV(); }
  void onEventTableParam(const TableParam&) override { join(); }
  void join() {
    auto wanted = channel();
    if (!wanted.empty() && std::exchange(joined_, wanted) != wanted) service_->joinAV(wanted, GlobalUserItem.dwUserID);
  }
  // A private table's number is taken from its terms: after a restart the lobby does not know it.
  std::string channel() const {
    if (!link_.isBattleMode())
      return std::to_string(ServerManage.nCurServerID.value_or(0)) + "-" + std::to_string(link_.getTableID());
    auto* terms = link_.part<PrivateTableLink>().getBattleParam();
    return terms ? std::to_string(terms->dwMappedNum) : "";
  }

  std::unique_ptr<CAgoraHelp> service_ = LuaAgoraHelp::createMode();
  std::string joined_;
};
}  // namespace

static const bool known = registerTableControl<LiveTalkControl>(TableControl::LiveTalk);
