#include "plaza/video/view/OtherVideoDlg.h"

#include "client/Profile.h"
#include "client/Text.h"
#include "floor/base/Number.h"
#include "floor/widget/Button.h"
#include "floor/widget/Toast.h"
#include "plaza/kit/Fields.h"
#include "plaza/video/view/PlayReplay.h"
#include "plaza/video/view/VideoRow.h"

static constexpr std::size_t CodeLength = 6;
static constexpr Size ListSize{836, 330};
static constexpr Strip PlaceDigits{"Battle/Score/count_draw", {20, 32}, '0'};

struct OtherVideoDlg::Row : VideoRow {
  Row() : VideoRow(ListSize.w, 116) {
    add<Button>(at(750, 56).tagged(BT_SHOW), "Battle/bt_watch", [this] { playReplay(*above<OtherVideoDlg>(), video); });
  }
  Digits& place = add<Digits>(at(42, 56), PlaceDigits);
  Label &room = addColumn(180, "房号"), &hands = addColumn(316, "局数"), &date = addColumn(400, "时间");
  void fill(const VideoItem& item) {
    show(item);
    place.text = std::to_string(index + 1);
    room.text = std::to_string(video.MappedNum);
    hands.text = "--";
    date.text = video.RecordDateStr;
    fitWidth(room, 124), fitWidth(date, 270);
  }
};

OtherVideoDlg::OtherVideoDlg(const ReplayCodeArgs& args)
    : Dialog({.frame = "video/bg_othervideo", .title = "video/title_othervideo", .at = {667, 365}, .close = BT_CLOSE}) {
  code_ = &addInput(frame, at(470, 530), {{420, 64}, "请输入他人分享的回放码", CodeLength, TextField::Number, 24});
  code_->returned = [this] { onShowVideoListByShortNum(code_->text); };
  list_ = &frame.add<PagedList<Row>>(at(470, 314), ListSize, VideoRow::Height, "video/no_videos");
  double side = appdf.platform == Platform::iOS ? -180 : 180;  // each phone has its own order
  frame.add<Button>(at(470 + side, 85).tagged(BT_CONFIRM), "video/bt_look_up", code_->returned);
  frame.add<Button>(at(470 - side, 85).tagged(BT_CLEAN), "video/bt_clean", [this] { setShortNum({}); });
  setShortNum(args.code);
}

void OtherVideoDlg::showVideos(const VideoList& videos) { list_->show(videos); }

void OtherVideoDlg::setShortNum(const std::string& code) {
  lookUp_.renew();
  showVideos({});
  code_->text = code.substr(0, CodeLength);
  if (!code.empty()) onShowVideoListByShortNum(code);
}

void OtherVideoDlg::onShowVideoListByShortNum(const std::string& code) {
  if (code.size() != CodeLength || !asNumber<uint32_t>(code)) return showToast(nullptr, "请输入六位回放码");
  lookUp_.renew();  // only the newest look-up counts
  VideoControl.LoadShortVideoInfoByHttp(code, lookUp_.bind([this](const VideoAnswer& answer) {
    answer.list.empty() ? showToast(nullptr, textOr(answer.message, "查询失败！")) : showVideos(answer.list);
  }));
}

static const bool known = Dialogs::announce<OtherVideoDlg>(REPLAY_CODE);
