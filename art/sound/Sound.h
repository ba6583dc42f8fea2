// Sounds as plain lists of numbers from -1 to 1, and the few tools that all of them are made with.
#pragma once
#include <filesystem>
#include <numbers>
#include <vector>

inline constexpr double Pi = std::numbers::pi, Turn = 2 * Pi;
inline constexpr int Rate = 44100;

using Samples = std::vector<double>;

struct Sound {
  int rate = Rate;
  std::vector<Samples> sides;  // one: mono; two: left and right
  std::size_t length() const { return sides.empty() ? 0 : sides[0].size(); }
  double seconds() const { return double(length()) / rate; }
};

Sound readSound(const std::filesystem::path&);  // WAV or Vorbis, told by its content; empty when it is neither
bool writeSound(const std::filesystem::path&, const Sound&, bool packed);  // packed: Vorbis, else WAV

inline std::size_t samplesIn(double seconds, int rate = Rate) { return std::size_t(seconds * rate); }
void mix(Samples& into, const Samples&, double atSecond, double volume = 1);  // grows as needed

// A second-order filter; apply it again for a steeper one.
struct Filter {
  double b0, b1, b2, a1, a2;
  static Filter lowPass(double hertz, double q = .707, int rate = Rate), highPass(double hertz, double q = .707, int rate = Rate);
  static Filter band(double hertz, double q, int rate = Rate);
  static Filter shelfAbove(double hertz, double decibels, int rate = Rate);
  Samples operator()(Samples) const;
};
