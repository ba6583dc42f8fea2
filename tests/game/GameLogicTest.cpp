#include "game/sparrowkvmj/rules/GameLogic.h"

#include <gtest/gtest.h>

#include "game/sparrowkvmj/rules/Choices.h"
#include "tests/support/Hands.h"

using namespace cmd;

TEST(Cards, HaveTheirSlots) {
  struct Case {
    CardData card;
    int slot, suit, value;
  };
  for (auto& [card, slot, suit, value] : {Case{0x11, 10, 1, 1}, {0x19, 18, 1, 9}, {0x21, 19, 2, 1}, {0x29, 27, 2, 9}}) {
    EXPECT_EQ(GameLogic::SwitchToCardIndex(card), slot);
    EXPECT_EQ(GameLogic::SwitchToCardData(slot), card);
    EXPECT_EQ(GameLogic::GetCardColor(card), suit);
    EXPECT_EQ(GameLogic::GetCardValue(card), value);
  }
  for (CardData none : std::vector<CardData>{0x00, 0xFF, 0x1A, 0x20, 0x31}) {
    EXPECT_FALSE(GameLogic::SwitchToCardIndex(none)) << int{none};
    EXPECT_FALSE(GameLogic::GetCardValue(none)) << int{none};
  }
  for (int slot : {0, 1, 9, 28}) EXPECT_EQ(GameLogic::SwitchToCardData(slot), 0);

  auto hand = handOf("1s");
  GameLogic::SwitchToCardIndex({0x11, 0, 0xFF, 0x11}, hand);
  EXPECT_EQ(hand, handOf("111s"));
  EXPECT_EQ(GameLogic::SwitchToCardData(handOf("2t33s")), cardsOf("33s2t"));
}

TEST(ChiHuRight, MasksAndTests) {
  ChiHuRight right;
  right.orAssign(CHR_QING_YI_SE | CHR_DUI_DUI_HU);
  EXPECT_FALSE(right.has(0));
  EXPECT_TRUE(right.has(0x12));
  EXPECT_EQ(right.andAssign(0xFFFFFFFD).m_dwRight, CHR_QING_YI_SE);
  right.m_cbGengCount = 1;
  right.setRightData(0);
  EXPECT_TRUE(right.isEmpty());
}

TEST(GameLogic, ReadsHandsInOrder) {
  struct Case {
    const char* hand;
    int melds;
    std::vector<std::string> readings;  // p: pung, r: run, each with its first card, then the pair
  };
  auto pung = [](const char* c) { return pungOf(cardOf(c), 0); };
  auto kinds = [](const AnalyseItem& reading) {
    std::string text;
    for (auto& set : reading.WeaveArray) text += (set.wWeaveKind == WIK_LEFT ? "r" : "p") + std::to_string(set.cbCenterCard & 15);
    return text + "+" + std::to_string(reading.cbCardEye & 15);
  };
  Melds three{pung("1s"), pung("2s"), pung("3s")};
  std::vector<Case> cases{{"11122233355s", 0, {"p1p2p3+5", "r1r1r1+5"}},
                          {"11122334s555t", 0, {"r1r2p5+1", "r1r2p5+1"}},  // once for each copy of the run
                          {"12s", 3, {}},
                          {"55s", 3, {"p1p2p3+5"}}};
  for (auto& [hand, melds, expected] : cases) {
    auto readings = GameLogic::AnalyseCard(handOf(hand), melds ? three : Melds{});
    ASSERT_TRUE(readings);
    ASSERT_EQ(readings->size(), expected.size()) << hand;
    for (std::size_t i = 0; i < expected.size(); ++i) EXPECT_EQ(kinds((*readings)[i]), expected[i]) << hand;
  }
  EXPECT_FALSE(GameLogic::AnalyseCard(handOf("1112223334s"), {}));    // 10
  EXPECT_FALSE(GameLogic::AnalyseCard(handOf("111222333444s"), {}));  // 12
}

