// Plays the scores: *.tune, numbered notation that any lover of folk songs can read and change.
//   pace 72            beats a minute
//   key 67             the note 1 (69 is the tuning fork's A)
//   file path          where it goes
//   name = words       a phrase to be used by its name, in other phrases too
//   play volume words  one hand; all hands begin together
// A word is a beat, its notes share it evenly: "5", "56", "5--6". 0 is a rest, - holds on, ' is an octave up and , one down.
#include <cmath>
#include <fstream>
#include <map>
#include <sstream>
#include <stdexcept>

#include "Job.h"
#include "Strings.h"

namespace {
struct Note {
  double beat, beats;
  int semitones;
};
struct Hand {
  double volume;
  std::vector<Note> notes;
  double beats = 0;
};
struct Score {
  std::string file, text;
  double pace = 60;
  int key = 60;
  std::vector<Hand> hands;
};
using Phrases = std::map<std::string, std::string>;

void readBeat(Hand& hand, const std::string& word) {
  static constexpr int Steps[] = {0, 0, 2, 4, 5, 7, 9, 11};
  double slots = 0, slot = 0;
  for (char c : word) slots += c == '-' || std::isdigit(c) ? 1 : 0;
  for (char c : word) {
    if (c == '\'')
      hand.notes.back().semitones += 12;
    else if (c == ',')
      hand.notes.back().semitones -= 12;
    else {
      double at = hand.beats + slot++ / slots;
      if (c == '-' && !hand.notes.empty()) hand.notes.back().beats += 1 / slots;
      if (c > '0' && c < '8') hand.notes.push_back({at, 1 / slots, Steps[c - '0']});
    }
  }
  ++hand.beats;
}

void readWords(Hand& hand, std::istream& words, const Phrases& phrases) {
  for (std::string word; words >> word;) {
    if (word == "|") continue;
    if (auto phrase = phrases.find(word); phrase != phrases.end()) {
      std::istringstream inner(phrase->second);
      readWords(hand, inner, phrases);
    } else {
      readBeat(hand, word);
    }
  }
}

Score readScore(const std::filesystem::path& path) {
  Score score;
  Phrases phrases;
  std::ifstream in(path);
  for (std::string line; std::getline(in, line); score.text += line + '\n') {
    std::istringstream words(line);
    std::string first, rest;
    words >> first;
    if (first == "pace")
      words >> score.pace;
    else if (first == "key")
      words >> score.key;
    else if (first == "file")
      words >> score.file;
    else if (first == "play") {
      Hand hand;
      words >> hand.volume;
      readWords(hand, words, phrases);
      score.hands.push_back(std::move(hand));
    } else if (words >> rest; rest == "=") {
      std::getline(words, phrases[first]);
    }
  }
  for (auto& hand : score.hands)
    if (hand.beats != score.hands[0].beats)
      throw std::runtime_error(path.string() + ": its hands play " + std::to_string(int(score.hands[0].beats)) + " and " +
                               std::to_string(int(hand.beats)) + " beats");
  return score;
}

// What still rings at the end is heard at the start, so the tune can go round for ever.
void mixRound(Samples& into, const Samples& sound, double atSecond, double volume) {
  auto at = samplesIn(atSecond) % into.size();
  for (double sample : sound) {
    into[at] += volume * sample;
    if (++at == into.size()) at = 0;
  }
}

Samples roomRound(const Samples& dry, double size, double wet) {
  Samples twice(dry);
  twice.insert(twice.end(), dry.begin(), dry.end());
  twice = inRoom(twice, size, wet);
  return {twice.begin() + std::ptrdiff_t(dry.size()), twice.end()};
}

Sound play(const Score& score) {
  double beat = 60 / score.pace;
  Sound out{Rate, std::vector<Samples>(2, Samples(samplesIn(score.hands.at(0).beats * beat)))};
  std::map<std::pair<int, int>, Samples> strings;
  Chance chance(7);
  for (auto& hand : score.hands) {
    for (auto& note : hand.notes) {
      int key = score.key + note.semitones;
      bool strong = std::fmod(note.beat, 2) < .01;
      int touch = (strong ? 3 : 2) + (note.beats >= 2 ? 1 : 0);
      auto& string = strings[{key, touch}];
      if (string.empty()) string = plucked(pitch(key), touch * .12, 5);
      double volume = hand.volume * (strong ? 1 : .82) * chance(.9, 1.05), right = .5 + .012 * (key - 62) + .03 * chance();
      double at = .02 + note.beat * beat + .008 * chance();
      mixRound(out.sides[0], string, at, volume * std::cos(right * Pi / 2));
      mixRound(out.sides[1], string, at, volume * std::sin(right * Pi / 2));
    }
  }
  out.sides[0] = roomRound(out.sides[0], 1.3, .35);
  out.sides[1] = roomRound(out.sides[1], 1.37, .35);
  return out;
}
}  // namespace

std::vector<Job> tunes(const std::filesystem::path& folder) {
  std::vector<Job> jobs;
  for (auto& entry : std::filesystem::directory_iterator(folder)) {
    if (entry.path().extension() != ".tune") continue;
    auto score = readScore(entry.path());
    jobs.push_back({score.file, score.text, -27, 240, true, [score] { return play(score); }});
  }
  return jobs;
}
