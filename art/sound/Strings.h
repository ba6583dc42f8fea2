// Things that sound when they are struck or plucked, and the room that they stand in.
#pragma once
#include "Sound.h"

struct Mode {
  double hertz, fades, volume;
};  // fades: seconds until it is a third as loud
Samples struck(const std::vector<Mode>&, double seconds);

// A silk string plucked with the fingertip. Strength 0 to 1 makes it brighter, not louder.
Samples plucked(double hertz, double strength, double seconds);
double pitch(int semitones);  // 69: 440 hertz

class Chance {  // the same "accidents" at every making
 public:
  explicit Chance(unsigned seed) : state_(seed * 2654435761u + 1) {}
  double operator()(double from = -1, double to = 1);

 private:
  unsigned state_;
};
Samples noise(double seconds, unsigned seed);

Samples inRoom(const Samples&, double size, double wet, int rate = Rate);  // size 1: a wooden pavilion
