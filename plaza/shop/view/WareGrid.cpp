#include "plaza/shop/view/WareGrid.h"

#include <algorithm>
#include <cmath>

#include "client/Text.h"

static constexpr int Abreast = 3;

static std::string priceText(double price) {
  if (price == std::floor(price)) return stripNumber(int64_t(price));
  auto text = stripNumber(price);
  return text.substr(0, text.find_last_not_of('0') + 1);
}

static Picture heap(const char* kind, std::size_t before) {  // it grows with the ware's place
  return "Shop/NewShop/shop_icon_" + (kind + std::to_string(std::min<std::size_t>(before + 1, 6)));
}

Picture pictureOf(const Prize& prize) {
  auto own = "item_" + prize.id;
  return Picture::exists(own) ? own : "Shop/item_default";
}

std::vector<Ware> waresOf(const Products& products) {
  std::vector<Ware> all;
  for (auto& one : products) {
    bool cards = one.goods == Goods::RoomCards;
    all.push_back({.picture = heap(cards ? "roomcard_" : "ingot_", all.size()),
                   .badge = one.cardType ? Picture("Shop/NewShop/icon_recharge_" + std::to_string(one.cardType)) : Picture(),
                   .count = one.count ? stripNumber(*one.count) : "",
                   .unit = cards ? "房卡" : "钻石",
                   .price = one.lPrice > 0 ? priceText(one.lPrice) : "",
                   .marketPrice = one.marketPrice});
  }
  return all;
}

std::vector<Ware> waresOf(const std::vector<Offer>& offers) {
  std::vector<Ware> all;
  for (auto& one : offers)
    all.push_back({.picture = heap("gold_", all.size()),
                   .count = stripNumber(one.lScore),
                   .unit = "金币",
                   .price = stripNumber(one.lIngot),
                   .currency = "ui/shop_diamond"});
  return all;
}

std::vector<Ware> waresOf(const std::vector<Prize>& prizes) {
  std::vector<Ware> all;
  for (auto& one : prizes)
    all.push_back({.picture = pictureOf(one), .name = one.name, .price = stripNumber(one.price), .currency = "ui/shop_medal"});
  return all;
}

void WareSlot::fill(const Ware& ware) {
  content.visible = bool(ware.picture);
  if (!content.visible) return;
  bool prize = ware.unit.empty();
  picture.picture = ware.picture;
  picture.pos = {170, prize ? 144. : 183.};
  fitHeight(picture, prize ? 110 : 116);
  badge.picture = ware.badge;
  name.text = ware.name.empty() ? "" : cutToWidth(ware.name, 260, 26);
  count.text = ware.count;
  unit.text = ware.unit;
  fitWidth(amount, 290);
  buy.tag = firstTag + index % Abreast;
  yuan.visible = !ware.currency && !ware.price.empty();
  price.text = ware.price;
  currency.picture = ware.currency;
  marketPrice.text = ware.marketPrice;
  fitWidth(cost, 160);
}

WareGrid::WareGrid(LastRow lastRow, std::function<void(std::size_t)> buy, int tags)
    : PagedList({Abreast * WareSlot::Pitch.w, 2 * WareSlot::Pitch.h}, WareSlot::Pitch.h, "ui/shop_empty", Down, Abreast),
      lastRow_(lastRow) {
  anchor = BottomLeft;
  pos = {42, 30};
  made = [=](WareSlot& slot) {
    slot.firstTag = tags + 1;
    slot.buy.tapped = [buy, &slot] { buy(std::size_t(slot.index)); };
  };
}

void WareGrid::offer(std::vector<Ware> wares) {
  if (lastRow_ == Framed) wares.resize((wares.size() + Abreast - 1) / Abreast * Abreast);
  show(std::move(wares));
}

void WareGrid::showFailure() { showNote("网络连接失败，请稍后再试"); }
