/*
 * Draws one player's card from scratch at each fill: portrait and names at the top, four counts
 * and a place mark below, and the total at the foot. Texts and numbers are fitted to fixed widths
 * so that long ones stay in their area.
 */
#include "plaza/battle/view/ScoreCard.h"

#include "client/Text.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "plaza/media/view/HeadImage.h"

static constexpr Strip WinCount{"Battle/Score/count_win", {20, 32}, '0'}, DrawCount{"Battle/Score/count_draw", {20, 32}, '0'},
    LostCount{"Battle/Score/count_lose", {20, 32}, '0'};
// In these strips "." draws the sign and "/" the comma.
static constexpr Strip WinTotal{"Battle/Score/num_win", {32, 44}, '.'}, LostTotal{"Battle/Score/num_lose", {32, 44}, '.'};

static void addPlayer(Node& card, const UserScoreItem& player) {
  card.add<HeadImage>(at(62, 294), player, 68);
  if (auto badge = HeadService::getMemberRes(player.cbMemberOrder); !badge.empty())
    card.add<Sprite>(at(94, 266), badge).size = {34, 34};
  auto name = cutToWidth(player.szNickName, 140, 24);
  fitWidth(card.add<Label>(at(112, 311, Left), name, 24, LightText).strong(), 140);
  fitWidth(card.add<Label>(at(112, 281, Left), "ID:" + std::to_string(player.dwGameID), 20, LightText), 140);
}

static void addResult(Node& card, const UserScoreItem& player) {
  double y = 257;
  auto count = [&](const Strip& strip, int64_t number) {
    // Each call first steps down 38, so the four rows stand at 219, 181, 143 and 105.
    fitWidth(card.add<Digits>(at(160, y -= 38, Right), strip, std::to_string(number)), 68);
  };
  count(WinCount, player.lWinCount);
  count(DrawCount, player.lDrawCount);
  count(LostCount, player.lLostCount);
  count(WinCount, player.lRewardMedal);
  if (player.wRankID >= 1 && player.wRankID <= 4) card.add<Sprite>(at(214, 208), "ui/place_" + std::to_string(player.wRankID));
  bool lost = player.lScore < 0;
  // The leading point picks the sign from the chosen strip, so a minus is cut off first: -50
  // becomes ".50" in the losing strip. Zero counts as won.
  auto total = "." + stripNumber(player.lScore).substr(lost ? 1 : 0);
  fitWidth(card.add<Digits>(at(134, 42), lost ? LostTotal : WinTotal, total), 240);
}

void ScoreCard::fill(const Item& item) {
  // Without this, filling a card again would pile new parts on the old.
  clear();
  auto& card = add<Sprite>(at(0, Margin, BottomLeft), "ui/player_card");
  addPlayer(card, item.player);
  addResult(card, item.player);
  if (item.owner) card.add<Sprite>(at(30, 322), "Battle/flag_room_order").rotation = -45;
}
