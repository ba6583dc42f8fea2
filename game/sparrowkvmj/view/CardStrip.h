// Card pictures lie in strips of equal cells, one strip for each size and side.
#pragma once
#include <string>
#include <string_view>

#include "floor/draw/Painter.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "game/sparrowkvmj/rules/Cards.h"

std::string res(std::string_view name);  // a picture of this game
inline constexpr Strip PlainDigits{"game/chess/sparrowkvmj/res/game_num_0", {28, 35}, '/'};

struct CardStrip {
  enum Kind { Standing, Lying, TurnedRight, TurnedLeft, Discarded, Kinds };
  static Size size(Kind);
  static Picture cell(Kind, CardData);  // none for what is no card
  static Kind lying(int view);          // melds and hands laid down
  static Kind discarded(int view);
  static void draw(Painter&, Kind, CardData, Point middle);
};

std::string_view cardName(CardData);  // "三条"

struct CardFace : Sprite {
  CardFace(CardStrip::Kind, CardData = 0);
  void show(CardData);  // 0 hides it
  CardData card = 0;

 protected:
  std::string_view reads() const override { return cardName(card); }
  CardStrip::Kind kind_;
};
