#include "plaza/kit/RecordRow.h"

#include "client/GameListInfo.h"
#include "client/Text.h"
#include "floor/stage/Calendar.h"
#include "plaza/kit/Tints.h"
#include "plaza/media/view/HeadImage.h"

static constexpr double Pitch = 200;
static constexpr std::size_t MostPlayers = 10;
static constexpr Colour Won = Tint::Cinnabar, Lost = Tint::Leaf, WonOnChip{255, 88, 30}, LostOnChip{144, 255, 0};

struct RecordRow::Player : Node {
  Player(const UserScoreItem& user, bool winner, bool onChip) {
    size = {Pitch, 90};
    add<HeadImage>(at(38, 45), user, 64, HeadImage::Round);
    if (winner) add<Sprite>(at(33, 14), "Battle/flg_winner").scale = {.7, .7};
    fitWidth(add<Label>(at(84, 72, Left), cutToWidth(user.szNickName, 112, 20), 20, Ink), 112);
    add<Label>(at(84, 48, Left), "ID:" + std::to_string(user.dwGameID), 16, Ink);
    if (onChip) add<Sprite>(at(80, 20, Left), "ui/chip", Size{112, 30}, Caps{14, 14, 0, 0});
    auto colour = user.lScore >= 0 ? (onChip ? WonOnChip : Won) : (onChip ? LostOnChip : Lost);
    auto place = onChip ? at(136, 21) : at(84, 21, Left);
    fitWidth(add<Label>(place, signedScore(user.lScore), onChip ? 24 : 26, colour).strong(), onChip ? 100 : 112);
  }
};

RecordRow::RecordRow(RecordRowStyle style)
    : icon_(add<Sprite>(at(style.icon / 2 + 26, 76))),
      room_(add<Label>(at(style.icon + 48, 121, Left), "", 24, StrongInk).strong()),
      type_(add<Label>(at(style.icon + 222, 121, Left), "", 20, CaptionInk)),
      base_(add<Label>(at(style.icon + 372, 121, Left), "", 20, CaptionInk)),
      time_(add<Label>(at(style.rule - 16, 121, Right), "", 20, CaptionInk)),
      style_(style),
      strip_(add<Node>(at(style.icon + 48, 60, Left))) {
  add<Sprite>(at(style.width / 2, Height / 2).above(-1), "ui/row", Size{style.width, Height + 4}, PlateCaps);
  add<Fill>(at(style.rule, 76), PaperRule, Size{2, 108});
  icon_.size = {style.icon, style.icon};
}

void RecordRow::show(const BattleRecordItem& record, std::optional<std::size_t> winner, const std::string& length) {
  icon_.picture = GameListInfo.getIconPath(record.wKindID);
  room_.text = "房号: " + std::to_string(record.dwMappedNum);
  type_.text = length.empty() ? "" : "类型: " + length;
  base_.text = "底分: " + std::to_string(record.lBaseScore);
  time_.text = record.dwCreateTime ? "结束时间: " + Date::at(record.dwCreateTime).text() : "";

  auto& players = record.UserScoreList;
  auto shown = std::min(players.size(), MostPlayers);
  double room = style_.rule - strip_.pos.x - 8, pitch = style_.scoreOnChip && shown <= 3 ? room / 3 : Pitch;  // chips are wider
  strip_.clear();
  for (std::size_t i = 0; i < shown; ++i)
    strip_.add<Player>(at(pitch * double(i), 0, BottomLeft), players[i], winner == i, style_.scoreOnChip);
  strip_.size = {pitch * double(shown), 90};
  fitWidth(strip_, std::min(room, strip_.size.w * (shown > 4 ? .7 : 1)));
}
