#include "practice/Misfortune.h"

#include <algorithm>
#include <cstdint>
#include <utility>

#include "floor/base/Log.h"
#include "floor/base/Number.h"

static constexpr std::pair<std::string_view, Luck> Names[] = {
    {"silent", Luck::Silent},   {"refuse", Luck::Refuse}, {"outdated", Luck::Outdated},     {"drop", Luck::Drop},
    {"slow", Luck::Slow},       {"cut", Luck::Cut},       {"unanswered", Luck::Unanswered}, {"garbage", Luck::Garbage},
    {"twisted", Luck::Twisted}, {"noise", Luck::Noise},
};

// Takes "@3" or "*1" off the end of a text.
static bool takeNumber(std::string_view& text, char mark, int& into) {
  auto at = text.rfind(mark);
  if (at == text.npos) return true;
  auto number = asNumber<int>(text.substr(at + 1));
  text = text.substr(0, at);
  into = number.value_or(into);
  return number.has_value();
}

std::optional<Misfortune> readMisfortune(std::string_view text) {
  Misfortune m;
  if (!takeNumber(text, '*', m.times) || !takeNumber(text, '@', m.after)) return {};
  auto first = text.find(':'), last = text.rfind(':');
  if (first == text.npos) return {};
  m.server = text.substr(0, first);
  if (last > first) m.step = text.substr(first + 1, last - first - 1);
  for (auto [name, luck] : Names)
    if (name == text.substr(last + 1)) {
      m.luck = luck;
      return m;
    }
  return {};
}

bool Misfortunes::add(std::string_view text) {
  auto m = readMisfortune(text);
  if (m) add(*m);
  return m.has_value();
}

static bool belongs(std::string_view server, std::string_view wanted) {
  return server == wanted || server.substr(0, server.find_last_not_of("0123456789") + 1) == wanted;
}

Luck Misfortunes::meet(std::string_view server, std::string_view step, bool goingOut) {
  if (!goingOut) say("Asked", server, step);  // by the names that a misfortune takes
  for (auto& m : all_) {
    if (!m.times || (m.luck >= Luck::Cut) != goingOut || !belongs(server, m.server)) continue;
    if (!m.step.empty() && m.step != step) continue;
    if (m.after > 0) {
      --m.after;
      continue;
    }
    if (m.times > 0) --m.times;
    return m.luck;
  }
  return Luck::Good;
}

std::string anything(std::mt19937& chance, std::size_t count) {
  std::string bytes(count, '\0');
  for (auto& byte : bytes) byte = char(chance());
  return bytes;
}

// Hostile values: boundary numbers, and characters with a special meaning in text formats.
static std::string odd(std::mt19937& chance) {
  static constexpr int64_t Numbers[] = {0,  1,        2,        3,         4,         11,        12,
                                        -1, INT8_MAX, INT8_MIN, INT16_MAX, INT32_MAX, INT32_MIN, INT64_MAX};
  static constexpr const char* Signs[] = {"-1", "99999999999999999999", "1e999", "\"", "<", "&", "%", "../", "\xF0\x9F"};
  if (chance() % 4 == 0) return Signs[chance() % std::size(Signs)];
  auto number = Numbers[chance() % std::size(Numbers)];
  return {reinterpret_cast<const char*>(&number), std::size_t(1) << chance() % 4};
}

std::string twisted(std::mt19937& chance, std::string bytes) {
  static constexpr std::size_t Head = 60;  // most records have their seats, counts and cards here
  for (auto changes = 1 + chance() % 4; changes > 0 && !bytes.empty(); --changes) {
    auto at = chance() % (chance() % 2 ? std::min(bytes.size(), Head) : bytes.size());
    auto piece = bytes.substr(at, 1 + chance() % 24);
    switch (chance() % 12) {
      case 0:
        bytes.resize(at);
        break;
      case 1:
        bytes.erase(at, piece.size());
        break;
      case 2:
        bytes.insert(at, anything(chance, piece.size()));
        break;
      case 3:
        for (auto times = 1U << chance() % 12; times > 0; --times) bytes.insert(at, piece);
        break;
      case 4:
        bytes.insert(at, odd(chance));
        break;
      default:
        auto other = odd(chance);
        bytes.replace(at, other.size(), other);
    }
  }
  return bytes;
}
