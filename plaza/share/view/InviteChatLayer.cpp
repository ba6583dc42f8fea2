/*
 * Lets an invitation go out by several apps, or straight by WeChat when otherChannels is empty.
 * The chooser puts Friends before the edition's other channels, and each button passes the
 * invitation to invite, which picks the app's own function.
 */
#include "plaza/share/view/InviteChatLayer.h"

#include "plaza/share/view/CInviteQR.h"
#include "plaza/share/view/ChannelButton.h"

using namespace ShareHelp;

static void invite(Channel channel, const Invitation& room, const std::string& message) {
  switch (channel) {
    case Friends:
    case Moments:
      return onInvited(room, message);
    case XianLiao:
      return onInvitedSG(room, message);
    case Impl:
      return void(onInvitedImpl(room, message));
    case MoStone:
      return onInvitedMS(room, message);
  }
}

InviteChatLayer::InviteChatLayer(const Invitation& room, const std::string& message)
    : Dialog({.frame = "General/back_frame_1", .title = "PlazaShare/text_title_tip", .entrance = Entrance::Fade, .dim = 150}) {
  static constexpr double Inner = 796;
  frame.add<Sprite>(at(frame.width() / 2, 330), "PlazaShare/text_share_to");

  auto channels = otherChannels();
  channels.insert(channels.begin(), Friends);
  // The space left over is split evenly, with a gap at both ends: three buttons leave 796 - 564 =
  // 232, so four gaps of 58.
  double count = double(channels.size()), gap = (Inner - ChannelButton::Side * count) / (count + 1);
  for (double x = (frame.width() - Inner + ChannelButton::Side) / 2 + gap; auto channel : channels) {
    // The room and the message are copied, since the buttons may outlive the caller's arguments.
    frame.add<ChannelButton>(at(x, 185), channel, [=] { invite(channel, room, message); });
    x += ChannelButton::Side + gap;
  }
}

void inviteFriends(Node& page, const Invitation& room, const std::string& message) {
  if (otherChannels().empty()) return onInvited(room, message);
  if (!page.child<InviteChatLayer>()) page.add<InviteChatLayer>(room, message);
}
