#include "plaza/benefit/view/BenefitLayer.h"

#include <algorithm>

#include "floor/widget/Scroller.h"
#include "plaza/benefit/BenefitActions.h"
#include "plaza/benefit/Lottery.h"
#include "plaza/lobby/view/PageHead.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"

namespace {

constexpr double Pitch = 140;
constexpr Size ListView{860, Screen.h - 145};
constexpr int64_t FewCoins = 1200;  // only for the badge: who may claim is the server's decision

struct Tile {
  const bool& offered;
  int tag;
  const char *art, *note;
};
constexpr Tile Tiles[] = {{df::ActiveSupport, BenefitLayer::BT_ACTIVE, "4", "看看湖上最近有什么新鲜事"},
                          {df::LuckyRollSupport, BenefitLayer::BT_LUCKYROLL, "0", "每天免费抽奖，连续签到更有好礼"},
                          {df::BaseEnsureSupport, BenefitLayer::BT_DIBAO, "1", "金币不够了，小鹭来帮忙"},
                          {df::RedeemCodeSupport, BenefitLayer::BT_CARD, "2", "输入卡号和密码，马上到账"}};

Node& addList(Node& page, double length) {
  auto place = at(440, 40, BottomLeft);
  if (length <= ListView.h) return page.add<Node>(place);  // a list that fits does not move under the finger
  auto& scroller = page.add<Scroller>(place, ListView);
  scroller.setLength(length);
  return scroller.content;
}

void drawTile(Node& button, const Tile& tile) {
  std::string art = tile.art;
  button.add<Sprite>(at(84, 66), "Benefit/icon_" + art).scale = {.75, .75};
  button.add<Sprite>(at(160, 90, Left), "Benefit/text_" + art);
  button.add<Label>(at(160, 44, Left), tile.note, 22, CaptionInk);
  if (tile.tag != BenefitLayer::BT_CARD) button.add<Sprite>(at(724, 68), "Benefit/bt_" + art + "_0");
}

Label& addBadge(Node& button, int frameTag, int numberTag, bool shown) {
  auto& frame = button.add<Sprite>(at(806, 104).tagged(frameTag), "ui/dot");
  frame.visible = shown;
  return frame.add<Label>(at(frame.middle()).tagged(numberTag), "1", 20).strong();
}

}  // namespace

BenefitLayer::BenefitLayer(ClientScene& scene, BenefitArgs args) : scene_(scene), bUpdate_(args.bUpdate) {
  addPageHead(*this, "ui/title_benefits", BT_BACK, [this] { scene_.onKeyBack(); });
  add<Sprite>(at(235, 280), "ui/egret_boat");
  addTiles();
  if (auto today = ServerManage.GetRecordLogBenefit(GlobalUserItem.dwUserID)) onUpDateLuckRollNum(today->roll);
}

void BenefitLayer::addTiles() {
  auto rows = 1 + std::ranges::count_if(Tiles, [](auto& tile) { return tile.offered; });
  double length = std::max(Pitch * double(rows) + 20, ListView.h);
  Node& list = addList(*this, length);
  for (double y = length - 10 - Pitch / 2; auto& tile : Tiles) {
    if (!tile.offered) continue;
    auto& button =
        list.add<Button>(at(ListView.w / 2, std::exchange(y, y - Pitch)).tagged(tile.tag),
                         std::string("Benefit/frame_") + tile.art, [this, tag = tile.tag] { onButtonClickedEvent(tag); });
    drawTile(button, tile);
    if (tile.tag == BT_LUCKYROLL) rollNum_ = &addBadge(button, ROLL_FRAME, ROLL_NUM, false);
    if (tile.tag == BT_DIBAO) addBadge(button, DIBAO_FRAME, DIBAO_NUM, GlobalUserItem.lUserScore <= FewCoins);
  }
}

void BenefitLayer::onButtonClickedEvent(int tag) {
  if (tag == BT_ACTIVE) return scene_.onShowActive();
  scene_.onChangeView(tag == BT_LUCKYROLL ? SCENE_LUCKY_ROLL : tag == BT_DIBAO ? SCENE_BASEENSURE : SCENE_REDEEM_CODE);
}

void BenefitLayer::onUpDateLuckRollNum(int64_t spins) {
  if (!rollNum_) return;
  rollNum_->parent()->visible = spins > 0;
  rollNum_->text = std::to_string(spins > 9 ? 0 : spins);  // the badge has room for one digit
}

void BenefitLayer::onEnterTransitionFinish() {
  if (bUpdate_ && df::LuckyRollSupport) onFlushUserInfo();
}

void BenefitLayer::onFlushUserInfo() {
  ask(*this, benefit::LotteryUserInfo(), [this](const funex::WebResult& answer) { onUserInfoAnalysis(answer.Data["list"]); },
      {.failed = benefit::tellFailure});
}

void BenefitLayer::onUserInfoAnalysis(const Value& info) {
  if (!info) return;
  auto spins = benefit::Spins::read(info, GlobalUserItem.cbMemberOrder != 0);
  int left = int(std::max<int64_t>(spins.all - spins.already, 0));
  onUpDateLuckRollNum(left);
  ServerManage.SaveRecordLogBenefit(GlobalUserItem.dwUserID, {.roll = left, .dibao = GlobalUserItem.lUserScore < FewCoins});
}

static const bool known = ClientScene::registerPage<BenefitLayer>(SCENE_BENEFIT);
