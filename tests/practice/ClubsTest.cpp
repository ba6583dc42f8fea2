// Who may do what in a practice club, and what it costs.
#include <gtest/gtest.h>

#include "floor/drive/Driver.h"
#include "practice/PracticeServers.h"
#include "practice/world/SampleClubs.h"
#include "tests/support/Talk.h"
#include "tests/support/TestFolder.h"

namespace {
// Members are initialised in the order of their declaration: the folder must exist before the
// servers get its path, and the references below are looked up in the running servers.
struct PracticeClubs : testing::Test {
  Driver run;
  TestFolder folder;
  PracticeServers servers{{.state = folder.path + "/world.json"}};
  Clubs& clubs = servers.world.get<Clubs>();
  Club& club = *clubs.byID(OwnClub);
  Account &owner = *servers.accounts.byName("qinglan"), &member = *servers.accounts.byName("qizhou"),
          &stranger = *servers.accounts.byName("yuanshan");
};
}  // namespace

TEST_F(PracticeClubs, OnlyTheOwnerManagesAndOnlyMembersPlay) {
  auto preset = club.presets.begin()->first;
  // These calls answer with the reason for a refusal; an empty string means that the thing was
  // done.
  EXPECT_NE(clubs.dissolve(member, {.dwGroupID = OwnClub}), "");
  EXPECT_NE(clubs.update(member, {{}, OwnClub}), "");
  EXPECT_NE(clubs.decide(member, {.dwGroupID = OwnClub}), "");
  EXPECT_NE(clubs.deletePreset(member, {.dwGroupID = OwnClub, .dwConfigID = preset}), "");
  EXPECT_NE(clubs.remove(member, {.dwGroupID = OwnClub, .dwMemberID = clubs.regulars[0]}), "");
  // Even the owner cannot be removed from the club, not by himself either.
  EXPECT_NE(clubs.remove(owner, {.dwGroupID = OwnClub, .dwMemberID = owner.dwUserID}), "");
  EXPECT_FALSE(clubs.openByPreset(club, preset, stranger.dwUserID));
  auto* table = clubs.openByPreset(club, preset, member.dwUserID);
  ASSERT_TRUE(table);
  EXPECT_FALSE(clubs.openByPreset(club, preset, member.dwUserID));  // one each
  EXPECT_EQ(servers.world.get<PrivateTables>().whyNotSit(*table, stranger), Clubs::NoMember);

  // The record names the owner's id, but it arrives as the first message of a new connection. An
  // id inside a request is no proof of who sends it, hence NotYou.
  Talk forged(run, servers.house.gatewayPort,
              {df::MDM_GA_LOGIC_SERVICE, df::SUB_GA_DELETE_GROUP, TH_DeleteGroup{OwnClub, 0, owner.dwUserID}});
  EXPECT_EQ(forged.wait<TH_OperateFailure>(df::MDM_GA_LOGIC_SERVICE, df::SUB_GA_OPERATE_FAILURE).szDescribe, NotYou);
}

TEST_F(PracticeClubs, WealthIsNeitherMadeNorLost) {
  // The sum of both purses is the invariant of this test; later the price held by an open table
  // joins it.
  auto all = owner.lUserIngot + club.item.GroupWealth.lIngot;
  // A positive amount goes from the owner to the club, a negative one back.
  auto move = [&](int64_t diamonds) { return clubs.update(owner, {{df::UPDATE_KIND_WEALTH, {diamonds, 0}}, OwnClub}).empty(); };
  // One more than either purse holds must be refused. INT64_MIN is a case of its own, since its
  // negation does not fit into 64 bits.
  EXPECT_FALSE(move(owner.lUserIngot + 1) || move(-club.item.GroupWealth.lIngot - 1) || move(INT64_MIN));
  EXPECT_TRUE(move(40));
  auto* table = clubs.openByPreset(club, club.presets.begin()->first, member.dwUserID);
  EXPECT_EQ(owner.lUserIngot + club.item.GroupWealth.lIngot + table->info.lConsumeCount, all);
  EXPECT_EQ(clubs.dissolve(owner, {.dwGroupID = OwnClub}), "");
  // The dissolved club gives back its purse and the price of the table that never played, so the
  // owner alone now holds the whole sum.
  EXPECT_EQ(owner.lUserIngot, all);
}

TEST_F(PracticeClubs, AnAcceptedApplicantIsAMemberAfterARestartToo) {
  EXPECT_EQ(clubs.apply(stranger, {.dwGroupID = OtherClub}), "");
  // A second application is refused while the first one waits for its answer.
  EXPECT_NE(clubs.apply(stranger, {.dwGroupID = OtherClub}), "");
  run.pass(5);  // its owner is a computer
  // These servers start from the same state file while the first ones still run, so the new member
  // can be known here just because it was already written down.
  PracticeServers again({.state = servers.options.state});
  auto& kept = again.world.get<Clubs>();
  EXPECT_TRUE(kept.byID(OtherClub)->members.contains(stranger.dwUserID));
  EXPECT_EQ(kept.regulars, clubs.regulars);
  EXPECT_EQ(kept.byID(OwnClub)->presets.size(), 2U);
}
