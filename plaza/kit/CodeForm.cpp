#include "plaza/kit/CodeForm.h"

static constexpr int SecondsBetweenCodes = 120;
static constexpr char Ready[] = "bindphone/bt_vft_code", Waiting[] = "bindphone/bt_vft_code_grey";

CodeButton::CodeButton(std::function<void()> askForCode)
    : Button(Ready, std::move(askForCode)), seconds_(add<Label>(at(middle() + Point{0, 3}), "", 26, StrongInk).strong()) {}

void CodeButton::onStartCheckTime(TextField& code, const std::string& notice) {
  if (!notice.empty() && code.fits(notice)) code.hint = notice;
  if (countdown_.running()) return;
  countdown_.start(SecondsBetweenCodes + 1, [this](int left) {  // one more, because "0秒" shows for a second too
    seconds_.text = left ? std::to_string(left - 1) + "秒" : "";
    enabled = !left;
    normal = left ? Waiting : Ready;
  });
}
