// Where things lie on the table. Views are seats as the player sees them: 2 right, 3 himself, 4 left.
#pragma once
#include <array>
#include <cstddef>

#include "floor/base/Geometry.h"

namespace table {
inline constexpr int RightSeat = 2, OwnSeat = 3, LeftSeat = 4;  // views; 1, the far side, has no player
inline constexpr int Views[] = {RightSeat, OwnSeat, LeftSeat};
constexpr bool isView(int view) { return view >= RightSeat && view <= LeftSeat; }

// The usable area. Side seats keep their distance from its edges, the strips from its top, the buttons from its middle.
inline constexpr double START_X = 0, END_X = Screen.w, END_Y = Screen.h, CY = END_Y / 2;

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
inline constexpr PerView<SeatSpots> UserStartPos{{
    around({1110, CY + 115}, {1050, CY + 135}),
    around({667, 160}, {727, 180}),
    around({222, CY + 115}, {282, CY + 135}),
}};
constexpr SeatSpots atEdge(Point head, double inwards) {  // a side seat in play; inwards: 1 on the left, -1 on the right
  auto spots = around(head, head + Point{60 * inwards, 20});
  spots.id.x -= 55 * inwards;
  return spots;
}
inline constexpr PerView<Point> PlayingHeads{{{{END_X - 65, CY + 115}, {START_X + 65, 205}, {START_X + 65, CY + 115}}}};
inline constexpr PerView<SeatSpots> UserPlayPos{{
    atEdge(PlayingHeads[RightSeat], -1),
    SeatSpots{PlayingHeads[OwnSeat],
              {START_X + 127, 220},
              {START_X + 127, 188},
              {START_X + 10, 265},
              {START_X + 125, 240},
              {START_X + 125, 310}},
    atEdge(PlayingHeads[LeftSeat], 1),
}};
inline constexpr PerView<Point> TrusteeSpots = PlayingHeads;
inline constexpr PerView<Point> WinBadges{{{{END_X - 65, 454}, {START_X + 65, 143}, {START_X + 65, 454}}}};
// Where a discard's flight starts, where action words and wind or rain appear, and where the last discard is shown large.
inline constexpr PerView<Point> OUT_START_POS{{{{END_X - 204, 650}, {667, 150}, {START_X + 180, 305}}}};
inline constexpr PerView<Point> ANI_OP_POS{{{{END_X - 224, 490}, {667, 180}, {START_X + 222, 490}}}};
inline constexpr PerView<Point> NotifyAniPos{{{{END_X - 334, CY + 25}, {667, 200}, {START_X + 333, CY + 25}}}};
inline constexpr PerView<Point> OutCardPos{{{{1054, 490}, {667, 300}, {280, 490}}}};
}  // namespace table
