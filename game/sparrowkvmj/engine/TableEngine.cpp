/*
 * Turns server messages into steps shown one after the other, and keeps seats, clock and voices in
 * line with them. onMessage() tries parsers_ first, whose handlers act at once and may queue an
 * item; what they do not take is read as an ActionItem and queued by show(). The queue calls back
 * into steps_, which leads from the kind of an item to its start and finish methods. Chairs are
 * the server's numbers, and switchViewChairID() turns them into places on the screen as seen from
 * me(). openTable() must come before any message, because the handlers use view_ without a check.
 */
#include "game/sparrowkvmj/engine/TableEngine.h"

#include "floor/base/Chance.h"
#include "floor/base/Log.h"
#include "game/sparrowkvmj/view/CardStrip.h"
#include "plaza/media/HeadControl.h"
#include "plaza/media/VoiceControl.h"

using namespace cmd;

// queue_ is built before steps_, which is fine only because the lambdas look into steps_ when an
// item runs, not while the engine is being constructed.
TableEngine::TableEngine()
    : queue_(
          [this](ActionItem& item) {
            Ending ending = steps_.at(item.nKind).start(item);
            // The notice that others are being waited for goes away with each item, except one
            // that is held.
            if (ending.how != Ending::Held) view_->waitOtherUserAction(false);
            return ending;
          },
          [this](ActionItem& item) { steps_.at(item.nKind).finish(item); }, [this] { onQueueEmpty(); }),
      steps_(steps()),
      parsers_(parsers()) {}

void TableEngine::openTable(Node& page) { view_ = &page.add<GameClientView>(at(0, 0, BottomLeft), *this); }

// ---- What each kind of item does

std::map<ActionKind, TableEngine::Step> TableEngine::steps() {
  // The kind of an item and its record must agree: std::get throws if the record is not the R of
  // the method listed for that kind. The calls go through member pointers, so an override in a
  // derived engine is the one that runs.
  auto step = [this]<class R>(Ending (TableEngine::*start)(R&), void (TableEngine::*finish)(R&) = nullptr) {
    return Step{[=, this](ActionItem& item) { return (this->*start)(std::get<R>(item.record)); },
                [=, this](ActionItem& item) {
                  if (finish) (this->*finish)(std::get<R>(item.record));
                }};
  };
  using E = TableEngine;
  return {{AK_WaitUser, step(&E::startWait)},
          {AK_GameStart, step(&E::startGameStart, &E::finishGameStart)},
          {AK_NoGang_Card, step(&E::startNoGangCard)},
          {AK_OutCard, step(&E::startOutCard, &E::finishOutCard)},
          {AK_SendCard, step(&E::startSendCard, &E::finishSendCard)},
          {AK_OP_Notify, step(&E::startOperateNotify)},
          {AK_OP_Result, step(&E::startOperateResult)},
          {AK_GameAction, step(&E::startGameAction)},
          {AK_BH_Notify, step(&E::startBaoHuNotify)},
          {AK_CH_Result, step(&E::startChiHuResult)},
          {AK_GameEnd, step(&E::startGameEnd, &E::finishGameEnd)},
          {AK_TransferNotify, step(&E::startTransferNotify)},
          {AK_StatusPlay, step(&E::startStatusPlay)},
          {AK_TRUSTEE, step(&E::startTrustee)},
          {AK_MatchResult, step(&E::startMatchSetting)},
          {AK_MatchResultRank, step(&E::updateMatchSettingRank)}};
}

// ---- What each message does

// Those that do more than wait for their turn.
std::map<uint16_t, TableEngine::Parser> TableEngine::parsers() {
  auto at = [this]<class R>(void (TableEngine::*handler)(const R&)) {
    return std::pair<const uint16_t, Parser>(R::Sub, [handler, this](const std::string& body) {
      // me() is asked when the message arrives, not when the map is built, as the chair is not
      // known by then.
      auto record = readFor<R>(me(), body);
      if (record) (this->*handler)(*record);
      return record.has_value();
    });
  };
  using E = TableEngine;
  return {at(&E::onSubGameStart),   at(&E::onSubOutCard),         at(&E::onSubGameEnd),
          at(&E::onSubVoicephrase), at(&E::onSubGameRuleSetting), at(&E::onSubGameRuleNotify)};
}

void TableEngine::onMessage(uint16_t sub, const std::string& body) {
  if (!takeSeat()) return;
  // A parser that cannot read its record returns false, and the message gets a second chance as a
  // plain item before it is logged.
  if (auto parser = parsers_.find(sub); parser != parsers_.end() && parser->second(body)) return;
  if (auto item = ActionItem::read(me(), sub, body)) return show(std::move(*item));
  say("TableEngine", "unknown or unreadable message", sub, "of", body.size(), "bytes");
}

void TableEngine::show(ActionItem item) {
  queue_.add(std::move(item));
  queue_.begin();
}

void TableEngine::onSubGameStart(const GameStart& start) {
  queryUserInfo();
  // Set at once and not in the queued step, so that isFreeTable() is false while the start still
  // waits and no start buttons come back.
  setGameStatus(GS_PLAYING);
  inviting_ = false;
  view_->showTableButtons(false);
  queue_.add({AK_WaitUser});
  show({AK_GameStart, StartAction{start}});
}

void TableEngine::onSubOutCard(const OutCardNotify& out) {
  if (isMe(out.wOutCardUser) && !out.bTrusteeOut) return;  // it was shown when the player let it go
  show({AK_OutCard, DiscardAction{out}});
}

void TableEngine::onSubGameEnd(const GameEnd& end) {
  setGameStatus(GAME_SCENE_FREE);
  show({AK_GameEnd, end});
}

