#include "practice/table/Scripts.h"

#include <algorithm>

#include "practice/table/Wall.h"

using namespace cmd;

namespace {

struct Script {
  std::string_view name;
  int banker;                                        // seats after the player in play order
  std::array<std::string_view, PLAYER_COUNT> hands;  // the banker's first
  std::string_view draws;
};

constexpr Script scripts[] = {
    // The player reports with one of four discards; with 6t away the hand waits for 5t, which comes with the next own draw.
    {"report", 0, {"112233444s56t", "5799s113799t", "568s2244688t"}, "97s5t"},
    // A hand that has won before it begins.
    {"heavenly", 0, {"111234s678t55t", "", ""}, ""},
    // The first draw makes five pairs and an odd 7t.
    {"request", 2, {"5s2489s13489t7s", "113366s2257t", "4578s14689t9s"}, "5t"},
    // The banker throws away a 5s that the player and the third seat both wait for.
    {"two winners", 2, {"5s1233457776t", "1112224s6s99t", "33346777s88t"}, ""},
    // The player takes a pung of the banker's 5s, lets 2s go and draws the 8s that he then waits for.
    {"pung and win", 2, {"5s1233457776t", "55s111s999s8s2s", "367s1248899t"}, "9s4s8s"},
    // The player takes a pung of 5s, and draws the fourth while holding all 8t.
    {"two gangs", 2, {"1199s113467t5s", "5537s588889t", "24678s24569t"}, "295s"},
};

}  // namespace

std::vector<std::string_view> scriptNames() {
  std::vector<std::string_view> names;
  for (auto& script : scripts) names.push_back(script.name);
  return names;
}

std::optional<ScriptedHand> scriptedHand(std::string_view name, Chair player) {
  auto script = std::ranges::find_if(scripts, [=](const Script& one) { return one.name == name; });
  if (script == std::end(scripts)) return std::nullopt;
  auto& hands = script->hands;
  return ScriptedHand{scriptedWall({cardsOf(hands[0]), cardsOf(hands[1]), cardsOf(hands[2])}, cardsOf(script->draws)),
                      Chair((player + 2 * script->banker) % PLAYER_COUNT)};
}
