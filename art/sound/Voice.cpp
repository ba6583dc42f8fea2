// Speaks the words of voices.tsv: a speech program reads them, a throat of the right length and a small room make them a person.
#include <atomic>
#include <cstdio>
#include <fstream>
#include <random>
#include <regex>
#include <sstream>
#include <stdexcept>

#include "Job.h"
#include "Level.h"
#include "Strings.h"

namespace fs = std::filesystem;

namespace {
enum class Manner { Mandarin, Dialect };

std::string wholeFile(const fs::path& path) {
  std::ifstream in(path);
  return {std::istreambuf_iterator<char>(in), {}};
}

// The speech program takes new speakers only from its own data folder: this is one made of links, with ours among them.
class SpeechData {
 public:
  SpeechData() : folder_(fs::temp_directory_path() / ("speakers." + std::to_string(std::random_device()()))) {
    auto ours = folder_ / "espeak-ng-data", speakers = ours / "voices" / "!v";
    fs::create_directories(speakers);
    for (auto& entry : fs::directory_iterator(installed()))
      if (entry.path().filename() != "voices") fs::create_symlink(entry.path(), ours / entry.path().filename());
    for (auto& entry : fs::directory_iterator(fs::path(SOUND_SOURCES) / "speakers"))
      fs::create_symlink(entry.path(), speakers / entry.path().filename());
  }
  ~SpeechData() {
    std::error_code ignored;
    fs::remove_all(folder_, ignored);
  }
  fs::path newFile() const { return folder_ / std::to_string(++files_); }

  // Hands the words to the speech program and gives the file that it wrote.
  fs::path tell(const std::string& options, const std::string& words) const {
    auto file = newFile();
    auto command = "ESPEAK_DATA_PATH='" + folder_.string() + "' espeak-ng --stdin " + options + "'" + file.string() + "'";
    FILE* pipe = popen(command.c_str(), "w");
    if (pipe) std::fputs(words.c_str(), pipe);
    if (!pipe || pclose(pipe) != 0) throw std::runtime_error("espeak-ng does not speak");
    return file;
  }

 private:
  static fs::path installed() {
    std::string said;
    if (FILE* pipe = popen("espeak-ng --version 2>/dev/null", "r")) {
      for (int c; (c = std::fgetc(pipe)) != EOF && c != '\n';) said += char(c);
      pclose(pipe);
    }
    const std::string before = "Data at: ";
    auto at = said.find(before);
    if (at == std::string::npos) throw std::runtime_error("the package espeak-ng is missing");
    return said.substr(at + before.size());
  }
  fs::path folder_;
  mutable std::atomic<int> files_ = 0;
};

const SpeechData& speech() {
  static const SpeechData data;
  return data;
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
  auto file = speech().tell("-v cmn-latn-pinyin -q -x --phonout=", std::regex_replace(pinyin, std::regex("[a-z]+\\d,?"), "$&, "));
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
  return std::regex_replace("[[" + out + "]]", std::regex(", *"), "]], [[");
}

Sound speak(const std::string& pinyin, Manner manner, const std::string& who) {
  auto file =
      speech().tell("-v cmn-latn-pinyin+" + who + " -z -s 185 -w ", manner == Manner::Dialect ? dialectOf(pinyin) : pinyin);
  auto voice = readSound(file);
  if (!voice.length()) throw std::runtime_error("nothing was said for \"" + pinyin + "\"");
  auto& samples = voice.sides[0];
  samples = Filter::shelfAbove(1700, 5, voice.rate)(Filter::highPass(90, .707, voice.rate)(samples));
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

std::vector<Job> voices(const fs::path& list) {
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
      std::string who = name.starts_with("Man") || name.find("_1_") == 1 ? "man" : "woman";
      bool call = pinyin.find(' ') == std::string::npos;
      jobs.push_back({folder + name, pinyin + wholeFile(fs::path(SOUND_SOURCES) / "speakers" / who), -18, call ? .9 : 4.5, false,
                      [=] { return speak(pinyin, manner, who); }});
    }
  }
  return jobs;
}
