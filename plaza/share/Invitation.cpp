#include "plaza/share/Invitation.h"

#include "client/GameListInfo.h"
#include "client/Profile.h"
#include "client/df.h"
#include "plaza/user/BattleRecordItem.h"

std::string ShareMessage(int kind) {
  return kind == MahjongKind ? " 快点子，连环扣二缺一就等你了！[连环扣麻将]" : "邀您一起游戏！";
}

std::string Invitation::title() const {
  auto* game = GameListInfo.isGameSupport(wKindID);
  return game && !game->cn.empty() ? game->cn : df::platformTitle();
}

std::string Invitation::settleText() const { return ::settleText(cbSettleKind, dwPlayTime, wPlayCount, ""); }

std::string Invitation::description(const std::string& message) const {
  std::string text = "房号：" + std::to_string(dwMappedNum);
  if (lBaseScore > 0) text += " 底分：" + std::to_string(lBaseScore);
  if (auto settle = settleText(); !settle.empty()) text += " 结算：" + settle;
  return message.empty() ? text : text + " " + message;
}

std::string Invitation::link() const {
  return df::URL_SHARE + "?RoomID=" + std::to_string(dwMappedNum) + "&StationID=" + std::to_string(appdf.STATION_ID) +
         "&KindID=" + std::to_string(wKindID);
}
