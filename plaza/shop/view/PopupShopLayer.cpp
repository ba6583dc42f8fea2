/*
 * Puts the diamond tab and the exchange tab into one dialog. The tabs are children of the frame
 * but get the dialog itself as host, and they are put in before arrange and ChangeToSelect refer
 * to them by tag.
 */
#include "plaza/shop/view/PopupShopLayer.h"

#include "plaza/lobby/Dialogs.h"
#include "plaza/shop/view/ExchangeLayer.h"
#include "plaza/shop/view/PopupRechargeLayer.h"

PopupShopLayer::PopupShopLayer()
    : Dialog({.frame = "ui/panel_shop_popup",
              .title = "ui/dialog_shop",
              .at = {768, 352},
              .close = BT_BACK,
              .back = BackKey::ToPage,
              .layer = Layers::PopShop}) {
  auto& tabs = add<ShopTabs>(at(116, 566));
  tabs.put(CBT_RECHARGE, "ui/shop_tab_0", frame.add<PopupRechargeLayer>(*this));
  tabs.put(CBT_GOLD_EXCHANGE, "ui/shop_tab_1", frame.add<PopupExchangeLayer>(*this));
  tabs.arrange({CBT_RECHARGE, CBT_GOLD_EXCHANGE});
  tabs.ChangeToSelect(CBT_RECHARGE);
}

// The constant exists for its initialiser, which announces the dialog under POP_SHOP.
static const bool known = Dialogs::announce<PopupShopLayer>(POP_SHOP);