TEST(GameLogic, JudgesWins) {
  struct Case {
    const char *hand, *card;
    uint32_t rights;
    int rank, geng, qia;
    Melds melds;
  };
  Melds laid{pungOf(0x19, 0), gangOf(0x21, 0, false)};
  std::vector<Case> cases{
      {"1112223335s", "5s", CHR_QING_DUI, 4, 0, 0, {}},
      {"222555s8885t", "5t", CHR_JIANG_DUI | CHR_BREAK_YI_JIU, 7, 0, 0, {}},
      {"222555s7778t", "8t", CHR_DUI_DUI_HU | CHR_BREAK_YI_JIU, 3, 0, 0, {}},
      {"123789s9991t", "1t", CHR_PING_HU | CHR_TAKE_YI_JIU, 5, 0, 0, {}},
      {"1237899991s", "1s", CHR_QING_TAKE_YI_JIU, 6, 1, 0, {}},
      {"234s9t", "9t", CHR_PING_HU, 1, 1, 0, laid},
      {"46s222333t77s", "5s", CHR_PING_HU | CHR_BREAK_YI_JIU, 2, 0, 1, {}},
      {"4s456t222333t", "4s", CHR_PING_HU | CHR_BREAK_YI_JIU, 2, 0, 0, {}},  // a middle 5 that was there before
      {"1112223334s", "6s", 0, 0, 0, 0, {}}};
  for (auto& [hand, card, rights, rank, geng, qia, melds] : cases) {
    ChiHuRight right;
    auto result = GameLogic::AnalyseChiHuCard(handOf(hand), melds, cardOf(card), right, false);
    EXPECT_EQ(result, rights ? WIK_CHI_HU : WIK_NULL) << hand;
    EXPECT_EQ(right.m_dwRight, rights) << hand;
    EXPECT_EQ(GameLogic::GetChiHuActionRank(right), rank) << hand;
    EXPECT_EQ(right.m_cbGengCount, geng) << hand;
    EXPECT_EQ(right.m_cbQiaCount, qia) << hand;
  }
  ChiHuRight kept;
  kept.setRightData(CHR_JIANG_DUI | CHR_BREAK_YI_JIU | CHR_BAO_JIAO);
  EXPECT_EQ(GameLogic::AnalyseChiHuCard(handOf("1112223335s"), {}, 0, kept, false), WIK_NULL);
  EXPECT_EQ(GameLogic::GetChiHuActionRank(kept), 9);
  kept.setRightData(CHR_GANG_KAI);
  EXPECT_EQ(GameLogic::GetChiHuActionRank(kept), 1);
}

TEST(GameLogic, FindsReports) {
  struct Case {
    const char *hand, *discards;
  };
  for (auto& [hand, discards] : {Case{"112233444s56t", "14s56t"},
                                 {"113366s22579t", "579t"},  // four pairs, no standard wait
                                 {"1133366s2259t", "3s59t"},
                                 {"111166s22579t", "579t"},  // four of a kind are two pairs
                                 {"113369s22579t", ""},
                                 {"113366s2257t", "57t"}})  // ten cards: only the pairs count
    EXPECT_EQ(GameLogic::AnalyseBaoCard(handOf(hand), {}), cardsOf(discards)) << hand;
}

TEST(GameLogic, TellsWhatAHandWaitsFor) {
  struct Case {
    const char *hand, *seen;
    std::vector<std::string> entries;  // discard: card, fan, left ...
  };
  std::vector<Case> cases{
      {"112233444s5t", "", {"255: 37 f1 l3"}},
      {"112233444s5t", "55t", {"255: 37 f1 l1"}},
      {"112233444s5t", "5555t", {"255: 37 f1 l0"}},
      {"112233444s56t", "", {"17: 36 f1 l4 39 f1 l4", "20: 36 f1 l4 39 f1 l4", "37: 38 f1 l3", "38: 37 f1 l3"}},
      {"5555s234678t1s", "", {"21: 17 f1 l3"}},  // the card of which the hand has four is no wait
      {"222555s8885t", "", {"255: 37 f6 l3"}},
      {"13579s13579t2s", "", {}}};
  for (auto& [hand, seen, expected] : cases) {
    std::vector<std::string> entries;
    for (auto& tips : GameLogic::AnalyseTingCard(handOf(hand), handOf(seen), {})) {
      auto& text = entries.emplace_back(std::to_string(tips.cbOutCardData) + ":");
      for (std::size_t i = 0; i < tips.cbTipsCount; ++i)
        text += " " + std::to_string(tips.cbChiHuCard[i]) + " f" + std::to_string(tips.cbChiHuFan[i]) + " l" +
                std::to_string(tips.cbLastCount[i]);
    }
    EXPECT_EQ(entries, expected) << hand << " seen " << seen;
  }
}

TEST(Choices, ListEveryWayToAct) {
  OwnCards gangs{handOf("5s8888t"), {pungOf(0x15, 1), pungOf(0x11, 1)}, {}};
  SelectCardInfo add{WIK_JIA_GANG, 0x15, 1, {0x15}}, four{WIK_GANG, 0x28, 4, {0x28, 0x28, 0x28, 0x28}};
  using List = std::vector<SelectCardInfo>;
  EXPECT_EQ(getSelectCardInfo(WIK_GANG | WIK_JIA_GANG, gangs, 0x28, true), (List{add, four}));
  EXPECT_EQ(getSelectCardInfo(WIK_GANG, {gangs.hand, gangs.melds, {0x28}}, 0x28, true), List{add});
  EXPECT_EQ(getSelectCardInfo(WIK_GANG, {handOf("888t"), {}, {0x28}}, 0x28, false),
            (List{{WIK_GANG, 0x28, 3, {0x28, 0x28, 0x28}}}));
  EXPECT_EQ(getSelectCardInfo(WIK_QING_HU, {handOf("113366s22557t"), {}, {}}, 0x25, true),
            (List{{WIK_QING_HU, 0x27, 1, {0x27}}}));
  EXPECT_EQ(getSelectCardInfo(WIK_BAO_HU, {handOf("112233444s56t"), {}, {}}, 0, true).size(), 4u);
}
