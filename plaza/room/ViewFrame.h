// The receiver of the room link's events: the game at the table, or a page that waits for one.
#pragma once
#include <vector>

#include "plaza/room/ClientUserItem.h"
#include "wire/CmdData.h"

// Gets the events of every RoomPart whose event interface it also derives from: see GameFrameEngine::tell.
struct RoomListener {
  virtual ~RoomListener() = default;
};

class ViewFrame : public RoomListener {
 public:
  virtual std::vector<RoomListener*> listeners() { return {this}; }  // in the order in which they are told

  // The game's own messages. If one arrives while playsGame() is false, the room is left.
  virtual bool playsGame() const { return false; }
  virtual void onEventGameMessage(const CCmd_Data&) {}
  virtual void onEventSceneMessage(uint16_t /*status*/, const CCmd_Data&) {}
  virtual void onReInit() {}  // forget the table: another one comes, or the same after a reconnect

  // Users at the own table; they stay known by GameFrameEngine::getTableUserItem.
  virtual void onEventUserEnter(const ClientUserItem&) {}
  virtual void onEventUserScore(const ClientUserItem&) {}
  virtual void onEventUserStatus(const ClientUserItem& /*now*/, const UserSeat& /*before*/) {}

  virtual void onEnterRoom() {}   // match rooms: logged on, and at no table
  virtual void onEnterTable() {}  // another table, or the old one again
  virtual void onReConnectEvent(int /*count*/, int /*max*/) {}
  virtual void onEventQuestFailure(const std::string& /*text*/) {}  // a seated player's request was refused

  // True: the view has handled it, and the link does nothing more.
  virtual bool onSystemMessage(bool /*close*/, uint16_t /*type*/, const std::string& /*text*/) { return false; }
  virtual bool onNotice(const std::string& /*for its running line*/) { return false; }
  virtual bool onDismissResult(uint8_t /*code*/, const std::string& /*text*/) { return false; }
  virtual bool onExitTable() { return false; }
  virtual bool onExitRoom(const std::string& /*reason*/) { return false; }
};
