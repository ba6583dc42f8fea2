/*
 * Turns the body of a table message into an ActionItem. A map from message number to reader
 * function is built once; read looks the number up, and the reader parses the body for that chair
 * and wraps the record with its kind.
 */
#include "game/sparrowkvmj/engine/ActionItem.h"

#include <map>

using namespace cmd;

namespace {

using Read = std::optional<ActionItem> (*)(uint16_t chair, std::string_view body);

template <ActionKind Kind, class Record, class Action = Record>
std::pair<const uint16_t, Read> becomes() {
  // Kind and the types are template arguments, so the lambda captures nothing and fits the plain
  // function pointer Read.
  return {Record::Sub, [](uint16_t chair, std::string_view body) {
            auto record = readFor<Record>(chair, body);
            // Where Action wraps the record, the braces fill its first member and leave the others
            // at their defaults: a start begins at Dice, a discard with slot 0.
            return record ? std::optional(ActionItem{Kind, Action{*record}}) : std::nullopt;
          }};
}

}  // namespace

std::optional<ActionItem> ActionItem::read(uint16_t chair, uint16_t sub, std::string_view body) {
  static const std::map<uint16_t, Read> readers{becomes<AK_GameStart, GameStart, StartAction>(),
                                                becomes<AK_OutCard, OutCardNotify, DiscardAction>(),
                                                becomes<AK_SendCard, SendCardNotify>(),
                                                becomes<AK_NoGang_Card, NoGangInfo>(),
                                                becomes<AK_OP_Notify, OperateNotify>(),
                                                becomes<AK_OP_Result, OperateResult>(),
                                                becomes<AK_CH_Result, ChiHuResult>(),
                                                becomes<AK_GameEnd, GameEnd>(),
                                                becomes<AK_TRUSTEE, TrusteeNotify>(),
                                                becomes<AK_GameAction, GameActionNotify>(),
                                                becomes<AK_BH_Notify, BaoHuNotify>(),
                                                becomes<AK_TransferNotify, TransferNotify>()};
  auto reader = readers.find(sub);
  return reader == readers.end() ? std::nullopt : reader->second(chair, body);
}
