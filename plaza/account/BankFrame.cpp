#include "plaza/account/BankFrame.h"

#include "client/df.h"
#include "plaza/user/GlobalUserItem.h"

BankFrame::BankFrame(Reply<FrameResult> callback) : ServiceFrame(std::move(callback)) {
  TAG = "BankFrame";
  for (unsigned sub : {df::SUB_GP_UPDATE, df::SUB_GP_STORAGE, df::SUB_GP_DRAWOUT})  // the server may answer with any of these
    answers_.on<BankResult>(df::MDM_GP_BANK_OPERATE, sub, [this](const BankResult& bank) {
      if (bank.lReturnCode) return finish({FrameResult::Failed, bank.szDescribe});
      GlobalUserItem.setWealth(Wealth::Coins, bank.lUserScore);
      GlobalUserItem.setWealth(Wealth::Bank, bank.lUserInsure);
      finish({FrameResult::Done, bank.szDescribe});
    });
  answers_.on<UserWealth>(df::MDM_GP_USER_SERVICE, df::SUB_GP_USER_WEALTH, [this](const UserWealth& wealth) {
    GlobalUserItem.apply(wealth);
    finish({FrameResult::Done});
  });
}

bool BankFrame::move(unsigned sub, int64_t lScore) {  // the operation field stays 0: the sub code gives the direction
  return askOnce(
      {df::MDM_GP_BANK_OPERATE, sub, BankOperate{GlobalUserItem.dwUserID, lScore, 0, stationID(), GlobalUserItem.szInsurePass}});
}

bool BankFrame::onSaveScore(int64_t lScore) { return move(df::SUB_GP_STORAGE, lScore); }
bool BankFrame::onTakeScore(int64_t lScore) { return move(df::SUB_GP_DRAWOUT, lScore); }

bool BankFrame::onFlushBank() {
  return ask(
      {df::MDM_GP_BANK_OPERATE, df::SUB_GP_UPDATE, BankUpdate{GlobalUserItem.dwUserID, stationID(), GlobalUserItem.szLogonPass}});
}

bool BankFrame::onFlushWealth() {
  return ask({df::MDM_GP_USER_SERVICE, df::SUB_GP_QUERY_WEALTH_LUA, QueryWealth{GlobalUserItem.dwUserID}});
}

bool BankFrame::onFlushWealthStation() {
  return ask({df::MDM_GP_USER_SERVICE, df::SUB_GP_QUERY_WEALTH, QueryWealthStation{GlobalUserItem.dwUserID, stationID()}});
}
