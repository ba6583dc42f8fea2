#include "plaza/roomlist/view/RoomListLayer.h"

#include "client/GameListInfo.h"
#include "client/Text.h"
#include "floor/widget/LabelRow.h"
#include "floor/widget/Toast.h"
#include "plaza/kit/WealthCounter.h"
#include "plaza/link/LogonFrame.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/PageHead.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"

static constexpr double ListLasts = 600;
static constexpr std::size_t InView = 4;
static constexpr Strip CellDigits{"ui/num_cell", {28, 54}, '/'};

struct RoomListLayer::Card : Node {
  using Item = RoomGroup;
  Sprite& boat = add<Sprite>(at(135, 180.5));
  Sprite& flag = add<Sprite>(at(135, 325));
  Sprite& level = add<Sprite>(at(135, 157));
  Label& caption = add<Label>(at(135, 113), "底分", 22).outlined();
  Digits& score = add<Digits>(at(135, 77), CellDigits);
  Label& limit = add<Label>(at(135, 34), "", 22).outlined();

  void fill(const RoomGroup& group) {
    auto& room = group[0];
    auto badge = roomLevel(room.wKindID, room.lCellScore);
    boat.picture = "ui/room_" + std::to_string(badge.value_or(0));
    level.picture = badge ? Picture("ui/level_" + std::to_string(*badge)) : Picture();
    flag.picture = room.wServerType & df::TABLE_GENRE_DISTRIBUTE ? Picture("ui/flag_distribute")
                   : room.wServerType & df::GAME_GENRE_SCORE     ? Picture("ui/flag_score")
                                                                 : Picture();
    caption.visible = score.visible = showsCellScore(room.wKindID);
    score.text = stripNumber(room.lCellScore);
    fitWidth(score, 220);
    limit.text = entryLimit(room.lMinEnterScore, room.lMaxEnterScore);
    fitWidth(limit, 190);
  }
};

RoomListLayer::RoomListLayer(ClientScene& scene) : scene_(scene), m_nCurGameKind(ServerManage.nCurGameKind) {
  Picture logo(GameListInfo.getlogoPath(m_nCurGameKind));
  addPageHead(*this, logo, BT_BACK, [this] { scene_.onKeyBack(); });
  auto& title = add<LabelRow>(at(104 + logo.size().w, 705, Left), -8.);
  title.label("·", 44, Colour{246, 200, 104, 255}).strong();
  title.put<Sprite>("ui/title_rooms");
  add<WealthCounter>(at(956, 705), Wealth::Diamonds).leadsToShop(BT_INGOT_ADD);
  add<WealthCounter>(at(1200, 705), Wealth::Coins).leadsToShop(BT_GOLD_ADD);

  cards_ = &add<List<Card>>(at(0, 398, Left), Size{Screen.w, 361}, 270, Scroller::Across);
  cards_->tapped = [this](const RoomGroup& group) { onStartGame(group); };
  cards_->moved = [this] { showArrows(); };
  left_ = &add<Button>(at(36, 470), "ui/round_left", [this] { cards_->scrollTo(cards_->offset() - 270); });
  right_ = &add<Button>(at(1298, 470), "ui/round_right", [this] { cards_->scrollTo(cards_->offset() + 270); });
  left_->repeats = right_->repeats = true;
  showArrows();

  add<Button>(at(170, 109).tagged(BT_RECHARGE), "ui/bt_recharge",
              [this] { scene_.onChangeView(SCENE_SHOP, {ShopTab::Diamonds}); });
  add<Button>(at(390, 109).tagged(BT_BANK), "ui/bt_bank", [this] { scene_.onChangeView(SCENE_SHOP, {ShopTab::Bank}); });
  add<Button>(at(1094, 109).tagged(BT_FAST_ENTER), "ui/bt_quick", [this] { onQuickEnter(); });
  add<Button>(at(610, 109).tagged(BT_RULE), "ui/bt_rules",
              [this] { Dialogs::open(*this, NOTICE, {NoticeArgs::GameRules, m_nCurGameKind}); });
}

void RoomListLayer::onSceneAniFinish() {
  auto came = ServerManage.lUpdateTime.find(m_nCurGameKind);
  if (came == ServerManage.lUpdateTime.end() || Stage::the().now() - came->second <= ListLasts) {
    onUpdateRoomView();
    return enterLockedRoom();
  }
  auto done = [this](const FrameResult&) {  // without a new list the old one holds
    onUpdateRoomView();
    enterLockedRoom();
  };
  auto kind = uint16_t(m_nCurGameKind);
  ask(*this, [=](LogonFrame& server) { server.onReLoadRoomList(kind); }, done, {.failed = done});
}

void RoomListLayer::onUpdateRoomView() {
  auto* rooms = ServerManage.GetRoomList(m_nCurGameKind);
  cards_->show(rooms ? groupRooms(*rooms) : std::vector<RoomGroup>{});
  if (cards_->items.empty()) add<Sprite>(at(667, 400), "ui/rooms_none");
  cards_->pos.x = std::max(0., 667 - 135. * double(cards_->items.size()));  // centres a short list
  showArrows();
}

void RoomListLayer::showArrows() {  // at an end the arrow stays, greyed: a further tap must not reach the room below it
  left_->visible = right_->visible = cards_->items.size() > InView;
  left_->enabled = cards_->offset() > 0;
  right_->enabled = cards_->offset() < cards_->furthest();
}

void RoomListLayer::onStartGame(const RoomGroup& group) { scene_.onStartGame(m_nCurGameKind, group[0].wServerID); }

void RoomListLayer::onQuickEnter() {
  auto* group = quickRoom(cards_->items, GlobalUserItem.lUserScore);
  group ? onStartGame(*group) : showToast(&scene_, "您的底分没有可进入的房间！");
}

// A hand of this player still runs there.
void RoomListLayer::enterLockedRoom() {
  auto* room = ServerManage.lockedRoom();
  if (!room || room->IsYueZhan() || room->wKindID != m_nCurGameKind) return;
  after(1, [this] {
    if (auto server = GlobalUserItem.wLockServerID) scene_.onStartGame(m_nCurGameKind, server);
  });
}

static const bool known = ClientScene::registerPage<RoomListLayer>(SCENE_ROOMLIST);
