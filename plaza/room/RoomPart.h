// A feature of the room link that lives in a file of its own: it reads its own messages and keeps its own state.
//
//   class ChatLink : public RoomPart {
//    public:
//     explicit ChatLink(GameFrameEngine& link) : RoomPart(link) {
//       messages_.on<UserChatHeard>(main, sub, [this](auto& chat) { link_.tell(&ChatEvents::…, chat); });
//     }
//   };
//   static const bool known = registerRoomPart<ChatLink>();   // found again with link.part<ChatLink>()
//
// A part lives as long as the link, so it also gets messages that arrive before the table's page exists. What the page will need
// is kept in the part, and the page's controls (plaza/table/view/TableControl.h) read it when they are built.
#pragma once
#include <memory>
#include <vector>

class GameFrameEngine;
class MessageTable;

class RoomPart {
 public:
  explicit RoomPart(GameFrameEngine&);
  RoomPart(const RoomPart&) = delete;
  virtual ~RoomPart() = default;

  virtual void onConnected() {}  // a new connection, also after a lost one: drop the old connection's state
  virtual void onCleanRoom() {}  // the room is left: stop timers, release what is large

  using Make = std::unique_ptr<RoomPart> (*)(GameFrameEngine&);
  static std::vector<Make>& registry();

 protected:
  GameFrameEngine& link_;
  MessageTable& messages_;  // the link's own table of handlers
};

template <class Part>
bool registerRoomPart() {
  RoomPart::registry().push_back([](GameFrameEngine& link) -> std::unique_ptr<RoomPart> { return std::make_unique<Part>(link); });
  return true;
}
