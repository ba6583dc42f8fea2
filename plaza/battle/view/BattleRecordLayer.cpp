/*
 * Shows two lists in one place, table records and one table's replays, with just one of them
 * visible at a time. The records are requested once the page has finished entering and are drawn
 * from what ServerManage holds, whether or not the request was answered. A record's replay button
 * uses a video list already held and otherwise loads it over HTTP; both ways end in
 * onVideoListResult, which swaps the lists. The visibility of the replay list is the state that
 * onKeyBack goes by.
 */
#include "plaza/battle/view/BattleRecordLayer.h"

#include "client/GameListInfo.h"
#include "client/Profile.h"
#include "client/QueryDialog.h"
#include "client/Text.h"
#include "client/df.h"
#include "floor/widget/Toast.h"
#include "phone/IntentHelp.h"
#include "plaza/battle/BattleCreateFrame.h"
#include "plaza/kit/RecordRow.h"
#include "plaza/lobby/Ask.h"
#include "plaza/lobby/BattleTags.h"
#include "plaza/lobby/view/PageHead.h"
#include "plaza/share/Invitation.h"
#include "plaza/user/ServerManage.h"
#include "plaza/video/view/PlayReplay.h"
#include "plaza/video/view/VideoRow.h"

static constexpr Size ListSize{1280, 550};

struct BattleRecordLayer::RecordCell : RecordRow {
  using Item = BattleRecordItem;
  Item record;
  BattleRecordLayer& page() { return *above<BattleRecordLayer>(); }
  Button& replays = add<Button>(at(1052, 76).tagged(BT_VIDEO), "Battle/bt_replays", [this] { page().onShowVideoList(record); });
  Button& summary = add<Button>(at(1192, 76).tagged(BT_SHARE), "Battle/bt_details",
                                [this] { page().scene_.onChangeView(SCENE_BATTLE_SCORE, record); });
  void fill(const Item& item) {
    // The buttons read the stored copy when tapped, so a cell that is filled again passes on its
    // current record.
    show(record = item);
    replays.enabled = GameListInfo.isVideoSupport(record.wKindID);
  }
};

struct BattleRecordLayer::VideoCell : VideoRow {
  VideoCell() : VideoRow(ListSize.w, 78) {
    add<Fill>(at(968, 56), PaperRule, Size{2, 72});
    add<Button>(at(1052, 56).tagged(BT_START_VIDEO), "Battle/bt_watch", [this] {
      if (page().hasReplays()) playReplay(page(), video);
    });
    // Leaves out just the share button; a child added below this return would be missing in such a
    // build too.
    if (appdf.HUAWEI_SDK) return;
    add<Button>(at(1192, 56).tagged(BT_SHARE_VIDEO), "Battle/bt_share_video", [this] { page().onShareVideo(video); });
  }
  BattleRecordLayer& page() { return *above<BattleRecordLayer>(); }
  Label &room = addColumn(152, "房号"), &hand = addColumn(330, "局数"), &code = addColumn(490, "回放码"),
        &date = addColumn(680, "时间");
  void fill(const Item& item) {
    show(item);
    room.text = std::to_string(video.MappedNum);
    hand.text = "第" + std::to_string(index + 1) + "局";
    code.text = video.PlayBackCode;
    date.text = video.RecordDateStr;
    fitWidth(code, 170), fitWidth(date, 272);
  }
};

