// The club model, fed with messages that a kind server would never send, and its queries to the web.
#include <gtest/gtest.h>

#include "floor/store/Digest.h"
#include "plaza/link/club/CTeaHouseFrame.h"
#include "plaza/user/GlobalUserItem.h"
#include "tests/support/SampleLobby.h"
#include "tests/support/ScriptedWeb.h"

namespace {

constexpr auto Battle = df::MDM_GA_BATTLE_SERVICE, Logic = df::MDM_GA_LOGIC_SERVICE, Group = df::MDM_GA_GROUP_SERVICE;
constexpr uint32_t Me = 1001, A = 7, B = 8, Room = 123456;

tagIMGroupProperty club(uint32_t id, uint32_t owner) {
  tagIMGroupProperty property;
  property.dwGroupID = id, property.dwCreaterID = owner, property.szGroupName = "湖心亭";
  return property;
}
TH_TableInfo table(uint32_t group, uint32_t room) {
  TH_TableInfo info;
  info.dwGroupID = group, info.dwMappedNum = room;
  return info;
}
tagTableUserItem player(uint16_t chair, uint32_t id) { return {0, chair, id, 0, 0, {}}; }

// The test is itself the view of the model: hear() hands the frame a message with no socket
// between, and the callbacks below write into story what the frame tells.
struct ClubFrame : testing::Test, TeaHouseView {
  Driver run;
  CTeaHouseFrame& frame = sampleLobby(run).teaHouseFrame();
  std::string story;

  // The view is set before the first message, so its "clubs;" is noted too. Tests start with A,
  // owned by Me, and B, owned by another, and are in neither.
  ClubFrame() {
    frame.setViewFrame(this);
    hear(Group, df::SUB_GA_GROUP_PROPERTY, std::vector{club(A, Me), club(B, 2)});
  }
  // Returns what was told during the call. Later callbacks go on adding to story, which the
  // timeout check relies on.
  std::string hear(unsigned main, unsigned sub, const auto& body) {  // what the view is told of it
    story.clear();
    frame.onSocketEvent({main, sub, body});
    return story;
  }
  // Naming the club to enter comes first; the group item then makes it the current one. The club
  // must be known already, since its properties are read from the frame.
  void enter(uint32_t group) {
    frame.removeCurTeaHouse(group);
    hear(Group, df::SUB_GA_GROUP_ITEM, tagIMGroupItem{{}, *frame.getGroupByID(group), {}});
  }
  std::vector<uint32_t> seated() {
    std::vector<uint32_t> users;
    for (auto& user : frame.findTable(A, Room)->tagTableParam->users) users.push_back(user.dwUserID);
    return users;
  }

  void onEventGroupInfo() override { story += "clubs;"; }
  void onEventGroupUserCount(uint32_t) override { story += "count;"; }
  void onEventMemberInsert(uint32_t, const tagIMGroupMemberUser&) override { story += "came;"; }
  void onEventMemberDelete(uint32_t, uint32_t, uint32_t current) override {
    story += "went, in " + std::to_string(current) + ";";
  }
  void onEventBattleConfig(uint32_t, const ClubPresets&) override { story += "presets;"; }
  void onEventConfigOperate(uint32_t) override { story += "preset;"; }
  void onEventBattleUserUpdate(uint32_t, const TH_TableParam&) override { story += "seat;"; }
  void onEventBattleTableDismiss(uint32_t) override { story += "gone;"; }
  void onEventOperateFailure(int, const std::string& text) override { story += text; }
};

}  // namespace

