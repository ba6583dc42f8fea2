/*
 * Four nodes keep plain card data and paint it afresh in draw, with getCardPos turning a place
 * number into a point for the seat's view. Places count from 1 while the vectors count from 0,
 * hence the many "- 1". Since cards overlap, the order of painting matters, and the right seat
 * mostly runs backwards because its places climb away from the viewer. OutCard differs: it is a
 * sprite with a card face as its child.
 */
#include "game/sparrowkvmj/view/TableCards.h"

#include <algorithm>

#include "floor/base/Log.h"
#include "game/sparrowkvmj/view/CardStrip.h"

using namespace table;

// ---- Discards

static constexpr int LastPlace = 24;  // further cards lie on this one

Point DisCard::getCardPos(int place) const {
  // The rows hold 6, 8 and 10 cards. Taking the row off the column starts each wider row one step
  // further out, which keeps them centred: for the own seat they run from 552 to 782, 506 to 828
  // and 460 to 874, all round 667. Place 7 is row 1, column 0, at (506, 278).
  int n = std::min(place, LastPlace), row = n <= 6 ? 0 : n <= 14 ? 1 : 2, column = n - (row == 0 ? 1 : row == 1 ? 7 : 15);
  switch (view_) {
    case OwnSeat:
      return {552. + (column - row) * 46, 328. - row * 50};
    case LeftSeat:
      return {511. - row * 62, 565. + (row - column) * 37};
    default:
      return {821. + row * 62, 381. + (column - row) * 37};
  }
}

void DisCard::addCard(CardData card) {
  if (!card) return;
  // The card is kept even if the strip has no cell for it, so the count and the next place stay
  // right; the log tells of it.
  cards.push_back(card);
  if (!CardStrip::cell(CardStrip::discarded(view_), card)) say("DisCard", "弃牌获取错误", int(card));
}

void DisCard::draw(Painter& p) const {
  auto kind = CardStrip::discarded(view_);
  int count = int(cards.size()), under = std::min(count, LastPlace);
  auto show = [&](int place) { CardStrip::draw(p, kind, cards[std::size_t(place - 1)], getCardPos(place)); };
  if (view_ != RightSeat)
    for (int i = 1; i <= count; ++i) show(i);
  else {  // its later cards lie farther away
    // With 26 cards the pile goes first, 24, 25, 26, so the newest ends on top of it, and then 23
    // down to 1.
    for (int i = LastPlace; i <= count; ++i) show(i);
    for (int i = std::min(under, LastPlace - 1); i >= 1; --i) show(i);
  }
}

// ---- Melds

Point WeaveCard::getCardPos(int meld, int place) const {
  // The fourth card takes the step of the second and is lifted, by 24 for the own seat and by 14
  // at the sides.
  int step = place == 4 ? 1 : place - 1;
  double y = view_ == RightSeat ? 327 + (meld - 1) * 108 : 675 - (meld - 1) * 108;
  switch (view_) {
    case OwnSeat:
      return {198. + (meld - 1) * 232 + step * 74, place == 4 ? 84. : 60.};
    case LeftSeat:
      return {START_X + 162, place == 4 ? y - 22 : y - step * 36};
    default:
      return {END_X - 156, place == 4 ? y - 22 : y - (2 - step) * 36};
  }
}

void WeaveCard::draw(Painter& p) const {
  auto kind = CardStrip::lying(view_);
  int count = int(melds.size());
  for (int i = 1; i <= count; ++i) {
    int meld = view_ == RightSeat ? count + 1 - i : i;  // nearer cards lie over farther ones
    auto& cards = melds[std::size_t(meld - 1)];
    int lying = std::min(int(cards.size()), 3);
    for (int k = 1; k <= lying; ++k) {
      int place = view_ == RightSeat ? lying + 1 - k : k;
      CardStrip::draw(p, kind, cards[std::size_t(place - 1)], getCardPos(meld, place));
    }
    // Painted after the three lying cards, or the middle one would cover it.
    if (cards.size() > 3) CardStrip::draw(p, kind, cards[3], getCardPos(meld, 4));
  }
}

// ---- Hands laid down

Point TableCard::getCardPos(int place) const {
  int steps = place == Drawn ? Places + 1 : place - 1;  // one place stays free before the end card
  switch (view_) {
    case OwnSeat:
      return {315. + steps * 74, 60};
    case LeftSeat:
      return {START_X + 162, 660. - steps * 36};
    default:
      return {END_X - 156, 264. + steps * 36};
  }
}

void TableCard::setCardData(std::vector<CardData> hand, CardData last) {
  cards = std::move(hand);
  // More than ten cards would give draw a negative number of empty places, so the rest is cut off.
  if (cards.size() > Places) cards.resize(Places);
  end = last;
}

void TableCard::draw(Painter& p) const {
  auto kind = CardStrip::lying(view_);
  // A short hand is pushed towards the end card: seven cards leave places 1 to 3 empty and fill 4
  // to 10.
  int empty = Places - int(cards.size());
  auto show = [&](int place) {
    if (place == Drawn) return CardStrip::draw(p, kind, end, getCardPos(Drawn));
    bool hidden = mask && view_ != OwnSeat;
    if (place > empty)
      CardStrip::draw(p, kind, hidden ? cmd::CARD_BACK : cards[std::size_t(place - empty - 1)], getCardPos(place));
  };
  for (int i = 1; i <= Drawn; ++i) show(view_ == RightSeat ? Drawn + 1 - i : i);
}

// ---- Backs

SideHand::SideHand(int view) : view_(view), back_(res(view == RightSeat ? "game_handcard_1" : "game_handcard_2")) {}

Point SideHand::getCardPos(int back) const {
  int fromTop = view_ == LeftSeat ? back - 1 : Drawn - back;
  // The extra 15 separates back 11 from the ten others. On the left it is the lowest, at 305; on
  // the right it is the highest, at 700, and back 10 follows at 647.
  double apart = view_ == LeftSeat ? (back == Drawn ? 15 : 0) : (back == Drawn ? 0 : 15);
  return {view_ == LeftSeat ? START_X + 150 : END_X - 174, 700. - fromTop * 38 - apart};
}

void SideHand::setUserCard(int count, bool hasDrawnCard) {
  for (int i = 1; i <= Places; ++i) shown[std::size_t(i)] = i > Places - count;
  shown[Drawn] = hasDrawnCard;
}
void SideHand::deal(int count) {
  // Fills hidden backs from 1 upwards, the drawn one last; what exceeds the eleven is dropped.
  for (int i = 1; i <= Drawn && count > 0; ++i)
    if (!shown[std::size_t(i)]) shown[std::size_t(i)] = true, --count;
}

void SideHand::draw(Painter& p) const {
  Size s = back_.size();
  for (int i = 1; i <= Drawn; ++i) {
    // Both sides are painted from the top down, so a lower back covers the one above it.
    int back = view_ == LeftSeat ? i : Drawn + 1 - i;
    Point corner = getCardPos(back);
    if (shown[std::size_t(back)]) p.picture(back_, {corner.x, corner.y - s.h, s.w, s.h});
  }
}

// ---- The latest discard

OutCard::OutCard() : Sprite(res("game_outcard_back")), card_(add<CardFace>(at(75, 95), CardStrip::Standing)) { visible = false; }

void OutCard::setOutCard(int view, CardData card) {
  visible = isView(view) && card;
  // Leaving here also protects the next line, since OutCardPos has no entry for a view outside 2
  // to 4.
  if (!visible) return;
  pos = OutCardPos[view];
  card_.show(card);
}
