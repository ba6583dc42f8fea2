// The club home, the hall and their own dialogs, as owner and as member, full and empty.
#include "plaza/club/view/FastDeskLayer.h"
#include "plaza/user/ServerManage.h"
#include "tests/gallery/Gallery.h"
#include "tests/support/SampleClub.h"

namespace {

CTeaHouse& ownClub(Driver& run) { return sampleClub(run).open(OwnClub); }

CTeaHouse& joinedClub(Driver& run) {
  auto& sample = sampleClub(run);
  auto& page = sample.open(JoinedClub);
  run.awaits("1/4局", 300);
  return page;
}

CTeaHouse& newClub(Driver& run) {
  auto& sample = sampleClub(run);
  return sample.open(sample.foundWithLongNames(longestIntroduction()).id());
}

const std::string View = "plaza/club/view/";

Exhibit home{"club-home", View + "CTeaHouse.cpp", [](Driver& run) {
               auto& sample = sampleClub(run);
               sample.clubs.apply(sample.me(), {.dwGroupID = OtherClub});
               auto& owner = *sample.servers.accounts.byName("qizhou");
               uint32_t id = 431907;
               for (auto* name : {"青岚山下老街坊棋友会", "竹林小院", "三缺一", "Tea & Tiles"})
                 sample.clubs.addMember(sample.clubs.add(id += 51313, owner, {.szGroupName = name}), sample.me().dwUserID);
               sample.open();
             }};
Exhibit homeEmpty{"club-home-empty", View + "CTeaHouseMain.cpp", [](Driver& run) { sampleClub(run, "yuanshan").open(); }};
Exhibit help{"club-help", View + "CTeaHouseRule.cpp", [](Driver& run) { sampleClub(run).open().showRuleDlg(); }};

Exhibit owner{"club-owner", View + "CTeaHouseInfo.cpp", ownClub};
Exhibit member{"club-member", View + "ClubRoomCell.cpp", joinedClub};
Exhibit empty{"club-empty", View + "ClubPanel.cpp", newClub};
Exhibit crowded{"club-crowded", View + "ClubRoomCell.cpp", [](Driver& run) {  // tables of other games have other numbers of seats
                  auto& sample = sampleClub(run);
                  sample.clubs.lively = false;
                  auto& club = *sample.clubs.byID(JoinedClub);
                  for (uint16_t seats = 2; seats <= 7; ++seats) {
                    auto& table = *sample.clubs.openByPreset(club, club.presets.begin()->first);
                    table.info.wPlayerCount = seats;
                    for (uint16_t chair = 1; chair < seats; ++chair) {
                      auto& player = table.players.emplace_back();
                      player.dwUserID = player.wChairID = player.wFaceID = chair, player.szNickName = "一个名字特别长的湖上来客";
                    }
                  }
                  sample.open(JoinedClub);
                }};
Exhibit alert{"club-alert", View + "CTeaHouseAlert.cpp", [](Driver& run) { ownClub(run).showDeleteGroupDlg(); }};

Exhibit room{"club-room", View + "CTeaHouseRoomMember.cpp", [](Driver& run) {
               auto& page = ownClub(run);
               page.showRoomMemberDlg(ClubRoomRow(page.getBattleTableList()->front()));
             }};
Exhibit roomEmpty{"club-room-empty", View + "CTeaHouseRoomMember.cpp", [](Driver& run) {
                    auto& sample = sampleClub(run);
                    sample.clubs.lively = false;
                    auto& club = *sample.clubs.byID(OwnClub);
                    sample.clubs.openByPreset(club, club.presets.begin()->first);
                    sample.open(OwnClub);
                    run.tap("详情");
                  }};

Exhibit presets{"club-presets", View + "TeaHousePlayRule.cpp", [](Driver& run) { ownClub(run).showPlayRuleDlg(true); }};
Exhibit presetsMember{"club-presets-member", View + "TeaHousePlayRule.cpp",
                      [](Driver& run) { sampleClub(run).open(JoinedClub).showPlayRuleDlg(false); }};
Exhibit presetsEmpty{"club-presets-empty", View + "TeaHousePlayRule.cpp",
                     [](Driver& run) { newClub(run).showPlayRuleDlg(true); }};

void fastDesk(Driver& run, uint32_t group) {
  auto& page = ownClub(run);
  ServerManage.dwCurMappedNum = 123456;
  page.add<FastDeskLayer>(page.above<ClientScene>()->teaHouseFrame(), group, Reply<TH_TableInfo>());
}
Exhibit desks{"club-fast-desk", View + "FastDeskLayer.cpp", [](Driver& run) { fastDesk(run, OwnClub); }};
Exhibit desksEmpty{"club-fast-desk-empty", View + "FastDeskLayer.cpp", [](Driver& run) { fastDesk(run, OtherClub); }};

}  // namespace
