// At a club's table, until its first hand has ended: the button that leads to the club's other tables.
#include "floor/widget/Toast.h"
#include "plaza/club/view/FastDeskLayer.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/room/PrivateTableLink.h"
#include "plaza/table/view/GameModel.h"
#include "plaza/table/view/TableControl.h"
#include "plaza/user/ServerManage.h"

namespace {

class FastDeskControl : public TableControl, public PrivateTableEvents {
 public:
  static bool wanted(GameModel& table) { return table.isBattleMode() && !table.isVideoMode() && ServerManage.nCurGroupID; }

  explicit FastDeskControl(GameModel& table)
      : TableControl(table),
        m_btFastDesk(
            addButton(FastDesk, {"bt_fast_change_desk", "bt_fast_change_desk", {52, 56}}, [this] { onShowFastDesk(); })) {
    auto* terms = link_.part<PrivateTableLink>().getBattleParam();
    offer(terms && !terms->wFinishCount);
  }
  void onEventTableParam(const TableParam& terms) override {
    offer(!terms.wFinishCount);
    auto left = std::exchange(left_, std::nullopt);
    if (!left || left->dwMappedNum != terms.dwMappedNum) return;
    ServerManage.SetCurBattleTable(*left);  // the room has kept the player in his running hand
    showToast(&table_.scene(), "本局已经开始，暂时不能换桌", 2);
  }

 private:
  void offer(bool possible) {
    m_btFastDesk.visible = possible;
    if (auto* open = table_.child<FastDeskLayer>(); open && !possible) open->close();
  }

  void onShowFastDesk() {
    if (table_.child<FastDeskLayer>()) return;
    table_.add<FastDeskLayer>(table_.scene().teaHouseFrame(), ServerManage.nCurGroupID.value_or(0),
                              bind([this](const TH_TableInfo& chosen) { moveTo(chosen); }));
  }

  void moveTo(const TH_TableInfo& other) {
    bool sameServer = other.wServerPort == ServerManage.wServerPort;
    auto* own = table_.scene().teaHouseFrame().findTable(other.dwGroupID, ServerManage.dwCurMappedNum);
    if (own) left_ = *own;
    ServerManage.SetCurBattleTable(other);
    table_.showPopWait();  // the room link ends it, with the new table or with a failure
    link_.onChangeBattleRoom(sameServer);
    table_.onReInit();
  }

  Button& m_btFastDesk;
  std::optional<TH_TableInfo> left_;  // the old table, until the room reports where the player sits now
};

const bool known = registerTableControl<FastDeskControl>(TableControl::FastDesk);

}  // namespace
