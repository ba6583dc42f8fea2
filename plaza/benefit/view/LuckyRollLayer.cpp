#include "plaza/benefit/view/LuckyRollLayer.h"

#include <algorithm>

#include "floor/widget/LabelRow.h"
#include "floor/widget/Toast.h"
#include "plaza/benefit/BenefitActions.h"
#include "plaza/benefit/view/RewardDialog.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/AlertLayer.h"
#include "plaza/lobby/view/PageHead.h"
#include "plaza/user/GlobalUserItem.h"

using namespace benefit;
using funex::WebResult;

static constexpr Place Hub = at(356, 316);
static constexpr char NoPrizes[] = "未获取到奖品列表，请退出重试。";

LuckyRollLayer::LuckyRollLayer(ClientScene& scene) : _scene(scene) {
  addPageHead(*this, "ui/title_wheel", BT_BACK, unlessRolling([this] { _scene.onKeyBack(); }));
  add<Label>(at(1074, 704, Right), "抽奖和签到的详细规则，请见右上角的活动规则", 22, GoldText);
  add<Button>(at(1206, 704).tagged(BT_INFO), "Benefit/bt_rules",
              unlessRolling([this] { Dialogs::open(*this, NOTICE, {NoticeArgs::WheelRules}); }));
  wheel_ = &add<PrizeWheel>(Hub);
  addDrawButton();
  checkIn_ = &add<CheckInPanel>(at(1000, 352), unlessRolling([this] { onStartSign(); }));
  add<Sprite>(at(1000, 58), "ui/slice_dark", Size{564, 64}, PlateCaps);
  played_ = &add<Label>(at(752, 59, Left), "", 24, LightText);
  used_ = &add<Label>(at(1248, 59, Right), "", 24, LightText);
  showSpins({});
}

std::function<void()> LuckyRollLayer::unlessRolling(std::function<void()> tapped) {
  return [this, tapped = std::move(tapped)] {
    if (_canRoll) tapped();
  };
}

void LuckyRollLayer::addDrawButton() {
  auto& button = add<Button>(Hub.tagged(BT_DRAW), "Benefit/bt_draw", unlessRolling([this] { onStartLuckyRoll(); }));
  button.add<Sprite>(at(button.middle() + Point{0, 18}), "Benefit/word_draw");
  auto& line = button.add<LabelRow>(at(button.middle() + Point{0, -30}), 4);
  line.label("剩余", 20, LightText);
  left_ = &line.label("", 24, GoldText).strong();
  line.label("次", 20, LightText);
}

void LuckyRollLayer::showSpins(const Spins& spins) {
  spins_ = spins;
  left_->text = std::to_string(spins.left);
  played_->text = "今日游戏：" + std::to_string(spins.minutesPlayed) + "分钟";
  used_->text = "已抽奖次数：" + std::to_string(spins.already) + "/" + std::to_string(spins.all);
}

// ---- Loading

// After a refusal the loading goes on; it stops after a timeout, or when the wheel has no prizes.
Steps LuckyRollLayer::onFlushLuckyRoll() {
  static constexpr struct {
    funex::WebAction (*action)();
    void (LuckyRollLayer::*take)(const Value&);
  } Chain[] = {{LotteryConfig, &LuckyRollLayer::onLuckyRollAnalysis},
               {LotteryUserInfo, &LuckyRollLayer::onUserInfoAnalysis},
               {CheckInConfig, &LuckyRollLayer::onFlushSignAnalysis},
               {CheckInUserInfo, &LuckyRollLayer::onUserSignInfoAnalysis}};
  loading_ = _scene.hold({.cancel = bind([this] { _scene.onChangeView(); }), .delay = 3});  // each of the four may be slow
  for (auto& step : Chain) {
    auto reply = co_await answerTo(*this, step.action());
    if (!reply.Result) tellFailure(reply);
    if (!reply.answered) break;
    if (reply.Result && reply.Data["list"]) (this->*step.take)(reply.Data["list"]);
    if (!_tableList.empty()) continue;
    after(reply.Result || reply.Message.empty() ? 0 : ReadingTime, [] { showToast(nullptr, NoPrizes); });
    break;
  }
  loading_.end();
}

