// The table's own noises: small, dry and wooden, so that they can be heard a thousand times.
#include <algorithm>
#include <cmath>

#include "Job.h"
#include "Level.h"
#include "Strings.h"

namespace {
Sound mono(Samples samples) { return trimmed({Rate, {std::move(samples)}}); }

// Swells and fades like a breath; `top` says where between 0 and 1 it is strongest.
double breath(double part, double top) {
  double half = part < top ? part / top : (1 - part) / (1 - top);
  return std::pow(std::sin(Pi / 2 * std::clamp(half, 0., 1.)), 2);
}

Samples brush(double seconds, double hertz, unsigned seed) {
  auto out = Filter::band(hertz, .7)(noise(seconds, seed));
  for (std::size_t i = 0; i < out.size(); ++i) out[i] *= breath(double(i) / double(out.size()), .4);
  return out;
}

Sound tileOnFelt() {
  auto out = struck({{178, .030, 1}, {355, .020, .55}, {1130, .010, .5}, {2480, .006, .4}, {4100, .003, .2}}, .2);
  mix(out, Filter::lowPass(2600)(noise(.004, 3)), 0, .5);
  return mono(inRoom(out, .5, .12));
}

Sound tileDrawn() {
  auto out = brush(.07, 2300, 5);
  for (double& sample : out) sample *= .5;
  mix(out, struck({{1840, .009, .45}, {3150, .006, .3}, {520, .014, .35}}, .08), .055);
  mix(out, struck({{2050, .008, .25}, {3480, .005, .2}}, .06), .083);
  return mono(inRoom(out, .5, .1));
}

// Two dice fall into a wooden bowl, hop ever faster and lower, and lie.
Sound dice() {
  Samples out(samplesIn(1.25));
  Chance chance(11);
  for (int die = 0; die < 2; ++die) {
    double at = .01 + .045 * die, hop = .15 - .02 * die, force = 1;
    while (hop > .016 && at < 1.05) {
      double tone = chance(.92, 1.08) * (die ? 1.13 : 1);
      mix(out, struck({{1650 * tone, .011, .5}, {2870 * tone, .007, .4}, {4700 * tone, .004, .2}, {410 * tone, .022, .55}}, .12),
          at, force);
      at += hop * chance(.85, 1.15);
      hop *= .86, force = force * .86 * chance(.8, 1.1);
    }
  }
  return mono(inRoom(out, .6, .15));
}

// A temple block, twice: it says "your turn" without scolding.
Sound warning() {
  auto block = [](double hertz) { return struck({{hertz, .045, 1}, {hertz * 1.52, .022, .4}, {hertz * 2.71, .010, .25}}, .25); };
  Samples out;
  mix(out, block(784), 0);
  mix(out, block(1047), .11, .8);
  return mono(inRoom(out, .6, .15));
}

Sound run(std::initializer_list<int> notes, double pace, double lasts) {
  Samples out;
  double at = 0, volume = .65;
  for (int note : notes) {
    mix(out, plucked(pitch(note), .6, lasts), at, volume);
    at += pace, volume = std::min(1., volume + .08);
  }
  return mono(inRoom(out, 1, .3));
}
Sound handStarts() { return run({67, 69, 72, 74, 79}, .075, 1.1); }
Sound handEnds() { return run({76, 74, 69, 67, 60}, .16, 1.4); }

Sound wind() {
  const double seconds = 1.8;
  Samples out = noise(seconds, 21);
  double low = 0, band = 0;
  for (std::size_t i = 0; i < out.size(); ++i) {
    double part = double(i) / double(out.size()), sway = 1 + .12 * std::sin(Turn * 3.1 * part);
    double f = 2 * std::sin(Pi * (260 + 900 * breath(part, .55)) * sway / Rate);
    low += f * band;
    band += f * (out[i] - low - .28 * band);
    out[i] = band * breath(part, .5);
  }
  return mono(inRoom(out, 1, .3));
}

Sound rain() {
  const double seconds = 1.8;
  auto out = Filter::lowPass(9000)(Filter::highPass(3200)(noise(seconds, 31)));
  for (std::size_t i = 0; i < out.size(); ++i) out[i] *= .05 * breath(double(i) / double(out.size()), .45);
  Chance chance(32);
  for (int drop = 0; drop < 90; ++drop) {
    double part = .5 + .25 * (chance() + chance()), hertz = 700 * std::pow(2, chance(0, 2)), fades = 9 / hertz;
    Samples bubble(samplesIn(8 * fades));  // its tone rises while the drop closes
    for (std::size_t i = 0; i < bubble.size(); ++i) {
      double t = double(i) / Rate;
      bubble[i] = std::sin(Turn * hertz * t * (1 + 6 * t)) * std::exp(-t / fades) * std::min(1., t * 2000);
    }
    mix(out, bubble, part * (seconds - .15), chance(.1, .5));
  }
  return mono(inRoom(out, .8, .2));
}
}  // namespace

std::vector<Job> effects() {
  struct Effect {
    const char* name;
    double decibels, longest;
    Sound (*make)();
  };
  const Effect all[] = {
      {"ak_out_card", -22, .3, tileOnFelt}, {"ak_send_card", -27, .25, tileDrawn}, {"ak_draw_sice", -23, 1.4, dice},
      {"ak_game_warn", -21, .5, warning},   {"ak_game_start", -21, 2, handStarts}, {"ak_game_end", -21, 2.5, handEnds},
      {"game_voice_wind", -21, 2.2, wind},  {"game_voice_rain", -21, 2.2, rain},
  };
  std::vector<Job> jobs;
  for (auto& effect : all)
    jobs.push_back({TableSounds + effect.name + ".wav", "", effect.decibels, effect.longest, false, effect.make});
  return jobs;
}
