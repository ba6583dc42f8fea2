// What a winning hand is worth: its patterns and the circumstances of the win.
#pragma once
#include <cstdint>

namespace cmd {
// Patterns: the best one sets the base of the fan rank.
inline constexpr uint32_t CHR_PING_HU = 0x00000001;
inline constexpr uint32_t CHR_DUI_DUI_HU = 0x00000002;  // all pungs
inline constexpr uint32_t CHR_QING_DUI = 0x00000004;    // one suit, all pungs
inline constexpr uint32_t CHR_JIANG_DUI = 0x00000008;   // all pungs of 2, 5 and 8
inline constexpr uint32_t CHR_QING_YI_SE = 0x00000010;  // one suit
inline constexpr uint32_t CHR_WU_DUI = 0x00000020;      // five pairs
inline constexpr uint32_t CHR_QING_WU_DUI = 0x00000040;
inline constexpr uint32_t CHR_JIANG_WU_DUI = 0x00000080;
inline constexpr uint32_t CHR_LONG_WU_DUI = 0x00000100;  // with four of a kind
inline constexpr uint32_t CHR_QLONG_WU_DUI = 0x00000200;
inline constexpr uint32_t CHR_JLONG_WU_DUI = 0x00000400;
inline constexpr uint32_t CHR_QJLONG_WU_DUI = 0x00000800;
inline constexpr uint32_t CHR_TAKE_YI_JIU = 0x00001000;  // a 1 or 9 in every set and the pair
inline constexpr uint32_t CHR_DUI_TAKE_YI_JIU = 0x00002000;
inline constexpr uint32_t CHR_LDUI_TAKE_YI_JIU = 0x00004000;
inline constexpr uint32_t CHR_QING_TAKE_YI_JIU = 0x00008000;
inline constexpr uint32_t CHR_TIAN_HU = 0x00010000;  // dealt
inline constexpr uint32_t CHR_DI_HU = 0x00020000;    // with the first draw
// Additions: each raises the rank.
inline constexpr uint32_t CHR_BREAK_YI_JIU = 0x00100000;  // no 1 or 9 anywhere
inline constexpr uint32_t CHR_GANG_KAI = 0x00200000;      // on the card drawn after a gang
inline constexpr uint32_t CHR_GANG_PAO = 0x00400000;      // on the discard after a gang
inline constexpr uint32_t CHR_QIANG_GANG = 0x00800000;    // robbed a gang
inline constexpr uint32_t CHR_HAI_DI_LAO = 0x01000000;    // on the last card drawn
inline constexpr uint32_t CHR_HAI_DI_PAO = 0x02000000;    // on the last discard
inline constexpr uint32_t CHR_BAO_JIAO = 0x04000000;      // the winner had reported
inline constexpr uint32_t MASK_CHI_HU_RIGHT = 0x0FFFFFFF;
}  // namespace cmd

class ChiHuRight {
 public:
  uint32_t m_dwRight = 0;
  uint8_t m_cbGengCount = 0;  // kinds of which the winner has all four
  uint8_t m_cbQiaCount = 0;   // runs closed by their middle 5

  ChiHuRight() = default;
  ChiHuRight(const ChiHuRight& other)
      : m_dwRight(other.m_dwRight) {}  // the counts belong to one reading: assign() takes them along
  ChiHuRight& operator=(const ChiHuRight&) = default;

  void setEmpty() { *this = ChiHuRight(); }
  bool isEmpty() const { return m_dwRight == 0; }
  void assign(const ChiHuRight& other) { *this = other; }
  void setRightData(uint32_t bits) { m_dwRight = bits; }  // keeps the counts; no rule here needs it
  ChiHuRight& andAssign(uint32_t mask) { return m_dwRight &= mask, *this; }
  ChiHuRight& orAssign(uint32_t bits) { return m_dwRight |= bits, *this; }
  bool has(uint32_t bits) const { return (m_dwRight & bits) != 0; }
};
