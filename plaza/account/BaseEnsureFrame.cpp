#include "plaza/account/BaseEnsureFrame.h"

#include "client/Text.h"
#include "plaza/user/GlobalUserItem.h"

BaseEnsureFrame::BaseEnsureFrame(Reply<FrameResult> callback) : ServiceFrame(std::move(callback)) {
  TAG = "BaseEnsureFrame";
  constexpr auto Main = df::MDM_GP_USER_SERVICE;
  answers_.on<BaseEnsureInfo>(Main, df::SUB_GP_BASEENSURE_INFO, [this](const BaseEnsureInfo& info) {
    _cbTakedTimes = info.cbTakedTimes;
    _cbTakeTimesPerAccounts = info.cbTakeTimesPerAccounts;
    _lTakeGold = info.lTakeGold;
    _lTakeCondition = info.lTakeCondition;
    GlobalUserItem.setWealth(Wealth::Coins, info.lUserScore);
    GlobalUserItem.setWealth(Wealth::Bank, info.lUserInsure);
    finish({FrameResult::Done});
  });
  answers_.on<ValidateCodeInfo>(Main, df::SUB_GP_VALIDATECDOE_INFO, [this](const ValidateCodeInfo& code) {
    BaseEnsureTake take{GlobalUserItem.dwUserID, stationID(), GlobalUserItem.szLogonPass, {}, GlobalUserItem.szMachine};
    take.szValidateCode = proof(df::SUBSIDY_WORD, code.dwValidateCode);
    changesNow();
    sendSocketData({df::MDM_GP_USER_SERVICE, df::SUB_GP_BASEENSURE_TAKE, take});
  });
  answers_.on<BaseEnsureResult>(Main, df::SUB_GP_BASEENSURE_RESULT, [this](const BaseEnsureResult& result) {
    _cbTakedTimes = result.cbTakedTimes;
    GlobalUserItem.setWealth(Wealth::Coins, result.lUserScore);
    finish({FrameResult::Done, result.szNotify});
  });
  answers_.on<Notice>(Main, df::SUB_GP_BASEENSURE_FAILED,
                      [this](const Notice& refusal) { finish({FrameResult::Failed, textOr(refusal.szNotice, refused_)}); });
}

bool BaseEnsureFrame::onFlushBaseEnsure() {
  refused_ = "获取配置信息失败！";
  return ask({df::MDM_GP_USER_SERVICE, df::SUB_GP_BASEENSURE_QUERY,
              BaseEnsureQuery{GlobalUserItem.dwUserID, GlobalUserItem.dwStationID, stationID(), GlobalUserItem.szMachine}});
}

bool BaseEnsureFrame::onGetBaseEnsure() {
  refused_ = "发送服务器信息失败！";
  return ask({df::MDM_GP_USER_SERVICE, df::SUB_GP_GET_VALIDATECDOE, GetValidateCode{GlobalUserItem.dwUserID}});
}
