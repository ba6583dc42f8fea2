// What the player owns of one thing, and the way to more of it.
#pragma once
#include "client/Text.h"
#include "floor/widget/Button.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"

inline constexpr Strip WealthDigits{"ui/num_wealth", {15, 32}, '/'};  // its comma stands in the cell of "/"

struct WealthCounter : Sprite {
  WealthCounter(const char* capsule, int tag, std::function<void()> more)
      : Sprite(capsule), count_(add<Digits>(at(58, 30, Left), WealthDigits)) {
    add<Button>(at(200, 31).tagged(tag), "ui/round_plus", std::move(more));
  }
  void show(int64_t count) {
    count_.text = funex::formatNumberThousands(count, "/");
    fitWidth(count_, 112);
  }

 private:
  Digits& count_;
};
