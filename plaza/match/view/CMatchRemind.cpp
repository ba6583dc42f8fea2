#include "plaza/match/view/CMatchRemind.h"

#include <algorithm>

#include "client/Text.h"
#include "floor/widget/Button.h"
#include "floor/widget/LabelRow.h"
#include "plaza/kit/Tints.h"
#include "plaza/match/MatchTexts.h"
#include "plaza/user/ServerManage.h"

// A reminder that came while the phone slept tells the seconds that were left then. The chosen match knows the server's clock.
static uint32_t secondsLeft(const MatchRemind& reminder) {
  auto& chosen = ServerManage.MatchItem;
  bool same = chosen && chosen->dwMatchID == reminder.dwMatchID && chosen->lMatchNo == reminder.lMatchNo;
  if (!same || !chosen->GroupDetail) return reminder.dwSurplusTime;
  return uint32_t(std::clamp(secondsToStart(*chosen), 0., double(reminder.dwSurplusTime)));
}

CMatchRemind::CMatchRemind(const MatchRemindArgs& args)
    : Dialog({.frame = "ui/panel", .title = "ui/dialog_match_remind", .exit = args.enter ? Exit::Linger : Exit::AtOnce}) {
  double middle = frame.width() / 2;
  auto& name = frame.add<LabelRow>(at(middle, 416), 10);
  name.label("您报名的", 28, Ink);
  name.label(cutToWidth(matchTitle(args.match.szMatchName), 560, 28), 28, StrongInk).strong();
  auto& start = frame.add<LabelRow>(at(middle, 364), 10);
  start.label("将于", 28, Ink);
  start.put<CImageText>(RES_REMIND_NUM, args.match.MatchStartTime.date().text("%H:%M"), Tint::Jade);
  start.label("开始", 28, Ink);
  frame.add<Label>(at(middle, 204), "请在开赛前进入比赛房间等待", 22, CaptionInk);
  frame.add<Label>(at(middle, 172), "超时未到，视为弃权", 22, CaptionInk);

  auto enter = [this, listener = args.enter] {
    if (close()) listener();
  };
  auto* face = args.enter ? "remind_match_btn_4" : "remind_match_btn_confirm";
  countDown(secondsLeft(args.match), frame.add<Button>(at(middle, 90).tagged(BT_ENTER), face, enter));
}

// The clock shows one second less than is left, so 00:00 is shown during the last second in which the player may enter.
void CMatchRemind::countDown(uint32_t seconds, Button& enter) {
  auto& plate = frame.add<Sprite>(at(frame.width() / 2, 282), "ui/slice_dark", Size{280, 84}, PlateCaps);
  auto& line = plate.add<LabelRow>(at(plate.middle()), 12);
  line.put<Sprite>("ui/match_clock");
  auto& digits = line.put<CImageText>(RES_CLOCK_NUM, "", Tint::Time);
  digits.spaceX = 2;
  clock_.start(seconds, [&digits, &enter](int left) {
    enter.enabled = left > 0;
    if (left) digits.text = minutesAndSeconds((left - 1) % int(Hour));
  });
}

static const bool known = Dialogs::announce<CMatchRemind>(MATCH_REMIND);
