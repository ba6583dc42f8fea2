/*
 * Finds a private table by number and enters it. The number comes from the pad or, through
 * onStartMapNum, from outside, and both ways end in onQueryTable. That method keeps at most one
 * request running, under query_. A number given to the constructor waits until the page's
 * transition has finished.
 */
#include "plaza/battle/view/BattleFindLayer.h"

#include "client/Profile.h"
#include "floor/base/Number.h"
#include "floor/widget/Toast.h"
#include "plaza/battle/BattleCreateFrame.h"
#include "plaza/lobby/Ask.h"
#include "plaza/lobby/view/PageHead.h"
#include "plaza/user/ServerManage.h"

BattleFindLayer::BattleFindLayer(ClientScene& scene, BattleFindArgs args) : scene_(scene), launchNumber_(std::move(args.room)) {
  addPageHead(*this, "ui/title_join", BT_BACK, [this] { scene_.onKeyBack(); });
  add<Sprite>(at(235, 280), "ui/egret_boat");
  pad_ = &add<NumberPad>(at(850, 326), [this](uint32_t number) { onQueryTable(number); });
  pad_->confirmsAtOnce = appdf.STATION_ID == 2009 || appdf.STATION_ID == 1000;
  // A zero means that there is no number to fill in.
  if (auto last = ServerManage.ownBattleMap()) pad_->show(std::to_string(last));
}

void BattleFindLayer::onEnterTransitionFinish() {
  if (!launchNumber_.empty()) onStartMapNum(launchNumber_);
}

bool BattleFindLayer::onStartMapNum(const std::string& text) {
  auto number = asNumber<uint32_t>(text);
  // The length must match exactly, even if the text parses. The return value is true either way,
  // so it does not tell the caller of a refusal.
  if (!number || text.size() != NumberPad::Length) return showToast(&scene_, "error map:" + text, 2, Red), true;
  pad_->show(text);
  onQueryTable(*number);
  return true;
}

void BattleFindLayer::onQueryTable(uint32_t number) {
  query_.clear();  // a link may bring another number while one is being looked up
  auto onCreateBattleCallBack = [this](const FrameResult& result) {
    if (result.code == BattleCreateFrame::OP_MODE_QUERYTABLE) scene_.onStartBattleGame();
  };
  auto refused = [this](const FrameResult& result) { showToast(&scene_, result.message, 2); };
  auto query = [=](BattleCreateFrame& frame) { frame.onQueryTable(df::QUERY_KIND_NUMBER, number); };
  ask(query_, query, onCreateBattleCallBack, {.failed = refused, .cancelAfter = 3});
}

// The variable exists for its initialiser, which registers the page during static initialisation.
static const bool known = ClientScene::registerPage<BattleFindLayer>(SCENE_BATTLE_FIND);
