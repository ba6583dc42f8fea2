/*
 * Shows a finished room from the record and the detail given to the constructor, without any
 * request of its own. The terms stand in a line on top, the players with their totals in a list
 * that scrolls sideways, and the hands in a table below. A hand knows its players by user id
 * alone, so its row reaches up to the dialog for players_ to get names and heads, and for kind_
 * and club_ to start a replay.
 */
#include "plaza/club/view/records/CTeaHouseBattleDetail.h"

#include "client/GameListInfo.h"
#include "client/Profile.h"
#include "client/Text.h"
#include "floor/widget/LabelRow.h"
#include "plaza/club/ClubTallies.h"
#include "plaza/club/view/CTeaHouseTableView.h"
#include "plaza/club/view/records/RecordsDialog.h"
#include "plaza/kit/Tints.h"
#include "plaza/media/view/HeadImage.h"

static std::string pointsText(int64_t score) { return "积分:" + std::to_string(score); }

struct CTeaHouseBattleDetail::Player : Node {
  using Item = UserScoreItem;
  Sprite& ground = add<Sprite>(at(130, 50), "ui/row", Size{256, 100}, PlateCaps);
  HeadImage& head = add<HeadImage>(at(50, 50), HeadOwner(), 64, HeadImage::Round);
  Label& name = add<Label>(at(94, 76, Left), "", 22, StrongInk);
  Label& id = add<Label>(at(94, 52, Left), "", 16, CaptionInk);
  Label& total = add<Label>(at(94, 27, Left), "", 22).strong();

  void fill(const Item& player) {
    head.show(player);
    name.text = cutToWidth(player.szNickName, 160, 22);
    id.text = "ID:" + std::to_string(player.dwGameID);
    total.text = pointsText(player.lScore);
    // Zero counts as not lost and takes the same colour as a gain.
    total.colour = player.lScore < 0 ? Tint::Leaf : Tint::Cinnabar;
    for (auto* label : {&name, &total}) fitWidth(*label, 150);
  }
};

struct CTeaHouseBattleDetail::HandRow : TableRow {
  using Item = GroupBattleDetail::Hand;
  // Room is the width that a hand's scores may fill, Closest the least distance between two of
  // them.
  static constexpr double Height = 130, Room = 860, Closest = 170;
  static constexpr Column Columns[] = {{"局数", 70}, {"回放码", 330}, {"开始时间", 720}, {"操作", 1088}};
  Label& number = cell(Columns[0], 36, Tint::Jade).strong();
  Label& code = add<Label>(in(Columns[1], 39), "", 24, StrongInk).strong();
  Label& date = add<Label>(in(Columns[2], 39), "", 22, Ink);
  Node& scores = add<Node>(at(140, 14, BottomLeft));
  Button& replay = add<Button>(in(Columns[3]).tagged(BT_REPLAY), "club/bt_replay",
                               [this] { dialog().club_.onVideoPlay(dialog().kind_, video); });
  std::string video;

  HandRow() : TableRow(Height) {}
  // Works only once the row stands under the dialog, as the result of above() is dereferenced
  // unchecked. It may be called from fill() or a button, but not while the row is being
  // constructed.
  CTeaHouseBattleDetail& dialog() const { return *above<CTeaHouseBattleDetail>(); }
  void fill(const Item& hand) {
    // Kept in the row because the replay button needs it later, when the hand passed to fill() is
    // out of reach.
    video = hand.nVideoNumber;
    // Needs both a video version in the client and a game that supports replays.
    replay.enabled = appdf.VideoVersion && GameListInfo.isVideoSupport(dialog().kind_);
    number.text = std::to_string(hand.nIndex);
    code.text = std::to_string(hand.nPlayBackCode);
    date.text = cutToWidth(hand.szRecordDate, 400, 22);
    // A row can be filled more than once, so the scores of the former hand have to go first.
    scores.clear();
    double pitch = std::max(Closest, Room / double(std::max<std::size_t>(hand.ScoreList.size(), 1))), x = 0;
    // exchange() hands over the old x and moves it on, so four scores land at 0, 215, 430 and 645,
    // and x ends as the full width.
    for (auto& entry : hand.ScoreList) addScore(std::exchange(x, x + pitch), entry);
    // Set before fitWidth(), which needs the width of the whole line.
    scores.size = {x, 64};
    fitWidth(scores, Room);
  }
  void addScore(double x, const Item::Score& entry) {
    auto& players = dialog().players_;
    // A score may belong to someone who is not in the room's player list. Then the head is made
    // from the score entry itself, the name is left out, and the points still appear.
    auto who = std::ranges::find(players, entry.dwUserID, &UserScoreItem::dwUserID);
    scores.add<HeadImage>(at(x + 24, 32), who == players.end() ? HeadOwner(entry) : HeadOwner(*who), 44, HeadImage::Round);
    if (who != players.end())
      fitWidth(scores.add<Label>(at(x + 56, 48, Left), cutToWidth(who->szNickName, 120, 20), 20, Ink), 110);
    scores.add<ScoreChip>(at(x + 54, 18, Left), 110., 18.)
        .show(pointsText(entry.lScore), entry.lScore < 0 ? ChipCyan : ChipYellow);
  }
};

// The player list is copied, so the rows can go on using it when the caller's detail is gone.
CTeaHouseBattleDetail::CTeaHouseBattleDetail(CTeaHouse& club, const GroupBattleRecord& record, const GroupBattleDetail& detail)
    : Dialog(largeClubDialog("club/title_detail", Entrance::Grow)),
      club_(club),
      kind_(record.wKindID),
      players_(detail.userList) {
  addTerms(record);
  frame.add<List<Player>>(at(630, 520), Size{ClubTableWidth, 100}, 260., Scroller::Across).show(players_);
  // By now kind_ and players_ are set, which the hand rows read while they are filled.
  frame.add<CTeaHouseTableView<HandRow>>(at(630, 466, Top), 422., "club/no_hands").list.show(detail.videoList);
}

void CTeaHouseBattleDetail::addTerms(const GroupBattleRecord& room) {
  auto& line = frame.add<LabelRow>(at(RecordsLayout::Start, 598, Left));
  auto term = [&line](const char* caption, const std::string& value) {
    line.label(caption, 24, CaptionInk);
    line.label(value, 26, StrongInk).strong();
    line.space(72);
  };
  term("游戏：", listedGameName(room.wKindID));
  term("房号：", std::to_string(room.dwMappedNum));
  term("底分：", std::to_string(room.lBaseScore));
  term("统计方式：", lengthToTheMinute(room));
  // Comes after the last term, so that the line is fitted as a whole and the terms keep their
  // proportions.
  fitWidth(line, ClubTableWidth);
}
