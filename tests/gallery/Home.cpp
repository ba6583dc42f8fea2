/*
 * Pictures the home page, the room list, the share panel and the game carousel, each in a lobby
 * made by sampleLobby. Exhibits that need other data change the shared globals after that call and
 * before onChangeView, so the page opens with the new values. The carousel is added straight to
 * the scene and needs no view change.
 */
#include "client/GameListInfo.h"
#include "client/Profile.h"
#include "plaza/home/view/GameCustomMenuLayer.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"
#include "tests/gallery/Gallery.h"
#include "tests/support/SampleLobby.h"

static Exhibit homePage{"home", "plaza/home/view/GameListLayer.cpp",
                        [](Driver& run) { sampleLobby(run).onChangeView(SCENE_GAMELIST); }};
// Strains the page's layout with a very long nickname, large sums and three more games than the
// sample lobby has.
static Exhibit rich{"home-rich", "plaza/home/view/GameColumn.cpp", [](Driver& run) {
                      auto& scene = sampleLobby(run);
                      GlobalUserItem.szBindMobilePhone.reset();
                      GlobalUserItem.cbMemberOrder = 12;
                      GlobalUserItem.lUserIngot = 1234567;
                      GlobalUserItem.lUserScore = 98765432100;
                      GlobalUserItem.szNickName = "一个名字特别长的湖上来客";
                      df::StationSupport = true;
                      // Selects the station that appdf names as its own.
                      df::STATION_ID = appdf.STATION_ID;
                      for (int kind : {28, 29, 30}) GameListInfo.INFO.push_back({.id = kind, .show = true});
                      scene.onChangeView(SCENE_GAMELIST);
                    }};
static Exhibit rooms{"room-list", "plaza/roomlist/view/RoomListLayer.cpp",
                     [](Driver& run) { sampleLobby(run).onChangeView(SCENE_ROOMLIST); }};
static Exhibit closed{"room-list-closed", "plaza/roomlist/view/RoomListLayer.cpp", [](Driver& run) {
                        auto& scene = sampleLobby(run);
                        // Has to follow sampleLobby and precede the view change, so that the page
                        // opens on an empty room list.
                        ServerManage.roomlist.clear();
                        scene.onChangeView(SCENE_ROOMLIST);
                      }};
static Exhibit share{"share", "plaza/home/view/SharePanel.cpp", [](Driver& run) {
                       sampleLobby(run).onChangeView(SCENE_GAMELIST);
                       // Gives the page a moment to run before the tap.
                       run.pass(.1);
                       run.tap(12);
                     }};
static Exhibit carousel{"game-carousel", "plaza/home/view/GameCustomMenuLayer.cpp", [](Driver& run) {
                          auto& scene = sampleLobby(run);
                          scene.add<Sprite>(Middle, "ui/lobby");
                          // Two kinds alternate over five places, so the same kind appears more
                          // than once; the callback ignores the choice.
                          scene.add<GameCustomMenuLayer>(at(950, 375), std::vector{57, 28, 57, 28, 57}, Size{460, 640},
                                                         [](int) {});
                        }};
