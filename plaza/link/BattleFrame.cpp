#include "plaza/link/BattleFrame.h"

#include "plaza/user/ServerManage.h"
#include "plaza/user/Signed.h"
#include "plaza/user/WebActions.h"

TH_CreateTable createTableRequest(const tagCreateConfig& config) {
  TH_CreateTable request;
  request.wKindID = config.wKindID;
  request.wPayType = config.wPayType;
  request.wPlayerCount = config.wPlayerCount;
  request.cbSettleKind = config.cbSettleKind;
  request.cbVideoMode = config.cbVideoMode;
  request.cbCurrencyKind = config.cbCurrencyKind;
  request.cbForbidSameIP = config.cbForbidSameIP;
  request.wPlayCount = config.wPlayCount;
  request.dwPlayTime = config.dwPlayTime;
  request.lBaseScore = config.lBaseScore;
  request.options.assign(config.options().begin(), config.options().end());
  return signedByUser(request);
}

void BattleFrame::onHttpGetBattleInfo(Reply<bool> done) {
  ServerManage.battleRecordList.clear();
  using namespace funex;
  auto action =
      groService("GetBattleInfo", {userid("UserID"), password("Password"), {"Version", "1.0"}, servertime("ServerTime")});
  onHttpJsionTable(action, done.bind([done](const WebResult& answer) {
    if (answer.Result) ServerManage.battleRecordList = readBattleRecords(answer.Data["list"]);
    done(answer.Result);
  }));
}
