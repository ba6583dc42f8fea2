/*
 * Keeps the own cards in slots that are made once and then refilled, and turns touches into a look
 * at a card or a discard. A touch goes from began through moved to ended, and these share finger_.
 * A second tap and a flick both end in onOperateCard, which asks whether playing is allowed and
 * tells the scene. The card played stays in its slot until the hand is laid again.
 */
#include "game/sparrowkvmj/view/HandCard.h"

#include "floor/stage/Stage.h"
#include "game/sparrowkvmj/view/CardStrip.h"

using table::Drawn, table::Places;

static constexpr double Height = 74, FlickHeight = 20, FlickTime = .5;

struct HandCard::Slot : CardFace {
  Point home;
  Sprite& mark = add<Sprite>(at(73, 90), res("game_hucard_tip"));
  explicit Slot(int i) : CardFace(CardStrip::Standing), home{table::handX(i), Height} { mark.visible = false; }

  // A slide still under way would carry the card on, so it is stopped before the place is reset.
  // This also lowers a raised card. The mark survives a change of card and goes only when the slot
  // is emptied.
  void put(CardData now) {
    show(now);
    stopActions();
    pos = home;
    opacity = 255;
    if (!now) mark.visible = false;
  }
  bool raised() const { return pos.y == home.y + SPACE_Y; }
};

HandCard::HandCard(TableScene& scene) : scene_(scene) {
  repeats = true;
  // Entry 0 stays null, because slot 0 means none.
  for (int i = 1; i <= Drawn; ++i) slots_[std::size_t(i)] = &add<Slot>(at(table::handX(i), Height), i);
}

void HandCard::setCardData(const std::vector<CardData>& cards, CardData drawn) {
  int count = std::min(int(cards.size()), Places), empty = Places - count;
  // With four cards the first six places are emptied; place 7 takes the first card and place 10
  // the last. Cards past the tenth are not shown.
  for (int i = 1; i <= Places; ++i) slot(i).put(i > empty ? cards[std::size_t(i - empty - 1)] : 0);
  slot(Drawn).put(drawn);
  _cardCount = count + (drawn ? 1 : 0);
  opacity = 255;
}

void HandCard::setCurCard(CardData card) {
  Slot& drawn = slot(Drawn);
  drawn.put(card);
  if (!card) return;
  drawn.pos = drawn.home + Point{0, 50};
  drawn.run(moveTo(drawn.home, .25));
}

bool HandCard::addCardData(const std::vector<CardData>& cards) {
  int count = int(cards.size());
  // A single card may fill the drawn place, several must fit into the ten: with 8 held, 3 more are
  // refused. A refusal changes nothing.
  if (_cardCount + count > Drawn || (count > 1 && _cardCount + count > Places)) return false;
  for (int i = 0; i < count; ++i) {
    // A single card goes to the drawn place whatever the count. Several fill up from the left:
    // with 4 held, the next go to 5, 6 and so on.
    Slot& next = slot(count == 1 ? Drawn : _cardCount + i + 1);
    next.put(cards[std::size_t(i)]);
    next.opacity = 0;
    if (count == 1) next.pos = next.home + Point{0, 50};
    next.run(together(fadeIn(.1), moveTo(next.home, .1)));
  }
  _cardCount += count;
  return true;
}

CardData HandCard::getCurCard() const { return slot(Drawn).card; }

void HandCard::setTouchEnabled(bool on) {
  feels_ = on;
  if (!on) finger_.down = 0;  // ends the touch; a raised card stays raised, and one more tap plays it
}

void HandCard::SetTingCardFlag(CardData card) {
  for (int i = 1; i <= Drawn; ++i)
    if (card && slot(i).card == card) slot(i).mark.visible = true;
}
void HandCard::SetTingCardFlag() {
  for (int i = 1; i <= Drawn; ++i) slot(i).mark.visible = false;
}

int HandCard::getSelectIndex(Point p) const {
  for (int i = 1; i <= Drawn; ++i) {
    double x = table::handX(i) - 44, low = i == Drawn ? 10 : 0, high = i == Drawn ? 138 : 158;
    if (slot(i).card && p.x >= x && p.x <= x + 88 && p.y >= low && p.y <= high) return i;
  }
  return 0;
}

void HandCard::updateShoot(int up) {
  for (int i = 1; i <= Drawn; ++i) {
    // A slide would otherwise pull the card away from the place set here.
    slot(i).stopActions();
    slot(i).opacity = 255;
    slot(i).pos = slot(i).home + Point{0, i == up ? SPACE_Y : 0};
  }
}

// The finger is over a card: it rises and tells what its discard would wait for.
void HandCard::look(int on, Point p) {
  // Asked before down and the positions change. Tips are thus called for once per card and not at
  // every small move.
  bool other = finger_.down != on || !slot(on).raised();
  if (finger_.raised != on) finger_.raised = 0;
  finger_.down = on;
  finger_.y = p.y;
  finger_.time = Stage::the().now();
  updateShoot(on);
  if (other) scene_.onShowFanTips(on, slot(on).card);
}

bool HandCard::onOperateCard(int from) {
  CardData card = slot(from).card;
  if (!m_bPositively || !card) return false;
  scene_.onOutCard(card, from);
  finger_ = {};
  updateShoot(0);
  scene_.onCloseFanTips();
  return true;
}

bool HandCard::touched(const Touch& t) {
  Point p = toLocal(t.at);
  switch (t.phase) {
    case Touch::Began:
      return began(p);
    case Touch::Moved:
      moved(p);
      break;
    case Touch::Ended:
      ended(p);
      break;
    case Touch::Cancelled:
      // The card stays up but no longer counts as raised by a tap, so the next tap is a first one.
      finger_ = {};
      break;
  }
  return true;
}

bool HandCard::began(Point p) {
  if (!feels_ || !_cardCount) return false;
  int on = getSelectIndex(p);
  if (!on) {
    finger_ = {};
    updateShoot(0);
    return false;
  }
  if (!slot(on).raised()) finger_.raised = 0;  // the hand was laid anew: this is a first tap
  // Makes look ask for the tips again, even for the same card.
  finger_.down = 0;
  look(on, p);
  return true;
}

void HandCard::moved(Point p) {
  if (!finger_.down) return;
  // The rise counts from the last point over a card, which look renews at every move there. From y
  // 100 to 121 within 0.5 s is a flick; a slow drag in small steps is none.
  bool flick = p.y - finger_.y > FlickHeight && Stage::the().now() - finger_.time < FlickTime;
  if (flick && onOperateCard(finger_.down)) return;
  if (int on = getSelectIndex(p)) look(on, p);
}

void HandCard::ended(Point p) {
  if (!finger_.down) return;
  int on = getSelectIndex(p);
  // Still equal only if this touch has been over no other card, as look drops raised otherwise.
  if (on && on == finger_.raised) {
    onOperateCard(on);
  } else if (on) {
    look(on, p);
    finger_.raised = on;
  } else {
    finger_ = {};
    scene_.onCloseFanTips();
    updateShoot(0);
  }
}
