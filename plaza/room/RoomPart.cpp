/*
 * Holds the list of part makers, built at the first call because static initialisers in other
 * files add to it.
 */
#include "plaza/room/RoomPart.h"

#include "plaza/room/GameFrameEngine.h"

RoomPart::RoomPart(GameFrameEngine& link) : link_(link), messages_(link.messages_) {}

std::vector<RoomPart::Make>& RoomPart::registry() {
  static std::vector<Make> all;
  return all;
}
