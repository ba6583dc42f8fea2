#include "game/sparrowkvmj/engine/GameClientEngineVideo.h"

#include "client/GameListInfo.h"
#include "plaza/table/view/VideotapeLayer.h"

using namespace cmd;

static constexpr int LeftAfterDeal = MAX_REPERTORY - PLAYER_COUNT * (MAX_COUNT - 1) - 1;
static constexpr Point ProgressPlace{667, 586};  // between the compass and the cell score
static constexpr double BarUnderSheet = 74;      // where the score sheet has its buttons in play

// ---- From packets to steps

std::any GameClientEngineVideo::onGameVideoMessage(uint16_t sub, const std::string& body, uint16_t chair) {
  if (auto rule = readRecord<GameRuleSetting>(body); rule && sub == SUB_S_GAME_RULE_SETTING) m_lCellScore = rule->lCellScore;
  if (auto rule = readRecord<GameRuleNotify>(body); rule && sub == SUB_S_GAME_RULE_NOTIFY) m_lCellScore = rule->lCellScore;
  auto item = ActionItem::read(chair, sub, body);
  if (!item || !isStep(*item, chair)) return {};
  m_lGameStartCmdCount += item->nKind == AK_GameStart;
  m_lGameEndCmdCount += item->nKind == AK_GameEnd;
  if (auto* end = std::get_if<GameEnd>(&item->record)) keepCellScore(end->lCellScore);
  return *item;
}

bool GameClientEngineVideo::isStep(const ActionItem& item, Chair sentTo) const {
  if (auto* draw = std::get_if<SendCardNotify>(&item.record)) return draw->soundFor(draw->wCurrentUser);
  if (auto* claim = std::get_if<cmd::OperateResult>(&item.record))
    return !(claim->cbOperateCode & WIK_QING_HU) || isMe(sentTo);  // a request to win is recorded once for every chair
  if (item.nKind == AK_GameStart) return sentTo < PLAYER_COUNT;
  return item.nKind != AK_NoGang_Card && item.nKind != AK_TRUSTEE;
}

// The rules are told when a player sits down, so the recording of a hand may lack them.
void GameClientEngineVideo::keepCellScore(int64_t ofSheet) {
  if (!m_lCellScore && GameRuleSetting{ofSheet}.sound()) m_lCellScore = ofSheet;
}

// ---- Playing and jumping

void GameClientEngineVideo::onSceneAniFinish() {
  auto* bar = control<VideotapeLayer>();
  if (!takeSeat()) return void(bar->visible = false);
  bar->SetProgressPosition(ProgressPlace);
  view_->setCellScore(m_lCellScore);
  view_->moveToPlay();
  bar->playback().StartPlayVideo();
}

void GameClientEngineVideo::InitVideoData() {
  sheet_.stop();
  end_.reset();
  m_cbVideoHandData = {};
  clearForNextHand();
  control<VideotapeLayer>()->SetBarHeight();
  view_->showTableButtons(false);
  view_->setLastCard(table_.m_cbLeftCardCount = LeftAfterDeal);
}

bool GameClientEngineVideo::BeginVideoAction(const VideoStep& step) {
  auto item = std::any_cast<ActionItem>(step.item);
  auto& [start, finish] = steps_.at(item.nKind);
  sentTo_ = step.wSendVideoChair;
  start(item);
  if (item.nKind != AK_GameEnd) finish(item);
  openAllHands();
  return false;
}

void GameClientEngineVideo::ResetVideoGameView() {
  m_bOnlyCatchData = true;
  InitVideoData();
}

void GameClientEngineVideo::UpdateVideoView() {
  view_->clearTable();  // with all that the silent steps have set in motion
  drawTable();
  openAllHands();
  restoreTurn();
  onUpdateFanTips();
  view_->changeBackGround(table_.anyHandLaid() ? Daylight::Dusk : Daylight::Day);
  m_bOnlyCatchData = false;
  if (end_) finishGameEnd(*end_);
}

void GameClientEngineVideo::openAllHands() {
  for (int view : table::Views) view_->setTableMask(view, false);
  view_->m_HandCard->setTouchEnabled(false);
}

void GameClientEngineVideo::playSound(std::string_view file) {
  if (!m_bOnlyCatchData) GameClientEngine::playSound(file);
}

