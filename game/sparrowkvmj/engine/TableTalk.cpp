// Talk and sharing at the mahjong table: where words and emoticons are shown, the invitation, the picture of the score sheet.
#include "client/Profile.h"
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "game/sparrowkvmj/view/ScoreView.h"
#include "plaza/share/view/GameShareLayer.h"
#include "plaza/share/view/InviteChatLayer.h"

void GameClientEngine::onEventUserChat(int view, const std::vector<std::string>& lines) { view_->showChatViewEx(view, lines); }
void GameClientEngine::showSpeakAni(int view, int seconds) { view_->showSpeakAni(view, seconds); }

std::optional<Point> GameClientEngine::getChatImagePos(int view) const {
  static constexpr PerView<Point> Playing{{{{1163, 493}, {171, 210}, {171, 493}}}}, Free{{{{1005, 513}, {772, 167}, {329, 513}}}};
  if (!table::isView(view)) return std::nullopt;
  return (view_->playing() ? Playing : Free)[view];
}

void GameClientEngine::onInvited() {
  auto* terms = getBattleParam();
  if (!terms) return;
  Invitation room{link().kind(), terms->dwMappedNum, terms->cbSettleKind, terms->dwPlayTime, terms->wPlayCount, m_lCellScore};
  inviteFriends(*this, room, "快点子，连环扣二缺一就等你了！[连环扣麻将]");
}

bool GameClientEngine::canShareScore() const { return !appdf.HUAWEI_SDK; }

// The chooser is added to the page, over the chat buttons; the picture is of the sheet alone.
void GameClientEngine::onShareScore(ScoreView& sheet) {
  add<GameShareLayer>(sheet, ScreenShare{.file = "scale_tmp_share_gameshare.jpg",
                                         .pose = sheet.bind([&sheet] { sheet.onPreShare(); }),
                                         .restore = sheet.bind([&sheet] { sheet.onShareResult(); })});
}
