// The prize wheel and the check-in: their records, pictures and words, and how far the wheel turns.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "floor/store/Value.h"

namespace benefit {

inline constexpr int Slots = 12, SlotAngle = 360 / Slots, Days = 7;
inline constexpr int MostOffCentre = 13;  // degrees; the pointer never rests on the border between two slots
inline constexpr char AnyPrize[] = "Benefit/icon_4";

struct Prize {  // of a slot of the wheel, or of a day of the check-in
  enum Type { Physical = -1, Coins, Diamonds, RoomCards, Medals };
  int index = 0, type = Coins;
  int64_t count = 0, memberCount = 0;   // on a day of the check-in members get the second amount
  int memberOrder = 0, memberDays = 0;  // a membership that comes with it

  static Prize read(const Value&);
  std::string name() const;     // of a physical prize
  std::string counted() const;  // of a physical prize: "1台"; empty when it has no measure word
  std::string wheelPicture() const;
  std::string dayPicture() const;
  std::string announcement() const;
};

struct Spins {
  int64_t all = 0, already = 0, left = 0, minutesPlayed = 0;  // today
  static Spins read(const Value&, bool member);
};

int turnTo(int position, int offCentre);  // clockwise degrees from rest until the slot, from 1, is under the pointer
std::string checkInText(int64_t coins, int64_t diamonds);
void takeWealth(const Value& answer);  // stores the balances that a spin or a check-in returned

}  // namespace benefit
