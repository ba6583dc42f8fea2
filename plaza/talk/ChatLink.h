// Typed chat on the room link. Phrases and emoticons travel as short codes in the same record.
#pragma once
#include <string>

#include "plaza/room/ClientUserItem.h"
#include "plaza/room/RoomPart.h"

struct UserChatHeard;

struct ChatEvents {
  virtual ~ChatEvents() = default;
  virtual void onEventUserChatBase(const std::string& text, const ClientUserItem& sender) = 0;  // the own messages too
};

class ChatLink : public RoomPart {
 public:
  enum Sent { Yes, No, TooLong };
  explicit ChatLink(GameFrameEngine&);
  Sent sendGameChat(const std::string& text);

 private:
  void onSocketUserChat(const UserChatHeard&);
};
