// The facts of a private table that go into an invitation.
#pragma once
#include <cstdint>
#include <string>

struct Invitation {
  uint16_t wKindID = 0;
  uint32_t dwMappedNum = 0;
  uint8_t cbSettleKind = 0;  // SETTLE_KIND_*
  uint32_t dwPlayTime = 0;   // seconds
  uint16_t wPlayCount = 0;
  int64_t lBaseScore = 0;  // 0: the room has none

  static Invitation to(const auto& table) {
    return {table.wKindID, table.dwMappedNum, table.cbSettleKind, table.dwPlayTime, table.wPlayCount, table.lBaseScore};
  }
  std::string title() const;       // the game's name, else the platform's
  std::string settleText() const;  // "8局", "30分钟", or nothing
  std::string description(const std::string& message) const;
  std::string link() const;  // of the web page that leads into the room
};

std::string ShareMessage(int kind);  // what the lobby's pages send with an invitation
