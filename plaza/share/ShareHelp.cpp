#include "plaza/share/ShareHelp.h"

#include "client/Profile.h"
#include "floor/stage/Stage.h"
#include "floor/widget/Toast.h"
#include "phone/Phone.h"
#include "plaza/lobby/Dialogs.h"

static double lastCall = -10;

bool ShareHelp::shareBmpByWeChat(int way, const std::string& picture, Reply<std::string> result) {
  if (appdf.HUAWEI_SDK) return showToast(nullptr, "当前版本不支持分享调用！"), false;
  if (phone().platform == Platform::Windows) return showToast(nullptr, NotYet), false;
  double now = Stage::the().now();
  if (now >= lastCall && now - lastCall < 2) return false;  // a second tap
  lastCall = now;
  Reply<Value> told = result.bind([result](const Value& text) { result(text.text()); });
  return either(android(MainActivity, "onWeChatShare", {told, 1, way, "", "", "", picture}),
                ios("onWeChatShare",
                    {{"handler", told}, {"sharetype", way}, {"sharemode", 1}, {"sharepath", picture}, {"sharescale", 1.0}}))
      .made;
}
