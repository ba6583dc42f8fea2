// The shop's wares in rows of three, each with the button that buys it.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "floor/widget/Button.h"
#include "floor/widget/LabelRow.h"
#include "plaza/kit/PagedList.h"
#include "plaza/shop/Wares.h"

inline constexpr Colour PriceInk{91, 42, 10};
inline constexpr Strip PaperDigits{"ui/num_paper", {22, 36}, '/'};

struct Ware {  // what a slot shows; without a picture it is an empty frame
  Picture picture = {}, badge = {};
  std::string name = {};              // above the picture
  std::string count = {}, unit = {};  // below it
  std::string price = {};
  Picture currency = {};         // after the price; none: yuan
  std::string marketPrice = {};  // in place of both
};
std::vector<Ware> waresOf(const Products&);
std::vector<Ware> waresOf(const std::vector<Offer>&);
std::vector<Ware> waresOf(const std::vector<Prize>&);
Picture pictureOf(const Prize&);

struct WareSlot : Node {
  using Item = Ware;
  static constexpr Size Pitch{340, 254};
  int index = 0, firstTag = 0;
  Sprite& frame = add<Sprite>(at(170, 127), "ui/shop_frame");
  Node& content = add<Node>(at(0, 0, BottomLeft));
  Sprite& picture = content.add<Sprite>();
  Sprite& badge = content.add<Sprite>(at(6, 250, TopLeft));
  Label& name = content.add<Label>(at(170, 218), "", 26, StrongInk).strong();
  LabelRow& amount = content.add<LabelRow>(at(170, 104), 6.);
  Digits& count = amount.put<Digits>(PaperDigits);
  Label& unit = amount.label("", 20, Ink);
  Button& buy = content.add<Button>(at(170, 50), "ui/bt_buy", nullptr);
  LabelRow& cost = buy.add<LabelRow>(at(100, 40), 4.);
  Sprite& yuan = cost.put<Sprite>("ui/shop_yuan");
  Digits& price = cost.put<Digits>(Strip{"ui/num_price", {17, 34}, '.'});
  Sprite& currency = cost.put<Sprite>();
  Label& marketPrice = cost.label("", 28, PriceInk).strong();
  void fill(const Ware&);
};

class WareGrid : public PagedList<WareSlot> {
 public:
  enum { BT_ITEM = 1, BT_BUY = 100 };  // the buttons of a row have the three tags after one of these
  enum LastRow { Bare, Framed };       // what the places after the last ware show
  WareGrid(LastRow, std::function<void(std::size_t)> buy, int tags = BT_BUY);
  void offer(std::vector<Ware>);
  void showFailure();  // the list got no answer

 private:
  LastRow lastRow_;
};
