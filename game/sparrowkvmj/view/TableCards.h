// Cards that lie on the table: discards, melds, hands laid down, and the backs of the other players' hands. Each draws itself
// from what it holds.
#pragma once
#include <array>
#include <vector>

#include "floor/stage/Node.h"
#include "floor/widget/Sprite.h"
#include "game/sparrowkvmj/rules/Cards.h"
#include "game/sparrowkvmj/view/TableLayout.h"

struct CardFace;

struct DisCard : Node {  // the discards of one player, in three rows that widen towards him
  explicit DisCard(int view) : view_(view) {}
  std::vector<CardData> cards;
  void addCard(CardData);
  Point getCardPos(int place) const;  // from 1
  Point getLastPos() const { return getCardPos(std::max(1, int(cards.size()))); }
  Point getNextCardPos() const { return getCardPos(int(cards.size()) + 1); }

 private:
  void draw(Painter&) const override;
  int view_;
};

struct WeaveCard : Node {  // up to three melds; a gang's fourth card lies on the middle one
  explicit WeaveCard(int view) : view_(view) {}
  std::vector<std::vector<CardData>> melds;
  Point getCardPos(int meld, int place) const;  // from 1

 private:
  void draw(Painter&) const override;
  int view_;
};

struct TableCard : Node {  // a hand laid down
  explicit TableCard(int view) : view_(view) {}
  bool mask = true;  // of a side seat: only the end card shows its face
  void setCardData(std::vector<CardData> = {}, CardData end = 0);
  std::vector<CardData> cards;
  CardData end = 0;
  Point getCardPos(int place) const;

 private:
  void draw(Painter&) const override;
  int view_;
};

struct SideHand : Node {  // the backs of a side seat's hand; the eleventh stands apart
  explicit SideHand(int view);
  void setUserCard(int count, bool hasDrawnCard);  // the backs next to the drawn one
  void deal(int count);                            // that many more, from the first on
  std::array<bool, table::Drawn + 1> shown{};      // from 1
  Point getCardPos(int back) const;                // of its upper left corner

 private:
  void draw(Painter&) const override;
  int view_;
  Picture back_;
};

struct OutCard : Sprite {  // the latest discard of a side seat, large enough to be read
  OutCard();
  void setOutCard(int view, CardData);
  void setOutCard() { visible = false; }

 private:
  CardFace& card_;
};
