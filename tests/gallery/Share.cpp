// Sharing: the choosers, and the card that invites to a table.
#include "plaza/share/view/CInviteQR.h"
#include "plaza/share/view/GameShareLayer_v1.h"
#include "plaza/share/view/InviteChatLayer.h"
#include "tests/gallery/Gallery.h"
#include "tests/support/SampleLobby.h"

static const Invitation Room{57, 966637, df::SETTLE_KIND_COUNT, 0, 8, 2};
static constexpr char Message[] = "快点子，连环扣二缺一就等你了！[连环扣麻将]";

static ClientScene& lake(Driver& run) {
  auto& scene = sampleLobby(run, Switches::Everything);
  scene.add<Sprite>(Middle, "ui/lobby");
  return scene;
}

static Exhibit chooser{"share-chooser", "plaza/share/view/GameShareLayer.cpp", [](Driver& run) {
                         auto& scene = lake(run);
                         scene.add<GameShareLayer>(scene, ScreenShare{"shared.jpg"}, ShareHelp::otherChannels());
                       }};
static Exhibit invite{"share-invite", "plaza/share/view/InviteChatLayer.cpp",
                      [](Driver& run) { inviteFriends(lake(run), Room, Message); }};
static Exhibit card{"share-card", "plaza/share/view/CInviteQR.cpp",
                    [](Driver& run) { lake(run).add<CInviteQR>(Middle, Room, Message); }};
static Exhibit scoreCard{"share-score-card", "plaza/share/view/GameShareLayer_v1.cpp", [](Driver& run) {
                           static ClientUserItem player;
                           player.wChairID = 1;
                           player.wFaceID = 3;
                           player.szNickName = "一蓑烟雨任平生的老船长";
                           auto& scene = lake(run);
                           auto& chooser = scene.add<GameShareLayer_v1>(
                               at(0, 0, BottomLeft), [] { return &player; }, ScreenShare{"shared.jpg"});
                           chooser.updateUserScore(1234567);
                           chooser.show();
                           run.pass(.1);
                           run.tap(int(ShareHelp::Moments));
                         }};
