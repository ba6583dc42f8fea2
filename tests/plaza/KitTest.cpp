#include <gtest/gtest.h>

#include <numeric>

#include "floor/drive/Driver.h"
#include "floor/widget/LabelRow.h"
#include "plaza/kit/CodeForm.h"
#include "plaza/kit/Fields.h"
#include "plaza/kit/PagedList.h"
#include "plaza/kit/Tints.h"

namespace {
struct Numbered : Node {
  using Item = int;
  Label& words = add<Label>(at(50, 50), "", 24);
  void fill(int number) { words.text = "<" + std::to_string(number) + ">"; }
};

std::vector<int> upTo(std::size_t count) {
  std::vector<int> all(count);
  std::iota(all.begin(), all.end(), 0);
  return all;
}

struct Kit : testing::Test {
  Driver run;
  Scene& scene = run.show<Scene>();
};
}  // namespace

TEST_F(Kit, AGridMakesOnlyTheCellsInViewAndKnowsTheTappedOne) {
  auto& grid = scene.add<Grid<Numbered>>(Middle, Size{300, 250}, 100., 3);
  std::vector<int> tapped;
  grid.tapped = [&](int number) { tapped.push_back(number); };
  grid.show(upTo(1000));
  grid.reveal(999);
  EXPECT_LE(grid.content.children().size(), 12u);
  run.tap("<998>");
  run.tap("<999>");
  run.tap(Point{667, 300});  // the gap after the last cell
  EXPECT_EQ(tapped, (std::vector{998, 999}));
}

TEST_F(Kit, RevealMovesAListNoFurtherThanNeeded) {
  auto& list = scene.add<List<Numbered>>(Middle, Size{300, 250}, 100.);
  list.show(upTo(10));
  for (auto [row, offset] : {std::pair{1, 0}, {5, 350}, {4, 350}, {2, 200}}) {
    list.reveal(row);
    EXPECT_EQ(list.offset(), offset) << row;
  }
  list.revealAtEnd(2);
  EXPECT_EQ(list.offset(), 50);
}

TEST_F(Kit, APagedListAsksOnceForEachPullAndShowsTheEgretOnlyWhenNothingCame) {
  auto& list = scene.add<PagedList<Numbered>>(Middle, Size{300, 250}, 100., "Battle/notip_record");
  list.showLoading();
  EXPECT_EQ(run.texts(), std::vector<std::string>{"正在加载中…"});
  list.show({});
  EXPECT_EQ(run.texts(), std::vector<std::string>{"还没有对局记录"});

  Pages<int> pages{.rows = {}, .pageCount = 2};
  pages.append({0, 1});
  list.show(pages.rows);
  int pulls = 0;
  list.pulledPastEnd = [&] { ++pulls; };
  run.drag({667, 280}, {667, 480});
  EXPECT_EQ(pulls, 1);
  EXPECT_FALSE(run.sees("还没有对局记录"));
  pages.append({});
  EXPECT_TRUE(pages.hasMore());
  pages.append({2});
  EXPECT_FALSE(pages.hasMore());
}

TEST_F(Kit, ANumberFieldKeepsItsLimits) {
  auto& number = scene.add<NumberField>(Middle, NumberField::Limits{1, 10});
  struct {
    const char* typed;
    int button;
    const char* shown;
  } cases[] = {{"1", NumberField::BT_MINUS, "1"},
               {"9", NumberField::BT_PLUS, "10"},
               {"25", NumberField::BT_MINUS, "10"},
               {"", NumberField::BT_PLUS, "1"}};
  for (auto& c : cases) {
    number.field.text = c.typed;
    run.tap(c.button);
    EXPECT_EQ(number.field.text, c.shown) << c.typed;
  }
  number.setOperateScore(50);
  EXPECT_EQ(number.written(), 50);
  EXPECT_EQ(number.getInputValue(), 10);
  EXPECT_EQ(number.field.text, "10");
}

TEST_F(Kit, ATextAreaTakesPastedLinesUpToItsLimit) {
  auto& area = addTextArea(scene, Middle.tagged(1), {.frame = {130, 100}, .limit = 7});
  run.tap(1);
  run.type("山水之间\r\n以棋会友");
  EXPECT_EQ(area.text, "山水之间以棋会");
  auto atEnd = run.look(.5);
  run.stage.press(Key::Home);
  EXPECT_NE(run.look(.5).pixels, atEnd.pixels);  // scrolled back to the first line
}

TEST_F(Kit, ATapPlacesTheCaret) {
  auto &line = addInput(scene, at(300, 300), {}), &area = addTextArea(scene, at(900, 300), {.frame = {150, 100}});
  for (auto* field : {&line, &area}) {
    field->text = "山水之间以棋";
    run.tap(field->toStage({30, 12}));
    run.type("+");
  }
  EXPECT_EQ(line.text, "山+水之间以棋");
  EXPECT_EQ(area.text, "山水之间+以棋");  // three to a line
}

TEST_F(Kit, ARowOfLabelsFollowsItsTexts) {
  auto& row = scene.add<LabelRow>(at(1000, 100, Right), 10.);
  auto &first = row.label("一", 20), &hidden = row.label("藏", 20), &last = row.label("三", 20);
  hidden.visible = false;
  first.text = "一二";
  EXPECT_EQ(row.width(), 70);
  EXPECT_EQ(last.toStage({0, 0}).x, 980);
}

TEST_F(Kit, ImageTextSkipsWhatItCannotDraw) {
  auto& time = scene.add<CImageText>(Middle, RES_CLOCK_NUM, "1 :?2");
  time.spaceX = 2;
  EXPECT_EQ(time.width(), 2 * Picture("clock_num_1").size().w + Picture("clock_num_point").size().w + 4);
}

TEST_F(Kit, ACodeFieldShowsTheServersNoticeWholeOrNotAtAll) {
  auto& field = scene.add<TextField>(Middle, Size{300, 68}, "请输入验证码", 8u);
  auto& button = scene.add<CodeButton>(at(100, 100), [] {});
  for (auto [notice, hint] : {std::pair("验证码已发送，请注意查收！", "请输入验证码"),
                              {"验证码\n已发送", "请输入验证码"},
                              {"", "请输入验证码"},
                              {"验证码已发送", "验证码已发送"}}) {
    button.onStartCheckTime(field, notice);
    EXPECT_EQ(field.hint, hint);
  }
}
