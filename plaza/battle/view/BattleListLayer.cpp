/*
 * Shows the player's tables as cards and lets one be started, shared or dismissed. The data stays
 * in ServerManage's tableList and battleParamList, which belong together by place, so cards and
 * actions pass a place around and look it up again when needed. Entering the page queries the
 * tables, and showTables then rebuilds the cards. A dismissal removes the place from both lists
 * and shows them again.
 */
#include "plaza/battle/view/BattleListLayer.h"

#include <numeric>

#include "floor/widget/Toast.h"
#include "plaza/battle/BattleTexts.h"
#include "plaza/battle/view/TableDetail.h"
#include "plaza/kit/WealthCounter.h"
#include "plaza/lobby/BattleTags.h"
#include "plaza/lobby/view/PageHead.h"
#include "plaza/share/view/CInviteQR.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"

static constexpr std::size_t InView = 4;
static constexpr double Pitch = 270;
static constexpr char Gone[] = "未找到约战房间信息！";

// Null for a place past the end. The pointer holds only as long as tableList is not changed.
static const TH_TableInfo* tableAt(std::size_t place) {
  return place < ServerManage.tableList.size() ? &ServerManage.tableList[place] : nullptr;
}
static const TH_TableParam* progressAt(std::size_t place) {
  return place < ServerManage.battleParamList.size() ? &ServerManage.battleParamList[place] : nullptr;
}

struct BattleListLayer::Card : Node {
  using Item = std::size_t;  // its place in both of ServerManage's lists
  Sprite& boat = add<Sprite>(at(135, 180.5));
  Sprite& plate = add<Sprite>(at(135, 157), "ui/slice_dark", Size{216, 56}, PlateCaps);
  Label& number = add<Label>(at(135, 158), "", 28, GoldText).strong();
  Label& caption = add<Label>(at(135, 114), "", 20).outlined();
  Label& progress = add<Label>(at(135, 81), "", 34, LightText).strong().outlined();
  Label& base = add<Label>(at(135, 44), "", 22).outlined();

  void fill(std::size_t place) {
    // The place may have gone from the list since the card was given it; the card then keeps its
    // old content.
    if (!tableAt(place)) return;
    auto& table = *tableAt(place);
    auto own = "Battle/room_frame_" + std::to_string(table.wKindID);
    boat.picture = Picture::exists(own) ? own : "ui/room_0";
    number.text = std::to_string(table.dwMappedNum) + " 号房";
    // A table without a settle kind has no progress to tell, so all three lines are hidden
    // together.
    caption.visible = progress.visible = base.visible = table.cbSettleKind != df::SETTLE_KIND_NONE;
    caption.text = table.cbSettleKind == df::SETTLE_KIND_TIME ? "剩余时间" : "已打局数";
    // The two lists may differ in length; a table without progress data is shown with default
    // values.
    progress.text = progressOf(table, progressAt(place) ? *progressAt(place) : TH_TableParam());
    base.text = std::to_string(table.lBaseScore) + "底";
    // Comes last, because the fit depends on the texts set above.
    for (auto* text : {&number, &progress, &base}) fitWidth(*text, 190);
  }
};

BattleListLayer::BattleListLayer(ClientScene& scene) : scene_(scene) {
  addPageHead(*this, "Battle/title_rooms", BT_BACK, [this] { scene_.onKeyBack(); });
  add<WealthCounter>(at(956, 705), Wealth::Diamonds).leadsToShop(BT_INGOT_ADD);
  add<WealthCounter>(at(1200, 705), Wealth::Coins).leadsToShop(BT_GOLD_ADD);

  cards_ = &add<List<Card>>(at(17, 398, Left), Size{1317, 361}, Pitch, Scroller::Across);
  cards_->tapped = [this](std::size_t place) { showDetail(place); };
  none_ = &add<Sprite>(at(667, 400), "Battle/no_rooms");
  none_->visible = false;  // until the rooms have been asked for
  left_ = &add<Sprite>(at(36, 470), "ui/round_left_0");
  right_ = &add<Sprite>(at(1298, 470), "ui/round_right_0");
  left_->visible = right_->visible = false;

  add<Button>(at(170, 109).tagged(BT_RECHARGE), "ui/bt_recharge",
              [this] { scene_.onChangeView(SCENE_SHOP, {ShopTab::Diamonds}); });
  add<Button>(at(390, 109).tagged(BT_BANK), "ui/bt_bank", [this] { scene_.onChangeView(SCENE_SHOP, {ShopTab::Bank}); });
  add<Button>(at(1094, 109).tagged(BT_CREATE), "Battle/bt_create_room",
              [this] { scene_.onChangeToDstView(SCENE_BATTLE_CREATE); });
  add<Button>(at(610, 109).tagged(BT_RECORD), "Battle/bt_records", [this] { scene_.onChangeView(SCENE_BATTLE_RECORD); });
}

