/*
 * Taps the confirm button twice and expects one answer; yes adds 1 and no 100, so the sum tells
 * which came.
 */
#include <gtest/gtest.h>

#include "client/QueryDialog.h"
#include "drive/Driver.h"

TEST(QueryDialog, AnswersOnce) {
  Driver run;
  auto& scene = run.show<Scene>();
  int answers = 0;
  scene.add<QueryDialog>("确定退出？", scene.bind([&](bool yes) { answers += yes ? 1 : 100; }));
  run.pass(.3);
  run.shot("build/query.png");
  run.tap(QueryDialog::BT_CONFIRM);
  run.tap(QueryDialog::BT_CONFIRM);
  run.pass(.4);
  EXPECT_EQ(answers, 1);
  EXPECT_FALSE(run.sees("确定退出？"));
}
