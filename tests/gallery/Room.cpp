/*
 * Pictures the wait for a table and the notice that a room has closed; the first needs a sample
 * lobby with the room list open, the second only a backdrop.
 */
#include "floor/widget/Sprite.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/table/view/SysExitGameLayer.h"
#include "tests/gallery/Gallery.h"
#include "tests/support/SampleLobby.h"

static Exhibit distribute{"wait-for-table", "plaza/lobby/view/DistributeLayer.cpp", [](Driver& run) {
                            auto& scene = sampleLobby(run);
                            scene.onChangeView(SCENE_ROOMLIST);
                            scene.showDistribute();
                            // Over a minute, to show the wait when it has gone on for long.
                            run.pass(64);
                          }};
static Exhibit closed{"room-closed", "plaza/table/view/SysExitGameLayer.cpp", [](Driver& run) {
                        auto& scene = run.show<Scene>();
                        scene.add<Sprite>(Middle, "ui/lobby");
                        scene.add<SysExitGameLayer>(at(0, 0, BottomLeft), "房间将在五分钟后维护，本桌牌局已经结束。", [] {});
                      }};
