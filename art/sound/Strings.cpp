#include "Strings.h"

#include <cmath>
#include <complex>

double Chance::operator()(double from, double to) {
  state_ ^= state_ << 13, state_ ^= state_ >> 17, state_ ^= state_ << 5;
  return from + (to - from) * double(state_) / 4294967296.;
}

Samples noise(double seconds, unsigned seed) {
  Chance chance(seed);
  Samples out(samplesIn(seconds));
  for (double& sample : out) sample = chance();
  return out;
}

double pitch(int semitones) { return 440 * std::pow(2, (semitones - 69) / 12.); }

namespace {
// A turning pointer is far cheaper than a sine for every sample.
void ring(Samples& out, Mode mode) {
  auto turn = std::polar(std::exp(-1 / (mode.fades * Rate)), Turn * mode.hertz / Rate);
  std::complex<double> now(mode.volume, 0);
  for (double& sample : out) {
    sample += now.imag();
    now = {now.real() * turn.real() - now.imag() * turn.imag(), now.real() * turn.imag() + now.imag() * turn.real()};
  }
}
}  // namespace

Samples struck(const std::vector<Mode>& modes, double seconds) {
  Samples out(samplesIn(seconds));
  for (auto& mode : modes) ring(out, mode);
  return out;
}

Samples plucked(double hertz, double strength, double seconds) {
  const double place = .23, lasts = 1.5 * std::pow(220 / hertz, .45);  // where it is plucked; how long it sounds
  Samples out(samplesIn(seconds));
  for (int n = 1; n * hertz < 7000 && n < 40; ++n) {
    double stretched = n * hertz * std::sqrt(1 + 6e-5 * n * n);
    double volume = std::sin(Pi * n * place) / std::pow(n, 1.25) * std::exp(-n * hertz / (1100 + 2200 * strength));
    double fades = lasts / (1 + .32 * (n - 1) + std::pow(n * hertz / 3600, 2));
    // The string swings in two planes; the slower one lets the tone bloom and sing on.
    ring(out, {stretched, fades * .45, volume * .7});
    ring(out, {stretched * 1.0006 + .15, fades, volume * .45});
  }
  auto fingertip = Filter::band(1400, .8)(noise(.012, unsigned(hertz)));
  for (std::size_t i = 0; i < fingertip.size(); ++i)
    out[i] += fingertip[i] * .10 * strength * (1 - double(i) / double(fingertip.size()));
  for (std::size_t i = 0, end = samplesIn(.0015); i < end; ++i) out[i] *= double(i) / double(end);
  for (std::size_t i = 0, end = samplesIn(.05); i < end; ++i) out[out.size() - 1 - i] *= double(i) / double(end);
  return out;
}

namespace {
struct Echo {
  Samples line;
  double back, dull, last = 0;
  std::size_t at = 0;
  Echo(std::size_t length, double b, double d) : line(length), back(b), dull(d) {}
  double comb(double in) {
    double out = line[at];
    last = out * (1 - dull) + last * dull;
    line[at] = in + last * back;
    at = (at + 1) % line.size();
    return out;
  }
  double spread(double in) {
    double old = line[at], out = old - back * in;
    line[at] = in + back * out;
    at = (at + 1) % line.size();
    return out;
  }
};
}  // namespace

Samples inRoom(const Samples& dry, double size, double wet, int rate) {
  auto away = [&](double seconds) { return samplesIn(seconds * size, rate); };
  Echo walls[] = {{away(.0297), .80, .35}, {away(.0371), .78, .38}, {away(.0411), .77, .40}, {away(.0437), .75, .42}};
  Echo corners[] = {{away(.0050), .6, 0}, {away(.0017), .6, 0}};
  Samples out(dry);
  for (std::size_t i = 0; i < dry.size(); ++i) {
    double sum = 0;
    for (auto& wall : walls) sum += wall.comb(dry[i]);
    for (auto& corner : corners) sum = corner.spread(sum);
    out[i] += wet * .25 * sum;
  }
  return out;
}
