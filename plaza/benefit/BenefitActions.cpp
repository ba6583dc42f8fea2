#include "plaza/benefit/BenefitActions.h"

#include "client/df.h"
#include "floor/store/Digest.h"
#include "floor/widget/Toast.h"
#include "plaza/link/BaseFrame.h"
#include "plaza/user/WebActions.h"

using namespace funex;

namespace benefit {

static Form ofThisBuild() { return {servertime(), stationid(), deviceid(), version()}; }
static Form ofThisPlayer() { return {password(), privatekey(), servertime(), stationid(), userid()}; }
static Form onThisPhone() { return Form{machineid()} + ofThisPlayer(); }

WebAction LotteryConfig() { return proService("LotteryConfig", ofThisBuild()); }
WebAction LotteryUserInfo() { return proService("LotteryUserInfo", sign({password(), privatekey(), servertime(), userid()})); }
WebAction LotteryStart() { return proService("LotteryStart", sign(onThisPhone())); }
WebAction CheckInConfig() { return proService("CheckInConfig", ofThisBuild()); }
WebAction CheckInUserInfo() { return proService("CheckInUserInfo", sign(ofThisPlayer())); }
WebAction CheckInStart() { return proService("CheckInStart", sign(onThisPhone())); }

WebAction paycard(const std::string& number, const std::string& secret) {
  return {webUrl(df::URL_RECHARGE_CARD, "?action=paycard"),
          sign({accounts(), {"cardid", number}, {"password", md5(secret)}, privatekey(), servertime()})};
}

static void tell(const WebResult& answer, const char* unanswered) {
  showToast(nullptr, answer.answered ? answer.Message : unanswered);
}
void tellFailure(const WebResult& answer) { tell(answer, "信息获取失败！请重试！"); }
void tellLoss(const WebResult& answer) { tell(answer, BaseFrame::MayBeDone); }

}  // namespace benefit
