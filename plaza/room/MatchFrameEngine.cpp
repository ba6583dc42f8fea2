#include "plaza/room/MatchFrameEngine.h"

#include "floor/base/Log.h"
#include "plaza/room/GameFrameEngine.h"
#include "plaza/user/GlobalUserItem.h"

MatchFrameEngine::MatchFrameEngine(GameFrameEngine& link) : RoomPart(link) {
  listenToRoom();
  listenToTable();
}

void MatchFrameEngine::begin(std::shared_ptr<MatchOption> option, const MatchGroupID& group) {
  m_MatchInfo = std::move(option);
  group_ = group;
  m_MatchShare = {};
  m_MatchData.reset();
}

// ---- Requests

void MatchFrameEngine::sendLogonMatch(const RoomLogon& me) {
  MatchLogon logon{me, int64_t(me.dLongitude), int64_t(me.dLatitude), group_};
  logon.wBehaviorFlags = 0;
  link_.sendSocketData({df::MDM_GR_LOGON, df::SUB_GR_LOGON_MOBILE_LUA, logon});
}

bool MatchFrameEngine::send(df::RoomMatchSub request) { return link_.sendSocketData({df::MDM_GR_MATCH, request, group_}); }

bool MatchFrameEngine::mustShare() const {
  return m_MatchInfo && m_MatchInfo->cbSignupMode & df::SIGNUP_MODE_WECHAT_SHARE &&
         m_MatchShare.wShareCount < m_MatchShare.wConfigCount;
}

// ---- While the player waits

template <class Record, class F>
void MatchFrameEngine::inRoom(unsigned main, unsigned sub, F handler) {
  messages_.on<Record>(main, sub, [=, this](const Record& record) {
    m_MatchInfo ? handler(record) : say("MatchFrameEngine", "no match was entered; ignored", main, sub);
  });
}

void MatchFrameEngine::listenToRoom() {
  constexpr auto Main = df::MDM_GR_MATCH;
  inRoom<MS_MatchNumber>(Main, df::SUB_GR_MATCH_NUMBER, [this](auto& number) {
    m_MatchInfo->wStartCount = number.wTotalCount;
    m_MatchInfo->wSignupCount = number.wSignupCount;
    link_.tell(&MatchEvents::UpdateMatchNumber);
  });
  inRoom<uint8_t>(Main, df::SUB_GR_MATCH_STATUS, [this](uint8_t status) { link_.tell(&MatchEvents::UpdateMatchStatus, status); });
  inRoom<uint8_t>(Main, df::SUB_GR_MATCH_USTATUS, [this](uint8_t status) { onUserMatchStatus(status); });
  inRoom<MS_ShareResult>(Main, df::SUB_GR_SHARE_RESULT, [this](auto& result) {
    m_MatchShare.wShareCount = result.wShareCount;
    m_MatchShare.wSignupCount = result.wSignupCount;
    link_.tell(&MatchEvents::onEventShareResult, result);
  });
  inRoom<MS_UserMatchShare>(df::MDM_GR_USER, df::SUB_GR_USER_MATCH_SHARE, [this](auto& share) { m_MatchShare = share; });
  messages_.on(Main, df::SUB_GR_SIGNUP_SUCCESS, [this] { link_.tell(&MatchEvents::onEventSignupSuccess); });
}

// ---- While he plays

template <class Record, class F>
void MatchFrameEngine::inMatch(unsigned sub, F handler) {
  messages_.on<Record>(df::MDM_GF_FRAME, sub, [=, this](const Record& record) {
    bool playing = link_.mode() == GameFrameEngine::MATCH && m_MatchData;
    playing ? handler(record) : say("MatchFrameEngine", "the match data is missing; ignored", sub);
  });
}

