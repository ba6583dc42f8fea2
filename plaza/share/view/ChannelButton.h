// One messaging app in a chooser. Its tag is its channel.
#pragma once
#include "floor/widget/Button.h"
#include "floor/widget/Sprite.h"
#include "plaza/share/ShareHelp.h"

// Puts a channel's picture on a common button plate and keeps the channel as the tag.
struct ChannelButton : Button {
  static constexpr double Side = 188;

  ChannelButton(ShareHelp::Channel channel, std::function<void()> chosen)
      : Button("PlazaShare/pic_button_back", std::move(chosen)) {
    // Indexed by Channel, so the order must follow the enum: XianLiao is 2 and takes the third
    // picture.
    static constexpr const char* Pictures[] = {"ui/share_friends", "ui/share_moments", "PlazaShare/bt_shareXianLiao_1",
                                               "PlazaShare/bt_share_impl", "PlazaShare/bt_shareMoWang"};
    tag = channel;
    add<Sprite>(at(middle()), Pictures[channel]);
  }
};
