// The shop's web actions.
#pragma once
#include "client/Web.h"
#include "plaza/shop/Wares.h"

namespace shop {
inline constexpr int AndroidDevice = 16;  // its lists hold the products that are paid by order

funex::WebAction productList(Goods, int device);
funex::WebAction payConfig();
funex::WebAction alipayOrder(const Product&);
funex::WebAction weChatOrder(const Product&);
funex::WebAction offerList();
funex::WebAction convertScore(const Offer&);
funex::WebAction prizeList();
funex::WebAction convertAward(const Prize&, int64_t count, const Delivery&);
}  // namespace shop