void MatchFrameEngine::listenToTable() {
  messages_.on<MS_MatchData>(df::MDM_GF_FRAME, df::SUB_GF_MATCH_DATA,
                             [this](auto& plan) { m_MatchData = std::make_shared<RunningMatch>(plan); });
  inMatch<MS_MatchRoundSwitch>(df::SUB_GF_MATCH_ROUND_SWITCH, [this](auto& round) {
    m_MatchData->wCurrRoundID = round.wCurrRoundID;
    link_.tell(&MatchEvents::onEventMatchRound, m_MatchData);
  });
  inMatch<MS_MatchWait>(df::SUB_GF_MATCH_WAIT, [this](auto& wait) {
    m_MatchData->MatchWait = wait;
    link_.tell(&MatchEvents::onEventMatchWait, m_MatchData);
  });
  inMatch<MS_MatchScore>(df::SUB_GF_MATCH_SCORE, [this](auto& score) {
    m_MatchData->MatchScore = score;
    link_.tell(&MatchEvents::onEventMatchData, m_MatchData);
  });
  inMatch<MS_MatchPromote>(df::SUB_GF_MATCH_PROMOTE, [this](auto& promotion) {
    m_MatchData->MatchPromote = promotion;
    link_.tell(&MatchEvents::onEventMatchPromote, m_MatchData);
  });
  inMatch<MS_MatchEliminate>(df::SUB_GF_MATCH_ELIMINATE, [this](auto& out) { onSocketMatchEliminate(out); });
  inMatch<std::vector<tagMatchRankItem>>(df::SUB_GF_MATCH_RANK, [this](auto& rows) { onSocketMatchRank(rows); });
  inMatch<MS_MatchResult>(df::SUB_GF_MATCH_RESULT, [this](auto& result) { onSocketMatchResult(result); });
}

// The elimination or the result may come much later, or not at all when the connection was lost. The player gets a way out
// meanwhile, and the line stays open for them.
void MatchFrameEngine::onUserMatchStatus(uint8_t status) {
  m_MatchInfo->cbUserMatchStatus = status;
  bool playing = m_MatchData && m_MatchData->wLayerstatus != MATCH_LAYER_FAILED && m_MatchData->wLayerstatus != MATCH_LAYER_END;
  if (status == df::MUS_ELIMINATE && playing)
    verdict_.after(BaseFrame::AnswerTime, [this] {
      m_MatchData->MatchEliminate = {};
      link_.tell(&MatchEvents::onEventMatchEliminate, m_MatchData);
    });
  link_.tell(&MatchEvents::UpdateUserMatchStatus);
}

void MatchFrameEngine::end() {
  ended_ = true;
  link_.onCloseSocket();
}

void MatchFrameEngine::onSocketMatchEliminate(const MS_MatchEliminate& out) {
  verdict_.stop();
  m_MatchData->MatchEliminate = out;
  if (!out.bEnableRevive) end();
  link_.tell(&MatchEvents::onEventMatchEliminate, m_MatchData);
}

void MatchFrameEngine::onSocketMatchRank(const std::vector<tagMatchRankItem>& rows) {
  auto& list = m_MatchData->MathRankList = rows;
  auto* me = link_.getMeUserItem();
  auto own = me ? std::ranges::find(rows, me->dwGameID, &tagMatchRankItem::dwGameID) : rows.end();
  if (own != rows.end()) list.insert(list.begin(), *own);
  link_.tell(&MatchEvents::onEventMatchWaitUpdateRank);
}

void MatchFrameEngine::onSocketMatchResult(const MS_MatchResult& result) {
  verdict_.stop();
  end();
  m_MatchData->MatchResult = result;
  link_.tell(&MatchEvents::onEventMatchResult, m_MatchData);
  auto pay = [](Wealth kind, int64_t prize) { GlobalUserItem.setWealth(kind, GlobalUserItem.wealth(kind) + prize); };
  pay(Wealth::Medals, result.reward.lRewardMedal);
  pay(Wealth::Coins, result.reward.lRewardGold);
  pay(Wealth::Diamonds, result.reward.lRewardIngot);
}

static const bool known = registerRoomPart<MatchFrameEngine>();
