/*
 * Puts a question dialog over a plain lobby backdrop, lets half a second pass and then shows a
 * toast in the same scene, so one picture holds both.
 */
#include "client/QueryDialog.h"
#include "floor/widget/Sprite.h"
#include "floor/widget/Toast.h"
#include "tests/gallery/Gallery.h"

static Exhibit question{"dialog-toast", "client/QueryDialog.cpp", [](Driver& run) {
                          auto& scene = run.show<Scene>();
                          scene.add<Sprite>(Middle, "ui/lobby");
                          scene.add<QueryDialog>("您的金币不足，是否前往商城兑换更多金币？", scene.bind([](bool) {}));
                          run.pass(.5);
                          showToast(&scene, "已成功手动刷新金币、钻石和奖牌信息！", 2);
                        }};
