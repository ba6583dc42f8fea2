#include "plaza/home/view/GameListLayer.h"

#include <cmath>

#include "client/HuaWei.h"
#include "client/NotOpen.h"
#include "client/Profile.h"
#include "client/Text.h"
#include "floor/base/Chance.h"
#include "floor/widget/Toast.h"
#include "phone/Device.h"
#include "plaza/account/BankFrame.h"
#include "plaza/home/HomeRules.h"
#include "plaza/link/LogonFrame.h"
#include "plaza/lobby/BattleTags.h"
#include "plaza/lobby/LaunchLink.h"
#include "plaza/media/view/HeadImage.h"
#include "plaza/station/GPSHelp.h"
#include "plaza/station/view/StationButton.h"
#include "plaza/user/GlobalUserItem.h"

GameListLayer::GameListLayer(ClientScene& scene) : scene_(scene) {
  background = "ui/lobby";
  add<Sprite>(at(200, 331), "ui/egret_boat").scale = {.92, .92};
  addRooms();
  addBottomBar();
  addHeader();
  addCorner();
  games_ = &add<GameColumn>(at(1086, 395), [this](int kind) {
    if (kind == home::MoreGames && df::MoreGameSupport) return scene_.onChangeView(SCENE_MORE_GAMES);
    scene_.showPopWait();
    after(.1, [=, this] { road_.onGameCheck(kind); });
  });
  notify_ = &add<CRichNotify>(at(594, 632));
  onSocreUpdate();
  onUpdateBottomBtn();
  GPSHelp::getItudeValue();
  scene_.showPopWait();  // until the rules of arrival have run
  if (!ServerManage.GetRecordActive()) after(0, [this] { scene_.onShowActive(); });
}

void GameListLayer::addHeader() {
  add<Sprite>(at(62, 684, Left), "ui/name_plate");
  add<HeadImage>(at(68, 684), GlobalUserItem, 97);
  if (auto badge = HeadService::getMemberRes(GlobalUserItem.cbMemberOrder); !badge.empty()) {
    add<Sprite>(at(68, 684), Picture("ui/avatar_frame_member"), Size{110, 110});
    add<Sprite>(at(108, 646), Picture(badge), Size{36, 36});
  }
  add<Button>(at(68, 684).tagged(BT_USER), Size{110, 110}, [this] { scene_.onChangeView(SCENE_USERINFO); });
  auto& user = GlobalUserItem;
  fitWidth(add<Label>(at(131, 700, Left), cutToWidth(user.szNickName, 200, 28), 28).strong(), 174);
  add<Label>(at(131, 667, Left), cutToWidth("ID:" + std::to_string(user.dwGameID), 170, 22), 22);
  add<WealthCounter>(at(432, 700), Wealth::Diamonds).leadsToShop(BT_INGOT_ADD);
  add<WealthCounter>(at(668, 700), Wealth::Coins).leadsToShop(BT_GOLD_ADD);
}

// From the right; a build of the market leaves sharing and service to it.
void GameListLayer::addCorner() {
  double x = 1286;
  auto button = [&](int tag, const char* art, std::function<void()> tapped) -> Node& {
    auto& made = add<Button>(at(x, 699).tagged(tag), art, std::move(tapped));
    x -= 88;
    return made;
  };
  button(BT_OPTION, "ui/round_settings", [this] { scene_.onChangeView(SCENE_SYSTEM); });
  if (df::RankSupport) button(BT_RANK, "ui/round_rank", [this] { scene_.onChangeView(SCENE_RANK); });
  if (df::StationSupport) {
    auto place = at(std::exchange(x, x - 88), 699).tagged(BT_STATION);
    add<StationButton>(place, "ui/round_station", *this, [this] { onStationResult(); });
  } else if (!appdf.HUAWEI_SDK)
    button(BT_ABOUT, "ui/round_service", [this] { scene_.onChangeView(SCENE_SERVICE); });
  if (appdf.HUAWEI_SDK) return;
  auto& share = button(BT_SHARE, "ui/round_share", [this] { share_->visible = true; });
  auto& tip = add<Sprite>(at(share.pos + Point{20, -32}).tagged(SHARE_TIP), "ui/tip_share");
  tip.visible = !ServerManage.GetRecordLogShare(GlobalUserItem.dwUserID);
  share_ = &add<SharePanel>([&tip] {
    ServerManage.SaveRecordLogShare(GlobalUserItem.dwUserID);
    tip.visible = false;
  });
}

