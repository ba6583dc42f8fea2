// The whole state of the table, for a player who sits down or reconnects.
#pragma once
#include "game/sparrowkvmj/protocol/CMD_Game.h"

namespace cmd {

struct FreeScene {
  uint16_t wBankerUser = INVALID_CHAIR;
  PerChair<bool> bTrustee{};
  int64_t lCellScore = 0;
  bool bAllowJoin = false, bIsRuleSetting = false;
  PerChair<int64_t> lTurnScore{}, lCollectScore{};
  constexpr void wire(auto& io) { io(wBankerUser, bTrustee, lCellScore, bAllowJoin, bIsRuleSetting, lTurnScore, lCollectScore); }
  bool sound() const;
};
static_assert(wireSize<FreeScene> == 80);

struct TransferInfo {
  uint8_t cbTransferValid = 0, cbGameActionIndex = 0, cbTransferCount = 0;
  PerChair<int64_t> lTransferScore{};
  constexpr void wire(auto& io) { io(cbTransferValid, cbGameActionIndex, cbTransferCount, lTransferScore); }
};
static_assert(wireSize<TransferInfo> == 35);

struct PlayScene {
  uint16_t wBankerUser = INVALID_CHAIR;
  uint16_t wCurrentUser = INVALID_CHAIR;  // nobody while claims on a discard are open
  uint16_t wCurrBaoUser = INVALID_CHAIR;
  int64_t lCellScore = 0;
  int32_t lSiceCount = 0;
  PerChair<uint8_t> cbUserStatus{};
  CardData cbActionCard = 0;
  uint8_t cbActionMask = WIK_NULL;  // the open offer to the own seat
  uint8_t cbLeftCardCount = 0, bSelfTrustee = 0, bAllowJoin = 0;
  uint16_t wOutCardUser = INVALID_CHAIR;
  CardData cbOutCardData = 0;  // the last discard, which is not yet in its pile
  PerChair<uint8_t> cbDiscardCount{};
  PerChair<std::array<CardData, MAX_DISCARD>> cbDiscardCard{};
  PerChair<uint8_t> cbCardCount{};
  PerChair<HandCards> cbCardData{};  // the own hand, and those of winners
  CardData cbSendCardData = 0;       // the card drawn last
  PerChair<CardData> cbChiHuCardData{};
  PerChair<uint8_t> cbWeaveCount{};
  PerChair<std::array<WeaveItem, MAX_WEAVE>> WeaveItemArray{};
  HeapInfo heap;
  PerChair<int64_t> lTurnScore{}, lCollectScore{};
  PerChair<uint8_t> bUserBaoFlag{};
  PerChair<uint16_t> wUserHuKind{};
  uint8_t cbGameActionCount = 0;
  std::array<PerChair<int32_t>, MAX_ACTION> nGameActionFanShu{};
  std::array<GameAction, MAX_ACTION> GameActionArray{};
  std::array<TransferInfo, PLAYER_COUNT> TransferInfoArray{};
  std::array<CardData, 3> cbNoGangCard{};
  constexpr void wire(auto& io) {
    io(wBankerUser, wCurrentUser, wCurrBaoUser, lCellScore, lSiceCount, cbUserStatus, cbActionCard, cbActionMask);
    io(cbLeftCardCount, bSelfTrustee, bAllowJoin, wOutCardUser, cbOutCardData, cbDiscardCount, cbDiscardCard, cbCardCount);
    io(cbCardData, cbSendCardData, cbChiHuCardData, cbWeaveCount, WeaveItemArray, heap, lTurnScore, lCollectScore, bUserBaoFlag);
    io(wUserHuKind, cbGameActionCount, nGameActionFanShu, GameActionArray, TransferInfoArray, cbNoGangCard);
  }
  bool sound() const;
  bool soundFor(uint16_t chair) const;
};
static_assert(wireSize<PlayScene> == 1124);

}  // namespace cmd
