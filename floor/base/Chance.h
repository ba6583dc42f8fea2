// Unseeded random numbers. Code that tests must repeat takes a generator of its own.
#pragma once
#include <random>

inline std::mt19937& dice() {
  static std::mt19937 one{std::random_device{}()};
  return one;
}
inline int roll(int least, int most) { return std::uniform_int_distribution(least, most)(dice()); }
