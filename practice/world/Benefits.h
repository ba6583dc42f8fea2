// What each player has taken of the wheel and the check-in, and the prepaid cards that are used up.
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>

struct Benefits {
  static constexpr char Name[] = "benefits";
  static constexpr int FirstCard = 8001, LastCard = 8099;
  static constexpr char CardPassword[] = "123456";
  static constexpr int64_t CardValue = 50000;

  struct Player {
    uint32_t lastSpin = 0, lastCheckIn = 0;  // seconds since 1970
    int spins = 0, daysInARow = 0;           // as of these two moments
    void keep(auto& io) { io("lastSpin", lastSpin, "lastCheckIn", lastCheckIn, "spins", spins, "daysInARow", daysInARow); }
  };
  std::map<uint32_t, Player> players;
  std::map<uint32_t, uint32_t> usedCards;  // by whom
  std::optional<std::size_t> nextSlot;     // for tests: the next spin wins this one, from 0
  void keep(auto& io) { io("players", players, "usedCards", usedCards); }
};
