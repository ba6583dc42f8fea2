// The running score of a private table: a line for each player, the first one lowest.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "floor/widget/Sprite.h"

struct GradeLine {
  std::string name;
  int64_t grade = 0;
  std::optional<int64_t> coins = {};  // on the wide panel; nothing: the chair is empty
};

class GradePanel : public Sprite {
 public:
  enum Width { Narrow = 336, Wide = 394 };
  explicit GradePanel(Width, const Picture& ground = "ui/slice_dark");
  void show(const std::vector<GradeLine>&);

 private:
  void addHeads();
  void addLine(const GradeLine&, double y);
  bool wide() const { return size.w == double(Wide); }
};