void GameClientEngineVideo::playMusic(std::string_view file) {
  if (!m_bOnlyCatchData) TableEngine::playMusic(file);
}

void GameClientEngineVideo::setGameClock(uint16_t chair, int id, int seconds) {
  if (!m_bOnlyCatchData) GameClientEngine::setGameClock(chair, id, seconds);
}

// ---- The steps

// Each chair has a start record of its own, with its cards and its offers.
Ending GameClientEngineVideo::startGameStart(StartAction& action) {
  auto& start = action.record;
  int count = table_.m_cbCardCount[sentTo_] = MAX_COUNT - (sentTo_ != start.wBankerUser);
  auto& hand = m_cbVideoHandData[sentTo_] = {};
  GameLogic::SwitchToCardIndex({start.cbCardData.begin(), start.cbCardData.begin() + count}, hand.cards);
  view_->setBankInfo(switchViewChairID(table_.m_wBankerUser = start.wBankerUser));
  if (isMe(sentTo_)) {
    table_.m_cbCardIndex = hand.cards;
    onFanAnalysis(true);
  } else {
    start.cbActionMask = table_.m_cbActionMask;
  }
  drawHand(sentTo_);
  return {};
}

Ending GameClientEngineVideo::startOutCard(DiscardAction& action) {
  TableModel::add(m_cbVideoHandData[action.record.wOutCardUser].cards, action.record.cbOutCardData, -1);
  return TableEngine::startOutCard(action);
}

Ending GameClientEngineVideo::startSendCard(SendCardNotify& send) {
  auto& hand = m_cbVideoHandData[send.wCurrentUser];
  TableModel::add(hand.cards, hand.drawn = send.cbCardData, 1);
  return TableEngine::startSendCard(send);
}

Ending GameClientEngineVideo::startOperateNotify(OperateNotify& notify) {
  if (!isMe(sentTo_)) notify.cbActionMask = WIK_NULL;
  return TableEngine::startOperateNotify(notify);
}

Ending GameClientEngineVideo::startOperateResult(cmd::OperateResult& result) {
  auto& hand = m_cbVideoHandData[result.wOperateUser];
  int laid = result.cbOperateCode & WIK_GANG ? 4 : result.cbOperateCode & WIK_PENG ? 2 : 0;  // a fourth card was discarded first
  TableModel::add(hand.cards, result.cbOperateCard[0], -laid);
  if (laid) hand.drawn = 0;
  return TableEngine::startOperateResult(result);
}

Ending GameClientEngineVideo::startGameAction(GameActionNotify& notify) {
  return m_bOnlyCatchData ? Ending{} : TableEngine::startGameAction(notify);
}

// The recording may leave the winner's cards out.
Ending GameClientEngineVideo::startChiHuResult(ChiHuResult& win) {
  auto& hand = m_cbVideoHandData[win.wOperateUser].cards;
  if (GameLogic::GetCardCount(hand) % 3 != 2) TableModel::add(hand, win.cbOperateCard, 1);  // it lay on the table
  auto cards = GameLogic::SwitchToCardData(hand);
  win.cbCardCount = uint8_t(std::min(cards.size(), win.cbCardData.size()));
  std::copy_n(cards.begin(), win.cbCardCount, win.cbCardData.begin());
  return TableEngine::startChiHuResult(win);
}

Ending GameClientEngineVideo::startGameEnd(GameEnd& end) {
  end_ = end;
  auto ending = TableEngine::startGameEnd(end);
  if (!m_bOnlyCatchData) sheet_.after(ending.seconds, [this] { finishGameEnd(*end_); });
  return ending;
}

void GameClientEngineVideo::finishGameEnd(GameEnd& end) {
  TableEngine::finishGameEnd(end);
  killGameClock();  // no next hand is waited for
  control<VideotapeLayer>()->SetBarHeight(BarUnderSheet);
}

void GameClientEngineVideo::drawHand(Chair c) {
  if (isMe(c) || table_.laid[c]) return TableEngine::drawHand(c);
  auto& [cards, drawn] = m_cbVideoHandData[c];
  auto hand = LaidHand::sorted(cards, table_.m_cbCardCount[c] % 3 == 2, drawn);
  view_->setTableCard(switchViewChairID(c), hand.cards, hand.end);
}

static const bool known = registerGame<GameClientEngine, GameClientEngineVideo>(MahjongKind);
