// What a hand needs of the room around its table: the seats, a way to the server and the one clock.
#pragma once
#include <string>

#include "plaza/room/ClientUserItem.h"
#include "wire/Wire.h"

class TableRoom {
 public:
  virtual ~TableRoom() = default;

 protected:
  virtual uint16_t getMeChairID() const = 0;
  virtual uint16_t getTableID() const = 0;
  virtual const ClientUserItem* getUserItem(uint16_t chair) const = 0;  // nobody there: nullptr
  virtual uint32_t getOwnerID() const { return 0; }                     // of a private room
  virtual void queryUserInfo() = 0;                                     // asks for players whom the room has not named yet

  virtual uint16_t getGameStatus() const = 0;
  virtual void setGameStatus(uint16_t) = 0;
  virtual bool userReady() = 0;
  virtual void leaveGame(const std::string& reason) = 0;

  virtual void setGameClock(uint16_t chair, int id, int seconds) = 0;
  virtual void killGameClock() = 0;
  virtual void sendGame(uint16_t sub, std::string body) = 0;
  template <class Record>
  void request(const Record& record) {
    sendGame(Record::Sub, bytesOf(record));
  }

  virtual void showBattleInfo() {}  // the terms of a private room, now that the cell score is known
  virtual void onQueueEmpty() {}    // every received message has been shown

  // Between hands.
  virtual bool showBattleResult() { return false; }  // of a private room; false: there is none yet
  virtual void showMatchSetting(bool /*onlyRank*/) {}
  virtual void cleanMatchSetting() {}
};
