// Where things lie on the table. Views are seats as the player sees them: 2 right, 3 himself, 4 left.
#pragma once
#include <array>
#include <cstddef>

#include "floor/base/Geometry.h"

namespace table {
inline constexpr int RightSeat = 2, OwnSeat = 3, LeftSeat = 4;  // views; 1, the far side, has no player
inline constexpr int Views[] = {RightSeat, OwnSeat, LeftSeat};
constexpr bool isView(int view) { return view >= RightSeat && view <= LeftSeat; }

inline constexpr int Places = 10, Drawn = 11;  // a hand lies in ten places and, apart, the card drawn or won on
constexpr double handX(int slot) { return 205 + (slot - 1) * 88 + (slot == Drawn ? 44 : 0); }
}  // namespace table

template <class T>
struct PerView {
  std::array<T, 3> all{};
  constexpr T& operator[](int view) { return all[std::size_t(view - table::RightSeat)]; }
  constexpr const T& operator[](int view) const { return all[std::size_t(view - table::RightSeat)]; }
  auto begin() { return all.begin(); }
  auto end() { return all.end(); }
  auto begin() const { return all.begin(); }
  auto end() const { return all.end(); }
};

namespace table {
struct SeatSpots {
  Point head, name, score, id, chat, voice;
};
constexpr SeatSpots around(Point head, Point chat) {
  return {head, head + Point{0, -75}, head + Point{0, -105}, head + Point{0, 60}, chat, chat + Point{0, -75}};
}
inline constexpr PerView<SeatSpots> FreeSeats{{
    around({1110, 490}, {1050, 510}),
    SeatSpots{{667, 160}, {667, 85}, {667, 55}, {667, 220}, {727, 180}, {727, 250}},
    around({222, 490}, {282, 510}),
}};
inline constexpr PerView<SeatSpots> PlayingSeats{{
    SeatSpots{{1269, 490}, {1269, 415}, {1269, 385}, {1324, 550}, {1209, 510}, {1209, 435}},
    SeatSpots{{65, 205}, {127, 220}, {127, 188}, {10, 265}, {125, 240}, {125, 310}},
    SeatSpots{{65, 490}, {65, 415}, {65, 385}, {10, 550}, {125, 510}, {125, 435}},
}};
inline constexpr PerView<Point> TrusteeSpots{{{{1269, 490}, {65, 205}, {65, 490}}}};
inline constexpr PerView<Point> WinBadges{{{{1269, 454}, {65, 143}, {65, 454}}}};
inline constexpr PerView<Point> FlightStarts{{{{1130, 650}, {667, 150}, {180, 305}}}};
inline constexpr PerView<Point> ActionWords{{{{1110, 490}, {667, 180}, {222, 490}}}};
inline constexpr PerView<Point> WindAndRain{{{{1000, 400}, {667, 200}, {333, 400}}}};
inline constexpr PerView<Point> LastDiscards{{{{1054, 490}, {667, 300}, {280, 490}}}};
}  // namespace table
