/*
 * Lays out a table's result as a row of player cards, the table's settings and a few buttons. Both
 * constructors end in the one that takes BattleScoreArgs, whose close reply serves the back button
 * and the back key alike. The page works on its own record, in which it fills in a missing
 * creation time. For sharing, the buttons give way to a foot and the cards move, and callbacks put
 * both back.
 */
#include "plaza/battle/view/BattleScoreLayer.h"

#include "client/GameListInfo.h"
#include "client/Profile.h"
#include "client/Text.h"
#include "client/df.h"
#include "floor/base/Log.h"
#include "floor/stage/Calendar.h"
#include "floor/widget/Button.h"
#include "floor/widget/List.h"
#include "floor/widget/Toast.h"
#include "phone/IntentHelp.h"
#include "plaza/battle/BattleTexts.h"
#include "plaza/battle/view/ScoreCard.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/share/view/GameShareLayer.h"

static constexpr Strip SettingDigits{"Battle/Score/bs_numtype", {18, 42}, '-'};  // "/" draws the comma

BattleScoreLayer::BattleScoreLayer(ClientScene& scene, BattleRecordItem record)
    : BattleScoreLayer({std::move(record), scene.bind([&scene] { scene.onChangeView(); })}) {}

BattleScoreLayer::BattleScoreLayer(BattleScoreArgs args) : record_(std::move(args.record)), close_(std::move(args.close)) {
  add<Sprite>(Middle.above(-1), background = "ui/score");
  buttons_.add<Button>(at(387, 82).tagged(BT_BACK), "Battle/Score/bt_back", [this] { close_(); });
  // Must come before addSettings, which prints this time; a record without one is dated now.
  if (!record_.dwCreateTime) record_.dwCreateTime = uint32_t(Stage::the().wall());

  add<Sprite>(at(667, 666), "Battle/Score/title").scale = {.84, .84};
  add<Sprite>(at(32, 695, Left), GameListInfo.getlogoPath(record_.wKindID));
  addCards();
  addSettings();
  for (auto& player : record_.UserScoreList)
    say("BattleScoreLayer", "room", record_.dwMappedNum, "chair", player.wChairID, "total", player.lScore);
  if (!appdf.HUAWEI_SDK) buttons_.add<Button>(at(667, 82).tagged(BT_SHARE), "Battle/Score/bt_share", [this] { onShare(); });
  buttons_.add<Button>(at(947, 82).tagged(BT_COPY), "Battle/Score/bt_copy", [this] { copyBattleInfo(); });
}

void BattleScoreLayer::addCards() {
  cards_ = &add<Node>(at(0, 0, BottomLeft));
  cards_->add<Sprite>(at(667, 376), "ui/veil");
  std::vector<ScoreCard::Item> players;
  for (auto& player : record_.UserScoreList) players.push_back({player, player.dwUserID == record_.dwOwnerID});
  double zoom = players.size() > 5 ? .8 : 1;
  // The view is measured before scaling, hence the screen's width divided by the zoom. Six cards
  // take 6 * 268 = 1608 units and are drawn 1608 * .8 = 1286.4 wide.
  Size view{std::min(ScoreCard::Box.w * double(players.size()), Screen.w / zoom), ScoreCard::Box.h + ScoreCard::Margin * 2};
  auto& list = cards_->add<List<ScoreCard>>(at(667, 376), view, ScoreCard::Box.w, Scroller::Across);
  list.scale = {zoom, zoom};
  list.show(std::move(players));
}

void BattleScoreLayer::addSettings() {
  auto setting = [this](double x, double y, const std::string& caption, const std::string& value) -> Node& {
    add<Sprite>(at(x, y, Left), "Battle/Score/word_" + caption);
    return add<Digits>(at(x + 58, y, Left), SettingDigits, value);
  };
  if (record_.cbSettleKind == df::SETTLE_KIND_TIME) {
    // 150 seconds read "2.30", while 120 read "2" followed by the word for minutes, placed where
    // the digits end.
    auto seconds = record_.dwPlayTime % 60;
    auto& time =
        setting(880, 704, "length", std::to_string(record_.dwPlayTime / 60) + (seconds ? "." + std::to_string(seconds) : ""));
    if (!seconds) add<Sprite>(at(time.pos.x + time.width(), 704, Left), "Battle/Score/word_minutes");
  } else {
    setting(880, 704, "hands", stripNumber(record_.wPlayCount));
  }
  // The hour and minute are parted by a point, like the minutes and seconds of the length above:
  // "3-7 9.05".
  setting(1062, 704, "time", Date::at(record_.dwCreateTime).text("%-m-%-d %-H.%M"));
  if (record_.dwMappedNum) setting(880, 658, "room", std::to_string(record_.dwMappedNum));
  fitWidth(setting(1062, 658, "base", stripNumber(record_.lBaseScore)), 200);
}

void BattleScoreLayer::copyBattleInfo() {
  IntentHelp::copyAndConfirm(battleCopyText(record_), "复制成功，您可以将战绩粘贴给其他朋友！");
}

void BattleScoreLayer::onShare() {
  showShareFrame(true);
  ScreenShare share{.file = "scale_tmp_share_battlescore.jpg", .kind = record_.wKindID};
  share.pose = bind([this] { cards_->pos.y = 55; });  // clear of the frame
  // Finished or cancelled, sharing ends in the same call, which also takes back the shift made by
  // the pose.
  share.restore = share.cancelled = bind([this] { showShareFrame(false); });
  add<GameShareLayer>(*this, share, ShareHelp::otherChannels());
}

// In a shared picture a motto and the download code replace the buttons.
void BattleScoreLayer::showShareFrame(bool shown) {
  buttons_.visible = !shown;
  cards_->pos.y = 0;
  // Emptied on each call, so that a repeated share does not stack a second foot on the first.
  shareFrame_.clear();
  if (shown) addShareFoot(shareFrame_, df::SHARE_BOTTOM_RES);
}

// The layer is registered as a page and as a dialog; the second happens only if the first returns
// true.
static const bool known =
    ClientScene::registerPage<BattleScoreLayer>(SCENE_BATTLE_SCORE) && Dialogs::announce<BattleScoreLayer>(BATTLE_SCORE);
