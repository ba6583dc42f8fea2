// Twelve slots that turn under a fixed rim and pointer. The place is its centre.
#pragma once
#include "floor/widget/Sprite.h"
#include "plaza/benefit/Lottery.h"

class PrizeWheel : public Node {
 public:
  PrizeWheel();
  void onUpdateLuckRollList(const std::vector<benefit::Prize>&);
  void startRoll(int position, std::function<void()> endRoll);  // of a slot, from 1
  void reset() { disc_.rotation = 0; }

 private:
  Sprite& disc_;
};

Sprite& addPrizePicture(Node& parent, Place, const std::string& name, double widest);  // the general one when it is missing
