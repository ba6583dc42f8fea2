#include "practice/Misfortune.h"

#include <charconv>
#include <utility>

static constexpr std::pair<std::string_view, Luck> Names[] = {
    {"silent", Luck::Silent},   {"refuse", Luck::Refuse},   {"outdated", Luck::Outdated},
    {"drop", Luck::Drop},       {"slow", Luck::Slow},       {"cut", Luck::Cut},
    {"garbage", Luck::Garbage}, {"twisted", Luck::Twisted}, {"noise", Luck::Noise},
};

// Takes "@3" or "*1" off the end of a text.
static bool takeNumber(std::string_view& text, char mark, int& into) {
  auto at = text.rfind(mark);
  if (at == text.npos) return true;
  auto digits = text.substr(at + 1);
  auto [end, wrong] = std::from_chars(digits.data(), digits.data() + digits.size(), into);
  text = text.substr(0, at);
  return wrong == std::errc{} && end == digits.data() + digits.size();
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
  for (auto& byte : bytes) byte = static_cast<char>(chance());
  return bytes;
}

std::string twisted(std::mt19937& chance, std::string body) {
  static constexpr char Odd[] = {0, 1, 2, 3, 4, 11, 12, 127, -128, -1};
  static constexpr std::size_t Head = 60;  // where seats, counts and cards stand
  if (body.empty() || chance() % 3) return body;
  switch (chance() % 8) {
    case 0:
      return body.substr(0, chance() % body.size());
    case 1:
      return body + anything(chance, chance() % Head);
    default:
      for (auto wrong = 1 + chance() % 4; wrong; --wrong)
        body[chance() % std::min(body.size(), Head)] = Odd[chance() % std::size(Odd)];
      return body;
  }
}
