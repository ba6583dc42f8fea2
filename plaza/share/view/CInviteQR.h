// The card that invites a friend to a private table. It is drawn into a file and never shown on the screen.
#pragma once
#include "floor/widget/Sprite.h"
#include "plaza/share/Invitation.h"

class CInviteQR : public Sprite {
 public:
  static constexpr char SAVE_FILE[] = "invite_qr.png";
  CInviteQR(const Invitation&, const std::string& rule);
  void saveQR(Reply<bool> done);  // the card may be freed before it is done
  static std::string getShareFilePath();
};

namespace ShareHelp {
void onInvited(const Invitation&, const std::string& message);  // sends the card by WeChat, and tells the player how it went
}
