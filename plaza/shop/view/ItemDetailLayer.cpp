/*
 * Takes the order for one prize: how many pieces and where to send them, confirmed on a second
 * sheet and then sent to the web host. Control runs from check through showSheet to send. Widgets
 * are reached through pointers that addPrize and addFields set, so both must run before setCount
 * or write. The prize is kept as a copy, because the caller may reload its list while the form is
 * open.
 */
#include "plaza/shop/view/ItemDetailLayer.h"

#include <algorithm>

#include "client/Text.h"
#include "floor/widget/Toast.h"
#include "plaza/kit/Fields.h"
#include "plaza/kit/WealthCounter.h"
#include "plaza/lobby/Ask.h"
#include "plaza/lobby/view/AlertLayer.h"
#include "plaza/lobby/view/PageHead.h"
#include "plaza/shop/ShopActions.h"
#include "plaza/shop/view/WareGrid.h"
#include "plaza/user/GlobalUserItem.h"

using funex::formatNumberThousands;

static constexpr Colour Warning{250, 0, 0};

ItemDetailLayer::ItemDetailLayer(const Prize& prize, const Delivery& saved, Reply<> answered)
    : Dialog({.back = BackKey::ToPage, .dim = 0}), prize_(prize), _alertCallBack(std::move(answered)) {
  frame.add<Sprite>(Middle, "ui/page");
  addPageHead(frame, "ui/title_prize", BT_BACK, [this] { close(); });
  auto& panel = frame.add<Sprite>(at(667, 336), "ui/panel_full");
  addPrize(panel);
  addFields(panel);
  auto& medals = panel.add<LabelRow>(at(250, 84), 8.);
  medals.label("我的奖牌", 24, CaptionInk);
  medals.put<Sprite>("ui/shop_medal");
  showWealth(medals.label("", 28, StrongInk).strong(), Wealth::Medals);
  // An empty Delivery clears all four fields.
  panel.add<Button>(at(770, 88).tagged(BT_EDIT), "ui/bt_rewrite", [this] { write({}); });
  panel.add<Button>(at(1060, 88).tagged(BT_CONFIRM), "ui/bt_exchange", [this] { check(); });
  write(saved);
  // Also writes the first number and the medals needed, which addPrize left blank.
  setCount(1);
}

void ItemDetailLayer::addPrize(Node& panel) {
  auto& well = panel.add<Sprite>(at(250, 362), "ui/well", Size{380, 436}, PlateCaps);
  auto& picture = well.add<Sprite>(at(190, 338), pictureOf(prize_));
  fitHeight(picture, 160);
  well.add<Label>(at(190, 226), cutToWidth(prize_.name, 310, 28), 28, StrongInk).strong();
  well.add<Label>(at(190, 186), "库存：" + formatNumberThousands(prize_.inventory), 22, CaptionInk);
  // The buttons may ask for a number out of range; setCount brings it back.
  well.add<Button>(at(90, 118).tagged(BT_MIN), "Option/bt_minus", [this] { setCount(_exNum - 1); }).repeats = true;
  count_ = &well.add<Digits>(at(190, 120), PaperDigits);
  well.add<Button>(at(290, 118).tagged(BT_PLUS), "Option/bt_plus", [this] { setCount(_exNum + 1); }).repeats = true;
  needed_ = &well.add<Label>(at(190, 50), "", 26, Ink).strong();
}

void ItemDetailLayer::addFields(Node& panel) {
  // Adds a caption and returns the place of its field. The field's top is 34 above the caption's
  // line, half of the usual height of 68, so a one-line field at 540 spans 574 to 506 and is
  // centred on its caption.
  auto row = [&](double y, const char* caption, bool needed, int tag) {
    auto& words = panel.add<LabelRow>(at(640, y, Right), 4.);
    if (needed) words.label("*", 28, Warning);
    words.label(caption, 28, CaptionInk);
    return at(660, y + 34, TopLeft).tagged(tag);
  };
  name_ = &addInput(panel, row(540, "姓名", true, EDIT_NAME), {{560, 68}, "请输入姓名", 30});
  mobile_ = &addInput(panel, row(452, "手机号码", true, EDIT_MOBILE), {{560, 68}, "请输入11位的手机号码", 11, TextField::Number});
  qq_ = &addInput(panel, row(364, "QQ号码", false, EDIT_QQ), {{560, 68}, "请正确输入QQ号码", 15, TextField::Number});
  // Taller than the others, so it reaches further down: from 310 to 160, with the caption beside
  // its upper part.
  address_ = &addTextArea(panel, row(276, "收货地址", true, EDIT_ADDRESS), {{560, 150}, "请输入详细地址", 45});
}

