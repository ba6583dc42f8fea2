// A feature on the table's page that lives in a file of its own: chat, the dissolve vote, the replay bar, the match ranking.
//
//   class ChatControl : public TableControl, public ChatEvents {   // ChatEvents: what its RoomPart reports with link.tell()
//    public:
//     static bool wanted(GameModel& table) { return !table.isVideoMode(); }   // optional: without it every table has one
//     explicit ChatControl(GameModel& table) : TableControl(table) { addButton(Chat, builtIn, …); }
//   };
//   static const bool known = registerTableControl<ChatControl>(TableControl::Chat);   // table.control<ChatControl>()
//
// A control is a node over the table view, as large as the screen, and stays as long as the page: it hides itself, but never
// removes itself. It adds its dialogs to the page (table_), so that they cover the buttons of all controls.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "floor/stage/Node.h"
#include "floor/stage/Timer.h"
#include "plaza/room/ViewFrame.h"

class GameFrameEngine;
class GameModel;
struct Button;

struct ControlButton {
  std::string normal, pressed;  // pictures
  Point pos;
  double scale = 1;
};

class TableControl : public Node, public RoomListener {
 public:
  // Controls are built, drawn and told of events in this order.
  enum Slot { Vote, Speak, Chat, Replay, Grades, MatchRank, Distances, FastDesk, LiveTalk };

  static constexpr int buttonTag(Slot slot) { return 2000 + slot; }

  explicit TableControl(GameModel&);
  static bool wanted(GameModel&) { return true; }

  // Called by the page.
  virtual void onEnterTable() {}  // another table, or the same one after a lost connection
  virtual void onEventUserEnter(const ClientUserItem&) {}
  virtual void onEventUserStatus(const ClientUserItem& /*now*/, const UserSeat& /*before*/) {}
  virtual void onGameStatus(uint16_t /*status*/) {}  // the game has called setGameStatus
  virtual void onDownloadInfo(uint32_t /*match*/) {}
  virtual bool onKeyBack() { return false; }  // true: the game is not asked
  virtual void onExitRoom() {}                // once, by whichever way the room is left
  bool endRequest();                          // the room has spoken, perhaps to refuse; true: the player had asked for something

  using Make = std::unique_ptr<TableControl> (*)(GameModel&);  // nullptr: this table has none
  static std::map<Slot, Make>& registry();

 protected:
  Button& addButton(Slot, const ControlButton& builtIn, std::function<void()> tapped);  // the game may choose another look

  GameModel& table_;
  GameFrameEngine& link_;
  Timer answerTimeout_;  // runs while the room owes an answer to what the player asked for here
};

template <class Control>
bool registerTableControl(TableControl::Slot slot) {
  TableControl::registry()[slot] = [](GameModel& table) -> std::unique_ptr<TableControl> {
    return Control::wanted(table) ? std::make_unique<Control>(table) : nullptr;
  };
  return true;
}
