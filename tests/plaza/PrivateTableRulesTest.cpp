#include <gtest/gtest.h>

#include <cmath>

#include "floor/drive/Driver.h"
#include "plaza/room/PrivateTableLink.h"
#include "plaza/table/Distance.h"
#include "plaza/table/view/DismissLayer.h"

TEST(RuleText, TheFirstWordThatNamesPlayersCounts) {
  for (auto [rules, count] : {std::pair{"/3人/8局/", 3},
                              {"/8局/2人/", 2},
                              {"/4人/2人/", 4},
                              {"/3人或2人/", 2},
                              {"、8局、4人、", 4},
                              {"/8局/", 0},
                              {"/3人", 0},
                              {"/", 0},
                              {"", 0}})
    EXPECT_EQ(playerCountOf(ruleWords(rules)).value_or(0), count) << rules;
}

TEST(Distance, FollowsTheEllipsoid) {
  EXPECT_EQ(computeDistance(26.57, 106.71, 26.57, 106.71), 0);
  EXPECT_NEAR(computeDistance(0, 120, 1, 120), 110574.39, .01);
  EXPECT_NEAR(computeDistance(0, 10, 0, 11), 111319.49, .01);
  EXPECT_NEAR(computeDistance(-37.95103342, 144.42486789, -37.65282114, 143.92649554), 54972.27, .01);  // a surveyed line
  for (auto [metres, figure] : {std::pair{0., "0:;"}, {99.9, "99:;"}, {1000., "1000:;"}, {1001., "1<="}, {2999., "2<="}})
    EXPECT_EQ(distanceFigure(metres), figure);
}

TEST(Distance, NeedsTwoPositions) {
  ClientUserItem here, other;
  here.dGlobalPosLng = 120;  // a latitude of 0 is a position
  for (double nowhere : {0., 10000., std::nan(""), HUGE_VAL}) {
    other.dGlobalPosLat = other.dGlobalPosLng = nowhere;
    EXPECT_FALSE(distanceBetween(&here, &other)) << nowhere;
    EXPECT_FALSE(anyPairNear({&other, nullptr, &other})) << nowhere;
  }
  EXPECT_TRUE(anyPairNear({&here, nullptr, &here}));
}

TEST(VoteDialog, CountsDownAndFailsOnlyWhenTheNeedCannotBeMet) {
  Driver run;
  auto& scene = run.show<Scene>();
  auto& vote =
      scene.add<DismissLayer>(DismissLayer::Vote{{1, 60, 2}, std::vector<ClientUserItem>(3), 0}, DismissStates(), Reply<bool>());
  run.pass(1.5);
  EXPECT_TRUE(run.sees("57"));
  vote.setAgreeDismiss({{1, df::USER_DISMISS_REJECT}, {9, df::USER_DISMISS_REJECT}});
  EXPECT_TRUE(run.find(DismissLayer::BT_AGREE));
  vote.setAgreeDismiss({{1, df::USER_DISMISS_REJECT}, {2, df::USER_DISMISS_REJECT}});
  EXPECT_TRUE(run.sees("投票未通过"));
  EXPECT_FALSE(run.find(DismissLayer::BT_AGREE));
  run.pass(2.9);
  EXPECT_TRUE(scene.child<DismissLayer>());
  run.pass(.2);
  EXPECT_FALSE(scene.child<DismissLayer>());
}