void TableEngine::onSubVoicephrase(const VoicePhrase& phrase) {
  int view = switchViewChairID(phrase.wPhraseUser);
  if (!table::isView(view)) return;
  // The view counts phrases from 1, the voices from 0: index 3 is shown as 4 and spoken as 3.
  view_->showChatView(view, phrase.nPhraseIndex + 1);
  playVoicephrase(phrase.wPhraseUser, phrase.nPhraseIndex);
}

void TableEngine::onSubGameRuleSetting(const GameRuleSetting& rule) {
  m_lCellScore = rule.lCellScore;
  request(GameRuleReply{PLAYER_COUNT, 0, rule.lCellScore});
}

void TableEngine::onSubGameRuleNotify(const GameRuleNotify& rule) {
  m_lCellScore = rule.lCellScore;
  if (rule.bForceExit == 1) return leaveGame("对不起,您携带的分数不够,不能参与游戏!");
  if (rule.cbGamePlayer == GAME_PLAYER) leaveGame("暂不支持4人桌游戏!");
}

void TableEngine::onSubMatchResult(bool onlyRank) { show({onlyRank ? AK_MatchResultRank : AK_MatchResult}); }

// ---- Table and seats

void TableEngine::resetGameEngine() {
  // Waiting items go first, since they belong to the old table. With ownStatus_ empty,
  // followOwnStatus() does nothing until a scene has set it again.
  queue_.clear();
  killGameClock();
  ownStatus_.reset();
  table_ = {};
  view_->resetGameView();
}

// Falls back to the last chair that takeSeat() stored when the room names none in range.
TableEngine::Chair TableEngine::me() const { return getMeChairID() < PLAYER_COUNT ? getMeChairID() : chair_; }

bool TableEngine::takeSeat() {
  // me() answers with the old chair if there is no new one, so this fails only when no seat was
  // ever known.
  chair_ = me();
  if (chair_ == INVALID_CHAIR) leaveGame("获取自己信息失败！");
  return chair_ != INVALID_CHAIR;
}

int TableEngine::switchViewChairID(uint16_t chair) const {
  static constexpr int Around[] = {table::OwnSeat, table::LeftSeat, table::RightSeat};
  if (me() == INVALID_CHAIR || chair >= PLAYER_COUNT) return INVALID_CHAIR;
  // Adding PLAYER_COUNT keeps the difference from going negative. With three players and the own
  // chair 2, chair 0 gives (0 - 2 + 3) % 3 = 1, the left seat, and chair 1 gives 2, the right one.
  return Around[(chair - me() + PLAYER_COUNT) % PLAYER_COUNT];
}

void TableEngine::onUpdateUser() {
  // Without the own user no seat is touched, so the names stay up after he has stood up.
  if (!getUserItem(me())) return;
  followOwnStatus();
  for (Chair c = 0; c < PLAYER_COUNT; ++c) {
    int view = switchViewChairID(c);
    auto* user = getUserItem(c);
    if (!user) {
      view_->setUserInfo(view, nullptr);
      continue;
    }
    SeatUser shown{user->szNickName,
                   user->dwGameID,
                   user->lScore,
                   user->cbUserStatus == df::US_READY,
                   user->cbUserStatus == df::US_OFFLINE,
                   HeadControl.getHeadPath(*user).path,
                   HeadService::getMemberRes(user->cbMemberOrder)};
    view_->setUserInfo(view, &shown, isBattleMode() && user->dwUserID == getOwnerID());
  }
}

// ---- The clock

bool TableEngine::onEventGameClockInfo(uint16_t chair, int seconds, int id) {
  if (seconds >= 1 && seconds <= 5) playSound("sound/ak_game_warn.wav");
  if (id == IDI_GAME_START && seconds <= 0) {
    if (!isBattleMode()) leaveGame({});
    return true;
  }
  if (id == IDI_DLEAY_MATCH && seconds <= 0) {
    onStartGame(NextHand::ClearOnly);
    return true;
  }
  // A gang or a win is left to the player even after he has reported; other offers are passed for
  // him.
  bool choice = table_.m_cbActionMask & (WIK_GANG | WIK_QING_HU | WIK_CHI_HU);
  // A reported hand does not wait for zero: at the first tick of its clock it passes the offer or
  // discards, and the clock stops.
  if (id == IDI_OPERATE_CARD && isMe(chair) && !table_.m_bTrustee && table_.m_bBaoHuFlag[me()] && !choice) {
    if (table_.m_cbActionMask)
      onUserAction(WIK_NULL);
    else if (isMe(table_.m_wCurrentUser))
      autoDiscard();
    return true;
  }
  // At zero another player's clock stops and the waiting notice appears. The own clock returns
  // false here even at zero.
  if (seconds > 0 || isMe(chair)) return false;
  view_->waitOtherUserAction(true);
  return true;
}

// ---- Who speaks

Speaker TableEngine::speaker(Chair c) const {
  auto* user = getUserItem(c);
  // A chair with nobody in it speaks with the male voice.
  return {!user || user->cbGender == df::GENDER_MANKIND, VoiceControl.nVoiceStatus == VoiceService::Mandarin};
}

void TableEngine::playMusic(std::string_view file) { VoiceControl.playMusic(res(file)); }

void TableEngine::speak(const std::string& file) {
  if (!file.empty()) playSound(file);
}

void TableEngine::playGameAction(Chair c, uint16_t code) { speak(actionVoice(speaker(c), code, dice())); }
void TableEngine::playCardSound(Chair c, CardData card) { speak(cardVoice(speaker(c), card)); }
void TableEngine::playVoicephrase(Chair c, int index) { speak(phraseVoice(speaker(c), index)); }