// All queries of this page go through here, so a refusal shows its message and callers only handle
// success.
void BattleListLayer::request(const std::function<void(BattleCreateFrame&)>& begin, Answered<FrameResult> done) {
  auto refused = [this](const FrameResult& result) { showToast(&scene_, result.message, 2); };
  ask(*this, begin, std::move(done), {.failed = refused, .cancelAfter = 3, .dimmed = false});
}

void BattleListLayer::onEnterTransitionFinish() {
  // The result itself is ignored, because showTables reads the lists in ServerManage.
  request([](auto& frame) { frame.onQueryTable(df::QUERY_KIND_USERID, GlobalUserItem.dwUserID); },
          [this](const FrameResult&) { showTables(); });
}

void BattleListLayer::showTables() {
  std::vector<std::size_t> places(ServerManage.tableList.size());
  std::iota(places.begin(), places.end(), 0);
  none_->visible = places.empty();
  left_->visible = right_->visible = places.size() > InView;
  // Half a pitch per card to the left of the middle: one table gives 532, four give 127. Five
  // would give -8, so from there on the list starts at 17 and is scrolled.
  cards_->pos.x = std::max(17., 667 - Pitch / 2 * double(places.size()));  // centres a short list
  // Moves places away, so the uses of its size have to stay above.
  cards_->update(std::move(places));
}

// ---- One table

void BattleListLayer::showDetail(std::size_t place) {
  auto* table = tableAt(place);
  auto* progress = progressAt(place);
  // An open detail blocks another one, so a second tap on a card does nothing.
  if (!table || !progress || child<TableDetail>()) return;
  // An empty user list may just not have been fetched yet, so it is asked for once per room and
  // the detail opens with the answer.
  if (progress->users.empty() && !usersAsked_.contains(table->dwMappedNum))
    return request([table](auto& frame) { frame.onQueryTableUserList(table->wKindID, table->dwMappedNum); },
                   [this, place, room = table->dwMappedNum](const FrameResult&) {
                     // Must come before the call below: for a room that really has no users,
                     // showDetail would otherwise ask again without end. The room number is stored
                     // because places shift after a dismissal. A refused request stores nothing,
                     // so the next tap asks again.
                     usersAsked_.insert(room);
                     showDetail(place);
                   });
  // The actions copy only the place, and each looks the table up again when it is used.
  add<TableDetail>(*table, progress->users,
                   TableDetail::Actions{.start = [=, this] { onStart(place); },
                                        .share = [=, this] { onShare(place); },
                                        .dismiss = [=, this] { onDismiss(place); }});
}

void BattleListLayer::onStart(std::size_t place) {
  auto* table = tableAt(place);
  if (!table) return showToast(&scene_, "找不到桌子信息");
  // The room number is copied now, so the later query does not depend on the list still holding
  // this table at the same place.
  scene_.StartCheck(table->wKindID, bind([this, room = table->dwMappedNum](bool ready) {
                      if (!ready) return;
                      request([room](auto& frame) { frame.onQueryTable(df::QUERY_KIND_NUMBER, room); },
                              [this](const FrameResult& found) {
                                // An answer with another code leaves the player on this page.
                                if (found.code == BattleCreateFrame::OP_MODE_QUERYTABLE) scene_.onStartBattleGame();
                              });
                    }));
}

void BattleListLayer::onShare(std::size_t place) {
  auto* table = tableAt(place);
  if (!table) return showToast(&scene_, Gone, 1, Red);
  ShareHelp::onInvited(Invitation::to(*table), ShareMessage(table->wKindID));
}

void BattleListLayer::onDismiss(std::size_t place) {
  auto* table = tableAt(place);
  if (!table) return showToast(&scene_, Gone, 1, Red);
  request([table](auto& frame) { frame.onDismissTable(table->wKindID, table->dwMappedNum); },
          [=, this](const FrameResult& result) {
            showToast(&scene_, result.message, 2);
            // Reached on success only; after a refusal the detail stays open and the lists are
            // unchanged.
            onDismissResult(place);
          });
}

void BattleListLayer::onDismissResult(std::size_t place) {
  // The detail goes first, since it describes the dismissed table and would block showDetail for
  // the others.
  if (auto* detail = child<TableDetail>()) detail->remove();
  // Has to happen before the erase below, after which this place holds the next table or none.
  if (tableAt(place) &&
      tableAt(place)->dwMappedNum == ServerManage.recentBattleMap()) {  // a dismissed table cannot be returned to
    ServerManage.dwCurMappedNum = 0;
    ServerManage.CleanRecordBattleMap();
  }
  if (tableAt(place)) ServerManage.tableList.erase(ServerManage.tableList.begin() + std::ptrdiff_t(place));
  // Erased at the same place as the table, so that later entries of both lists still match. Each
  // list is checked by its own length, as this one may be shorter.
  if (progressAt(place)) ServerManage.battleParamList.erase(ServerManage.battleParamList.begin() + std::ptrdiff_t(place));
  showTables();
  request([](auto& frame) { frame.onFlushWealth(); }, [](const FrameResult&) {});  // the price may have been refunded
}

static const bool known = ClientScene::registerPage<BattleListLayer>(SCENE_BATTLE_LIST);
