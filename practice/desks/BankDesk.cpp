// The bank, and what a player owns.
#include "practice/PracticeServers.h"
#include "practice/desks/UserService.h"

namespace {

// Return code 1 is the general refusal. The balance fields are not set here, so the text is all
// that such an answer conveys.
void no(Peer& peer, unsigned sub, const char* why) {
  peer.tell(df::MDM_GP_BANK_OPERATE, sub, BankResult{.lReturnCode = 1, .szDescribe = why});
}

class BankDesk {
 public:
  explicit BankDesk(PracticeServers& servers) : accounts_(servers.accounts) {
    auto& server = servers.logon;
    server.on(df::MDM_GP_BANK_OPERATE, df::SUB_GP_UPDATE, "bank", this, &BankDesk::tellBank);
    server.on(df::MDM_GP_BANK_OPERATE, df::SUB_GP_STORAGE, "deposit", this, &BankDesk::deposit);
    server.on(df::MDM_GP_BANK_OPERATE, df::SUB_GP_DRAWOUT, "withdraw", this, &BankDesk::withdraw);
    server.on(df::MDM_GP_USER_SERVICE, df::SUB_GP_QUERY_WEALTH_LUA, "wealth", this, &BankDesk::tellWealth<QueryWealth>);
    server.on(df::MDM_GP_USER_SERVICE, df::SUB_GP_QUERY_WEALTH, "wealth", this, &BankDesk::tellWealth<QueryWealthStation>);
    // The refusal goes out under the sub-command that was asked. The wealth queries below belong
    // to another main command, yet their refusals travel as a bank update, just as in tellWealth.
    server.refuses(df::MDM_GP_BANK_OPERATE, [](Peer& peer, const CCmd_Data& asked) { no(peer, asked.sub, Maintenance); });
    for (auto sub : {df::SUB_GP_QUERY_WEALTH, df::SUB_GP_QUERY_WEALTH_LUA})
      server.refuses(df::MDM_GP_USER_SERVICE, sub,
                     [](Peer& peer, const CCmd_Data&) { no(peer, df::SUB_GP_UPDATE, Maintenance); });
  }

 private:
  // One signed amount serves both directions: above zero goes from the purse to the bank, below
  // zero comes back, and zero only reports. A null account leaves the prepared refusal with code 1
  // as the answer.
  void moveCoins(Peer& peer, unsigned sub, Account* account, int64_t toInsure, const char* words) {
    BankResult result{.lReturnCode = 1, .szDescribe = "银行密码错误！"};
    if (account) {
      // Each side must cover what leaves it. Withdrawing 300 with 200 in the bank gives toInsure =
      // -300, and 200 >= 300 fails, so neither balance changes and the code is 2.
      bool good = account->lUserScore >= toInsure && account->lUserInsure >= -toInsure;
      if (good) account->lUserScore -= toInsure, account->lUserInsure += toInsure;
      result = {good ? 0 : 2, account->lUserScore, account->lUserInsure, good ? words : "您的游戏币不足！"};
      accounts_.save();
    }
    peer.tell(df::MDM_GP_BANK_OPERATE, sub, result);
  }

  // The amount must be above zero because its sign sets the direction in moveCoins: a deposit of
  // -50 would otherwise be a withdrawal.
  Account* ownerOf(const BankOperate& asked) {
    auto* account = accounts_.byID(asked.dwUserID);
    return account && account->szInsurePass == asked.szInsurePass && asked.lScore > 0 ? account : nullptr;
  }

  // Moving zero coins turns the transfer into a balance query. It goes by the logon password,
  // where deposit and withdraw go by the bank's own.
  void tellBank(Peer& peer, const BankUpdate& asked) {
    moveCoins(peer, df::SUB_GP_UPDATE, accounts_.byID(asked.dwUserID, asked.szLogonPass), 0, "");
  }
  void deposit(Peer& peer, const BankOperate& asked) {
    moveCoins(peer, df::SUB_GP_STORAGE, ownerOf(asked), asked.lScore, "存款成功！");
  }
  void withdraw(Peer& peer, const BankOperate& asked) {
    moveCoins(peer, df::SUB_GP_DRAWOUT, ownerOf(asked), -asked.lScore, "取款成功！");
  }

  template <class Query>
  void tellWealth(Peer& peer, const Query& asked) {
    auto* account = accounts_.byID(asked.dwUserID);
    if (!account) return no(peer, df::SUB_GP_UPDATE, NotYou);
    answer(peer, df::SUB_GP_USER_WEALTH, account->wealth());
  }

  Accounts& accounts_;
};

// The constant exists for its initialiser, which registers the desk while the program's statics
// are set up.
const bool known = Desks<PracticeServers>::add<BankDesk>();

}  // namespace
