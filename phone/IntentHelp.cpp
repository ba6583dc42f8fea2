/*
 * Carries out calls, copying and page visits with whatever the phone offers, and tells the player
 * when it can't. All but openPage first pass refused(), which stops builds without support.
 */
#include "phone/IntentHelp.h"

#include "floor/loop/Loop.h"
#include "floor/widget/Toast.h"
#include "phone/Device.h"
#include "phone/Phone.h"

// Shows the toast itself, so ask once per action and before anything else is done.
static bool refused() {
  if (!IntentHelp::supported) showToast(nullptr, "当前版本不支持，请前往更新为最新版本。");
  return !IntentHelp::supported;
}

static Bridged startAction(const std::string& action, const std::string& data) {
  return android(MainActivity, "onLuaStartAction", {"android.intent.action." + action, data});
}

bool IntentHelp::onCallPhone(Mode mode, const std::string& number) {
  if (refused()) return false;
  // The intent works on Android only; elsewhere it is not made and callTel gets its turn, where
  // the mode plays no part.
  return startAction(mode == Dial ? "DIAL" : "CALL", "tel:" + number).made || dc::callTel(number);
}

bool IntentHelp::onCopyToClipboard(const std::string& text, const std::string& tip, Reply<bool> done) {
  if (refused()) return false;
  // Returns before `done` is posted: Android shows `tip`, and a confirmation by the caller would
  // be a second one.
  if (phone().platform == Platform::Android) return android(MainActivity, "onClickCopy", {text, tip}).made;
  bool copied = phone().platform == Platform::Windows ? phone().copy(text) : dc::copyString(text);
  // Posted, so `done` runs after this function has returned.
  Loop::the().post([done, copied] { done(copied); });
  return copied;
}

void IntentHelp::copyAndConfirm(const std::string& text, const std::string& androidTip, const std::string& toast) {
  onCopyToClipboard(text, androidTip, Always.bind([toast](bool copied) {
    if (copied) showToast(nullptr, toast);
  }));
}

static bool reported(const Bridged& opened) {
  if (!opened.made && phone().platform == Platform::Android) showToast(nullptr, "加载失败", 1.5);
  return opened.made;
}

bool IntentHelp::viewPage(const std::string& url) {
  // The test comes first, so a refused build shows only the refusal and not the loading error too.
  return !refused() && reported(either(startAction("VIEW", url), ios("jumpTo", {{"url", url}})));
}
bool IntentHelp::gotoWebService() { return viewPage(servicePage); }

bool IntentHelp::openPage(const std::string& url) {
  return reported(either(android(MainActivity, "OnLoadWeb", {url}), ios("jumpTo", {{"url", url}})));
}
