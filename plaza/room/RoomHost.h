// What the room link needs of the scene around it.
#pragma once
#include <cstdint>
#include <functional>
#include <string>

class RoomHost {
 public:
  enum Way { PageBelow, GameList, RoomList, TeaHouse, MatchList };

  virtual ~RoomHost() = default;
  virtual bool showsGame() const = 0;  // the table's page is on show
  virtual void openGame() = 0;
  virtual void leaveGame(Way, uint32_t group = 0) = 0;
  virtual void toast(const std::string&) = 0;
  virtual void showPopWait(std::function<void()> cancel) = 0;
  virtual void dismissPopWait() = 0;
  virtual void showDistribute() = 0;  // waiting for a table
  virtual void dismissDistribute() = 0;
  virtual bool isDistributing() const = 0;
};
