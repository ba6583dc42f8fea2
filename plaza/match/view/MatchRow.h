// A row of the match hall: a match on offer, or one that the player has finished.
#pragma once
#include "floor/widget/Button.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "plaza/match/MatchHistory.h"
#include "plaza/user/MatchOption.h"

class MatchRow : public Sprite {
 public:
  enum { BT_MATCH_DETAIL = 200, BT_MATCH_SIGNUP = 300, BT_MATCH_CHECKRANK = 500 };
  static constexpr Size Box{1250, 122};
  struct Item {
    std::shared_ptr<MatchOption> option = {};
    MatchRecord record = {};  // counts when there is no option
  };

  MatchRow();
  void fill(const Item&);
  int index = 0;
  Button &detail, &signup, &ranking;

 private:
  Label& addGame(uint16_t kind, const std::string& name, Picture badge);  // returns the name
  void fillOption(const MatchOption&);
  void fillSignup(const MatchOption&);
  void addStart(const MatchOption&);
  void fillRecord(const MatchRecord&);
  void addFact(Point, const char* caption, const std::string& text, double width);
  Node& words_;  // everything but the buttons, which must outlive a redrawing under the player's finger
};
