#include "Sound.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>

Sound readSound(const std::filesystem::path& path) {
  SF_INFO info{};
  SNDFILE* file = sf_open(path.c_str(), SFM_READ, &info);
  if (!file) return {};
  std::vector<double> woven(std::size_t(info.frames * info.channels));
  auto frames = std::size_t(sf_readf_double(file, woven.data(), info.frames));
  sf_close(file);
  Sound sound{info.samplerate, std::vector<Samples>(std::size_t(info.channels), Samples(frames))};
  for (std::size_t i = 0; i < frames; ++i)
    for (std::size_t side = 0; side < sound.sides.size(); ++side) sound.sides[side][i] = woven[i * sound.sides.size() + side];
  return sound;
}

bool writeSound(const std::filesystem::path& path, const Sound& sound, bool packed) {
  SF_INFO info{};
  info.samplerate = sound.rate;
  info.channels = int(sound.sides.size());
  info.format = packed ? SF_FORMAT_OGG | SF_FORMAT_VORBIS : SF_FORMAT_WAV | SF_FORMAT_PCM_16;
  SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
  if (!file) return false;
  double quality = .4;
  sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
  std::vector<double> woven;
  woven.reserve(sound.length() * sound.sides.size());
  for (std::size_t i = 0; i < sound.length(); ++i)
    for (auto& side : sound.sides) woven.push_back(side[i]);
  // The Vorbis encoder keeps its work on the stack, so it is fed in small pieces.
  const auto step = std::size_t(info.channels) * 4096;
  bool whole = true;
  for (std::size_t i = 0; i < woven.size(); i += step) {
    auto part = sf_count_t(std::min(step, woven.size() - i));
    whole = sf_write_double(file, woven.data() + i, part) == part && whole;
  }
  return sf_close(file) == 0 && whole;
}

void mix(Samples& into, const Samples& sound, double atSecond, double volume) {
  auto start = samplesIn(atSecond);
  into.resize(std::max(into.size(), start + sound.size()));
  for (std::size_t i = 0; i < sound.size(); ++i) into[start + i] += volume * sound[i];
}

namespace {
struct Corner {
  double cosine, alpha;
  Corner(double hertz, double q, int rate)
      : cosine(std::cos(Turn * hertz / rate)), alpha(std::sin(Turn * hertz / rate) / (2 * q)) {}
};
Filter even(double b0, double b1, double b2, double a0, double a1, double a2) {
  return {b0 / a0, b1 / a0, b2 / a0, a1 / a0, a2 / a0};
}
}  // namespace

Filter Filter::lowPass(double hertz, double q, int rate) {
  Corner c(hertz, q, rate);
  double b = 1 - c.cosine;
  return even(b / 2, b, b / 2, 1 + c.alpha, -2 * c.cosine, 1 - c.alpha);
}
Filter Filter::highPass(double hertz, double q, int rate) {
  Corner c(hertz, q, rate);
  double b = 1 + c.cosine;
  return even(b / 2, -b, b / 2, 1 + c.alpha, -2 * c.cosine, 1 - c.alpha);
}
Filter Filter::band(double hertz, double q, int rate) {
  Corner c(hertz, q, rate);
  return even(c.alpha, 0, -c.alpha, 1 + c.alpha, -2 * c.cosine, 1 - c.alpha);
}
Filter Filter::shelfAbove(double hertz, double decibels, int rate) {
  Corner c(hertz, .707, rate);
  double a = std::pow(10, decibels / 40), k = c.cosine, s = 2 * std::sqrt(a) * c.alpha;
  return even(a * (a + 1 + (a - 1) * k + s), -2 * a * (a - 1 + (a + 1) * k), a * (a + 1 + (a - 1) * k - s),
              a + 1 - (a - 1) * k + s, 2 * (a - 1 - (a + 1) * k), a + 1 - (a - 1) * k - s);
}

Samples Filter::operator()(Samples x) const {
  double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
  for (double& sample : x) {
    double in = sample;
    sample = b0 * in + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
    x2 = x1, x1 = in, y2 = y1, y1 = sample;
  }
  return x;
}
