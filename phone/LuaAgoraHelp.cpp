/*
 * Joins and leaves a channel through the phone's bridge and remembers in joined_ whether there is
 * one to leave.
 */
#include "phone/LuaAgoraHelp.h"

#include <utility>

#include "phone/Phone.h"

std::unique_ptr<CAgoraHelp> LuaAgoraHelp::createMode() { return supported ? std::make_unique<CAgoraHelp>() : nullptr; }

void CAgoraHelp::joinAV(const std::string& channel, uint32_t dwUserID) {
  leaveAV();
  joined_ =
      either(android("CAgoraHelp", "joinAV", {channel, dwUserID}), ios("joinAV", {{"channel", channel}, {"user", dwUserID}}))
          .made;
}

void CAgoraHelp::leaveAV() {
  // Clears the flag while testing it, so a second call, or the one at the start of a first joinAV,
  // does nothing.
  if (!std::exchange(joined_, false)) return;
  android("CAgoraHelp", "leaveAV");
  ios("leaveAV");
}
