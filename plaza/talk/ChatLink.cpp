/*
 * Sends the player's typed chat to the room and passes on what players at the table have said.
 */
#include "plaza/talk/ChatLink.h"

#include "client/Text.h"
#include "plaza/room/GameFrameEngine.h"

ChatLink::ChatLink(GameFrameEngine& link) : RoomPart(link) {
  messages_.on<UserChatHeard>(df::MDM_GF_FRAME, df::SUB_GF_USER_CHAT, [this](auto& chat) { onSocketUserChat(chat); });
}

ChatLink::Sent ChatLink::sendGameChat(const std::string& text) {
  // A text of just the limit is already too long. This test comes before the one for the
  // connection, so TooLong is reported even offline.
  if (funex::gbkTextLen(text) >= int(df::LEN_USER_CHAT)) return TooLong;
  auto* me = link_.getMeUserItem();
  if (text.empty() || !me || !link_.isSocketServer()) return No;
  UserChat chat;
  chat.dwSendUserID = me->dwUserID;
  chat.szChatString = text;
  return link_.sendSocketData({df::MDM_GF_FRAME, df::SUB_GF_USER_CHAT, chat}) ? Yes : No;
}

void ChatLink::onSocketUserChat(const UserChatHeard& chat) {
  auto* sender = link_.findAtTable(chat.dwSendUserID);
  // Chat from somebody who is not at the table is dropped.
  if (sender && !chat.szChatString.empty()) link_.tell(&ChatEvents::onEventUserChatBase, chat.szChatString, *sender);
}

static const bool known = registerRoomPart<ChatLink>();
