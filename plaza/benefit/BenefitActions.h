// The web actions of the prize wheel, the check-in and prepaid cards.
#pragma once
#include "client/Web.h"

namespace benefit {

funex::WebAction LotteryConfig(), LotteryUserInfo(), LotteryStart();
funex::WebAction CheckInConfig(), CheckInUserInfo(), CheckInStart();
funex::WebAction paycard(const std::string& number, const std::string& secret);

void tellFailure(const funex::WebResult&);  // a toast with the server's text, or ours after a timeout
void tellLoss(const funex::WebResult&);     // the same for a request that must not be repeated blindly
// One toast replaces another, so ours waits this many seconds when it follows the server's.
inline constexpr double ReadingTime = 1.5;

}  // namespace benefit