// In three steps: a blur hides them, and every step redraws the whole card.
static Action breathe(double from, double to) {
  return change(.5, [=](Node& glow) -> Change {
    return [=, &glow](double part) { glow.scale.x = glow.scale.y = from + (to - from) * std::round(part * 3) / 3; };
  });
}

void GameListLayer::addRooms() {
  auto& glow = add<Sprite>(at(520, 420), "ui/card_glow");
  glow.opacity = 130;
  glow.scale = {.9, .9};
  glow.run(forever(breathe(.9, .99), breathe(.99, .9)));
  add<Button>(at(520, 420).tagged(BT_BATTLECREATE), "ui/card_create", [this] { scene_.onChangeView(SCENE_BATTLE_CREATE); });
  add<Button>(at(750, 420).tagged(BT_BATTLEENTER), "ui/card_join", [this] { scene_.onChangeView(SCENE_BATTLE_FIND); });
  add<Button>(at(750, 222).tagged(BT_BATTLELIST), "ui/my_rooms", [this] { scene_.onChangeView(SCENE_BATTLE_LIST); });
  roomCards_ = &add<Label>(at(612, 225, Right), "", 24).strong().outlined();
  bool offer = !appdf.HUAWEI_SDK && GlobalUserItem.szBindMobilePhone.value_or("").empty();
  add<Button>(at(118, 590).tagged(BT_BIND_PHONE), "ui/bind_phone", [this] { bindPhone(); }).visible = offer;
}

void GameListLayer::bindPhone() {
  Reply<bool> onBindPhoneResult = bind([this](bool bound) { child(BT_BIND_PHONE)->visible = !bound; });
  Dialogs::open(*this, BIND_PHONE, {onBindPhoneResult});
}

// ---- The bottom bar

// The prize is worth a look: stars come and go, and a light passes.
static void twinkle(Node& entry) {
  static constexpr Point places[] = {{44, 112}, {112, 104}, {40, 62}, {108, 66}, {76, 122}};
  for (Point place : places) {
    auto& star = entry.add<Sprite>(at(place), "ui/star");
    star.scale = {0, 0};
    star.run(forever(wait(roll(1, 3)), together(scaleTo(.6, 1), fadeIn(1), rotateBy(90, 1)),
                     together(scaleTo(0, 1), fadeOut(1), rotateBy(90, 1))));
  }
  auto& light = entry.add<Sprite>(at(48, 89), "ui/glint");
  light.opacity = 0;
  light.run(
      forever(together(moveTo({102, 89}, 1.2), repeat(1, fadeIn(.4), wait(.4), fadeOut(.4))), wait(2), moveTo({48, 89}, 0)));
}

static constexpr std::pair<home::Entry, int> EntryTags[] = {
    {home::Shop, GameListLayer::BT_RECHARGE},  {home::Bank, GameListLayer::BT_BANK},     {home::Benefits, GameListLayer::BT_FULI},
    {home::Records, GameListLayer::BT_BATTLE}, {home::Club, GameListLayer::BT_TEAHOUSE}, {home::Match, GameListLayer::BT_MATCH},
};

void GameListLayer::addBottomBar() {
  add<Sprite>(at(0, 0, BottomLeft), Picture("ui/bar_bottom"), Size{Screen.w, 96});
  auto entry = [&](int tag, const char* art, std::function<void()> tapped) -> Node& {
    return add<Button>(at(0, 76).tagged(tag), art, std::move(tapped));
  };
  entry(BT_RECHARGE, "ui/entry_shop", [this] {
    bool cardsFirst = appdf.STATION_ID == RoomCardStation;
    scene_.onChangeView(SCENE_SHOP, {ShopTab::Diamonds, cardsFirst ? std::optional(ShopTab::RoomCards) : std::nullopt});
  });
  entry(BT_BANK, "ui/entry_bank", [this] { scene_.onChangeView(SCENE_SHOP, {ShopTab::Bank}); });
  entry(BT_BATTLE, "ui/entry_records", [this] { scene_.onChangeView(SCENE_BATTLE_RECORD); });
  entry(BT_TEAHOUSE, "ui/entry_club", [this] { openClub(); });
  auto& benefits = entry(BT_FULI, "ui/entry_benefits", [this] { scene_.onChangeView(SCENE_BENEFIT, {.bUpdate = true}); });
  auto& tip = benefits.add<Sprite>(at(116, 118).tagged(BENIFIT_TIP), "ui/dot");
  tip.visible = home::benefitsWait(ServerManage.GetRecordLogBenefit(GlobalUserItem.dwUserID));
  tip.scale = {.7, .7};
  tip.run(pulse(.7, .91));
  twinkle(entry(BT_MATCH, "ui/entry_match", [this] { openMatches(); }));
}

