// The words of the game: cards, melds, what a player may do and how a hand was won.
#pragma once
#include <array>
#include <cstdint>
#include <string_view>
#include <vector>

using CardData = uint8_t;  // suit 1 or 2 in the high half, value 1 to 9 in the low half; 0: no card

namespace cmd {
inline constexpr uint16_t INVALID_CHAIR = 65535;
inline constexpr int PLAYER_COUNT = 3;    // chairs that play
inline constexpr int GAME_PLAYER = 4;     // entries of every per-chair array on the wire
inline constexpr int MAX_INDEX = 27;      // slots of a CardIndex
inline constexpr int MAX_COUNT = 11;      // most cards of a hand
inline constexpr int MAX_WEAVE = 3;       // most melds of a player
inline constexpr int MAX_REPERTORY = 72;  // cards in the wall
inline constexpr int FIRST_INDEX = 10;    // slots 1 to 9 belong to a suit that is not played

inline constexpr CardData CARD_BACK = 0xFF;
inline constexpr uint8_t MASK_COLOR = 0xF0, MASK_VALUE = 0x0F;

// What a player may do, or did.
inline constexpr uint8_t WIK_NULL = 0x00;
inline constexpr uint8_t WIK_LEFT = 0x01;  // a run, in readings of a hand only
inline constexpr uint8_t WIK_PENG = 0x02;
inline constexpr uint8_t WIK_GANG = 0x04;      // exposed or concealed
inline constexpr uint8_t WIK_JIA_GANG = 0x08;  // the fourth card laid to an own pung
inline constexpr uint8_t WIK_BAO_HU = 0x10;    // report: declares that the hand is ready
inline constexpr uint8_t WIK_QING_HU = 0x20;   // request a win with five pairs
inline constexpr uint8_t WIK_CHI_HU = 0x40;
inline constexpr uint8_t WIK_DIAN_PAO = 0x80;

// How a hand was won.
inline constexpr uint16_t WIK_EX_CHI_BAO_HU = 0x0001;   // caught a player who had reported
inline constexpr uint16_t WIK_EX_CHI_QING_HU = 0x0002;  // caught the card of a requested win
inline constexpr uint16_t WIK_EX_TIAN_HU = 0x0100;
inline constexpr uint16_t WIK_EX_DI_HU = 0x0200;
inline constexpr uint16_t WIK_EX_FANG_PAO = 0x0400;
inline constexpr uint16_t WIK_EX_CHI_HU = 0x0800;
inline constexpr uint16_t WIK_EX_ZIMO = 0x1000;
inline constexpr uint16_t WIK_EX_GANG_PAO = 0x2000;
inline constexpr uint16_t WIK_EX_GANG_KAI = 0x4000;
inline constexpr uint16_t WIK_EX_QING_HU = 0x8000;
inline constexpr uint16_t WIK_EX_LIU_JU = 0x0110;  // a value of its own, not a set of bits
}  // namespace cmd

// How many of each kind: slots 10 to 18 are suit 1, 19 to 27 suit 2. Slot 0 is never used.
class CardIndex {
 public:
  uint8_t& operator[](int slot) { return counts_[std::size_t(slot)]; }
  uint8_t operator[](int slot) const { return counts_[std::size_t(slot)]; }
  auto begin() const { return counts_.begin(); }
  auto end() const { return counts_.end(); }
  bool operator==(const CardIndex&) const = default;

 private:
  std::array<uint8_t, cmd::MAX_INDEX + 1> counts_{};
};

struct WeaveItem {
  uint8_t wWeaveKind = cmd::WIK_NULL;  // WIK_PENG, WIK_GANG or WIK_JIA_GANG; 0: empty slot
  CardData cbCenterCard = 0;
  uint8_t cbPublicCard = 1;  // 0: a gang from the own hand alone
  uint16_t wProvideUser = cmd::INVALID_CHAIR;
  std::array<CardData, 4> cbCardData{};
  std::array<uint8_t, 4> cbCardCount{};

  constexpr void wire(auto& io) { io(wWeaveKind, cbCenterCard, cbPublicCard, wProvideUser, cbCardData, cbCardCount); }
  bool operator==(const WeaveItem&) const = default;
  bool isGang() const { return (wWeaveKind & (cmd::WIK_GANG | cmd::WIK_JIA_GANG)) != 0; }
  bool isConcealed() const { return wWeaveKind == cmd::WIK_GANG && !cbPublicCard; }
};
using Melds = std::vector<WeaveItem>;

WeaveItem pungOf(CardData, uint16_t provider);
WeaveItem gangOf(CardData, uint16_t provider, bool concealed);
void addFourth(WeaveItem& pung);                    // an add-to-pung gang
void takeFourthBack(WeaveItem& gang);               // the gang was robbed
std::vector<CardData> meldFaces(const WeaveItem&);  // as it lies on the table: a concealed gang shows three backs
std::vector<CardData> withoutFirst(std::vector<CardData>, CardData);
std::vector<CardData> cardsOf(std::string_view);  // as people write them: "112233444s5t" is suit 1 (s) and suit 2 (t)
