#include "plaza/battle/BattleTexts.h"

#include "client/GameListInfo.h"
#include "client/Text.h"
#include "client/df.h"
#include "floor/stage/Calendar.h"
#include "plaza/share/Invitation.h"

using std::to_string;

std::string battleCopyText(const BattleRecordItem& record) {
  auto game = GameListInfo.getGameName(record.wKindID);
  auto text = df::platformTitle() + "-" + textOr(game, "未知") + "\n";
  text += "房号:  " + (record.dwMappedNum ? to_string(record.dwMappedNum) : "--");
  text += "   局数:  " + to_string(record.wPlayCount) + "局\n";
  text += "结束时间:   " + Date::at(record.dwCreateTime).text("%Y-%-m-%-d %-H:%M") + "\n";
  for (auto& player : record.UserScoreList)
    text += player.szNickName + ":  " + (player.lScore >= 0 ? "+" : "") + to_string(player.lScore) + "\n";
  return text;
}

std::string progressOf(const TH_TableInfo& table, const TH_TableParam& progress) {
  if (table.cbSettleKind != df::SETTLE_KIND_TIME) return to_string(progress.wFinishCount) + "/" + to_string(table.wPlayCount);
  return to_string((table.dwPlayTime - std::min(progress.dwElapsedTime, table.dwPlayTime)) / 60) + "分钟";
}
