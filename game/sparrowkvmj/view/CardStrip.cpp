/*
 * Finds the picture of a card in the strip for its size and side, and draws or names it. faceOf
 * turns the card into a position from 0 to 17, which serves both the cells and the names. CardFace
 * is the widget form: it takes its size from its kind once, and show() then changes only the card.
 */
#include "game/sparrowkvmj/view/CardStrip.h"

#include <array>

#include "game/sparrowkvmj/rules/GameLogic.h"
#include "game/sparrowkvmj/view/TableLayout.h"

namespace {
struct Row {
  const char* picture;
  Size cell;
  bool startsWithBack;
};
// Rows stand in the order of CardStrip::Kind, which is used as the index.
constexpr Row Rows[CardStrip::Kinds] = {
    {"game_handcard", {88, 128}, false},   {"game_weave_0", {74, 100}, true},     {"game_tablecard_h", {62, 50}, true},
    {"game_tablecard_h2", {62, 50}, true}, {"game_tablecard_v", {46, 64}, false},
};
constexpr int Faces = 18;

int faceOf(CardData card) {  // 0 to 17, or below 0
  auto slot = GameLogic::SwitchToCardIndex(card);
  return slot ? *slot - cmd::FIRST_INDEX : -1;
}
}  // namespace

std::string res(std::string_view name) { return "game/chess/sparrowkvmj/res/" + std::string(name); }

Size CardStrip::size(Kind kind) { return Rows[kind].cell; }

Picture CardStrip::cell(Kind kind, CardData card) {
  auto& row = Rows[kind];
  // Where the back takes cell 0, the faces move on by one: face 4 is cell 4 when Standing and cell
  // 5 when Lying.
  int face = faceOf(card), cell = face >= 0 ? face + row.startsWithBack : 0;
  if (face < 0 && !(card == cmd::CARD_BACK && row.startsWithBack)) return {};
  static std::array<std::array<Picture, Faces + 1>, Kinds> cut;  // a pile asks for all its cards in every frame
  Picture& known = cut[kind][std::size_t(cell)];
  if (!known) known = Picture(res(row.picture)).cell(cell, row.cell);
  return known;
}

// Views other than the own and the right seat get TurnedLeft.
CardStrip::Kind CardStrip::lying(int view) {
  return view == table::OwnSeat ? Lying : view == table::RightSeat ? TurnedRight : TurnedLeft;
}
CardStrip::Kind CardStrip::discarded(int view) { return view == table::OwnSeat ? Discarded : lying(view); }

void CardStrip::draw(Painter& p, Kind kind, CardData card, Point middle) {
  Size s = size(kind);
  // The painter is given a corner, so half the cell is taken off: a 62 by 50 cell around (100,
  // 100) starts at (69, 75).
  p.picture(cell(kind, card), {middle.x - s.w / 2, middle.y - s.h / 2, s.w, s.h});
}

std::string_view cardName(CardData card) {
  static constexpr std::string_view Names[Faces] = {"一条", "二条", "三条", "四条", "五条", "六条", "七条", "八条", "九条",
                                                    "一筒", "二筒", "三筒", "四筒", "五筒", "六筒", "七筒", "八筒", "九筒"};
  int face = faceOf(card);
  return face < 0 ? std::string_view() : Names[face];
}

CardFace::CardFace(CardStrip::Kind kind, CardData first) : kind_(kind) {
  size = CardStrip::size(kind);
  show(first);
}
void CardFace::show(CardData now) {
  card = now;
  picture = CardStrip::cell(kind_, now);
  // Only 0 hides the sprite; CARD_BACK on a strip without a back stays visible with an empty
  // picture.
  visible = now != 0;
}
