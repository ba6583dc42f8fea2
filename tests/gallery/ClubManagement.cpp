// The dialogs in which clubs are founded, joined and managed, and their records: full, empty and with long names.
#include "plaza/club/view/CTeaHouseJoinDlg.h"
#include "plaza/user/GlobalUserItem.h"
#include "practice/world/ClubPast.h"
#include "tests/gallery/Gallery.h"
#include "tests/support/SampleClub.h"

namespace {

enum Sample { Home, Owned, Joined, Empty, LongNames };

CTeaHouse& enter(Driver& run, Sample which) {
  auto& sample = sampleClub(run);
  if (which == Home) return sample.open();
  if (which == Owned || which == Joined) return sample.open(which == Owned ? OwnClub : JoinedClub);
  auto& club = sample.foundWithLongNames(which == LongNames ? longestIntroduction() : "");
  for (std::size_t i = 0; i < 12 && which == LongNames; ++i) {
    auto& regular = *sample.servers.accounts.byID(sample.clubs.regulars[i]);
    regular.szNickName = i % 2 ? regular.szNickName + "一蓑烟雨任平生的老朋友" : "A Woman in a Warm Meadow " + regular.szNickName;
    i < 5 ? sample.clubs.addMember(club, regular.dwUserID) : void(sample.clubs.apply(regular, {club.id(), 0, 0, {}}));
  }
  sample.servers.world.get<ClubPast>().invent(club);
  return sample.open(club.id());
}

void tapInTurn(Driver& run, const std::vector<std::string>& words) {
  run.pass(1);
  for (auto& word : words) {
    run.tap(word);
    run.pass(1);
  }
}

void fillIn(Driver& run, int field, const std::string& text) {
  run.pass(.5);
  run.tap(field);
  run.type(text);
}

Exhibit inClub(const char* name, const std::string& file, Sample which, void (CTeaHouse::*open)(),
               std::vector<std::string> taps = {}) {
  return {std::string("club-") + name, "plaza/club/view/" + file, [=](Driver& run) {
            (enter(run, which).*open)();
            tapInTurn(run, taps);
          }};
}

Exhibit records(const char* name, const std::string& file, Sample which, std::vector<std::string> taps = {}) {
  return inClub(name, "records/" + file, which, &CTeaHouse::showMemberDlg, std::move(taps));
}

CTeaHouse& inRecords(Driver& run, Sample which) {
  auto& club = enter(run, which);
  club.showMemberDlg();
  run.pass(1);
  return club;
}

Exhibit all[] = {
    records("results", "CTeaHouseOwner.cpp", Owned),
    records("results-empty", "ResultsTab.cpp", Empty),
    records("results-long", "ResultList.cpp", LongNames),
    records("statistics", "BalanceTab.cpp", LongNames, {"统计"}),
    records("statistics-empty", "BalanceTab.cpp", Empty, {"统计"}),
    records("members", "MemberRows.cpp", LongNames, {"成员"}),
    records("big-winner", "CTeaHouseBigWinner.cpp", Owned, {"统计", "大赢家设置"}),
    records("big-winner-empty", "CTeaHouseBigWinner.cpp", Empty, {"统计", "大赢家设置"}),
    records("detail", "CTeaHouseBattleDetail.cpp", Owned, {"最新", "详情"}),
    records("latest", "CActualTimeInfo.cpp", Owned, {"最新", "最近1小时"}),
    records("latest-empty", "CActualTimeInfo.cpp", Empty, {"最新"}),
    records("own-results", "CTeaHouseMember.cpp", Joined),
    records("own-statistics", "KindScoresView.cpp", Joined, {"统计"}),
    records("fellow-members", "MemberRows.cpp", Joined, {"成员"}),
    inClub("modify", "ClubForm.cpp", LongNames, &CTeaHouse::showModifyDlg),
    inClub("wealth", "CTeaHouseCalculateDlg.cpp", Owned, &CTeaHouse::showCalculateDlg),
    inClub("applications", "Applications.cpp", LongNames, &CTeaHouse::showApplyMessageDlg),
    inClub("applications-empty", "Applications.cpp", Empty, &CTeaHouse::showApplyMessageDlg),
    inClub("own-applications-empty", "Applications.cpp", Home, &CTeaHouse::showMessageDlg),
    inClub("create", "ClubForm.cpp", Home, &CTeaHouse::showCreateDlg),
    inClub("join-empty", "CTeaHouseJoinDlg.cpp", Home, &CTeaHouse::showJoinDlg),
};

Exhibit join{"club-join", "plaza/club/view/CTeaHouseJoinDlg.cpp", [](Driver& run) {
               sampleClub(run).open().showJoinDlg();
               fillIn(run, CTeaHouseJoinDlg::EDIT_ID, std::to_string(OtherClub));
               run.tap(CTeaHouseJoinDlg::BT_SEARCH);
             }};

Exhibit own{
    "club-own-applications", "plaza/club/view/Applications.cpp", [](Driver& run) {
      auto& sample = sampleClub(run, "yuanshan");
      auto& owner = *sample.servers.accounts.byName("qizhou");
      for (uint8_t status : {df::APPLY_STATUS_REPEAL, df::APPLY_STATUS_REFUSE, df::APPLY_STATUS_AGREE, df::APPLY_STATUS_NONE}) {
        auto id = sample.clubs
                      .add(431907 + 51313 * status, owner, {0, 0, 0, 0, 0, {}, status ? "竹林小院" : "青岚山下老街坊棋友会", {}})
                      .id();
        sample.clubs.apply(sample.me(), {id, 0, 0, {}});
        if (status == df::APPLY_STATUS_REPEAL)
          sample.clubs.withdraw(sample.me(), {});
        else if (status)
          sample.clubs.decide(owner, {0, 0, {}, id, 0, status});
      }
      sample.open().showMessageDlg();
    }};

Exhibit oneMember{"club-member-statistics", "plaza/club/view/records/OneMemberDialogs.cpp", [](Driver& run) {
                    inRecords(run, LongNames).showUserGameBalanceDlg(ClubUser::of(GlobalUserItem), Period::Today);
                  }};

Exhibit oneMemberResults{"club-member-results", "plaza/club/view/records/OneMemberDialogs.cpp", [](Driver& run) {
                           inRecords(run, Owned).showUserBattleDlg(ClubUser::of(GlobalUserItem), Period::Today, 95);
                         }};

Exhibit fivePlayers{"club-detail-long", "plaza/club/view/records/CTeaHouseBattleDetail.cpp", [](Driver& run) {
                      inRecords(run, LongNames).showUserBattleDlg(ClubUser::of(GlobalUserItem), Period::Today, 12);
                      tapInTurn(run, {"详情"});
                    }};

}  // namespace