BattleRecordLayer::BattleRecordLayer(ClientScene& scene) : scene_(scene) {
  addPageHead(*this, "ui/title_records", BT_BACK, [this] { scene_.onKeyBack(); });
  add<Button>(at(1174, 704).tagged(BT_OTHER_VIDEO), "Battle/bt_other_video", [this] {
    if (hasReplays()) Dialogs::open(*this, REPLAY_CODE);
  }).enabled = df::OtherVedioSupport;
  title_ = &add<Label>(at(108, 630, Left), "", 26, LightText).strong().outlined();
  records_ = &add<List<RecordCell>>(at(667, 606, Top), ListSize, RecordRow::Height);
  videos_ = &add<List<VideoCell>>(at(667, 606, Top), ListSize, VideoRow::Height);
  none_ = &add<Sprite>(at(667, 350), "Battle/notip_record");
  none_->visible = false;  // until the records have been asked for
  add<Sprite>(at(667, 26), "Battle/foot_veil");
  footnote_ = &add<Label>(at(1302, 28, Right), "只保存最近10条记录", 22, LightText);
  // Comes last because it writes through the title, footnote and list pointers, which have no
  // value until the lines above have set them.
  showVideos(false);
}

void BattleRecordLayer::onQueryRecord() {
  waitFor<bool>(*this, BattleCreateFrame::onHttpGetBattleInfo, [this](bool answered) {
    // Runs on failure as well, so records held from earlier stay listed. It also sets the empty
    // notice, which is why the notice is hidden after this call and not before.
    onUpdateBattleRecord();
    if (answered) return;
    none_->visible = false;  // without an answer nobody knows whether there are records
    showToast(&scene_, "战绩获取失败，请稍后再试", 2);
  });
}

void BattleRecordLayer::onUpdateBattleRecord() {
  records_->show(ServerManage.battleRecordList);
  none_->visible = records_->items.empty();
}

void BattleRecordLayer::showVideos(bool videos) {
  title_->text = videos ? "查看回放" : "约战记录";
  videos_->visible = videos;
  records_->visible = footnote_->visible = !videos;
}

bool BattleRecordLayer::onKeyBack() {
  // False leaves the key to the caller; with the replays open, the first press just returns to the
  // records.
  if (!videos_->visible) return false;
  showVideos(false);
  return true;
}

// ---- Replays

bool BattleRecordLayer::hasReplays() {
  // The question is answered later, so the caller gets false at once, and its action is not
  // resumed after either answer.
  if (appdf.VideoVersion) return true;
  add<FirmQuery>("您好，当前版本不支持录像回放，是否前往官网下载?", bind([](bool yes) {
                   if (yes) IntentHelp::openPage(appdf.URL_APP);
                 }));
  return false;
}

void BattleRecordLayer::onShowVideoList(const BattleRecordItem& record) {
  if (!hasReplays()) return;
  if (auto* known = VideoControl.GetVideoList(record.dwMappedNum)) return onVideoListResult(*known);
  auto load = [&](Reply<VideoAnswer> done) {
    // A load that is refused gets a default answer here, so that the wait still receives its
    // reply.
    if (!VideoControl.LoadVideoInfoByHttp(record.dwMappedNum, record.wKindID, done)) done({});
  };
  waitFor<VideoAnswer>(*this, load, [this](const VideoAnswer& answer) {
    if (!answer.list.empty()) return onVideoListResult(answer.list);
    // A message in the answer goes first; without one, an answered but empty list means no
    // replays, and anything else a failed load.
    showToast(&scene_, !answer.message.empty() ? answer.message : answer.answered ? "无此游戏回放记录！" : "获取回放列表失败！");
  });
}

void BattleRecordLayer::onVideoListResult(const VideoList& list) {
  videos_->show(list);
  showVideos(true);
}

void BattleRecordLayer::onShareVideo(const VideoItem& video) {
  auto* game = GameListInfo.isGameSupport(video.wKindID);
  if (!game) return showToast(&scene_, "当前客户端版本无此游戏信息!", 1.5);
  auto name = textOr(game->cn, df::platformTitle());
  VideoControl.ShareGameVideo("约战录像回放码:" + video.PlayBackCode, "轻松查看回放，尽情约战到底[" + name + "]", video);
}

// Exists for its initialiser, which registers the page during static initialisation.
static const bool known = ClientScene::registerPage<BattleRecordLayer>(SCENE_BATTLE_RECORD);
