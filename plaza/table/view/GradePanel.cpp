/*
 * Draws a score table from the bottom up and rebuilds it whole on each show. The height follows
 * the number of lines, and the heads hang from the upper edge, so size.h has to be set before
 * addHeads. The width chosen at construction decides whether there is a coins column.
 */
#include "plaza/table/view/GradePanel.h"

#include "client/Text.h"
#include "floor/widget/Label.h"

static constexpr double Pitch = 50, HeadHeight = 114, Margin = 24, CoinsRight = 258, Points = 26;
static constexpr Colour Yellow{255, 255, 0}, Green{0, 255, 140}, WideOrange{255, 108, 36}, WideGreen{44, 241, 169};
static constexpr Colour Mist{191, 224, 210};

GradePanel::GradePanel(Width width, const Picture& ground) : Sprite(ground, {double(width), HeadHeight}, PlateCaps) { show({}); }

void GradePanel::show(const std::vector<GradeLine>& lines) {
  clear();
  // Three lines give 264: they stand at 39, 89 and 139, the column heads at 178.
  size.h = double(lines.size()) * Pitch + HeadHeight;
  addHeads();
  for (std::size_t i = 0; i < lines.size(); ++i) addLine(lines[i], 39 + double(i) * Pitch);
}

void GradePanel::addHeads() {
  add<Sprite>(at(size.w / 2, size.h - 36), "ui/grade_title");
  add<Fill>(at(size.w / 2, size.h - 65), LacquerRule, Size{size.w - 2 * Margin, 2});
  add<Label>(at(Margin, size.h - 86, Left), "昵称", 20, Mist);
  if (wide()) add<Label>(at(CoinsRight, size.h - 86, Right), "金币", 20, Mist);
  add<Label>(at(size.w - Margin, size.h - 86, Right), "积分", 20, Mist);
}

void GradePanel::addLine(const GradeLine& line, double y) {
  add<Label>(at(Margin, y, Left), cutToWidth(line.name, 140, Points), Points, LightText);
  if (wide()) {
    auto coins = line.coins ? funex::switchSystemUnitStr(*line.coins) : "--";
    fitWidth(add<Label>(at(CoinsRight, y, Right), coins, Points, Yellow), 88);
  }
  auto grade = (line.grade > 0 ? "+" : "") + cutToWidth(funex::formatNumberThousands(line.grade), 170, Points);
  auto colour = line.grade < 0 ? (wide() ? WideGreen : Green) : (wide() ? WideOrange : Yellow);
  // On the wide panel the score ends at 370 and may take 104, so it starts no further left than
  // 266, clear of the coins, which end at 258.
  fitWidth(add<Label>(at(size.w - Margin, y, Right), grade, Points, colour).strong(), wide() ? 104 : 132);
}
