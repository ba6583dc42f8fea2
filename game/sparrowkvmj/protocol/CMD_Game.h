// What the table server and the client say to each other during a hand. Every record knows its sub code and its own check.
#pragma once
#include "game/sparrowkvmj/rules/Cards.h"
#include "wire/Wire.h"

namespace cmd {

inline constexpr uint16_t GAME_SCENE_FREE = 0, GS_PLAYING = 102;                            // game status
inline constexpr uint8_t GAME_ACTION_NULL = 0, GAME_ACTION_WIND = 1, GAME_ACTION_RAIN = 2;  // the two payments for a gang
inline constexpr uint8_t GAME_ACTION_CHI_HU = 4;
inline constexpr uint8_t OUT_CARD_JIA_GANG = 1, OUT_CARD_QING_HU = 2;  // what a discard request means beside a plain discard
inline constexpr int MAX_DISCARD = 60, MAX_ACTION = 20;
inline constexpr uint16_t PHRASE_COUNT = 8;

enum ServerSub : uint16_t {
  SUB_S_GAME_START = 100,
  SUB_S_OUT_CARD = 101,
  SUB_S_SEND_CARD = 102,
  SUB_S_NOGANG_INFO = 103,
  SUB_S_OPERATE_NOTIFY = 104,
  SUB_S_OPERATE_RESULT = 105,
  SUB_S_CHIHU_RESULT = 107,
  SUB_S_GAME_END = 108,
  SUB_S_TRUSTEE = 109,
  SUB_S_VOICEPHRASE = 110,
  SUB_S_GAME_ACTION_NOTIFY = 112,
  SUB_S_GAME_RULE_SETTING = 113,
  SUB_S_GAME_RULE_NOTIFY = 114,
  SUB_S_BAO_HU_NOTIFY = 115,
  SUB_S_TRANSFER_NOTIFY = 116,
};
enum ClientSub : uint16_t {
  SUB_C_OUT_CARD = 1,
  SUB_C_OPERATE_CARD = 2,
  SUB_C_TRUSTEE = 3,
  SUB_C_SEND_CARD = 4,  // never sent
  SUB_C_VOICEPHRASE = 5,
  SUB_C_GAME_RULE_SETTING = 7,
  SUB_C_USER_BAO_HU = 8,
};

template <class T>
using PerChair = std::array<T, GAME_PLAYER>;
using HandCards = std::array<CardData, MAX_COUNT>;

// The record as the player on that chair reads it: some fields count for one chair alone, and soundFor() checks those.
template <class Record>
std::optional<Record> readFor(uint16_t chair, std::string_view body) {
  auto record = readRecord<Record>(body);
  if constexpr (requires { record->soundFor(chair); })
    if (record && !record->soundFor(chair)) record.reset();
  return record;
}

// ---- From the server

struct GameStart {
  static constexpr uint16_t Sub = SUB_S_GAME_START;
  int32_t lSiceCount = 0;  // two throws of two dice: second throw << 16 | first; a throw is first die << 8 | second
  uint16_t wBankerUser = 0, wCurrentUser = 0;
  uint16_t wCurrBaoUser = INVALID_CHAIR;  // who first decides on a report
  uint8_t cbActionMask = WIK_NULL;
  HandCards cbCardData{};  // the eleventh is the banker's
  constexpr void wire(auto& io) { io(lSiceCount, wBankerUser, wCurrentUser, wCurrBaoUser, cbActionMask, cbCardData); }
  bool sound() const;
  bool soundFor(uint16_t chair) const;
};
static_assert(wireSize<GameStart> == 22);

struct HeapInfo {  // where the wall was opened; follows the start in a recorded hand
  uint16_t wHeapHead = 0, wHeapTail = 0;
  PerChair<std::array<uint8_t, 2>> cbHeapCardInfo{};
  constexpr void wire(auto& io) { io(wHeapHead, wHeapTail, cbHeapCardInfo); }
};
static_assert(wireSize<HeapInfo> == 12);

struct OutCardNotify {
  static constexpr uint16_t Sub = SUB_S_OUT_CARD;
  uint8_t bTrusteeOut = 0;  // 1: the server chose card and moment, so the client has not played it yet
  uint16_t wOutCardUser = 0;
  CardData cbOutCardData = 0;
  constexpr void wire(auto& io) { io(bTrusteeOut, wOutCardUser, cbOutCardData); }
  bool sound() const;
};
static_assert(wireSize<OutCardNotify> == 4);

struct SendCardNotify {
  static constexpr uint16_t Sub = SUB_S_SEND_CARD;
  CardData cbCardData = 0;  // 0 in the copies of those who may not see it
  uint8_t cbActionMask = WIK_NULL;
  uint16_t wCurrentUser = 0;
  uint8_t bTail = 0;
  constexpr void wire(auto& io) { io(cbCardData, cbActionMask, wCurrentUser, bTail); }
  bool sound() const;
  bool soundFor(uint16_t chair) const;
};
static_assert(wireSize<SendCardNotify> == 5);

struct NoGangInfo {
  static constexpr uint16_t Sub = SUB_S_NOGANG_INFO;
  std::array<CardData, 3> cbNoGangCard{};
  constexpr void wire(auto& io) { io(cbNoGangCard); }
  bool sound() const;
};
static_assert(wireSize<NoGangInfo> == 3);

struct OperateNotify {
  static constexpr uint16_t Sub = SUB_S_OPERATE_NOTIFY;
  uint16_t wResumeUser = INVALID_CHAIR;
  uint8_t cbActionMask = WIK_NULL;
  CardData cbActionCard = 0;
  constexpr void wire(auto& io) { io(wResumeUser, cbActionMask, cbActionCard); }
  bool sound() const;
};
static_assert(wireSize<OperateNotify> == 4);

struct OperateResult {
  static constexpr uint16_t Sub = SUB_S_OPERATE_RESULT;
  uint16_t wOperateUser = 0, wProvideUser = 0;  // equal: with cards of its own
  uint8_t cbOperateCode = WIK_NULL;
  std::array<CardData, 3> cbOperateCard{};
  uint8_t cbUserAction = WIK_NULL;  // new offers to the claimer
  CardData cbExcludeCard = 0;
  constexpr void wire(auto& io) { io(wOperateUser, wProvideUser, cbOperateCode, cbOperateCard, cbUserAction, cbExcludeCard); }
  bool sound() const;
};
static_assert(wireSize<OperateResult> == 10);

struct ChiHuResult {
  static constexpr uint16_t Sub = SUB_S_CHIHU_RESULT;
  uint16_t wOperateUser = 0, wProvideUser = 0, wUserHuKind = 0;  // WIK_EX_*
  CardData cbOperateCard = 0;
  uint8_t bMultplePao = 0;  // one discard wins for several
  uint8_t bQingHuFlag = 0;
  uint8_t cbCardCount = 0;
  HandCards cbCardData{};  // with the winning card
  constexpr void wire(auto& io) {
    io(wOperateUser, wProvideUser, wUserHuKind, cbOperateCard, bMultplePao, bQingHuFlag, cbCardCount, cbCardData);
  }
  bool sound() const;
};
static_assert(wireSize<ChiHuResult> == 21);

struct UserSettlementInfo {
  std::array<int32_t, 2> nWindFanShu{}, nRainFanShu{};  // gained, and lost as a negative number
  PerChair<int32_t> nChiHuFanShu{};                     // of this chair's own win: its gain, and what each payer lost
  int64_t lTransferScore = 0;
  constexpr void wire(auto& io) { io(nWindFanShu, nRainFanShu, nChiHuFanShu, lTransferScore); }
};
static_assert(wireSize<UserSettlementInfo> == 40);

inline constexpr uint8_t TYPE_FLOWER_PIG = 0, TYPE_NOT_READY = 1, TYPE_READY = 2, TYPE_WON = 3;  // cbUserCardType

struct GameEnd {
  static constexpr uint16_t Sub = SUB_S_GAME_END;
  int64_t lCellScore = 0;
  PerChair<uint16_t> wProvideUser{INVALID_CHAIR, INVALID_CHAIR, INVALID_CHAIR, INVALID_CHAIR};
  uint16_t wEscapeUser = INVALID_CHAIR;
  uint8_t cbEscapeFanShu = 0;
  PerChair<uint8_t> cbGengCount{};
  PerChair<uint32_t> dwChiHuKind{};                  // WIK_EX_*
  PerChair<std::array<uint32_t, 2>> dwChiHuRight{};  // CHR_* in the first
  PerChair<int64_t> lGameScore{};
  PerChair<PerChair<int64_t>> lZiMoAddScore{};  // [winner][who gains or pays]
  PerChair<uint8_t> cbCardCount{};
  PerChair<HandCards> cbCardData{};
  PerChair<uint8_t> cbUserCardType{}, cbUserGengCount{}, cbUserQiaCount{}, cbCheckJiaoBeiShu{};
  PerChair<UserSettlementInfo> SettlementInfo{};
  constexpr void wire(auto& io) {
    io(lCellScore, wProvideUser, wEscapeUser, cbEscapeFanShu, cbGengCount, dwChiHuKind, dwChiHuRight, lGameScore, lZiMoAddScore);
    io(cbCardCount, cbCardData, cbUserCardType, cbUserGengCount, cbUserQiaCount, cbCheckJiaoBeiShu, SettlementInfo);
  }
  bool sound() const;
};
static_assert(wireSize<GameEnd> == 455);

struct TrusteeNotify {
  static constexpr uint16_t Sub = SUB_S_TRUSTEE;
  uint8_t bTrustee = 0;
  uint16_t wChair = 0;
  constexpr void wire(auto& io) { io(bTrustee, wChair); }
  bool sound() const;
};
static_assert(wireSize<TrusteeNotify> == 3);

struct VoicePhrase {
  static constexpr uint16_t Sub = SUB_S_VOICEPHRASE;
  uint16_t nPhraseIndex = 0, wPhraseUser = INVALID_CHAIR;
  constexpr void wire(auto& io) { io(nPhraseIndex, wPhraseUser); }
  bool sound() const;
};
static_assert(wireSize<VoicePhrase> == 4);

struct GameAction {
  uint8_t cbActionType = 0, cbActionCode = GAME_ACTION_NULL;
  uint16_t wOperaterUser = INVALID_CHAIR, wProvideUser = INVALID_CHAIR;
  constexpr void wire(auto& io) { io(cbActionType, cbActionCode, wOperaterUser, wProvideUser); }
};
static_assert(wireSize<GameAction> == 6);

struct GameActionNotify {
  static constexpr uint16_t Sub = SUB_S_GAME_ACTION_NOTIFY;
  GameAction action;
  PerChair<int32_t> nPerUserFanCount{};  // who gains and who pays
  constexpr void wire(auto& io) { io(action, nPerUserFanCount); }
  bool sound() const;
};
static_assert(wireSize<GameActionNotify> == 22);

struct GameRuleSetting {
  static constexpr uint16_t Sub = SUB_S_GAME_RULE_SETTING;
  int64_t lCellScore = 0;
  constexpr void wire(auto& io) { io(lCellScore); }
  bool sound() const;
};
static_assert(wireSize<GameRuleSetting> == 8);

struct GameRuleNotify {
  static constexpr uint16_t Sub = SUB_S_GAME_RULE_NOTIFY;
  uint8_t bForceExit = 0, bPromptNotice = 0, cbGamePlayer = PLAYER_COUNT;
  int64_t lCellScore = 0;
  constexpr void wire(auto& io) { io(bForceExit, bPromptNotice, cbGamePlayer, lCellScore); }
  bool sound() const;
};
static_assert(wireSize<GameRuleNotify> == 11);

struct BaoHuNotify {
  static constexpr uint16_t Sub = SUB_S_BAO_HU_NOTIFY;
  uint16_t wCurrentUser = INVALID_CHAIR;  // who decides next
  uint16_t wLastUser = INVALID_CHAIR;     // who has just decided
  uint8_t bBaoHuFlag = 0;
  CardData cbCardData = 0;
  constexpr void wire(auto& io) { io(wCurrentUser, wLastUser, bBaoHuFlag, cbCardData); }
  bool sound() const;
};
static_assert(wireSize<BaoHuNotify> == 6);

struct TransferNotify {
  static constexpr uint16_t Sub = SUB_S_TRANSFER_NOTIFY;
  uint8_t cbGameActionIndex = 0, cbTransferCount = 0;
  PerChair<int64_t> lTransferScore{};
  constexpr void wire(auto& io) { io(cbGameActionIndex, cbTransferCount, lTransferScore); }
  bool sound() const;
};
static_assert(wireSize<TransferNotify> == 34);

// ---- From the client

struct OutCardRequest {
  static constexpr uint16_t Sub = SUB_C_OUT_CARD;
  CardData cbCardData = 0;
  uint8_t cbSpecial = 0;  // OUT_CARD_*
  constexpr void wire(auto& io) { io(cbCardData, cbSpecial); }
};
static_assert(wireSize<OutCardRequest> == 2);

struct OperateCardRequest {
  static constexpr uint16_t Sub = SUB_C_OPERATE_CARD;
  uint8_t cbOperateCode = WIK_NULL;  // WIK_NULL passes
  std::array<CardData, 3> cbOperateCard{};
  constexpr void wire(auto& io) { io(cbOperateCode, cbOperateCard); }
};
static_assert(wireSize<OperateCardRequest> == 4);

struct TrusteeRequest {
  static constexpr uint16_t Sub = SUB_C_TRUSTEE;
  uint8_t bTrustee = 0;
  constexpr void wire(auto& io) { io(bTrustee); }
};
static_assert(wireSize<TrusteeRequest> == 1);

struct VoicePhraseRequest {
  static constexpr uint16_t Sub = SUB_C_VOICEPHRASE;
  uint16_t nPhraseIndex = 0, wChair = INVALID_CHAIR;
  constexpr void wire(auto& io) { io(nPhraseIndex, wChair); }
};
static_assert(wireSize<VoicePhraseRequest> == 4);

struct GameRuleReply {
  static constexpr uint16_t Sub = SUB_C_GAME_RULE_SETTING;
  uint8_t cbGamePlayer = PLAYER_COUNT, cbReserved = 0;
  int64_t lCellScore = 0;
  constexpr void wire(auto& io) { io(cbGamePlayer, cbReserved, lCellScore); }
};
static_assert(wireSize<GameRuleReply> == 10);

struct BaoHuRequest {
  static constexpr uint16_t Sub = SUB_C_USER_BAO_HU;
  CardData cbCardData = 0;  // the banker's discard that goes with the report
  uint8_t bBaoHu = 0;
  constexpr void wire(auto& io) { io(cbCardData, bBaoHu); }
};
static_assert(wireSize<BaoHuRequest> == 2);

}  // namespace cmd
