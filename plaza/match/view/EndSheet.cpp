#include "plaza/match/view/EndSheet.h"

#include "client/Text.h"
#include "floor/base/Chance.h"
#include "plaza/kit/Tints.h"
#include "plaza/match/MatchTexts.h"
#include "plaza/match/view/ReviveOffer.h"
#include "plaza/share/view/GameShareLayer.h"
#include "plaza/user/GlobalUserItem.h"

static constexpr char Comfort[] = "胜败乃兵家常事，大侠请重新来过！";
// LineY is indexed by the number passed to line(): 0 is the greeting with the nickname, 1 to 3 are
// the lines below it.
static constexpr double TextX = 377, TextWidth = 580, Points = 32, LineY[] = {466, 385, 297, 209};
static constexpr Place Foot = at(667, 70);

EndSheet::EndSheet(const RunningMatch& match, MatchLayer state, const MatchOwner& owner)
    : MatchSheet("ui/score"), m_btAgain(add<Button>(Foot.tagged(MatchSetting::BT_AGAIN), "ui/bt_match_again", owner.onExitGame)) {
  if (state == MATCH_LAYER_FAILED)
    UpdateFailed(match, owner);
  else
    UpdateEnd(match.MatchResult.wRankID, match.MatchRoundList[0].wStartCount, match.MatchResult.reward);
}

EndSheet::EndSheet(const MatchRecord& record, std::function<void()> close)
    : MatchSheet("ui/score"), m_btAgain(add<Button>(Foot.tagged(MatchSetting::BT_CLOSE), "ui/bt_match_back", std::move(close))) {
  UpdateEnd(record.wRankID, record.wUserCount, record.reward);
}

void EndSheet::CreateEnd(Banner banner) {
  add<Sprite>(at(1176, 268), banner == Consolation ? "ui/match_egret_lose" : "ui/match_egret_win");
  add<Sprite>(at(667, 350), "ui/panel_match_end");
  // The banner's value and a random variant name the picture: Prize with a roll of 1 gives
  // match_end_tip_2_1.
  add<Sprite>(at(667, 576), "match_end_tip_" + std::to_string(banner) + "_" + std::to_string(roll(1, 2)));
  for (double y : {429, 341, 253}) add<Fill>(at(TextX, y, Left), PaperRule, Size{TextWidth, 2});
  add<Label>(at(TextX, LineY[0], Left), cutToWidth(GlobalUserItem.szNickName + "：", 300, Points), Points, StrongInk).strong();
}

LabelRow& EndSheet::line(Node& lines, int number, const std::string& start) {
  auto& row = lines.add<LabelRow>(at(TextX, LineY[number], Left));
  row.label(start, Points, Ink);
  return row;
}

CImageText& EndSheet::number(LabelRow& row, int64_t value) {
  return row.put<BigNumber>(std::to_string(value), Tint::Cinnabar, .7);
}

// ---- Out

void EndSheet::UpdateFailed(const RunningMatch& match, const MatchOwner& owner) {
  bool knownType = match.cbMatchType == df::MATCH_TYPE_LOCKTIME || match.cbMatchType == df::MATCH_TYPE_IMMEDIATE;
  auto place = match.MatchEliminate.wRankID;  // 0: not known
  // With an unknown match type, or with neither a place nor an offer to revive, there is nothing
  // to write, so a single picture replaces the whole layout.
  if (!knownType || (!place && !match.offersRevive())) return void(add<Sprite>(at(667, 420), "ui/match_eliminated"));
  CreateEnd(Consolation);
  line(*this, 1, "很抱歉，您被淘汰了。");
  // The closing lines have a node of their own, so that they can be hidden as one while the offer
  // to revive stands.
  auto& failedTipLayer = add<Node>(at(0, 0));
  if (place) {
    auto& rank = line(failedTipLayer, 2, "本场比赛排名   第 ");
    m_wRankNum = &number(rank, place);
    rank.label(" 名", Points, Ink);
  }
  line(failedTipLayer, 3, Comfort);
  if (!match.offersRevive()) return;

  failedTipLayer.visible = false;
  auto& failedTipLayer2 = add<Node>(at(0, 0));
  line(failedTipLayer2, 2, "本场比赛支持复活，等你来战！");
  line(failedTipLayer2, 3, "温馨提示：复活时间有限，请尽快确认！");
  // One layer is hidden and the other visible, so swapping the flags replaces the offer's text
  // with the place and the words of comfort.
  auto passed = [&failedTipLayer, &failedTipLayer2] { std::swap(failedTipLayer.visible, failedTipLayer2.visible); };
  add<ReviveOffer>(at(160, 350), match, owner.onMatchRevive, passed);
}

// ---- Placed

void EndSheet::UpdateEnd(int rank, int players, const MatchReward& reward) {
  // First place outranks the prize: a winner without a reward still gets the champion's banner,
  // while any other place needs a reward to avoid the consolation.
  CreateEnd(rank == 1 ? Champion : GetRewardType(reward) ? Prize : Consolation);
  if (rank >= 1 && rank <= 3) {
    auto& place = line(*this, 1, "恭喜您在本场比赛中荣获");
    place.space(14);
    place.put<Sprite>("match_end_icon_" + std::to_string(rank));
  } else {
    auto& place = line(*this, 1, "恭喜您在本场比赛中荣获   第 ");
    m_wRankNum = &number(place, rank);
    place.label(" 名", Points, Ink);
    fitWidth(place, TextWidth);
  }
  auto& beaten = line(*this, 2, "超越了 ");
  // Place 5 of 100 players gives 95 beaten. The lower bound keeps the number from going negative
  // if the place exceeds the count.
  number(beaten, std::max(0, players - rank));
  beaten.label("  名玩家！", Points, Ink);
  GetMatchReward(reward);
}

void EndSheet::GetMatchReward(const MatchReward& reward) {
  auto type = GetRewardType(reward);
  // Without a reward the comforting sentence fills the line, and neither branch below adds to it.
  auto& prize = line(*this, 3, type ? "获得奖励：" : Comfort);
  if (type == RewardType_Entity) {
    prize.label(reward.szRewardEntity, Points, Tint::Cinnabar).strong();
    // Moves the prize from 209 up to 221 to make room for the telephone line at 180.
    prize.pos.y += 12;
    auto call = "实物奖励，请拨打客服电话 " + df::ServicePhoneShow + " 进行领奖！";
    fitWidth(add<Label>(at(TextX, 180, Left), call, 22, CaptionInk), TextWidth);
  } else if (type) {
    prize.put<Sprite>(MS_GetEndFeeTypeImage(type));
    prize.space(8);
    number(prize, GetRewardCount(reward));
  }
  fitWidth(prize, TextWidth);
}

// ---- Sharing

void EndSheet::onShareEnd() {
  static constexpr int Pose = 1;
  // The button is hidden and the footer added only for the picture; restore finds that footer by
  // its tag and undoes both, so it must run after pose.
  auto pose = [this] {
    m_btAgain.visible = false;
    addShareFoot(add<Node>(at(0, 0).tagged(Pose)), df::SHARE_MATCH_BOTTOM_RES);
  };
  auto restore = [this] {
    m_btAgain.visible = true;
    child(Pose)->remove();
  };
  auto& overlay = *parent();  // captured instead of the sheet, because it holds the title
  overlay.add<GameShareLayer>(
      overlay, ScreenShare{.file = "tmp_share_matchend.jpg", .scale = 1, .pose = bind(pose), .restore = bind(restore)});
}
