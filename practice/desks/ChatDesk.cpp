// Chat and voice messages go back to the whole table, the sender included, wherever the room's rule allows them.
#include "practice/Room.h"

namespace {

void openChatDesk(Room& room) {
  auto type = room.item.wServerType;  // strangers who are allotted to each other must not agree on their play
  if (type & df::GAME_GENRE_GOLD && !(type & df::TABLE_GENRE_DISTRIBUTE)) room.rule = df::RULE_ALLOW_VOICE_CHAT;
  room.whenSeated<UserChat>(df::MDM_GF_FRAME, df::SUB_GF_USER_CHAT, "chat", [&room](RoomUser& user, UserChat chat) {
    chat.dwSendUserID = user.record.dwUserID;
    if (!(room.rule & df::RULE_FORBID_GAME_CHAT)) user.table->tellAll({df::MDM_GF_FRAME, df::SUB_GF_USER_CHAT, chat});
  });
  room.whenSeated<UserVoice>(df::MDM_GF_FRAME, df::SUB_GF_USER_VOICE, "voice", [&room](RoomUser& user, UserVoice voice) {
    voice.dwUserID = user.record.dwUserID;
    if (room.rule & df::RULE_ALLOW_VOICE_CHAT) user.table->tellAll({df::MDM_GF_FRAME, df::SUB_GF_USER_VOICE, voice});
  });
}

const bool known = Desks<Room>::add(openChatDesk);

}  // namespace
