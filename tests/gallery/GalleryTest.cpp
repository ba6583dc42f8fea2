#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "draw/Raster.h"
#include "gallery/Gallery.h"
#include "plaza/lobby/view/ClientScene.h"

// Each page opens, looks like something, bears touches everywhere, and leaves.
TEST(Gallery, EveryPageOpensIsTouchedAndLeaves) {
  std::filesystem::create_directories("build/gallery/small");
  std::ofstream index("build/gallery/index.html");
  index << "<!doctype html><meta charset=utf-8><title>Gallery</title><style>body{background:#14463f;color:#fff7df;font:16px "
           "sans-serif}"
           "figure{display:inline-block;margin:8px}a{color:inherit}img{width:667px}</style>\n";
  std::ranges::sort(Exhibit::all(), [](auto* a, auto* b) { return a->name < b->name; });
  for (Exhibit* e : Exhibit::all()) {
    SCOPED_TRACE(e->name);
    Driver run;
    e->open(run);
    run.pass(1.5);
    Image picture = run.look();
    EXPECT_GT(std::ranges::count_if(picture.pixels, [](auto p) { return p != 0; }), 1000);
    saveImage(picture, "build/gallery/" + e->name + ".png");
    saveImage(scaled(picture, picture.w / 2, picture.h / 2), "build/gallery/small/" + e->name + ".jpg");
    EXPECT_TRUE(std::filesystem::exists(e->file)) << e->file;
    index << "<figure><a href=\"" << e->name << ".png\"><img src=\"small/" << e->name << ".jpg\"></a><figcaption>" << e->name
          << " · " << e->file << "</figcaption></figure>\n";
    for (int i = 0; i < 40; ++i) run.tap(Point{20. + 1290 * (i * 7 % 40) / 40, 20. + 710 * (i * 13 % 40) / 40});
    run.stage.keyBack();
    run.pass(1);
    run.show<Scene>();
    run.pass(.1);
  }
}

TEST(Gallery, HoldsEveryPageOfTheLobby) {
  for (auto& page : ClientScene::pages()) {
    int tag = page.first;
    if (tag > df::SCENE_MATCH) continue;  // other tests have pages of their own
    bool shown = std::ranges::any_of(Exhibit::all(), [tag](auto* e) { return e->tag == tag; });
    EXPECT_TRUE(shown) << "nothing shows the page with tag " << tag;
  }
}