TEST_F(ClubFrame, FilesClubsAndMembers) {
  EXPECT_TRUE(frame.getOwnerGroup().contains(A) && frame.getUserGroup().contains(B));
  // An empty list is a valid message, while one byte too many makes the frame drop it whole, club
  // 9 included.
  EXPECT_EQ(hear(Group, df::SUB_GA_GROUP_PROPERTY, std::string()), "clubs;");
  EXPECT_EQ(hear(Group, df::SUB_GA_GROUP_PROPERTY, bytesOf(club(9, Me)) + "x"), "");
  EXPECT_FALSE(frame.getGroupByID(9));

  enter(A);
  TH_MemberInsert newcomer{A, 5, {}};
  EXPECT_EQ(hear(Group, df::SUB_GA_MEMBER_INSERT, newcomer), "count;");  // before the list of members
  EXPECT_EQ(frame.getCurTeaHouse()->GroupProperty.wMemberCount, 5);
  // The odd byte costs the rows, but the list now counts as received, so the same newcomer is
  // reported as "came;" next.
  hear(Group, df::SUB_GA_GROUP_MEMBER, bytesOf(TH_GroupMember{A, {{}}}) + "x");
  EXPECT_TRUE(frame.getMemberList(A) && frame.getMemberList(A)->empty());
  EXPECT_EQ(hear(Group, df::SUB_GA_MEMBER_INSERT, newcomer), "came;count;");
  // He is taken out of B while in A: B goes, and the current club stays 7.
  EXPECT_EQ(hear(Group, df::SUB_GA_MEMBER_DELETE, TH_MemberDelete{B, Me, 1}), "went, in 7;count;");
  EXPECT_FALSE(frame.getGroupByID(B));

  // The A at the end says which club is meant, not the 99 inside. The introduction, wealth and pay
  // type are taken over, the name is not.
  TH_GroupUpdate update{{7, {3, 4}, club(99, 99), {df::PAY_TYPE_USER}}, A};
  update.property.szGroupName = "别的", update.property.szGroupIntroduce = "新的";
  hear(Group, df::SUB_GA_GROUP_UPDATE, update);
  auto& [wealth, property, rule] = *frame.getCurTeaHouse();
  EXPECT_EQ(std::tuple(wealth.lRoomCard, property.szGroupName + property.szGroupIntroduce, rule.cbPayType),
            std::tuple(4, "湖心亭新的", df::PAY_TYPE_USER));
}

TEST_F(ClubFrame, DeletingAllApplicationsKeepsThoseThatWait) {
  TH_ApplyMessage list;
  for (uint8_t status = 0; status < 4; ++status) {
    auto& message = list.messages.emplace_back();
    message.dwMessageID = status + 1U, message.cbMessageStatus = status;
  }
  hear(Logic, df::SUB_GA_APPLY_MESSAGE, list);
  // Number 0 stands for the whole list. The first result reports failure and must leave it alone;
  // after the second just message 1, with status 0, remains.
  hear(Logic, df::SUB_GA_APPLY_DEL_RESULT, TH_ApplyDelResult{0, df::APPLY_MSG_TYPE_REQUEST, false, {}});
  EXPECT_EQ(frame.getRequestMessage().size(), 4U);
  hear(Logic, df::SUB_GA_APPLY_DEL_RESULT, TH_ApplyDelResult{0, df::APPLY_MSG_TYPE_REQUEST, true, {}});
  EXPECT_TRUE(frame.getRequestMessage().size() == 1 && frame.getRequestMessage().contains(1));
}

