#include "game/sparrowkvmj/engine/GameSounds.h"

#include <algorithm>

#include "game/sparrowkvmj/protocol/CMD_Game.h"
#include "game/sparrowkvmj/rules/GameLogic.h"

using namespace cmd;

namespace {

struct Saying {
  uint16_t code;
  const char *mandarin, *dialect;
  int ways;  // in dialect; 1: the name bears no number
};
constexpr Saying Sayings[] = {{WIK_PENG, "peng", "peng", 3},
                              {WIK_GANG, "gang", "gang", 3},
                              {WIK_JIA_GANG, "gang", "gang", 3},
                              {WIK_BAO_HU, "ting", "bao_hu", 1},
                              {WIK_QING_HU, "chi_hu", "qing_hu", 1},
                              {WIK_CHI_HU, "chi_hu", "chi_hu", 2},
                              {WIK_EX_TIAN_HU, "chi_hu", "tian_hu", 1},
                              {WIK_EX_DI_HU, "chi_hu", "di_hu", 1},
                              {WIK_EX_CHI_HU, "chi_hu", "chi_hu", 2},
                              {WIK_EX_ZIMO, "chi_hu", "zimo", 1},
                              {WIK_EX_GANG_PAO, "chi_hu", "gang_pao", 1},
                              {WIK_EX_GANG_KAI, "chi_hu", "gang_kai", 1}};

std::string voice(Speaker who, const std::string& words) {
  return std::string("sound/") + (who.mandarin ? "p_" : "s_") + (who.male ? "1_" : "0_") + words + ".wav";
}

}  // namespace

std::string actionVoice(Speaker who, uint16_t code, std::mt19937& chance) {
  auto saying = std::ranges::find_if(Sayings, [=](auto& one) { return one.code == code; });
  if (saying == std::end(Sayings)) return {};
  if (who.mandarin) return voice(who, saying->mandarin);
  if (saying->ways == 1) return voice(who, saying->dialect);
  return voice(who,
               std::string(saying->dialect) + "_" + std::to_string(std::uniform_int_distribution(0, saying->ways - 1)(chance)));
}

std::string cardVoice(Speaker who, CardData card) {
  auto suit = GameLogic::GetCardColor(card), value = GameLogic::GetCardValue(card);
  return suit && value ? voice(who, (*suit == 1 ? "s_" : "t_") + std::to_string(*value)) : std::string();
}

std::string phraseVoice(Speaker who, int index) { return voice(who, "item_" + std::to_string(index)); }
