// One event of the table, waiting for its turn to be shown.
#pragma once
#include <deque>
#include <variant>

#include "game/sparrowkvmj/protocol/Scenes.h"

enum ActionKind {
  AK_WaitUser = 1,
  AK_GameStart,
  AK_NoGang_Card,
  AK_OutCard = 7,
  AK_SendCard,
  AK_OP_Notify,
  AK_OP_Result,
  AK_GameAction,
  AK_BH_Notify,
  AK_CH_Result,
  AK_GameEnd,
  AK_TransferNotify,
  AK_StatusPlay,
  AK_TRUSTEE,
  AK_MatchResult,
  AK_MatchResultRank
};

struct DealPacket {
  uint16_t chair = 0;
  std::vector<CardData> cards;  // the own ones
  int count = 0;
};
struct StartAction {
  cmd::GameStart record;
  enum { Dice, Wall, Deal, Hand } cbSubAction = Dice;
  std::deque<DealPacket> sendInfo = {};
};
struct DiscardAction {
  cmd::OutCardNotify record;
  int pos = 0;          // the hand's slot it leaves; 0: unknown
  uint8_t special = 0;  // OUT_CARD_*
};
struct PlainAction {};

struct ActionItem {
  ActionKind nKind;
  std::variant<PlainAction, StartAction, DiscardAction, cmd::NoGangInfo, cmd::SendCardNotify, cmd::OperateNotify,
               cmd::OperateResult, cmd::GameActionNotify, cmd::BaoHuNotify, cmd::ChiHuResult, cmd::GameEnd, cmd::TransferNotify,
               cmd::PlayScene, cmd::TrusteeNotify>
      record = PlainAction{};

  // What a message to that chair shows. Nothing: it is unreadable, or of a kind that does not wait for its turn.
  static std::optional<ActionItem> read(uint16_t chair, uint16_t sub, std::string_view body);
};
