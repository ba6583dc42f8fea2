#include "plaza/battle/view/TableDetail.h"

#include "client/GameListInfo.h"
#include "client/Text.h"
#include "floor/stage/Calendar.h"
#include "floor/widget/Button.h"
#include "floor/widget/LabelRow.h"
#include "floor/widget/List.h"
#include "plaza/media/view/HeadImage.h"
#include "plaza/user/BattleRecordItem.h"

static constexpr Point PlayersMiddle{440, 246};
static constexpr Size SeatSize{180, 196};

struct TableDetail::Seat : Node {
  using Item = tagTableUserItem;
  int index = 0;
  Label& place = add<Label>(at(90, 172), "", 20, CaptionInk);
  HeadImage& head = add<HeadImage>(at(90, 100), HeadOwner(), 94);
  Label& name = add<Label>(at(90, 28), "", 20, Ink);
  void fill(const Item& user) {
    place.text = "玩家" + std::to_string(index + 1);
    head.show(user);
    name.text = cutToWidth(user.szNickName, 130, 20);
  }
};

TableDetail::TableDetail(const TH_TableInfo& table, const std::vector<tagTableUserItem>& users, const Actions& actions)
    : Dialog({.frame = "Battle/detail_panel",
              .title = "Battle/detail_title",
              .at = {667, 365},
              .close = BT_DETAIL_CLOSE,
              .entrance = Entrance::Slide,
              .exit = Exit::Slide}) {
  frame.add<Label>(at(440, 506), "房号 " + std::to_string(table.dwMappedNum), 38, StrongInk).strong();
  addTerms(table);
  addPlayers(table, users);
  frame.add<Button>(at(190, 85).tagged(BT_DETAIL_DISMISS), "Battle/bt_dismiss", actions.dismiss);
  frame.add<Button>(at(440, 85).tagged(BT_DETAIL_SHARE), "Battle/bt_invite", actions.share);
  frame.add<Button>(at(690, 85).tagged(BT_DETAIL_START), "Battle/bt_enter", actions.start);
}

void TableDetail::addTerms(const TH_TableInfo& table) {
  auto term = [this](double x, double y, const char* caption, const std::string& value) {
    auto& line = frame.add<LabelRow>(at(x, y, Left));
    line.label(caption, 26, CaptionInk);
    line.label(value, 26, StrongInk).strong();
    fitWidth(line, 370);
  };
  auto game = GameListInfo.getGameName(table.wKindID);
  bool endless = table.cbSettleKind == df::SETTLE_KIND_NONE;
  term(80, 440, "游戏类型：", textOr(game, "未知"));
  term(450, 440, "底分：", endless ? "- -" : std::to_string(table.lBaseScore) + "分");
  term(80, 390, "结算类型：", settleText(table.cbSettleKind, table.dwPlayTime, table.wPlayCount, "- -"));
  term(450, 390, "创建：", Date::at(table.dwCreateTime).text());
}

void TableDetail::addPlayers(const TH_TableInfo& table, const std::vector<tagTableUserItem>& users) {
  frame.add<Sprite>(at(PlayersMiddle), "ui/well", Size{760, 212}, PlateCaps);
  bool endless = table.cbSettleKind == df::SETTLE_KIND_NONE;
  if (endless || users.empty()) {
    frame.add<Label>(at(PlayersMiddle), endless ? "当前模式暂不支持用户信息显示" : "游戏尚未开始，暂无用户信息", 26, Ink);
    return;
  }
  Size view{SeatSize.w * std::min(4., double(users.size())), SeatSize.h};
  frame.add<List<Seat>>(at(PlayersMiddle), view, SeatSize.w, Scroller::Across).show(users);
}
