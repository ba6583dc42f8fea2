#include "plaza/home/view/GameCustomMenuLayer.h"

#include <gtest/gtest.h>

#include "tests/support/SampleLobby.h"

namespace {
struct Carousel : testing::Test {
  Driver run;
  int chosen = -1;
  GameCustomMenuLayer* menu = nullptr;

  void open(int games) {
    menu = &sampleLobby(run).add<GameCustomMenuLayer>(Middle, std::vector(std::size_t(games), 57), Size{460, 640},
                                                      [this](int game) { chosen = game; });
    run.pass(1);
  }
  double pitch() { return menu->children()[0]->height() / 3; }
  int tap(double placesUp) {  // from the middle
    run.pass(1);
    chosen = -1;
    run.tap(Middle.pos + Point{0, placesUp * pitch()});
    run.pass(1);
    return chosen;
  }
  int middle() { return tap(0); }
  void drag(double up, double seconds) { run.drag(Middle.pos, Middle.pos + Point{0, up}, seconds); }
};
}  // namespace

TEST_F(Carousel, TheMiddleIsChosenAndTheStripTurnsWithoutEnd) {
  open(5);
  EXPECT_EQ(middle(), 1);
  EXPECT_EQ(tap(1), -1);
  EXPECT_EQ(middle(), 2);
  EXPECT_EQ(tap(-1), -1);
  EXPECT_EQ(middle(), 1);
  for (int next : {2, 3, 4, 0, 1}) {
    drag(pitch(), 1);  // slowly: it stays with the finger, and settles
    EXPECT_EQ(middle(), next);
  }
  drag(-pitch(), 1);
  EXPECT_EQ(middle(), 0);
  drag(.3 * pitch(), 1);
  EXPECT_EQ(middle(), 0) << "too little for another place";
}

TEST_F(Carousel, AThrowGlidesAndATouchCatchesIt) {
  open(9);
  drag(pitch(), .05);  // and four times as far after that
  run.pass(.1);
  double moving = menu->children()[0]->children()[0]->pos.y;
  run.tap(Middle.pos);  // within the pause: not heard
  run.pass(.1);
  EXPECT_NE(menu->children()[0]->children()[0]->pos.y, moving);
  run.pass(.1);
  run.tap(Middle.pos);
  EXPECT_EQ(chosen, -1) << "it has only stopped the strip";
  run.pass(1);
  EXPECT_GE(middle(), 0) << "which has settled on a place";
}

TEST_F(Carousel, ThreeGamesStandStill) {
  open(3);
  drag(pitch(), .1);
  EXPECT_EQ(tap(1), 0);
  EXPECT_EQ(tap(-1), 2);
  open(0);
  EXPECT_EQ(tap(0), -1);
}
