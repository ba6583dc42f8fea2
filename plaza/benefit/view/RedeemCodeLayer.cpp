/*
 * Builds a page with a card number field and a password field and sends both in one request. A
 * failed request ends in a toast. An accepted one shows the server's message, then refreshes the
 * bank balance and adds a fixed confirmation however that refresh ends. The page registers itself
 * under its scene tag during static initialisation.
 */
#include "plaza/benefit/view/RedeemCodeLayer.h"

#include <algorithm>

#include "client/Text.h"
#include "floor/widget/Toast.h"
#include "plaza/account/BankFrame.h"
#include "plaza/benefit/BenefitActions.h"
#include "plaza/kit/FormRows.h"
#include "plaza/kit/WealthCounter.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/PageHead.h"

using funex::WebResult;

static constexpr double EDIT_TEXT_SIZE = 35;

RedeemCodeLayer::RedeemCodeLayer(ClientScene& scene) : _scene(scene) {
  addPageHead(*this, "ui/title_card", BT_BACK, [this] { _scene.onKeyBack(); });
  add<WealthCounter>(at(1206, 705), Wealth::Coins);
  add<Sprite>(at(235, 280), "ui/egret_boat");
  auto& panel = add<Sprite>(at(860, 345), "Benefit/panel");
  panel.add<Sprite>(at(panel.width() / 2, 430), "Benefit/card_headline");
  FormRows form(panel, 160, 560);
  edit_Card = &form.field(
      {.y = 320, .caption = "Benefit/card_number", .hint = "请输入实卡卡号", .keys = TextField::Number, .tag = FIELD_CARD});
  edit_Password = &form.password({.y = 222, .caption = "Benefit/card_password", .hint = "请输入实卡密码", .tag = FIELD_PASSWORD});
  edit_Card->points = edit_Password->points = EDIT_TEXT_SIZE;
  form.sendButton(form.panelMiddle(), BT_CONFIRM, "bt_query_confirm", [this] { onHttpSendCard(); });
}

void RedeemCodeLayer::onHttpSendCard() {
  // With either field empty the button does nothing: no request and no toast.
  if (edit_Card->text.empty() || edit_Password->text.empty()) return;
  auto failed = [this](const WebResult& answer) {
    // Without an answer the card may still have been credited, so this text must differ from that
    // of a refusal.
    showToast(this, !answer.answered ? BaseFrame::MayBeDone : textOr(answer.Message, "充值失败！"));
  };
  ask(*this, benefit::paycard(edit_Card->text, edit_Password->text),
      [this](const WebResult& answer) { onAccepted(answer.Message); }, {.failed = failed});
}

// The card is already credited, so success is shown even if refreshing the balance fails.
void RedeemCodeLayer::onAccepted(const std::string& message) {
  showToast(this, message);
  // readAt is the moment until which the server's message should stay readable; an empty message
  // needs no such time. If the refresh took longer than ReadingTime, the remaining wait would be
  // negative and is raised to 0.
  auto onBankCallBack = [this, readAt = Stage::the().now() + (message.empty() ? 0 : benefit::ReadingTime)](const FrameResult&) {
    after(std::max(0., readAt - Stage::the().now()),
          [this] { showToast(this, "实卡充值成功。如遇网络延迟，请稍后重新查询！", 2, Red); });
  };
  ask(*this, [](BankFrame& bank) { bank.onFlushBank(); }, onBankCallBack, {.failed = onBankCallBack});
}

static const bool known = ClientScene::registerPage<RedeemCodeLayer>(SCENE_REDEEM_CODE);
