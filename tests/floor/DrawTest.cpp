#include <gtest/gtest.h>

#include <algorithm>
#include <random>

#include "floor/draw/Changes.h"
#include "floor/draw/Font.h"
#include "floor/draw/Raster.h"
#include "floor/drive/Driver.h"
#include "floor/store/Digest.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "tests/support/TestFolder.h"

static Frame frameOf(Node& scene) {
  Frame frame;
  Painter(frame).tree(scene);
  frame.era = Atlas::the().era();
  return frame;
}

// Whatever moves, comes, goes or changes its order: no other place of the picture looks different.
TEST(Changes, HoldEveryPixelThatDiffers) {
  std::mt19937 chance(7);
  auto roll = [&](int n) { return int(chance() % unsigned(n)); };
  Driver run;
  auto& scene = run.show<Scene>();
  for (int i = 0; i < 40; ++i) {
    scene.add<Fill>(at(roll(1334), roll(750)), Colour{std::uint8_t(roll(256)), 90, 160, 200}, Size{40, 30});
    scene.add<Label>(at(roll(1334), roll(750)), "青岚 " + std::to_string(i), 24);
  }
  Frame before = frameOf(scene);
  EXPECT_TRUE(changes(before, before).empty());

  double redrawn = 0;
  for (int round = 0; round < 15; ++round) {
    for (int trick = 0; trick < 3; ++trick) {
      Node& n = *scene.children()[std::size_t(roll(int(scene.children().size())))];
      Place spot = at(roll(1334), roll(750));
      switch (roll(5)) {
        case 0:
          n.pos = spot.pos;
          break;
        case 1:
          n.visible = !n.visible;
          break;
        case 2:
          n.z = roll(3);
          break;
        case 3:
          n.remove();
          break;
        case 4:
          scene.add<Label>(spot, "来了", 30);
      }
    }
    Frame now = frameOf(scene);
    auto places = changes(before, now);
    for (auto& place : places) redrawn += place.w * place.h / (Screen.w * Screen.h) / 15;
    Image was = rasterised(before, Screen), is = rasterised(now, Screen);
    int outside = 0;
    for (int y = 0; y < is.h; ++y)
      for (int x = 0; x < is.w; ++x)
        if (was.row(y)[x] != is.row(y)[x])
          outside += std::none_of(places.begin(), places.end(), [&](Rect r) {
            return Rect{r.x - 1, r.y - 1, r.w + 2, r.h + 2}.holds({x + .5, is.h - y - .5});
          });
    ASSERT_EQ(outside, 0) << "round " << round;
    before = now;
  }
  EXPECT_LT(redrawn, .5) << "most of the picture stays";
}

TEST(Capture, KeepsWhatIsShownAndWhatNeverWas) {
  Driver run;
  TestFolder folder;
  auto& scene = run.show<Scene>();
  Sprite card("query_bg_def");
  struct {
    Node& what;
    const char* file;
    double scale;
    bool kept;
  } cases[] = {{scene, "screen.jpg", .5, true}, {card, "card.png", 1, true}, {scene, "missing/screen.png", 1, false}};
  for (auto& c : cases) {
    SCOPED_TRACE(c.file);
    int answers = 0;
    capture(c.what, folder / c.file, scene.bind([&](bool kept) { answers += kept ? 1 : 100; }), c.scale);
    EXPECT_EQ(answers, 0);
    run.pass(.1);
    EXPECT_EQ(answers, c.kept ? 1 : 100);
    EXPECT_EQ(imageSize(folder / c.file).w, c.kept ? int(c.what.width() * c.scale) : 0);
  }
}

TEST(Picture, IsReadAfreshOnceItWasDropped) {
  TestFolder folder;
  auto file = folder / "score.png";
  auto across = [&] { return Picture(file).size().w; };
  EXPECT_EQ(across(), 0);
  for (int side : {20, 30}) {
    saveImage(Image(side, side), file);
    EXPECT_NE(across(), side);
    Picture::drop(file);
    EXPECT_EQ(across(), side);
  }
}

TEST(Atlas, WhatIsInSightComesBackOntoOnePage) {
  Driver run;
  auto& scene = run.show<Scene>();
  scene.add<Sprite>(Middle, "ui/page");
  Atlas& atlas = Atlas::the();
  atlas.empty();
  frameOf(scene);
  while (atlas.pages().size() < 2) atlas.put(Image(1000, 1000));  // pictures of pages long gone
  scene.add<Sprite>(Middle, "ui/panel");
  Frame frame;
  atlas.keepPacked([&] { frame = frameOf(scene); });
  EXPECT_EQ(frame.runs.size(), 1u);
  EXPECT_EQ(atlas.pages().size(), 1u);
}

TEST(Picture, HasASharpTwinOnlyWhileItsFileIsTheSame) {
  TestFolder folder;
  searchFolders().push_back(folder.path);
  createDirectory(folder / "sharp");
  saveImage(Image(20, 10), folder / "twinned.png");
  saveImage(Image(40, 20), folder / ("sharp/" + getFileMd5(folder / "twinned.png") + ".png"));
  Picture strip("twinned");
  EXPECT_EQ(strip.slot().w, 20);
  Picture::useSharp(true);
  EXPECT_EQ(strip.size().w, 20);
  EXPECT_EQ(strip.cell(1, {10, 10}).slot().w, 20);
  saveImage(Image(20, 12), folder / "twinned.png");  // an update
  Picture::drop("twinned");
  EXPECT_EQ(strip.slot().w, 20);
  Picture::useSharp(false);
}

TEST(Font, DrawsEmojiAndNoBoxForWhatItLacks) {
  Font::the().scale(1, 1);  // the last picture that a test took may have been a small one
  EXPECT_GT(Font::the().glyph(U'😀', 24, false, 0).slot.w, 10);
  EXPECT_EQ(textWidth("青\U0010FFF0\uFE0F", 24), textWidth("青", 24));
}