void ItemDetailLayer::setCount(int64_t count) {
  // Keeps the number between 1 and the inventory: with 5 in stock, 6 becomes 5 and 0 becomes 1.
  // The lower bound wins, so an inventory of 0 still gives 1.
  _exNum = std::max<int64_t>(1, std::min(count, prize_.inventory));
  count_->text = stripNumber(_exNum);
  needed_->text = "所需奖牌：" + formatNumberThousands(_exNum * prize_.price);
}

void ItemDetailLayer::write(const Delivery& to) {
  name_->text = to.name;
  mobile_->text = to.mobile;
  qq_->text = to.qq;
  address_->text = to.address;
}

Delivery ItemDetailLayer::written() const { return {name_->text, mobile_->text, qq_->text, address_->text}; }

void ItemDetailLayer::check() {
  // The medals are checked before the address, so only one complaint is shown at a time. Three
  // pieces at 200 need 600 medals: 599 are too few, 600 will do.
  auto complaint = _exNum * prize_.price > GlobalUserItem.lUserMedal ? "剩余奖牌数目不足！" : complaintAbout(written());
  complaint.empty() ? showSheet(written()) : showToast(this, complaint, 2, Warning);
}

void ItemDetailLayer::showSheet(const Delivery& to) {
  auto& sheet = add<Dialog>(DialogStyle{.frame = "ui/panel", .title = "ui/dialog_address", .close = {}, .back = BackKey::ToPage});
  double y = 410;
  // Shows what the player should check before sending. The QQ number is not among the rows, though
  // send passes it on.
  for (auto& [caption, text] :
       {std::pair<const char*, std::string>{"兑换奖品", formatNumberThousands(_exNum) + "件 " + prize_.name},
        {"姓名", to.name},
        {"手机号码", to.mobile},
        {"收货地址", to.address}}) {
    sheet.frame.add<Label>(at(210, y, Right), caption, 26, CaptionInk);
    // The text is cut to 1040 and wrapped at 540, so it fits two lines with a little room for an
    // uneven break.
    auto& value = sheet.frame.add<Label>(at(240, y + 18, TopLeft), cutToWidth(text, 1040, 26), 26, StrongInk).strong();
    // The next row starts below the real height of this one: a value 30 high moves y from 410 to
    // 364.
    y -= value.boxed({540, 0}, Left).height() + 16;  // a long address takes two lines
  }
  sheet.frame.add<Button>(at(280, 85).tagged(BT_DETAIL_CANCEL), "bt_query_cancel", [&sheet] { sheet.close(); });
  sheet.frame.add<Button>(at(580, 85).tagged(BT_DETAIL_CONFIRM), "bt_query_confirm", [this] { send(); });
}

void ItemDetailLayer::send() {
  // Used for an answer and for a failure, so it must first tell the two apart. With no answer the
  // order may have gone through, and the player is warned before trying again.
  auto ended = [this](const funex::WebResult& answer) {
    if (!answer.answered) return showToast(this, OutcomeUnknown, 2, Warning);  // and the sheet stays
    auto medals = readBalance(answer.Data["userinfo"]["UserMedal"]);
    // The balance is replaced only by a number the web host reported; nothing is subtracted here.
    if (answer.Result && medals) GlobalUserItem.setWealth(Wealth::Medals, *medals);
    if (auto* sheet = child<Dialog>()) sheet->close();
    // Without a message the sheet is closed but the form stays open, and the caller is not told.
    if (!answer.json["Message"]) return;
    // The form closes and the caller is called back only after this alert, whether or not the
    // exchange succeeded.
    add<AlertLayer>(answer.Message, bind([this] {
                      close();
                      _alertCallBack();
                    }));
  };
  // The fields and the number are read again at this moment, not taken from the sheet's text.
  ask(*this, shop::convertAward(prize_, _exNum, written()), ended, {.failed = ended});
}
