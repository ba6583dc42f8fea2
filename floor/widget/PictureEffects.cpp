#include "floor/widget/PictureEffects.h"

#include <cmath>
#include <numbers>
#include <vector>

#include "floor/draw/Painter.h"

static constexpr int CornerSteps = 12;  // straight pieces in a quarter of a circle

// A box with rounded corners; `inset` and `radius` are parts of the size.
static std::vector<Point> rounded(Size s, double inset, double radius) {
  std::vector<Point> outline;
  for (int quarter = 0; quarter < 4; ++quarter)
    for (int i = 0; i <= CornerSteps; ++i) {
      double turn = (quarter + double(i) / CornerSteps) * std::numbers::pi / 2, far = 1 - inset - radius, near = inset + radius;
      Point middle{quarter == 0 || quarter == 3 ? far : near, quarter < 2 ? far : near};
      outline.push_back({(middle.x + radius * std::cos(turn)) * s.w, (middle.y + radius * std::sin(turn)) * s.h});
    }
  return outline;
}

void RoundPic::draw(Painter& p) const {
  static constexpr Colour DarkGrey{26, 26, 26};
  Size s = box();
  double soft = edge / 10;
  auto inside = rounded(s, offset + soft, edge - soft), end = rounded(s, offset, edge), outside = rounded(s, 0, edge + offset);
  p.cutOut(picture, {0, 0, s.w, s.h}, end);
  p.blend({inside, 0}, {end, 1}, DarkGrey);
  p.blend({end, 1}, {outside, 0}, DarkGrey);
}

void SpotLight::draw(Painter& p) const {
  static constexpr double Darkness = .75;
  Size tile = picture.size();
  for (double y = 0; picture && y < size.h; y += tile.h)
    for (double x = 0; x < size.w; x += tile.w) p.picture(picture, {x, y, tile.w, tile.h});
  auto ring = [this](double radius) {
    auto outline = rounded({2 * radius, 2 * radius}, 0, .5);
    for (auto& point : outline) point = point + light - Point{radius, radius};
    return outline;
  };
  auto bright = ring(reach / 3), dark = ring(reach), beyond = ring(reach + 2 * (size.w + size.h));
  p.blend({bright, 0}, {dark, Darkness}, {0, 0, 0});
  p.blend({dark, Darkness}, {beyond, Darkness}, {0, 0, 0});
}
