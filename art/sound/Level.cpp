#include "Level.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr double Ceiling = .8, Heard = .012;  // two decibels below full; the part of the peak that a phone still lets one hear

double inDecibels(double power) { return 10 * std::log10(std::max(power, 1e-12)); }

double largest(const Sound& sound, std::size_t i) {
  double most = 0;
  for (auto& side : sound.sides) most = std::max(most, std::abs(side[i]));
  return most;
}

std::size_t firstHeard(const Sound& sound) {
  std::size_t i = 0;
  for (double least = Heard * peak(sound); i < sound.length() && largest(sound, i) <= least;) ++i;
  return i;
}
std::size_t behindLastHeard(const Sound& sound) {
  std::size_t i = sound.length();
  for (double least = Heard * peak(sound); i > 0 && largest(sound, i - 1) <= least;) --i;
  return i;
}

void scale(Sound& sound, double factor) {
  for (auto& side : sound.sides)
    for (double& sample : side) sample *= factor;
}

// Turns the volume down shortly around each peak above the ceiling, so gently that it is not heard as a distortion.
void holdPeaks(Sound& sound) {
  if (peak(sound) <= Ceiling) return;
  const auto reach = samplesIn(.004, sound.rate), length = sound.length();
  Samples gain(length, 1);
  for (std::size_t i = 0; i < length; ++i) {
    double most = largest(sound, i);
    if (most <= Ceiling) continue;
    for (std::size_t k = i > reach ? i - reach : 0; k < std::min(length, i + reach + 1); ++k) {
      double near = 1 - std::abs(double(k) - double(i)) / double(reach + 1);
      gain[k] = std::min(gain[k], 1 - (1 - Ceiling / most) * std::min(1., 1.5 * near));
    }
  }
  for (auto& side : sound.sides)
    for (std::size_t i = 0; i < length; ++i) side[i] *= gain[i];
}
}  // namespace

double peak(const Sound& sound) {
  double most = 0;
  for (std::size_t i = 0; i < sound.length(); ++i) most = std::max(most, largest(sound, i));
  return most;
}

double loudness(const Sound& sound) {
  const auto window = samplesIn(.2, sound.rate), step = window / 4;
  Samples power(sound.length() / step + 1);
  for (auto& side : sound.sides) {
    auto heard = Filter::shelfAbove(1500, 4, sound.rate)(Filter::highPass(60, .5, sound.rate)(side));
    for (std::size_t i = 0; i < heard.size(); ++i) power[i / step] += heard[i] * heard[i] / double(window);
  }
  std::vector<double> windows;
  for (std::size_t i = 0; i < power.size(); ++i) {
    double sum = 0;
    for (std::size_t k = i; k < std::min(i + 4, power.size()); ++k) sum += power[k];
    windows.push_back(sum);
  }
  double loudest = *std::max_element(windows.begin(), windows.end()), sum = 0, count = 0;
  for (double w : windows)
    if (w >= loudest / 10) sum += w, ++count;
  return inDecibels(sum / count);
}

Sound trimmed(Sound sound) {
  auto margin = samplesIn(.004, sound.rate), tail = samplesIn(.02, sound.rate), start = firstHeard(sound);
  start = start > margin ? start - margin : 0;
  auto end = std::min(sound.length(), behindLastHeard(sound) + tail);
  for (auto& side : sound.sides) {
    side = Samples(side.begin() + std::ptrdiff_t(start), side.begin() + std::ptrdiff_t(end));
    for (std::size_t i = 0; i < std::min(margin, side.size()); ++i) side[i] *= double(i) / double(margin);
    for (std::size_t i = 0; i < std::min(tail, side.size()); ++i) side[side.size() - 1 - i] *= double(i) / double(tail);
  }
  return sound;
}

Sound levelled(Sound sound, double decibels) {
  for (int pass = 0; pass < 2; ++pass) {  // holding the peaks makes it a little quieter: once more
    scale(sound, std::pow(10, (decibels - loudness(sound)) / 20));
    holdPeaks(sound);
  }
  return sound;
}

double quietStart(const Sound& sound) { return double(firstHeard(sound)) / sound.rate; }
double quietEnd(const Sound& sound) { return double(sound.length() - behindLastHeard(sound)) / sound.rate; }

double seam(const Sound& sound) {
  const auto near = samplesIn(.05, sound.rate), length = sound.length();
  if (length < 4 * near) return 0;
  double worst = 0;
  for (auto& side : sound.sides) {
    auto bend = [&](std::size_t i) { return std::abs(side[i % length] - 2 * side[(i + 1) % length] + side[(i + 2) % length]); };
    double usual = 1e-4, joint = std::max(bend(length - 2), bend(length - 1));
    for (std::size_t i = length - near; i < length + near; ++i)
      if (i < length - 2 || i >= length) usual = std::max(usual, bend(i));
    worst = std::max(worst, joint / usual);
  }
  return worst;
}
