// How a hand begins: three players, dice, the wall, ten packets of cards, and the banker's turn or the reports.
#include "game/sparrowkvmj/engine/TableEngine.h"

using namespace cmd;

// ---- The seats

TableEngine::Seats TableEngine::onCheckUser() {
  int seated = 0;
  m_UserRecord = {};
  for (Chair c = 0; c < GAME_PLAYER; ++c)
    if (auto* user = getUserItem(c)) {
      m_UserRecord[c] = {user->dwUserID, user->szNickName};
      ++seated;
    }
  if (seated == GAME_PLAYER) {
    leaveGame("不支持4人模式！");
    return Seats::Wrong;
  }
  return seated == PLAYER_COUNT ? Seats::Complete : Seats::Missing;
}

Ending TableEngine::startWait(PlainAction&) {
  switch (onCheckUser()) {
    case Seats::Complete:
      view_->moveToPlay(true);
      view_->showWait();
      return {};
    case Seats::Missing:
      view_->showWait(GameClientView::WaitSeats);
      return {Ending::Again, .3};
    case Seats::Wrong:
      break;
  }
  return {Ending::Held};
}

// ---- Dice and deal

Ending TableEngine::startGameStart(StartAction& action) {
  switch (action.cbSubAction) {
    case StartAction::Dice:
      return throwDice(action);
    case StartAction::Wall:
      return openWall(action);
    case StartAction::Deal:
      return startStartCard(action);
    case StartAction::Hand:
      break;
  }
  return takeHand(action);
}

Ending TableEngine::throwDice(StartAction& action) {
  cleanMatchSetting();
  if (view_->scoreSheetOpen()) {  // the server was faster than the pause between two hands
    clearForNextHand();
    view_->moveToPlay();
  }
  killGameClock();  // the start clock must not run out in the deal
  view_->showTableButtons(false);
  playMusic("sound/game_playing_1.wav");
  playSound("sound/ak_game_start.wav");
  view_->showWait();
  action.cbSubAction = StartAction::Wall;
  int dice = action.record.lSiceCount & 0xFFFF;
  if (action.record.lSiceCount <= 0 || !dice) return {Ending::Again};
  playSound("sound/ak_draw_sice.wav");
  view_->drawSice(dice >> 8, dice & 0xFF, queue_.called());
  return ActionQueue::whenCalled(Ending::Again);
}

Ending TableEngine::openWall(StartAction& action) {
  Chair banker = table_.m_wBankerUser = action.record.wBankerUser;
  view_->setBankInfo(switchViewChairID(banker));
  table_.m_cbLeftCardCount = MAX_REPERTORY;
  view_->setLastCard(MAX_REPERTORY);

  auto next = action.record.cbCardData.begin();
  auto packet = [&](Chair c, int count) {
    action.sendInfo.push_back({c, {}, count});
    if (isMe(c)) action.sendInfo.back().cards.assign(next, next + count), next += count;
  };
  for (int count : {4, 4, 2})
    for (int j = 0; j < PLAYER_COUNT; ++j) packet(Chair((banker + PLAYER_COUNT - j) % PLAYER_COUNT), count);
  packet(banker, 1);
  action.cbSubAction = StartAction::Deal;
  return {Ending::Again};
}

Ending TableEngine::startStartCard(StartAction& action) {
  if (action.sendInfo.empty()) {
    action.cbSubAction = StartAction::Hand;
    return {Ending::Again};
  }
  auto [chair, cards, count] = action.sendInfo.front();
  action.sendInfo.pop_front();
  table_.m_cbLeftCardCount -= count;
  view_->setLastCard(table_.m_cbLeftCardCount);
  playSound("sound/ak_send_card.wav");
  view_->dispathCard(switchViewChairID(chair), cards, count, queue_.called());
  return ActionQueue::whenCalled(Ending::Again);
}

Ending TableEngine::takeHand(StartAction& action) {
  auto& [dice, banker, current, reporter, mask, cards] = action.record;
  for (Chair c = 0; c < PLAYER_COUNT; ++c) table_.m_cbCardCount[c] = MAX_COUNT - (c != banker);
  table_.m_cbCardIndex = {};
  GameLogic::SwitchToCardIndex({cards.begin(), cards.begin() + table_.m_cbCardCount[me()]}, table_.m_cbCardIndex);
  table_.m_cbSendCardData = isMe(banker) ? cards.back() : CardData{0};
  for (Chair c = 0; c < PLAYER_COUNT; ++c) drawHand(c);
  onFanAnalysis(true);
  return {};
}

void TableEngine::finishGameStart(StartAction& action) {
  auto& start = action.record;
  table_.m_wCurrBaoUser = start.wCurrBaoUser;
  table_.m_wCurrentUser = start.wCurrentUser;
  table_.m_cbActionMask = start.cbActionMask;
  onUpdateFanTips();
  view_->m_HandCard->setPositively(false);
  start.wCurrBaoUser != INVALID_CHAIR ? askForReport(start.wCurrBaoUser) : beginTurn(start.wCurrentUser);
}
