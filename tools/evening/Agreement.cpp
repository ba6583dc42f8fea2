#include "tools/evening/Agreement.h"

#include "game/sparrowkvmj/rules/GameLogic.h"

using namespace cmd;

std::vector<CardData> pileOf(const PlayScene& server, uint16_t chair) {
  auto& cards = server.cbDiscardCard[chair];
  std::vector<CardData> pile(cards.begin(), cards.begin() + server.cbDiscardCount[chair]);
  if (server.wOutCardUser == chair) pile.push_back(server.cbOutCardData);
  return pile;
}

static CardIndex handOf(const PlayScene& server, uint16_t chair) {
  CardIndex hand;
  auto& cards = server.cbCardData[chair];
  GameLogic::SwitchToCardIndex({cards.begin(), cards.begin() + server.cbCardCount[chair]}, hand);
  return hand;
}

std::string difference(const TableModel& client, const PlayScene& server, uint16_t own) {
  std::string all;
  auto same = [&all](bool yes, const char* what, int chair = -1) {
    if (!yes) all += (all.empty() ? "" : ", ") + std::string(what) + (chair < 0 ? "" : " of chair " + std::to_string(chair));
  };
  same(client.m_wBankerUser == server.wBankerUser, "banker");
  same(client.m_wCurrentUser == server.wCurrentUser, "turn");
  same(client.m_wCurrBaoUser == server.wCurrBaoUser, "report");
  same(client.m_cbLeftCardCount == server.cbLeftCardCount, "wall");
  same(client.m_cbActionMask == server.cbActionMask, "offer");
  same(client.m_cbCardIndex == handOf(server, own), "hand");
  for (uint16_t c = 0; c < PLAYER_COUNT; ++c) {
    auto& melds = server.WeaveItemArray[c];
    same(client.m_WeaveItemArray[c] == Melds(melds.begin(), melds.begin() + server.cbWeaveCount[c]), "melds", c);
    same(client.m_cbDiscard[c] == pileOf(server, c), "discards", c);
    same(client.m_cbChiHuCard[c] == server.cbChiHuCardData[c], "win", c);
    same(client.m_bBaoHuFlag[c] == (server.bUserBaoFlag[c] == 1), "reported", c);
  }
  return all;
}