void LuckyRollLayer::onLuckyRollAnalysis(const Value& list) {
  _tableList = readEach(list, Prize::read);
  wheel_->onUpdateLuckRollList(_tableList);
}

void LuckyRollLayer::onUserInfoAnalysis(const Value& info) { showSpins(Spins::read(info, GlobalUserItem.cbMemberOrder != 0)); }

void LuckyRollLayer::onFlushSignAnalysis(const Value& list) {
  _signList = readEach(list, Prize::read);
  checkIn_->onUpdateSignList(_signList, GlobalUserItem.cbMemberOrder != 0);
}

void LuckyRollLayer::onUserSignInfoAnalysis(const Value& info) {
  checkIn_->showState(info["LxCount"].number(), info["IsCheck"].yes());
}

// ---- A spin

void LuckyRollLayer::onStartLuckyRoll() {
  if (_tableList.empty()) return showToast(nullptr, NoPrizes);
  ask(*this, LotteryStart(), [this](const WebResult& reply) { onStartRollAnalysis(reply.Data["list"]); },
      {.failed = [this](const WebResult& reply) { onFailure(reply); }});
}

void LuckyRollLayer::onStartRollAnalysis(const Value& won) {
  if (!won) return;
  auto prize = Prize::read(won);
  takeWealth(won);
  if (prize.memberOrder > GlobalUserItem.cbMemberOrder) GlobalUserItem.cbMemberOrder = uint8_t(prize.memberOrder);
  showSpins({spins_.all, spins_.already + 1, spins_.left - 1, spins_.minutesPlayed});

  auto slot = std::ranges::find(_tableList, prize.index, &Prize::index);
  int position = int(slot - _tableList.begin()) + 1;
  if (slot == _tableList.end() || position > Slots) return showToast(nullptr, "奖品信息获取错误！请重试！");
  _canRoll = false;
  wheel_->startRoll(position, [this, prize] { endRoll(prize); });
}

void LuckyRollLayer::endRoll(const Prize& prize) {
  _canRoll = true;
  Reply<> confirmed = bind([this] { wheel_->reset(); });
  if (df::TEST_SERVER)
    add<RewardDialog>(prize, confirmed);
  else
    add<AlertLayer>(prize.announcement(), confirmed).style.back = BackKey::ToPage;
}

// ---- The check-in

void LuckyRollLayer::onStartSign() {
  if (_signList.empty()) return showToast(nullptr, "未获取到用户签到信息，请退出重试。");
  auto failed = [this](const WebResult& reply) {
    if (reply.Message.empty()) return onFailure(reply);
    add<AlertLayer>(reply.Message);
  };
  ask(*this, CheckInStart(), [this](const WebResult& reply) { onStartSignAnalysis(reply.Data["list"]); }, {.failed = failed});
}

void LuckyRollLayer::onStartSignAnalysis(const Value& given) {
  if (!given) return;
  takeWealth(given);
  checkIn_->showState(given["LxCount"].number(), true);
  add<AlertLayer>(checkInText(given["PresentScore"].number(), given["PresentIngot"].number()));
}

// What got no answer may have been done all the same, so the page's figures are read anew.
void LuckyRollLayer::onFailure(const WebResult& failure) {
  tellLoss(failure);
  if (failure.answered) return;
  auto readAnew = [this](const funex::WebAction& action, void (LuckyRollLayer::*take)(const Value&)) {
    auto taken = [=, this](const WebResult& reply) {
      if (auto& list = reply.Data["list"]) (this->*take)(list);
    };
    ask(*this, action, taken, {.failed = [](auto&) {}, .quiet = true});
  };
  readAnew(LotteryUserInfo(), &LuckyRollLayer::onUserInfoAnalysis);
  readAnew(CheckInUserInfo(), &LuckyRollLayer::onUserSignInfoAnalysis);
}

static const bool known = ClientScene::registerPage<LuckyRollLayer>(SCENE_LUCKY_ROLL);
