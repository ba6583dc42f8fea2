/*
 * Captures a page into a file and hands the picture to the chosen messaging app. The chooser
 * closes first and then runs shareScreen, which poses the page, captures it, restores it and calls
 * handOver. WeChat and XianLiao report later through shareResult; for the others done is called at
 * once.
 */
#include "plaza/share/view/GameShareLayer.h"

#include "client/df.h"
#include "floor/draw/Raster.h"
#include "floor/stage/Stage.h"
#include "floor/store/Files.h"
#include "floor/widget/Toast.h"
#include "plaza/share/view/ChannelButton.h"

using namespace ShareHelp;

static void shareResult(const ScreenShare& share, const Value& outcome) {
  showToast(nullptr, outcomeText(outcome));
  share.done(succeeded(outcome));
}

// False means that done has not been called, so the caller must report the failure itself.
static bool handOver(Channel channel, const ScreenShare& share) {
  auto path = writable(share.file);
  Outcome outcome = Stage::the().scene()->bind([share](const Value& result) { shareResult(share, result); });
  if (channel == Friends || channel == Moments) return shareBmpByWeChat(channel, path, outcome);
  if (channel == XianLiao) return onSGShareImage(path, 100, outcome);
  bool taken = channel == Impl ? onImplShareImage(path, share.kind) : onShareByMoStoneImage(path);
  if (taken) share.done(true);  // these two apps never report: that the phone took the picture is all that is known
  return taken;
}

void shareScreen(Node& what, Channel channel, const ScreenShare& share) {
  auto captured = [=](bool saved) {
    // Restoring comes before the check, so that the page gets its buttons back after a failed
    // capture too.
    share.restore();
    if (!saved) return shareResult(share, "截图失败！");
    if (handOver(channel, share)) return;
    tellCallFailed();
    share.done(false);
  };
  share.pose();
  capture(what, writable(share.file), what.bind(captured), share.scale);
}

GameShareLayer::GameShareLayer(Node& what, ScreenShare share, const std::vector<Channel>& others)
    : Dialog({.outsideCloses = true}), share_(std::move(share)) {
  std::vector<Channel> channels{Friends, Moments};
  channels.insert(channels.end(), others.begin(), others.end());
  double pitch = ChannelButton::Side + 25, x = ChannelButton::Side / 2;
  for (auto channel : channels) {
    // Holds its own copy of the share and is bound to the captured page, because it runs after the
    // chooser has closed.
    Reply<> take = what.bind([&what, channel, share = share_] { shareScreen(what, channel, share); });
    frame.add<ChannelButton>(at(x, ChannelButton::Side / 2), channel, [this, take] {
      if (close()) take();
    });
    x += pitch;
  }
  // Here x is one pitch past the last button: two buttons leave it at 520, and 520 - 213 + 94
  // gives 401, twice 188 and one gap of 25.
  frame.size = {x - pitch + ChannelButton::Side / 2, ChannelButton::Side};
  frame.add<Sprite>(at(frame.middle()).above(-1), "ui/slice_dark", Size{frame.size.w + 64, frame.size.h + 64}, PlateCaps);
}

void GameShareLayer::dismiss() {
  if (close()) share_.cancelled();
}

void addShareFoot(Node& parent, const std::vector<std::string>& mottos) {
  parent.add<Sprite>(at(Screen.w / 2, 0, Bottom), df::anyOf(mottos, "frame_share.png"));
  auto& code = parent.add<Sprite>(at(Screen.w, 0, BottomRight), "share_code");
  code.scale = Point{1, 1} * (250 / code.width());
}
