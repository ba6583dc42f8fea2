/*
 * Feeds RoomUsers with enter records and status changes and checks what it reports back: who sits
 * where, and whether the own player gains or loses a table. The own record has to be entered
 * before the own status changes count. A status for an unknown id seats nobody until the record
 * for that id is entered. Further tests check how viewOfChair turns chairs into views and what a
 * truncated nickname becomes.
 */
#include "plaza/room/RoomUsers.h"

#include <gtest/gtest.h>

#include "plaza/table/view/GameModel.h"

namespace {
constexpr uint32_t Me = 1, Other = 2;
// Used for the chair as well as the table of somebody who has no seat.
constexpr uint16_t None = df::INVALID_TABLE;

UserEnter user(uint32_t id, uint16_t table, uint16_t chair, uint8_t status, const std::string& name = "") {
  UserEnter record;
  record.dwUserID = id;
  record.wTableID = table, record.wChairID = chair, record.cbUserStatus = status;
  if (!name.empty()) record.blocks.add(df::DTP_GR_NICK_NAME, name);
  return record;
}
}  // namespace

TEST(RoomUsers, TheOwnSeatDecidesWhetherThereIsATable) {
  struct Case {
    UserSeat before, now;
    bool match;
    RoomUsers::Outcome outcome;
    uint16_t table;  // the own one afterwards
  };
  using enum df::UserStatus;
  // The two rows from US_PLAYING to US_FREE differ only in match: without it the own table goes
  // from 3 to None, with it the change is ignored and table 3 is kept. US_NULL ends the stay even
  // in a match.
  for (auto& [before, now, match, outcome, table] : std::initializer_list<Case>{
           {{None, None, US_FREE}, {3, 1, US_SIT}, false, RoomUsers::EnterTable, 3},
           {{3, 1, US_SIT}, {3, 1, US_READY}, false, RoomUsers::Tell, 3},
           {{3, 1, US_PLAYING}, {None, None, US_FREE}, false, RoomUsers::LeaveTable, None},
           {{3, 1, US_PLAYING}, {None, None, US_LOOKON}, false, RoomUsers::LeaveTable, None},
           {{3, 1, US_PLAYING}, {None, None, US_FREE}, true, RoomUsers::Nothing, 3},
           {{3, 1, US_SIT}, {None, None, US_NULL}, true, RoomUsers::LeaveRoom, None},
       }) {
    SCOPED_TRACE(testing::Message() << int(before.cbUserStatus) << " to " << int(now.cbUserStatus));
    RoomUsers users(Me);
    EXPECT_EQ(users.status({Me, 3, 1, US_SIT}, match).outcome, RoomUsers::Nothing);  // before the own record
    users.enter(user(Me, before.wTableID, before.wChairID, before.cbUserStatus));
    EXPECT_EQ(users.status({Me, now.wTableID, now.wChairID, now.cbUserStatus}, match).outcome, outcome);
    EXPECT_EQ(users.getTableID(), table);
  }
}

TEST(RoomUsers, OthersAreSeatedBeforeTheyAreShown) {
  RoomUsers users(Me);
  EXPECT_FALSE(users.enter(user(Other, 3, 0, df::US_SIT, "南风")));
  EXPECT_TRUE(users.enter(user(Me, 3, 1, df::US_SIT)));
  EXPECT_FALSE(users.enter(user(Me, 5, 2, df::US_SIT)));  // once a connection
  EXPECT_EQ(users.getTableID(), 3);
  EXPECT_EQ(users.getTableUserItem(3, 0)->szNickName, "南风");

  // Moving to chair 2 must also empty chair 0, or one user would hold two seats.
  users.status({Other, 3, 2, df::US_SIT}, false);
  EXPECT_FALSE(users.getTableUserItem(3, 0));
  EXPECT_EQ(users.getTableUserItem(3, 2)->dwUserID, Other);

  EXPECT_EQ(users.status({7, 3, 0, df::US_SIT}, false).outcome, RoomUsers::Unknown);
  EXPECT_FALSE(users.getTableUserItem(3, 0));  // until the room has named him
  EXPECT_EQ(users.find(7)->szNickName, "游戏玩家");
  // True although this is not the own user: the status of 7 came before the record. Other, entered
  // with no status before it, gave false.
  EXPECT_TRUE(users.enter(user(7, 3, 0, df::US_SIT, "小满")));

  auto gone = users.status({Other, None, None, df::US_NULL}, false);
  EXPECT_EQ(gone.outcome, RoomUsers::Tell);
  // The result still carries the name, although find no longer knows the user.
  EXPECT_EQ(gone.now.szNickName, "南风");
  EXPECT_FALSE(users.find(Other));
}

TEST(GameModel, TurnsChairsIntoViews) {
  struct Case {
    int chair, own, count, view;
  };
  // In the valid rows the own chair lands on view count / 2 + 1, so 2 of 3, 3 of 4 and 2 of 2, and
  // the others follow in chair order, wrapping round. A chair not below count, a missing chair on
  // either side or a count of 0 gives INVALID_CHAIR.
  for (auto [chair, own, count, view] : std::initializer_list<Case>{{0, 1, 3, 1},
                                                                    {1, 1, 3, 2},
                                                                    {2, 1, 3, 3},
                                                                    {3, 2, 4, 4},
                                                                    {0, 2, 4, 1},
                                                                    {1, 2, 4, 2},
                                                                    {2, 2, 4, 3},
                                                                    {1, 1, 2, 2},
                                                                    {0, 1, 2, 1},
                                                                    {3, 1, 3, df::INVALID_CHAIR},
                                                                    {df::INVALID_CHAIR, 1, 3, df::INVALID_CHAIR},
                                                                    {0, df::INVALID_CHAIR, 3, df::INVALID_CHAIR},
                                                                    {0, 0, 0, df::INVALID_CHAIR}})
    EXPECT_EQ(viewOfChair(chair, own, count), view) << chair << ' ' << own << ' ' << count;
}

TEST(RoomUsers, ANicknameThatIsCutShortIsStillSomebody) {
  RoomUsers users(Me);
  auto bytes = bytesOf(user(Other, 3, 0, df::US_SIT, "南风"));
  // Losing one byte spoils only the nickname: the record must still be readable, since the result
  // is dereferenced below, and the name falls back to the general one.
  bytes.pop_back();
  users.enter(*readRecord<UserEnter>(bytes));
  EXPECT_EQ(users.find(Other)->szNickName, "游戏玩家");
}
