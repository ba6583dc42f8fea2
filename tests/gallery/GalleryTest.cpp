/*
 * Opens each registered exhibit as a test of its own: saves its picture in two sizes, checks its
 * texts, taps around on it and replaces it with an empty scene. Two further tests compare the
 * exhibits with the sources and write an HTML index of the pictures. They share the list that
 * Exhibit's constructor fills. The paths are relative, so the tests must run from the directory
 * that holds client, plaza and game.
 */
#include "tests/gallery/Gallery.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <set>

#include "floor/base/Log.h"
#include "floor/store/Files.h"
#include "floor/widget/Label.h"

namespace {

// Sorts a copy, so the shared list stays as it was. Static objects in different source files are
// constructed in no fixed order; sorting by name gives the tests and the index a stable one.
std::vector<Exhibit*> byName() {
  auto all = Exhibit::all();
  std::ranges::sort(all, {}, &Exhibit::name);
  return all;
}

// The labels that the screen's edge cuts. Under a clipping node, such as a list, they may be anywhere.
void findCutTexts(Node& node, std::vector<std::string>& cut) {
  // The room starts at -2 and is 4 larger than the screen, which lets a label pass each edge by 2
  // units before it counts as cut.
  static constexpr Rect Room{-2, -2, Screen.w + 4, Screen.h + 4};
  // Returning here skips the children too, so nothing below a hidden, fully transparent or
  // clipping node is examined.
  if (!node.visible || node.opacity <= 0 || node.clips) return;
  if (auto* label = dynamic_cast<Label*>(&node); label && !label->text.empty())
    if (!Room.holds(node.toStage({0, 0})) || !Room.holds(node.toStage({node.width(), node.height()}))) cut.push_back(label->text);
  for (auto& child : node.children()) findCutTexts(*child, cut);
}

// Neighbouring labels that cover each other by more than a third of a line.
void findMixedTexts(Node& node, std::vector<std::string>& mixed) {
  if (!node.visible || node.opacity <= 0) return;
  // Starts empty for each parent, so only labels with the same parent are compared, each with
  // those before it.
  std::vector<Label*> before;
  for (auto& child : node.children()) {
    auto* label = dynamic_cast<Label*>(child.get());
    if (label && label->visible && !label->text.empty()) {
      auto from = label->toStage({0, 0}), to = label->toStage({label->width(), label->height()});
      for (auto* other : before) {
        auto left = other->toStage({0, 0}), right = other->toStage({other->width(), other->height()});
        bool across = std::min(to.x, right.x) - std::max(from.x, left.x) > 1;
        // With a label from y 100 to 130 and another from 115 to 145, the overlap is 15, more than
        // a third of 30, and counts. From 122 it would be 8 and pass.
        bool upright = std::min(to.y, right.y) - std::max(from.y, left.y) > (to.y - from.y) / 3;
        if (across && upright) mixed.push_back(other->text + " / " + label->text);
      }
      before.push_back(label);
    }
    findMixedTexts(*child, mixed);
  }
}

struct Exhibits : testing::TestWithParam<Exhibit*> {
  Exhibits() {
    // Turns these two kinds of log line into failures of the running test. The destructor takes
    // the sink away again, so it does not outlive its test.
    logging::sink = [](const std::string& line) {
      if (line.find("missing:") != line.npos || line.find("a callback ended early") != line.npos) ADD_FAILURE() << line;
    };
  }
  ~Exhibits() override { logging::sink = nullptr; }
};

}  // namespace

TEST_P(Exhibits, OpenWholeBearTouchesAndLeave) {
  Exhibit& exhibit = *GetParam();
  EXPECT_TRUE(fileExists(exhibit.file)) << exhibit.file;
  Driver run;
  exhibit.open(run);
  run.pass(1.5);

  EXPECT_LE(run.drawCalls(), 4u);
  Image picture = run.look();
  createDirectory("build/gallery/small");
  saveImage(picture, "build/gallery/" + exhibit.name + ".png");
  saveImage(scaled(picture, picture.w / 2, picture.h / 2), "build/gallery/small/" + exhibit.name + ".jpg");
  // Guards against a picture that is blank or nearly so.
  EXPECT_GT(std::count_if(picture.pixels.begin(), picture.pixels.end(), [](auto pixel) { return pixel != 0; }), 1000);
  std::vector<std::string> cut;
  findCutTexts(*run.stage.scene(), cut);
  EXPECT_EQ(cut, std::vector<std::string>{}) << "these texts leave the screen";

  std::vector<std::string> mixed;
  findMixedTexts(*run.stage.scene(), mixed);
  EXPECT_EQ(mixed, std::vector<std::string>{}) << "these texts lie over each other";

  // 7 and 13 share no factor with 40, so the taps fall on 40 different columns and 40 different
  // rows. For i = 1 the point is (245, 250), as the divisions are between integers.
  for (int i = 0; i < 40; ++i) run.tap(Point{20. + 1290 * (i * 7 % 40) / 40, 20. + 710 * (i * 13 % 40) / 40});
  run.stage.keyBack();
  run.pass(1);
  run.show<Scene>();
  run.pass(.1);
}

// Google Test asks for the values in InitGoogleTest, after the static exhibits have registered, so
// byName() sees the full list. Test names may not contain hyphens, hence the underscores.
INSTANTIATE_TEST_SUITE_P(Gallery, Exhibits, testing::ValuesIn(byName()), [](auto& one) {
  auto name = one.param->name;
  std::ranges::replace(name, '-', '_');
  return name;
});

TEST(Gallery, ShowsEveryPageAndDialog) {
  std::set<std::string> tags;
  for (auto* top : {"client", "plaza", "game"})
    for (auto& entry : std::filesystem::recursive_directory_iterator(top)) {
      if (entry.path().extension() != ".cpp") continue;
      auto source = readFile(entry.path()).value_or("");
      // npos is the largest value, so the minimum is the earlier match, and npos only if both are
      // absent.
      auto registers = std::min(source.find("registerPage<"), source.find("announce<"));
      if (registers == source.npos) continue;
      EXPECT_TRUE(std::ranges::any_of(Exhibit::all(), [&](auto* one) { return one->file == entry.path(); }))
          << "no exhibit names " << entry.path();
      // The tag runs from the first bracket after the match up to the closing one; only the first
      // registration in a file is looked at.
      auto tag = source.find('(', registers);
      EXPECT_TRUE(tags.insert(source.substr(tag, source.find(')', tag) - tag)).second)
          << entry.path() << " has the tag of another: one of them never opens";
    }
}

TEST(Gallery, HasAnIndex) {
  std::string page =
      "<!doctype html><meta charset=utf-8><title>Gallery</title><style>body{background:#14463f;color:#fff7df;font:16px "
      "sans-serif}"
      "figure{display:inline-block;margin:8px}img{width:667px}</style>\n";
  for (auto* one : byName())
    page += "<figure><a href=\"" + one->name + ".png\"><img src=\"small/" + one->name + ".jpg\"></a><figcaption>" + one->name +
            " · " + one->file + "</figcaption></figure>\n";
  EXPECT_TRUE(writeFile("build/gallery/index.html", page));
}
