// The parts that pages share, each in its states.
#include "client/Text.h"
#include "floor/widget/LabelRow.h"
#include "plaza/kit/Columns.h"
#include "plaza/kit/Fields.h"
#include "plaza/kit/PagedList.h"
#include "plaza/kit/Tints.h"
#include "tests/gallery/Gallery.h"

namespace {
// Shared by the heads and the rows below, so that titles and cells keep the same places.
constexpr Column Ranks[] = {{"名次", 80}, {"玩家", 170, Left}, {"奖牌", 560, Right}};

struct RankRow : TableRow {
  using Item = int;
  // The cells are made once, when the row is constructed; fill() only changes what they show and
  // can run again with another rank.
  PlaceMark& place = add<PlaceMark>(in(Ranks[0]));
  Label &name = cell(Ranks[1], 26).strong(), &medals = cell(Ranks[2], 30).strong();
  void fill(int rank) {
    marked = index == 0;
    place.show(rank);
    // Rank 1 gets a name long enough to test the cut. The 26 repeats the size given to the name's
    // cell, so change both together.
    name.text = cutToWidth(rank == 1 ? "一蓑烟雨任平生的老朋友" : "青岚听雨客", 220, 26);
    // Rank 0 would divide by zero and shows 0 instead; rank 14 gives 9000 / 14 = 642.
    medals.text = std::to_string(rank ? 9000 / rank : 0);
  }
};

void addTints(Node& paper) {
  auto& dark = paper.add<Sprite>(at(960, 250), "ui/slice_dark", Size{560, 140}, PlateCaps);
  // 280 is half of the plate's width of 560; the row below uses the same middle.
  auto& fees = dark.add<LabelRow>(at(280, 100), 24.);
  for (Colour tint : {Tint::Gold, Tint::Green, Tint::Medal, Tint::Red}) fees.put<CImageText>(RES_MATCH_NUM, "x3/12", tint);
  auto& times = dark.add<LabelRow>(at(280, 42), 24.);
  times.put<CImageText>(RES_CLOCK_NUM, "40:05", Tint::Time);
  times.put<CImageText>(RES_REMIND_NUM, "19:30", Tint::Time);
  times.put<Digits>(WhiteDigits, "1/280").tint = Tint::Gold;
  auto& onPaper = paper.add<LabelRow>(at(960, 120), 24.);
  onPaper.put<CImageText>(RES_MATCH_NUM, "12y26r 19:30-21:00", Tint::Jade);
  onPaper.put<Sprite>("ui/growth");
}
}  // namespace

// The file named here is a directory. It passes the check that the path exists but matches no
// single source, so a page announced in this directory would still need an exhibit of its own.
static Exhibit kit{"kit", "plaza/kit/", [](Driver& run) {
                     auto& scene = run.show<Scene>();
                     scene.add<Sprite>(Middle, "ui/page");
                     auto& paper = scene.add<Sprite>(Middle, "ui/panel", Size{1280, 700}, Caps{60, 60, 60, 60});
                     paper.add<ColumnHeads>(at(340, 630), 600., Ranks);
                     // The ranks include 0, for a player without a place, and 14, for one with two
                     // digits.
                     paper.add<List<RankRow>>(at(340, 598, Top), Size{600, 390}, 78.).show({0, 1, 2, 3, 14});
                     // Given no items on purpose, to picture the list's empty state.
                     paper.add<PagedList<RankRow>>(at(340, 120), Size{600, 180}, 78., "Battle/notip_record").show({});
                     addRadios(paper, {690, 630}, {"今日", "昨天", "本周"}, 140, {});
                     paper.add<NumberField>(at(690, 556, Left), NumberField::Limits{1, 10});
                     auto& area = addTextArea(paper, at(960, 430), {.frame = {560, 132}, .limit = 50, .points = 24});
                     area.text = "青岚山下的老街坊，每晚八点湖心亭开局；以牌会友，输赢一笑。Tea & tiles 欢迎新朋友";
                     // Focused so that the picture shows the area as it looks during input.
                     area.focus();
                     addTints(paper);
                   }};
