/*
 * Lets a club's big winner score be set for each game. scores_ maps a game to its saved score; the
 * constructor adds the games of the club's presets and makes a row for each entry. A row's button
 * calls save(), which stores a changed copy, takes it over into scores_ and has showScores() bring
 * the rows up to date. On closing, dismiss() tells the caller whether anything was saved.
 */
#include "plaza/club/view/records/CTeaHouseBigWinner.h"

#include <algorithm>

#include "client/GameListInfo.h"
#include "client/Text.h"
#include "floor/widget/Button.h"
#include "floor/widget/Toast.h"
#include "plaza/club/view/ClubStyles.h"
#include "plaza/kit/Columns.h"
#include "plaza/kit/Fields.h"

static constexpr Size View{1016, 384};

struct CTeaHouseBigWinner::Row : TableRow {
  using Item = std::pair<int, int64_t>;  // game and saved score
  static constexpr double Height = 96;
  Sprite& icon = add<Sprite>(at(64, 48), Picture(), Size{72, 72});
  Label& name = add<Label>(at(116, 48, Left), "", 26, StrongInk).strong();
  Label& saved = add<Label>(at(290, 48, Left), "", 24, Ink);
  NumberField& score = add<NumberField>(at(680, 48), NumberField::Limits{0, Highest}, "", 6u, 160.);
  int kind = 0;

  Row() {
    // A field without a number saves 0, which cancels the game's score.
    add<Button>(at(928, 47).tagged(BT_SAVE), "club/bt_save",
                [this] { above<CTeaHouseBigWinner>()->save(kind, score.written().value_or(0)); });
  }
  void fill(const Item& item) {
    kind = item.first;
    icon.picture = GameListInfo.getIconPath(kind);
    name.text = cutToWidth(GameListInfo.getGameName(kind), 160, 26);
    // A negative saved score is shown as 0. The next line reads the field's text, so the field
    // must be set first.
    score.setOperateScore(std::max<int64_t>(item.second, 0));
    saved.text = "当前分值 : " + score.field.text;
  }
};

CTeaHouseBigWinner::CTeaHouseBigWinner(CTeaHouse& club, Reply<bool> closed)
    : Dialog(clubDialog("club/title_big_winner")),
      group_(club.curGroupID()),
      scores_(club.getWinnerScore()),
      closed_(std::move(closed)),
      count_(frame.add<Label>(at(1050, 562, Right), "", 24, StrongInk).strong()),
      list_(frame.add<List<Row>>(at(558, 528, Top), View, Row::Height)) {
  frame.add<Label>(at(66, 562, Left), "大赢家分值，可以对已有玩法的游戏进行设置。", 24, Ink);
  frame.add<Fill>(at(558, 136), PaperRule, Size{View.w, 2});
  frame.add<Sprite>(at(116, 84), "ui/row_dark", Size{92, 84}, PlateCaps);
  frame.add<Label>(at(116, 99), "温馨", 22, GoldText);
  frame.add<Label>(at(116, 71), "提示", 22, GoldText);
  frame.add<Label>(at(180, 102, Left), "设置分值后，当大赢家的分数大于或等于此分数时，列入大赢家次数统计。", 22, CaptionInk);
  frame.add<Label>(at(180, 68, Left), "如要取消大赢家设置，将分值设置为0即可。", 22, CaptionInk);

  // try_emplace leaves a saved score alone and adds 0 for a game that has none. With 200 saved for
  // game 7 and presets for 7, 7 and 9, the result is 200 for 7 and 0 for 9, so two rows.
  for (auto& preset : presetRows(club.getBattleConfig())) scores_.try_emplace(preset.config.wKindID, 0);
  list_.show({scores_.begin(), scores_.end()});
  showScores();
  if (!scores_.empty()) return;
  frame.add<Sprite>(at(558, 376), "girl_teahouse");
  frame.add<Label>(at(558, 206), "当前尚未设置玩法，无法设置大赢家分值。请先前往茶馆玩法进行设置。", 26, Ink);
}

void CTeaHouseBigWinner::showScores() {
  // A score of 0 means that none is set, so it is not counted.
  auto set = std::ranges::count_if(scores_, [](auto& game) { return game.second > 0; });
  count_.text = "已设置游戏分值:" + std::to_string(set) + "个";
  for (int row = 0; auto& [kind, shown] : list_.items) {  // other rows keep what the player has typed
    // exchange() stores the new score in the row's item and returns the former one. When 200
    // becomes 300, 200 differs from 300 and the row is refreshed; where both are equal it is left
    // alone.
    if (std::exchange(shown, scores_[kind]) != scores_[kind]) list_.refresh(row);
    ++row;
  }
}

void CTeaHouseBigWinner::save(int kind, int64_t score) {
  // Highest itself is still accepted; it is also the upper limit of the input field.
  if (score > Highest) return showToast(this, "大赢家分值不可超过10,000。请重新输入。");
  // The change is made in a copy, so after a failed save scores_ still holds what was last stored.
  auto wanted = scores_;
  wanted[kind] = score;
  if (!saveWinnerScore(group_, wanted)) return showToast(this, "保存失败，请稍后再试。", 1, Red);
  scores_ = wanted;
  // Set after a successful save and not reset by later failures, so dismiss() reports any save
  // made while the dialog was open.
  changed_ = true;
  showScores();
  showToast(this, "保存成功");
}

void CTeaHouseBigWinner::dismiss() {
  // The caller hears nothing if close() returns false.
  if (close()) closed_(changed_);
}
