// The daily subsidy for players who have run out of coins.
#include "floor/stage/Calendar.h"
#include "practice/PracticeServers.h"
#include "practice/Secrets.h"
#include "practice/desks/UserService.h"
#include "wire/Proof.h"

namespace {

constexpr uint8_t TimesADay = 3;
constexpr int64_t Subsidy = 5000, Poor = 2000;

uint8_t taken(Account& account) {
  auto today = int32_t(startOfDay(World::now()) / 86400);
  if (account.lTakedDay != today) account.lTakedDay = today, account.cbTakedTimes = 0;
  return account.cbTakedTimes;
}

void no(Peer& peer, const char* why) { answer(peer, df::SUB_GP_BASEENSURE_FAILED, Notice{why}); }

class SubsidyDesk {
 public:
  explicit SubsidyDesk(PracticeServers& servers) : accounts_(servers.accounts), server_(servers.logon) {
    auto& server = servers.logon;
    server.on(df::MDM_GP_USER_SERVICE, df::SUB_GP_BASEENSURE_QUERY, "subsidy", this, &SubsidyDesk::tellSubsidy);
    server.on(df::MDM_GP_USER_SERVICE, df::SUB_GP_GET_VALIDATECDOE, "challenge", this, &SubsidyDesk::giveChallenge);
    server.on(df::MDM_GP_USER_SERVICE, df::SUB_GP_BASEENSURE_TAKE, "take", this, &SubsidyDesk::paySubsidy);
    for (auto sub : {df::SUB_GP_BASEENSURE_QUERY, df::SUB_GP_GET_VALIDATECDOE, df::SUB_GP_BASEENSURE_TAKE})
      server.refuses(df::MDM_GP_USER_SERVICE, sub, [](Peer& peer, const CCmd_Data&) { no(peer, Maintenance); });
  }

 private:
  void tellSubsidy(Peer& peer, const BaseEnsureQuery& asked) {
    auto* account = accounts_.byID(asked.dwUserID);
    if (!account) return no(peer, NotYou);
    answer(peer, df::SUB_GP_BASEENSURE_INFO,
           BaseEnsureInfo{taken(*account), Subsidy, Poor, TimesADay, account->lUserScore, account->lUserInsure});
  }

  void giveChallenge(Peer& peer, const GetValidateCode&) {
    peer.challenge = uint32_t(server_.chance());
    answer(peer, df::SUB_GP_VALIDATECDOE_INFO, ValidateCodeInfo{peer.challenge});
  }

  void paySubsidy(Peer& peer, const BaseEnsureTake& asked) {
    auto* account = accounts_.byID(asked.dwUserID, asked.szLogonPass);
    bool known = account && asked.szValidateCode == proof(sharedSecret("SUBSIDY_WORD"), peer.challenge);
    const char* why = !known                         ? NotYou
                      : taken(*account) >= TimesADay ? "今天的补助次数已用完，明天再来吧！"
                      : account->lUserScore >= Poor  ? "您的游戏币还很充足，暂不能领取！"
                                                     : nullptr;
    if (why) return no(peer, why);
    ++account->cbTakedTimes;
    account->lUserScore += Subsidy;
    accounts_.save();
    answer(peer, df::SUB_GP_BASEENSURE_RESULT, BaseEnsureResult{account->cbTakedTimes, account->lUserScore, "领取成功！"});
  }

  Accounts& accounts_;
  Service& server_;
};

const bool known = Desks<PracticeServers>::add<SubsidyDesk>();

}  // namespace
