#include "plaza/shop/view/ShopLayer.h"

#include "client/Profile.h"
#include "floor/widget/Toast.h"
#include "plaza/account/BankFrame.h"
#include "plaza/kit/WealthCounter.h"
#include "plaza/lobby/view/AlertLayer.h"
#include "plaza/lobby/view/PageHead.h"
#include "plaza/shop/ShopActions.h"
#include "plaza/shop/view/BankLayer.h"
#include "plaza/shop/view/ExchangeLayer.h"
#include "plaza/shop/view/HuaWeiRechargeLayer.h"
#include "plaza/shop/view/ItemLayer.h"
#include "plaza/shop/view/RechargeCardLayer.h"
#include "plaza/shop/view/RechargeLayer.h"

ShopLayer::ShopLayer(ClientScene& scene, ShopArgs args) : args_(args) {
  if (args_.index == ShopTab::Prizes && !df::ItemSupport) args_.index = ShopTab::Bank;
  addPageHead(*this, "ui/title_shop", BT_BACK, [&scene] { scene.onKeyBack(); });
  if (appdf.STATION_ID == RoomCardStation || appdf.GameListSpecial == std::to_string(RoomCardStation))
    add<Sprite>(at(490, 705), "ui/shop_health");
  reload_ = &add<Button>(at(0, 705).tagged(BT_RELOAD), "ui/round_refresh", [this] { onManualFlush(); });
  diamonds_ = &add<WealthCounter>(at(956, 705), Wealth::Diamonds);
  coins_ = &add<WealthCounter>(at(1200, 705), Wealth::Coins);
  medals_ = &add<WealthCounter>(at(1200, 705), Wealth::Medals);
  addTabs();
  updataCbtPos(false);
  onSetFlushButton(CBT_BANK);

  if (appdf.platform != Platform::iOS)
    open(df::RoomCardSupport);
  else if (df::ReviewSupport)
    open(false);
  else
    onGetWXConfig();
}

void ShopLayer::addTabs() {
  auto& panel = add<Sprite>(at(778, 336), "ui/panel_shop");
  tabs_ = &add<ShopTabs>(at(116, 586), [this](int tab) { onSetFlushButton(tab); });
  tabs_->put(CBT_BANK, "ui/shop_tab_2", panel.add<BankLayer>(*this));
  if (df::HuaWeiRechargeSupport)
    tabs_->put(CBT_RECHARGE, "ui/shop_tab_0", panel.add<HuaWeiRechargeLayer>(*this));
  else
    tabs_->put(CBT_RECHARGE, "ui/shop_tab_0", panel.add<RechargeLayer>(*this));
  tabs_->put(CBT_GOLD_EXCHANGE, "ui/shop_tab_1", panel.add<ExchangeLayer>(*this));
  tabs_->put(CBT_ITEM_EXCHANGE, "ui/shop_tab_3", panel.add<ItemLayer>(*this));
  tabs_->put(CBT_CARD_RECHARGE, "ui/shop_tab_4", panel.add<RechargeCardLayer>(*this));
}

// On iOS room cards are sold only where the web host allows WeChat pay.
void ShopLayer::onGetWXConfig() {
  auto onWXConfigAnalysis = [this](const funex::WebResult& config) {
    if (!config.Result) showToast(nullptr, config.answered ? config.Message : "支付方式获取失败，请稍后再试");
    open(config.Result && allowsWeChatPay(config.Data) && df::WechatPaySupport && df::RoomCardSupport);
  };
  ask(*this, shop::payConfig(), onWXConfigAnalysis, {.failed = onWXConfigAnalysis});
}

void ShopLayer::open(bool roomCards) {
  updataCbtPos(roomCards);
  tabs_->ChangeToSelect(int(roomCards ? args_.transIndex.value_or(args_.index) : args_.index));
}

void ShopLayer::updataCbtPos(bool roomCards) {
  std::vector<int> order{CBT_RECHARGE, CBT_GOLD_EXCHANGE, CBT_BANK};
  if (df::ItemSupport) order.push_back(CBT_ITEM_EXCHANGE);
  if (roomCards) order.insert(appdf.STATION_ID == RoomCardStation ? order.begin() : order.end(), CBT_CARD_RECHARGE);
  tabs_->arrange(order);
}

void ShopLayer::onSetFlushButton(int tab) {
  medals_->visible = tab == CBT_ITEM_EXCHANGE;
  reload_->visible = tab != CBT_BANK;
  diamonds_->visible = coins_->visible = reload_->visible && !medals_->visible;
  reload_->pos.x = medals_->visible ? 1040 : 796;
}

void ShopLayer::onManualFlush() {
  if (_flushCount) {
    add<AlertLayer>("提示：货币信息已成功刷新，请不要频繁操作哦！如未刷新，请返回重进再次刷新。");
    return;
  }
  auto onBankCallBack = [this](const FrameResult& result) {
    bool done = result.code == FrameResult::Done;
    _flushCount += done;
    showToast(this, done ? "已成功手动刷新金币、钻石和奖牌信息！" : result.message, 2);
  };
  ask(*this, [](BankFrame& bank) { bank.onFlushWealth(); }, onBankCallBack, {.failed = onBankCallBack});
}

static const bool known = ClientScene::registerPage<ShopLayer>(SCENE_SHOP);
