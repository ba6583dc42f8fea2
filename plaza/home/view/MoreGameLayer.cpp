#include "plaza/home/view/MoreGameLayer.h"

#include "client/Text.h"
#include "floor/store/Settings.h"
#include "floor/widget/Choices.h"
#include "plaza/home/HomeRules.h"
#include "plaza/kit/WealthCounter.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/PageHead.h"

static constexpr Size TileSize{240, 280};

struct MoreGameLayer::Tile : Node {
  using Item = int;  // the kind
  Button& button =
      add<Button>(at(TileSize.w / 2, TileSize.h / 2), "", [this] { above<MoreGameLayer>()->road_.onGameCheck(kind); });
  int kind = 0;
  void fill(int item) {
    kind = item;
    button.normal = GameListInfo.getMoreGamePath(kind);
    button.scale = {.8, .8};
    button.tag = GAME_TAG + kind;
  }
};

MoreGameLayer::MoreGameLayer(ClientScene& scene) : road_(scene, *this, GameRoad::Shown) {
  addHeader(scene);
  add<Sprite>(at(778, 336), "ui/panel_shop");
  games_ = &add<PagedList<Tile>>(at(778, 336), Size{1020, 2 * TileSize.h}, TileSize.w, "ui/no_games", Scroller::Across, 2);

  auto& tabs = add<Choice>([this](int chosen) { onReloadGameListView(home::AllGames + chosen); });
  for (int tab : {home::AllGames, home::CardGames, home::MahjongGames}) {
    auto picture = "ui/games_tab_" + std::to_string(tab);
    tabs.tab(at(116, 586 - 96 * (tab - home::AllGames)).tagged(tab), picture);
  }
  auto remembered = int(std::clamp<int64_t>(setting("moregames").number(), home::AllGames, home::MahjongGames));
  tabs.chosen = remembered - home::AllGames;
  onReloadGameListView(remembered);
}

void MoreGameLayer::addHeader(ClientScene& scene) {
  addPageHead(*this, "ui/title_more", BT_BACK, [&scene] { scene.onKeyBack(); });
  add<Label>(at(620, 705, Right), cutToWidth(GlobalUserItem.szNickName, 200, 28), 28, LightText).strong();
  add<Label>(at(640, 704, Left), cutToWidth("ID:" + std::to_string(GlobalUserItem.dwGameID), 170, 22), 22, GoldText);
  add<WealthCounter>(at(956, 705), Wealth::Diamonds).leadsToShop(BT_RECHARGE);
  add<WealthCounter>(at(1200, 705), Wealth::Coins).leadsToShop(BT_EXCHANGE, df::ReviewSupport ? ShopTab::Coins : ShopTab::Prizes);
}

void MoreGameLayer::onReloadGameListView(int showtype) {
  keepSetting("moregames", showtype);
  games_->show(home::gamesOf(showtype));
}

static const bool known = ClientScene::registerPage<MoreGameLayer>(SCENE_MORE_GAMES);
