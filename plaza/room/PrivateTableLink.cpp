/*
 * Keeps what the room says about a private table outside the game, and passes it on to the page
 * with link_.tell. The terms should be in before the rules text, which is stored only inside terms
 * already held. A table can end in two ways, by the room's results or by the web's record after a
 * lost chair, and both go through end(). A new connection drops everything, while leaving the room
 * only stops the timer, renews records_ and clears ended_, so the last terms and scores can still
 * be read.
 */
#include "plaza/room/PrivateTableLink.h"

#include <algorithm>

#include "client/Text.h"
#include "floor/base/Log.h"
#include "plaza/link/BattleFrame.h"
#include "plaza/room/GameFrameEngine.h"
#include "plaza/user/ServerManage.h"

static constexpr double CloseDelay = 10;  // seconds after the results

std::vector<std::string> Split(std::string_view text, std::string_view separator) {
  std::vector<std::string> pieces;
  // Each turn moves the text before the next separator into a piece, and the remainder becomes the
  // last piece: "/3人/" at "/" gives "", "3人" and "". An empty separator would be found at position
  // 0 for ever, so it leaves the text whole.
  for (std::size_t end; !separator.empty() && (end = text.find(separator)) != text.npos;
       text.remove_prefix(end + separator.size()))
    pieces.emplace_back(text.substr(0, end));
  pieces.emplace_back(text);
  return pieces;
}

std::vector<std::string> ruleWords(const std::string& rules) {
  return Split(funex::SubStringUTF8(rules, 2, -2), funex::SubStringUTF8(rules, 1, 1));
}

std::optional<int> playerCountOf(const std::vector<std::string>& rules) {
  for (auto& word : rules)
    for (int count : {2, 3, 4})
      if (word.find(std::to_string(count) + "人") != word.npos) return count;
  return {};
}

PrivateTableLink::PrivateTableLink(GameFrameEngine& link) : RoomPart(link) {
  constexpr auto Main = df::MDM_GF_FRAME;
  messages_.on<TableParam>(Main, df::SUB_GF_TABLE_PARAM, [this](auto& terms) { onSocketTableParam(terms); });
  messages_.on<TableParamEx>(Main, df::SUB_GF_TABLE_PARAMEX, [this](auto& text) { onSocketTableParamEx(text.szRules); });
  messages_.on<RestBytes>(Main, df::SUB_GF_TABLE_GRADE, [this](auto& body) { onSocketTableGrade(body); });
  messages_.on<RestBytes>(Main, df::SUB_GF_TABLE_BATTLE, [this](auto& body) { onSocketTableBattle(body); });
}

void PrivateTableLink::onConnected() {
  m_BattleParam.reset();
  m_PlayCountEx.reset();
  m_BattleUserInfo.clear();
  onCleanRoom();
}

void PrivateTableLink::onCleanRoom() {
  delayedClose_.stop();
  records_.renew();
  ended_ = false;
}

std::string PrivateTableLink::gradeName(uint16_t chair) const {
  auto row = std::ranges::find(m_BattleUserInfo, chair, &TableGradeItem::wChairID);
  return row == m_BattleUserInfo.end() ? "" : row->szNickName;
}

void PrivateTableLink::onSocketTableParam(const TableParam& terms) {
  // A fresh BattleParam also drops the rules text of the earlier terms; exString is empty until
  // the next rules message.
  m_BattleParam = BattleParam{terms};
  link_.tell(&PrivateTableEvents::onEventTableParam, terms);
}

void PrivateTableLink::onSocketTableParamEx(const std::string& rules) {
  if (m_BattleParam) m_BattleParam->exString = rules;
  auto words = ruleWords(rules);
  // Rules that name no count leave the earlier count in place.
  if (auto count = playerCountOf(words)) m_PlayCountEx = count;
  link_.tell(&PrivateTableEvents::onEventTableParamEx, words);
}

void PrivateTableLink::onSocketTableGrade(const std::string& body) {
  auto rows = readList<TableGradeItem>(body);
  if (!rows) return say("GameFrameEngine", "onSocketTableGrade error len", body.size());
  m_BattleUserInfo = *rows;
  // An empty list still clears the stored rows, but listeners are not told, as they are promised
  // at least one row.
  if (!rows->empty()) link_.tell(&PrivateTableEvents::onEventTableGrade, *rows);
}

void PrivateTableLink::onSocketTableBattle(const std::string& body) {
  // Started before the rows are read, so the connection is closed even when the results are
  // unreadable.
  delayedClose_.after(CloseDelay, [this] { link_.onCloseSocket(); });
  auto rows = readList<UserScoreItem>(body);
  if (!rows) return say("GameFrameEngine", "onSocketTableBattle error len", body.size());
  auto terms = m_BattleParam.value_or(BattleParam{});
  // Must be read before end(), which sets it to 0.
  auto number = ServerManage.dwCurMappedNum;  // none when a restart led straight back to the table
  end({.wKindID = link_.kind(),
       .dwOwnerID = terms.dwOwnerID,
       .dwMappedNum = number ? number : terms.dwMappedNum,
       .cbSettleKind = terms.cbSettleKind,
       .wPlayCount = terms.wPlayCount,
       .dwPlayTime = terms.dwPlayTime,
       .UserScoreList = *rows});
}

// The table may have ended while the line was lost. The room has forgotten it then, but the web keeps its results.
void PrivateTableLink::onChairLost(const std::string& refusal) {
  // The closure holds its own copy of refusal, because the answer can come after the caller's
  // string is gone. The request's success is not looked at: what counts is whether the list holds
  // a record with the current table number, and without one the player leaves with the room's
  // refusal.
  auto answered = [=, this](bool) {
    if (!link_.getViewFrame()) return;  // another page has replaced the table's
    auto& records = ServerManage.battleRecordList;
    auto own = std::ranges::find(records, ServerManage.dwCurMappedNum, &BattleRecordItem::dwMappedNum);
    if (own == records.end()) return link_.onExitRoom(refusal);
    end(*own);
    link_.onCloseSocket();
  };
  BattleFrame::onHttpGetBattleInfo(records_.bind(answered));
}

void PrivateTableLink::end(const BattleRecordItem& result) {
  // Set before the listeners are told, so one that asks ended() while handling the result gets
  // true.
  ended_ = true;
  link_.endWait();  // the results may come in place of the table's scene
  ServerManage.dwCurMappedNum = 0;
  ServerManage.CleanRecordBattleMap();
  link_.tell(&PrivateTableEvents::onEventBattleResult, result);
}

static const bool known = registerRoomPart<PrivateTableLink>();
