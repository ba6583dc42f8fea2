#include "plaza/benefit/view/BaseEnsureLayer.h"

#include "client/Text.h"
#include "floor/widget/LabelRow.h"
#include "floor/widget/Toast.h"
#include "plaza/kit/WealthCounter.h"
#include "plaza/lobby/Ask.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/PageHead.h"

static constexpr Strip Numbers{"Benefit/num_dibao", {32, 46}, '/'};  // "/" draws the comma
static constexpr double X = 860;

BaseEnsureLayer::BaseEnsureLayer(ClientScene& scene) : _scene(scene) {
  addPageHead(*this, "ui/title_subsidy", BT_BACK, [this] { _scene.onKeyBack(); });
  add<WealthCounter>(at(1206, 705), Wealth::Coins);
  add<Sprite>(at(235, 280), "ui/egret_boat");
  add<Sprite>(at(X, 345), "Benefit/panel");
  headline_ = &add<Sprite>(at(X, 510), "Benefit/dibao_headline_0");
  remark_ = &add<Sprite>(at(X, 446), "Benefit/dibao_remark_0");

  add<Sprite>(at(X, 322), "ui/well", Size{700, 156}, PlateCaps);
  auto& condition = add<LabelRow>(at(X, 350), 12);
  condition.label("金币少于", 30, Ink);
  condition_ = &condition.put<Digits>(Numbers, "0");
  condition.label("时可以领取", 30, Ink);
  auto& left = add<LabelRow>(at(X, 284), 8);
  left.label("今日还可领取", 24, CaptionInk);
  claimsLeft_ = &left.put<Digits>(Numbers, "0");
  claimsLeft_->scale = {.7, .7};
  left.label("次", 24, CaptionInk);
  add<Button>(at(X, 170).tagged(BT_GET), "Benefit/bt_claim", [this] { onGetBaseEnsure(); });
}

void BaseEnsureLayer::onEnterTransitionFinish() { begin(Query); }

void BaseEnsureLayer::begin(Mode mode) {
  auto begin = [=, this](Reply<FrameResult> done) {
    _socketFrame.onCloseSocket();  // a recount's answer must not pass for the claim's
    _socketFrame.setCallBack(std::move(done));
    _socketFrame.quiet = mode == Recount;
    mode == Claim ? _socketFrame.onGetBaseEnsure() : _socketFrame.onFlushBaseEnsure();
  };
  waitFor<FrameResult>(*this, begin, [=, this](const FrameResult& result) { onBaseEnsureCallBack(mode, result); },
                       {.quiet = mode == Recount});
}

void BaseEnsureLayer::onGetBaseEnsure() {
  if (GlobalUserItem.lUserScore >= _socketFrame._lTakeCondition) return showToast(this, "未达到领取条件！", 1, Red);
  if (_socketFrame._cbTakedTimes >= _socketFrame._cbTakeTimesPerAccounts) return showToast(this, "今日次数已用完！", 1, Red);
  begin(Claim);
}

void BaseEnsureLayer::onBaseEnsureCallBack(Mode mode, const FrameResult& result) {
  bool done = result.code == FrameResult::Done;
  if (mode != Recount) showToast(this, textOr(result.message, done && mode == Claim ? "领取成功！" : ""));
  if (done) onUpdateInfo();
  if (!done && mode == Claim) begin(Recount);  // it may have been granted all the same
}

// The captions count the bank too, the claim button does not; the server decides in the end.
void BaseEnsureLayer::onUpdateInfo() {
  claimsLeft_->text = std::to_string(_socketFrame._cbTakeTimesPerAccounts - _socketFrame._cbTakedTimes);
  condition_->text = stripNumber(_socketFrame._lTakeCondition);
  bool poor = double(GlobalUserItem.lUserScore) + double(GlobalUserItem.lUserInsure) <= double(_socketFrame._lTakeCondition);
  headline_->picture = poor ? "Benefit/dibao_headline_1" : "Benefit/dibao_headline_0";
  remark_->picture = poor ? "Benefit/dibao_remark_1" : "Benefit/dibao_remark_0";
}

static const bool known = ClientScene::registerPage<BaseEnsureLayer>(SCENE_BASEENSURE);
