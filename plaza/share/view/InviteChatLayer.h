// Lets the player choose the messaging app for an invitation. It stays open, so that several can be used.
#pragma once
#include "client/Dialog.h"
#include "plaza/share/Invitation.h"

class InviteChatLayer : public Dialog {
 public:
  InviteChatLayer(const Invitation&, const std::string& message);
};

// Opens the chooser over the page; where WeChat is the only app, it invites at once.
void inviteFriends(Node& page, const Invitation&, const std::string& message);
