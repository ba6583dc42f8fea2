/*
 * Uses the driver's clock and touch to check that a dialog answers once and that toasts go away by
 * themselves. Yes adds 1 and no 100, so a sum of 1 can only be a single yes.
 */
#include <gtest/gtest.h>

#include "client/QueryDialog.h"
#include "floor/drive/Driver.h"
#include "floor/widget/Toast.h"

TEST(QueryDialog, AnswersOnce) {
  Driver run;
  auto& scene = run.show<Scene>();
  int answers = 0;
  scene.add<QueryDialog>("确定退出？", scene.bind([&](bool yes) { answers += yes ? 1 : 100; }));
  run.pass(.3);
  run.tap(QueryDialog::BT_CONFIRM);
  run.tap(QueryDialog::BT_CONFIRM);
  run.pass(.4);
  EXPECT_EQ(answers, 1);
  EXPECT_FALSE(run.sees("确定退出？"));
}

TEST(Toast, PassesByItselfAndFitsTheScreen) {
  Driver run;
  auto& scene = run.show<Scene>();
  std::string longest;
  for (int i = 0; i < 60; ++i) longest += "长";
  showToast(&scene, longest);
  showToast(&scene, "太快了", .5);
  run.pass(.6);
  EXPECT_FALSE(run.sees("太快了"));
  // Sixty wide characters do not fit, so the text is looked up by its cut end.
  auto* text = run.find("长...");
  ASSERT_TRUE(text);
  EXPECT_LE(text->width(), Screen.w);
  showToast(&scene, "后来的");
  run.pass(.5);
  EXPECT_EQ(run.texts(), std::vector<std::string>{"后来的"});  // one at a time
  run.pass(2);
  EXPECT_TRUE(run.texts().empty());
}
