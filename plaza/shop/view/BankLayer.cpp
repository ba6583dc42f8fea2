/*
 * Moves coins between what the player carries and the bank, and shows both amounts. Both buttons
 * end in move, which checks the typed amount against the purse it leaves before it asks the bank.
 * The reply is only shown as a message; the amounts are redrawn by onUpdateInfo when WealthChanged
 * reports a change.
 */
#include "plaza/shop/view/BankLayer.h"

#include "client/Text.h"
#include "floor/widget/Button.h"
#include "plaza/account/BankFrame.h"
#include "plaza/kit/Fields.h"
#include "plaza/shop/view/WareGrid.h"

BankLayer::BankLayer(Node& host)
    : ShopTabLayer(host, "存款会预留身上携带1888金币，取款将收取1%的手续费"),
      _txtScore(addPurse(332, "Shop/NewShop/shop_icon_gold_2", "携带金币")),
      _txtInsure(addPurse(772, "Shop/NewShop/shop_icon_gold_6", "银行存款")),
      edit_Score(addInput(*this, at(552, 222).tagged(EDIT_SCORE), {{460, 72}, "请输入操作金额", 10, TextField::Decimal, 30})) {
  add<Sprite>(at(552, 410), "ui/shop_swap");
  add<Button>(at(692, 112).tagged(BT_SAVE), "ui/bt_save", [this] { onSaveScore(); });
  add<Button>(at(412, 112).tagged(BT_TAKE), "ui/bt_take", [this] { onTakeScore(); });
  WealthChanged.listen(bind([this] { onUpdateInfo(); }));
  onUpdateInfo();
}

// Children are placed relative to the frame, hence the middle taken from its width. The digits are
// returned so that onUpdateInfo can rewrite them.
Digits& BankLayer::addPurse(double x, const char* picture, const char* caption) {
  auto& frame = add<Sprite>(at(x, 410), "ui/shop_frame");
  double middle = frame.width() / 2;
  frame.add<Sprite>(at(middle, 166), picture).scale = {.9, .9};
  frame.add<Label>(at(middle, 84), caption, 24, CaptionInk);
  return frame.add<Digits>(at(middle, 44), PaperDigits);
}

void BankLayer::onUpdateInfo() {
  for (auto [digits, coins] : {std::pair{&_txtScore, GlobalUserItem.lUserScore}, {&_txtInsure, GlobalUserItem.lUserInsure}}) {
    digits->text = stripNumber(coins);
    // Must follow the new text, whose length decides whether it fits the frame.
    fitWidth(*digits, 290);
  }
}

void BankLayer::move(Wealth from) {
  bool saves = from == Wealth::Coins;
  auto coins = wholeCoins(edit_Score.text);
  if (!coins) return tell("请输入操作金额！", Red);
  // wholeCoins rounds down, so "0.9" becomes 0 and is refused here, while "12.7" goes on as 12.
  if (*coins < 1) return tell("请输入正确金额！", Red);
  if (*coins > GlobalUserItem.wealth(from)) return tell(saves ? "超过携带数额！" : "超过存款数额！", Red);
  auto request = [=](BankFrame& bank) { saves ? bank.onSaveScore(*coins) : bank.onTakeScore(*coins); };
  // Serves success and failure alike: either way the player reads the message that came back.
  auto onBankCallBack = [this](const FrameResult& result) { tell(result.message, White, 2); };
  ask(*this, request, onBankCallBack, {.failed = onBankCallBack, .cancelAfter = 3});
}