TEST_F(ClubFrame, PresetsChangeOnlyAsTheyAreKnown) {
  auto preset = [](uint32_t id, const char* json) { return TH_BattleConfig{A, {{id, 57, json}}}; };
  auto hands = [&] { return frame.getBattleConfig(A)->at(1).wPlayCount; };
  // Before the list has come there is nothing to modify, so the view hears nothing.
  EXPECT_EQ(hear(Group, df::SUB_GA_CONFIG_MODIFY, preset(1, R"({"PlayCount":2})")), "");
  EXPECT_EQ(hear(Group, df::SUB_GA_BATTLE_CONFIG, TH_BattleConfig{A, {{1, 57, R"({"PlayCount":4})"}, {2, 57, "{"}}}), "presets;");
  // Cut off inside the preset, the message is dropped and the earlier list stays.
  EXPECT_EQ(hear(Group, df::SUB_GA_BATTLE_CONFIG, bytesOf(preset(3, "{}")).substr(0, 4 + 517)), "");
  // Preset 1 is known already: the view is told, but its 4 hands stay.
  EXPECT_EQ(hear(Group, df::SUB_GA_CONFIG_APPEND, preset(1, R"({"PlayCount":8})")), "preset;");
  EXPECT_EQ(hands(), 4);
  // The request starts a wait, and the pushed change ends it. Otherwise the time passed below
  // would add a failure text to story.
  frame.modifyConfig(A, 1, {});
  hear(Group, df::SUB_GA_CONFIG_MODIFY, preset(1, R"({"PlayCount":8})"));
  run.pass(BaseFrame::AnswerTime + 1);
  EXPECT_EQ(story, "preset;") << "this answers the request, so no timeout follows";
  EXPECT_EQ(hands(), 8);
  // There is no preset 5 to delete. One preset is left, because the "{" sent as the second was
  // unreadable and gave none.
  EXPECT_EQ(hear(Group, df::SUB_GA_CONFIG_DELETE, TH_ConfigDelete{57, A, 5}), "preset;");
  EXPECT_EQ(frame.getBattleConfig(A)->size(), 1U);
}

TEST_F(ClubFrame, TablesBelongToTheClubBeingEnteredAndSeatsToTheCurrentOne) {
  frame.onNCreateTable({}, 0);
  EXPECT_EQ(story, "clubs;未找到茶馆配置！");
  // From here A is being entered, so its tables are kept and B's are dropped. Room arrives twice
  // but must be held once, or a copy would outlive the dismissal at the end.
  frame.removeCurTeaHouse(A);
  hear(Battle, df::SUB_GA_TABLE_ITEM, table(A, Room));  // just opened, so the list has it too
  hear(Battle, df::SUB_GA_TABLE_LIST, TH_TableList{{table(B, 1), table(A, Room)}});
  hear(Battle, df::SUB_GA_TABLE_PARAMLIST, std::vector<TH_TableParam>{{2, 0, 0, {player(0, 9)}}, {Room, 0, 0, {player(1, 11)}}});
  EXPECT_FALSE(frame.getBattleTableList(B));
  // A is not current until its group item comes, so this sitting down is ignored.
  EXPECT_EQ(hear(Battle, df::SUB_GA_USER_SITDOWN, TH_UserSitdown{12, Room, player(0, 12)}), "");

  hear(Group, df::SUB_GA_GROUP_ITEM, tagIMGroupItem{{}, club(A, Me), {}});
  // The seats start with 11 on chair 1. User 12 is added behind him on chair 0, then 13 takes over
  // 11's place, which gives 13, 12.
  hear(Battle, df::SUB_GA_USER_SITDOWN, TH_UserSitdown{12, Room, player(0, 12)});
  hear(Battle, df::SUB_GA_USER_SITDOWN, TH_UserSitdown{13, Room, player(1, 13)});  // on a taken chair
  EXPECT_EQ(seated(), (std::vector<uint32_t>{13, 12}));
  // User 12 sits on chair 0, not 2, so nobody gets up.
  EXPECT_EQ(hear(Battle, df::SUB_GA_USER_STANDUP, TH_UserStandup{2, 12, Room}), "");
  EXPECT_EQ(hear(Battle, df::SUB_GA_USER_STANDUP, TH_UserStandup{1, 13, Room}), "seat;");
  EXPECT_EQ(seated(), std::vector<uint32_t>{12});
  EXPECT_EQ(hear(Battle, df::SUB_GA_TABLE_DISMISS, TH_TableDismiss{B, Room}), "");
  EXPECT_EQ(hear(Battle, df::SUB_GA_TABLE_DISMISS, TH_TableDismiss{A, Room}), "gone;");
  EXPECT_FALSE(frame.findTable(A, Room));
}

