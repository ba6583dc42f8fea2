// Where things lie on the table. Views are seats as the player sees them: 2 right, 3 himself, 4 left.
#pragma once
#include <array>
#include <cstddef>

#include "base/Geometry.h"

namespace table {
inline constexpr int Right = 2, Own = 3, Left = 4;  // views; 1, the far side, has no player
inline constexpr int Views[] = {Right, Own, Left};
constexpr bool isView(int view) { return view >= Right && view <= Left; }
}  // namespace table

template <class T>
struct PerView {
  std::array<T, 3> all{};
  constexpr T& operator[](int view) { return all[static_cast<std::size_t>(view - table::Right)]; }
  constexpr const T& operator[](int view) const { return all[static_cast<std::size_t>(view - table::Right)]; }
  auto begin() { return all.begin(); }
  auto end() { return all.end(); }
};
