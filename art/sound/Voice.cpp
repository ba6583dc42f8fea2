// Speaks the words of voices.tsv: a speech program reads them, a throat of the right length and a small room make them a person.
#include <atomic>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <regex>
#include <sstream>
#include <stdexcept>

#include "Job.h"
#include "Level.h"
#include "Strings.h"

namespace {
enum class Manner { Mandarin, Dialect };
struct Speaker {
  double pitch, throat, pace;
};  // throat: how much shorter than the speech program's own, which is a man's
constexpr Speaker Man{38, 1, 205}, Woman{82, 1.17, 205};

// Hands the words to the speech program and gives the file that it wrote.
std::filesystem::path tellSpeaker(const std::string& options, const std::string& words) {
  static std::atomic<int> number = 0;
  auto file = std::filesystem::temp_directory_path() /
              ("voice." + std::to_string(std::hash<std::string>{}(words + options)) + "." + std::to_string(++number));
  std::string command = "espeak-ng --stdin -v cmn-latn-pinyin " + options + file.string();
  FILE* pipe = popen(command.c_str(), "w");
  if (pipe) std::fputs(words.c_str(), pipe);
  if (!pipe || pclose(pipe) != 0) throw std::runtime_error("espeak-ng does not speak: is the package espeak-ng installed?");
  return file;
}

// The south-west has its own melody: second tone low, third falling, fourth dipping; no curled tongue; short -eng and -ing.
std::string inDialect(std::string sounds) {
  static const std::pair<std::regex, const char*> laws[] = {
      {std::regex("35"), "<21>"},
      {std::regex("214"), "<53>"},
      {std::regex("51"), "<214>"},
      {std::regex("[<>]"), ""},
      {std::regex("(ts|s|z)\\."), "$1"},
      {std::regex("i\\."), "i["},
      {std::regex("(ph?'?)@(\\d+)N"), "$1ong$2"},
      {std::regex("(@|i)(\\d+)N"), "$1$2n"},
  };
  for (auto& [from, to] : laws) sounds = std::regex_replace(sounds, from, to);
  return sounds;
}

// Each syllable is looked up alone, since Mandarin changes the tones of neighbours.
std::string dialectOf(const std::string& pinyin) {
  auto file = tellSpeaker("-q -x --phonout=", std::regex_replace(pinyin, std::regex("[a-z]+\\d,?"), "$&, "));
  std::ifstream in(file);
  std::string out;
  std::regex syllable("[a-z]+\\d");
  auto last = pinyin.cbegin();
  for (std::sregex_iterator it(pinyin.begin(), pinyin.end(), syllable), end; it != end; ++it) {
    std::string sounds;
    in >> sounds;
    out.append(last, pinyin.cbegin() + it->position());
    out += inDialect(std::regex_replace(sounds, std::regex("_\\|"), ""));
    last = pinyin.cbegin() + it->position() + it->length();
  }
  std::filesystem::remove(file);
  return std::regex_replace("[[" + out + "]]", std::regex(", *"), "]], [[");
}

// Reading it faster makes the throat shorter and the voice higher, as in nature.
Samples shorterThroat(const Samples& in, double by) {
  Samples out(std::size_t(double(in.size()) / by));
  auto sample = [&](std::size_t i) { return i < in.size() ? in[i] : 0; };
  for (std::size_t i = 0; i < out.size(); ++i) {
    double at = double(i) * by, t = at - std::floor(at);
    auto k = std::size_t(at);
    double a = k ? in[k - 1] : 0, b = sample(k), c = sample(k + 1), d = sample(k + 2);
    out[i] = b + .5 * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
  }
  return out;
}

Sound speak(const std::string& pinyin, Manner manner, const Speaker& who) {
  std::ostringstream options;
  options << "-z -g 1 -p " << who.pitch << " -s " << int(who.pace / who.throat) << " -w ";
  auto file = tellSpeaker(options.str(), manner == Manner::Dialect ? dialectOf(pinyin) : pinyin);
  auto voice = readSound(file);
  std::filesystem::remove(file);
  if (!voice.length()) throw std::runtime_error("the speech program said nothing for \"" + pinyin + "\"");
  auto& samples = voice.sides[0];
  samples = shorterThroat(Filter::lowPass(8500, .707, voice.rate)(samples), who.throat);
  samples = Filter::shelfAbove(3800, -3, voice.rate)(Filter::highPass(110, .707, voice.rate)(samples));
  samples.resize(samples.size() + samplesIn(.1, voice.rate));
  samples = inRoom(samples, .35, .10, voice.rate);
  return trimmed(voice);
}

std::vector<std::string> spread(const std::string& name) {  // x_{a,b} becomes x_a and x_b
  auto open = name.find('{'), close = name.find('}');
  if (open == std::string::npos || close == std::string::npos) return {name};
  std::vector<std::string> names;
  std::istringstream choices(name.substr(open + 1, close - open - 1));
  for (std::string choice; std::getline(choices, choice, ',');)
    for (auto& rest : spread(name.substr(close + 1))) names.push_back(name.substr(0, open) + choice + rest);
  return names;
}
}  // namespace

std::vector<Job> voices(const std::filesystem::path& list) {
  std::vector<Job> jobs;
  std::ifstream in(list);
  std::string folder;
  for (std::string line; std::getline(in, line);) {
    if (line.empty() || line[0] == '#') continue;
    if (line[0] == '[') {
      folder = line.substr(1, line.find(']') - 1) + "/";
      continue;
    }
    std::istringstream columns(line);
    std::string pattern, words, pinyin;
    std::getline(columns, pattern, '\t'), std::getline(columns, words, '\t'), std::getline(columns, pinyin);
    if (pinyin.empty()) throw std::runtime_error(list.string() + ": three columns are needed: " + line);
    for (auto& name : spread(pattern)) {
      auto manner = name.starts_with("s_") ? Manner::Dialect : Manner::Mandarin;
      auto who = name.starts_with("Man") || name.find("_1_") == 1 ? Man : Woman;
      bool call = pinyin.find(' ') == std::string::npos;
      jobs.push_back({folder + name, pinyin, -18, call ? .9 : 4.5, false, [=] { return speak(pinyin, manner, who); }});
    }
  }
  return jobs;
}
