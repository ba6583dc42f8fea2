// Shares a card with the player's head, name and score in place of the screen. No game of this edition opens it.
#pragma once
#include "floor/widget/Label.h"
#include "plaza/media/view/HeadImage.h"
#include "plaza/room/ClientUserItem.h"
#include "plaza/share/view/GameShareLayer.h"

std::string formatScore(int64_t score);  // for digits that draw the sign for '.' and the comma for '/'

class GameShareLayer_v1 : public Node {
 public:
  using Player = std::function<const ClientUserItem*()>;  // nullptr: he has no chair
  GameShareLayer_v1(Player own, ScreenShare);
  void show();  // the chooser; the card follows the choice, and a touch hides it
  void updateUserScore(int64_t score);
  void cleanTemp() { temp.clear(); }
  Node& temp = add<Node>(at(0, 0).above(1));  // what the game adds to the card

 private:
  void updateUserInfo();
  void showCard(bool shown) { card_.visible = temp.visible = shown; }

  Player own_;
  ScreenShare share_;
  Node &card_ = add<Node>(), &head_ = card_.add<Node>(at(580, 470).above(1)), &score_ = card_.add<Node>(at(690, 430).above(1));
  Label& name_ = card_.add<Label>(at(690, 510, Left).above(1), "", 44, StrongInk).strong();
};