TEST_F(ClubFrame, QueriesSendTheirFieldsInOrderAndSignOnlyTheFirstAndTheTime) {
  std::string body, time;
  // The server notes the raw body, for the order of its fields, and the time, which the token
  // needs.
  HttpServer web([&](const HttpRequest& request, const HttpServer::Guest& guest) {
    body = guest->heard.substr(guest->heard.find("\r\n\r\n") + 4);
    time = request["servertime"];
  });
  df::WEBADDRESS = "127.0.0.1:" + std::to_string(web.open(0));
  // Rebuilds the token from the first field, the key and the time; what before and after hold is
  // sent unsigned. Emptying body makes the next wait hold out for a new request instead of taking
  // the old one.
  auto sent = [&](const std::string& before, const std::string& after, const std::string& subject = "groupid=7") {
    run.until([&] { return !body.empty(); });
    auto token = md5(subject + "&privatekey=" + df::PRIVATEKEY + "&servertime=" + time);
    EXPECT_EQ(std::exchange(body, ""), "&" + subject + before + "&servertime=" + time + after + token);
  };
  enter(A);
  frame.getTeaHouseBattleRecord({}, Period::Yesterday, 2);
  sent("&typeid=1", "&pageIndex=2&PageSize=6&StationID=2000&token=");
  frame.getTeaHouseUserBattleRecord({}, 42, Period::Today, 1, 57);
  sent("&typeid=0", "&UID=42&pageIndex=1&PageSize=6&StationID=2000&kindid=57&token=");
  frame.getTeaHouseMapBattleRecord({}, Period::ThisWeek, 100234);
  sent("&typeid=2", "&StationID=2000&mappednum=100234&token=");
  frame.getBalanceInfo({}, Period::LastWeek);
  sent("&typeid=3", "&StationID=2000&Token=");
  frame.getTeaHouseUserBalanceScore({}, 42, Period::Today);
  sent("&userid=42&typeid=0", "&StationID=2000&token=");
  frame.getTeaHouseDetail({}, "5");
  sent("", "&token=", "id=5");
}

TEST_F(ClubFrame, OnlyTheNewestQueryOfAFamilyIsHeard) {
  ScriptedWeb web;
  df::WEBADDRESS = web.host;
  // The scores are JSON inside a string and have to be parsed once more. The empty second row
  // still counts as a room.
  web.answers["getgroupbattleinfo"] =
      R"({"Result":true,"Data":{"tBattle":7,"list":[{"RecordID":5,"UserScoreString":"[{\"Score\":3}]"},{}]}})";
  web.answers["getgroupbattlegame"] = R"({"Result":true,"Data":{"gUser":"[{\"UserID\":4}]","gList":[{"KindID":57}]}})";
  Life life;
  std::string heard;
  auto note = [&](const char* name) { return life.bind([&heard, name](const auto& answer) { heard += answer ? name : "-"; }); };
  frame.getBalanceInfo(note("outside a club"), Period::Today);
  EXPECT_EQ(std::exchange(heard, ""), "-");

  enter(A);
  std::optional<GroupBattlePage> page;
  // The balance queries are one family: the later one silences this one, while the battle record
  // between them is heard. The web has no answer for the later one, so a single dash is expected.
  frame.getTeaHouseUserBalanceScore(note("older"), Me, Period::Today);
  frame.getTeaHouseBattleRecord(life.bind([&](auto answer) { page = answer; }), Period::Yesterday, 2);
  frame.getBalanceInfo(note("404"), Period::Today);
  ASSERT_TRUE(run.until([&] { return page && heard == "-"; }));
  // Seven rooms at six a page make two pages.
  EXPECT_EQ(page->consume.tPageCount, 2);
  ASSERT_EQ(page->list.size(), 2U);
  EXPECT_EQ(page->list[0].UserScoreList.at(0).lScore, 3);

  frame.getTeaHouseDetail(note("a"), "5");
  ASSERT_TRUE(run.until([&] { return heard == "-a"; }));
  frame.getTeaHouseDetail(note("b"), "5");  // from memory
  frame.getTeaHouseDetail(note("late"), "6");
  // Stopping the service silences the query on its way, so "late" is missing below.
  frame.stopService();
  run.pass(2);
  EXPECT_EQ(heard, "-ab");
}