void GameListLayer::onUpdateBottomBtn() {
  for (auto [entry, tag] : EntryTags) child(tag)->visible = false;
  double x = 287;
  for (auto wanted : home::bottomBar(home::offersClubs()))
    for (auto [entry, tag] : EntryTags)
      if (entry == wanted) {
        child(tag)->visible = true;
        child(tag)->pos.x = std::exchange(x, x + 190);
      }
}

void GameListLayer::openClub() {
  if (ServerManage.TeaHouseServer.empty()) return showToast(&scene_, "找不到服务器，请尝试重新登录！", 2);
  scene_.onChangeView(SCENE_TEAHOUSE);
}

void GameListLayer::openMatches() {
  if (!df::MatchSupport) return showToast(&scene_, NotOpen);
  scene_.onChangeView(SCENE_MATCHLIST);
}

// ---- Updates while the page is shown

void GameListLayer::serverNotifyChange(const std::vector<std::string>& notices) { notify_->onChangeNotify(notices); }
void GameListLayer::pushNotifyChange() { notify_->onChangePushNotify(ServerNotify.ListPushNotify); }

void GameListLayer::onSocreUpdate() {
  auto& user = GlobalUserItem;
  roomCards_->text = "您拥有 " + funex::formatNumberThousands(user.lUserRoomCard) + " 张房卡";
  roomCards_->visible = user.lUserRoomCard > 0;
}

void GameListLayer::onFlushUserWealth() {
  ask(*this, [](BankFrame& bank) { bank.onFlushWealthStation(); }, [](const FrameResult&) {});
}

void GameListLayer::onStationResult() {
  onUpdateBottomBtn();
  ask(*this, [](LogonFrame& server) { server.onReLoadGameList(); }, [this](const FrameResult&) { games_->onReviewGameList(); });
  onFlushUserWealth();
}

// ---- Arrival: back to a running game, on to where a link leads

void GameListLayer::onSceneAniFinish() {
  if (returnToLockedRoom() || followLaunchLink()) return;
  scene_.dismissPopWait();
  if (!appdf.HUAWEI_SDK) return;
  HuaWei.gameBegin(scene_, scene_.bind([&scene = scene_](double minutes) { scene.OnTimeExitGame(minutes); }));
  queryPurchases();
}

void GameListLayer::queryPurchases() {
  bool first = !std::exchange(HuaWei.HAS_QUERY_PURCHASES, true);
  if (!first && !HuaWei.awaitsDelivery(GlobalUserItem.dwUserID)) return;
  Reply<> endWait = bind([this] { purchasesWait_.end(); });
  auto answered = scene_.bind([=, &scene = scene_](const HuaWeiPurchase&) {  // he may have gone to another page by then
    endWait();
    scene.refreshBalances();  // the diamonds may have come though the host's answer was lost
  });
  if (HuaWei.queryPurchases(std::move(answered), GlobalUserItem.dwUserID) && first)
    purchasesWait_ = scene_.hold({.cancel = bind([] {}), .delay = 5, .message = "补单查询中，请稍候!"});
}

bool GameListLayer::returnToLockedRoom() {
  auto* room = ServerManage.lockedRoom();
  if (!room) return false;
  ServerManage.nCurGameKind = room->wKindID;
  if (!room->IsYueZhan()) {
    after(1, [this] { scene_.onChangeView(SCENE_ROOMLIST); });  // which enters the room
    return true;
  }
  ServerManage.nCurServerID = room->wServerID;
  ServerManage.szServerDomain = room->szServerDomain;
  ServerManage.dwServerAddrDX = room->dwServerAddrDX;
  ServerManage.wServerPort = room->wServerPort;
  after(1, [this] { scene_.onStartBattleGame(); });
  return true;
}

bool GameListLayer::followLaunchLink() {
  auto link = pendingLaunchLink();
  if (link.kind == LaunchLink::Room) {
    useUpLaunchLink();
    ServerManage.dwCurMappedNum = link.number;
    after(1, [=, this] { scene_.onChangeView(SCENE_BATTLE_FIND, {link.text}); });
    return true;
  }
  if (link.kind == LaunchLink::Club && link.number) {
    useUpLaunchLink();
    after(1, [=, this] { scene_.onChangeView(SCENE_TEAHOUSE, {link.number}); });
    return true;
  }
  if (!scene_.CheckOutVideoInfo()) return false;
  scene_.dismissPopWait();
  return true;
}

static const bool known = ClientScene::registerPage<GameListLayer>(SCENE_GAMELIST);
