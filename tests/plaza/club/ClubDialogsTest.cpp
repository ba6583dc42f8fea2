// The club's dialogs against the practice servers and the sample clubs' past.
#include <gtest/gtest.h>

#include <filesystem>

#include "floor/store/Files.h"
#include "phone/IntentHelp.h"
#include "phone/SimPhone.h"
#include "plaza/club/view/Applications.h"
#include "plaza/club/view/CTeaHouseAlert.h"
#include "plaza/club/view/CTeaHouseCalculateDlg.h"
#include "plaza/club/view/CTeaHouseJoinDlg.h"
#include "plaza/club/view/ClubForm.h"
#include "plaza/club/view/records/CActualTimeInfo.h"
#include "plaza/club/view/records/CTeaHouseBigWinner.h"
#include "plaza/club/view/records/CTeaHouseOwner.h"
#include "plaza/club/view/records/KindScoresView.h"
#include "plaza/club/view/records/ResultList.h"
#include "plaza/kit/Fields.h"
#include "plaza/lobby/view/PopWaitEx.h"
#include "practice/world/ClubPast.h"
#include "practice/world/Results.h"
#include "tests/support/SampleClub.h"
#include "tests/support/ScriptedWeb.h"
#include "tests/support/SimulatedPhone.h"
#include "tools/evening/ClubManagementSteps.h"
#include "tools/evening/TouchPlayer.h"

namespace {

// The members are built from top to bottom: the practice club needs the driver, and luck points
// into the sample.
struct ClubDialogs : testing::Test {
  Driver run;
  SampleClub& sample = sampleClub(run);
  Misfortunes& luck = sample.servers.luck;
  CTeaHouse* club = nullptr;

  // The group counts in the first call alone; later calls open their dialog on the page that is
  // already there. The half second lets the answer arrive.
  void open(void (CTeaHouse::*dialog)(), uint32_t group = OwnClub) {
    sample.clubs.lively = false;
    if (!club) club = &sample.open(group);
    (club->*dialog)();
    run.pass(.5);
  }
  // A failed ASSERT leaves just this helper, so the test itself goes on after a button that was
  // not there.
  void press(auto what) {
    ASSERT_TRUE(run.tap(what)) << what;
    run.pass(.5);
  }
  void back() {
    run.stage.keyBack();
    run.pass(.3);
  }
  void search(const std::string& number) {
    ASSERT_TRUE(fillField(run, RecordsDialog::EDIT_SEARCH, number));
    press(RecordsDialog::BT_SEARCH);
  }
  ResultList& results() { return *seenNodes<ResultList>(*club).back(); }
  // Asks for the next page: the list has to stand at its end before the drag, which then pulls
  // beyond it.
  void pull() {
    run.pass(2);
    results().scrollTo(results().furthest());
    run.drag({500, 200}, {500, 300});
    run.pass(.5);
  }
  std::vector<uint32_t> shownRooms() {
    std::vector<uint32_t> rooms;
    for (auto& room : results().items) rooms.push_back(room.dwMappedNum);
    return rooms;
  }
  // Hands out copies from the practice servers' records, not from the dialogs. Callers take the
  // first room unchecked, so the sample needs one from today.
  std::vector<PrivateTable> today(uint32_t group = OwnClub) {  // the newest first
    std::vector<PrivateTable> rooms;
    for (auto& room : sample.servers.world.get<ClubPast>().all())
      if (room.info.dwGroupID == group && room.dwEndTime >= startOfDay(run.stage.wall())) rooms.push_back(room);
    return rooms;
  }
  tagIMGroupItem& own() { return sample.clubs.byID(OwnClub)->item; }
};

}  // namespace

TEST_F(ClubDialogs, PagingLosesAndDoublesNoRoom) {
  std::vector<uint32_t> all;
  for (auto& room : today()) all.push_back(room.info.dwMappedNum);
  open(&CTeaHouse::showMemberDlg);
  EXPECT_TRUE(run.sees("建房总数：14") && run.sees("消耗钻石：28"));

  // Neither silence nor garbage may cost a page: the six rooms stay, and the next good pull must
  // not skip any.
  luck.add("web:getgroupbattleinfo:silent*1");
  pull();
  run.pass(3);
  press(PopWaitEx::BT_CLOSE);
  luck.add("web:getgroupbattleinfo:garbage*1");
  pull();
  EXPECT_TRUE(run.sees(NoRecordsCame));
  EXPECT_EQ(shownRooms().size(), 6u);

  search("1");
  EXPECT_TRUE(run.sees("房号不存在，暂无当前房号的战绩！"));
  search(std::to_string(all.back()));  // only the web knows it so far
  EXPECT_EQ(shownRooms(), std::vector{all.back()});
  // Fourteen rooms and these five make 19, or four pages of six. The first page is already here,
  // so three pulls reach the last room, and page two repeats five rooms that are known.
  for (int i = 0; i < 5; ++i) sample.servers.world.get<Results>().add(today()[0]);  // they push known rooms onto the next pages
  for (int i = 0; i < 3; ++i) pull();
  EXPECT_EQ(shownRooms(), all);
  pull();
  EXPECT_TRUE(run.sees("数据已提供完毕，暂无更多数据。"));
}

TEST_F(ClubDialogs, APeriodIsAskedOnceAndOnlyTodayIsCopied) {
  IntentHelp::supported = true;
  open(&CTeaHouse::showMemberDlg);
  auto newest = std::to_string(today()[0].info.dwMappedNum);
  ASSERT_TRUE(tapInRow(run, "房号: " + newest, ScoreRow::BT_COPY));
  EXPECT_TRUE(run.until([&] { return run.sees("复制成功！"); }));
  EXPECT_NE(device().clipboard.find("房号：" + newest), std::string::npos);
  press("上周");
  EXPECT_TRUE(run.sees("建房总数：5"));
  EXPECT_FALSE(run.find(ScoreRow::BT_COPY));

  // From here the web refuses, so what still appears comes from memory: last week's five rooms,
  // even after a look at the members, and today's six. Yesterday was not asked before and has
  // nothing to show.
  luck.add("web:refuse");
  press("成员");
  press("战绩");
  EXPECT_EQ(shownRooms().size(), 5u);
  press("今日");
  EXPECT_EQ(shownRooms().size(), 6u);
  press("昨天");
  EXPECT_TRUE(run.sees(NoRecordsCame));
  // A failure is not remembered as an answer: the pull asks again, and an empty period then reads
  // differently from one that never came.
  luck.lift();
  pull();
  EXPECT_TRUE(run.sees("这段时间还没有战绩") && run.sees("建房总数：0"));
}

TEST_F(ClubDialogs, ThresholdsRecountTheBigWins) {
  // Works out what the page should show. A room counts when its best score reaches the limit,
  // which is the given one for Mahjong and 1 for other games. A Mahjong best of 30 counts from 1
  // but not from 40.
  auto winsFrom = [&](int64_t least) {
    return "大赢家总数：" + std::to_string(std::ranges::count_if(today(), [least](auto& room) {
             auto best = std::ranges::max(room.players, {}, &UserScoreItem::lScore).lScore;
             return best >= (room.info.wKindID == Mahjong ? least : 1);
           }));
  };
  // With equal counts the last check would pass even if nothing were recounted.
  ASSERT_NE(winsFrom(1), winsFrom(40));
  open(&CTeaHouse::showMemberDlg);
  press("统计");
  EXPECT_TRUE(run.sees(winsFrom(1)));
  press(PeriodTab::BT_BIG_WINNER);
  auto file = writable("THBigWinnerScore_" + std::to_string(OwnClub) + ".plist");
  auto save = [&](const char* score, const char* words) {
    fillField(run, NumberField::FIELD, score);
    press(CTeaHouseBigWinner::BT_SAVE);
    EXPECT_TRUE(run.sees(words)) << score;
  };
  // A folder that is not empty sits at the file's path, so the save cannot write there.
  std::filesystem::create_directories(file + "/in the way");
  save("40", "保存失败");
  std::filesystem::remove_all(file);
  // 10000 is the largest limit taken. The refused 10001 further down leaves the 40 in the file.
  save("10000", "保存成功");
  save("40", "已设置游戏分值:1个");
  save("10001", "大赢家分值不可超过10,000。请重新输入。");
  EXPECT_EQ(Value::load(file).toJson(), R"({"list":{"57":40}})");
  back();
  EXPECT_TRUE(run.sees(winsFrom(40)));
}

TEST_F(ClubDialogs, AMemberReadsHisOwnSumsAndLeaves) {
  // Adds up in tenths of a point. Kind 95 scores in hundredths and is rounded room by room: 1234
  // gives 123 tenths, while 5 in another game gives 50, together 17.3.
  int64_t tenths = 0;
  for (auto& room : today(JoinedClub))
    if (auto* me = room.player(sample.me().dwUserID))
      tenths += room.info.wKindID == 95 ? std::llround(double(me->lScore) / 10) : me->lScore * 10;
  open(&CTeaHouse::showMemberDlg, JoinedClub);
  for (auto& room : results().items)
    EXPECT_EQ(std::ranges::count(room.UserScoreList, sample.me().dwUserID, &UserScoreItem::dwUserID), 1);
  press("统计");
  EXPECT_TRUE(run.sees(std::to_string(tenths / 10) + "." + std::to_string(std::abs(tenths) % 10) + "分")) << tenths;
  press(KindScoresView::BT_NOTE);
  EXPECT_TRUE(run.sees("因斗十四分值过大。"));
  back();
  press("成员");
  press("退出茶馆");
  press(CTeaHouseAlert::BT_CONFIRM);
  EXPECT_TRUE(run.sees("您已成功退出茶馆！"));
  EXPECT_FALSE(club->child<RecordsDialog>());
}

TEST_F(ClubDialogs, TheBackKeyClosesTheTopmostOfEveryNesting) {
  open(&CTeaHouse::showMemberDlg);
  // Takes the dialogs from the lowest to the topmost. With two of them it first expects both,
  // after one back just the first, and in the end neither, with the member dialog still there.
  auto unwind = [&](std::vector<int> dialogs) {
    for (std::size_t open = dialogs.size(); open > 0; --open, back())
      for (std::size_t i = 0; i < dialogs.size(); ++i) EXPECT_EQ(club->child(dialogs[i]) != nullptr, i < open) << dialogs[i];
    EXPECT_TRUE(club->child(CTeaHouse::DLG_MEMBER) && !club->child(dialogs[0]));
  };
  press(CTeaHouseOwner::BT_LATEST);
  press(ScoreRow::BT_DETAIL);
  unwind({CTeaHouse::DLG_ACTUALTIME, CTeaHouse::DLG_BATTLE_DETAIL});
  press("统计");
  search(std::to_string(today()[0].players[0].dwGameID));
  press(BalanceRow::BT_STATISTICS);
  press(KindScoresView::BT_HISTORY);
  press(ScoreRow::BT_DETAIL);
  unwind({CTeaHouse::DLG_USER_BALANCE, CTeaHouse::DLG_BATTLE, CTeaHouse::DLG_BATTLE_DETAIL});
}

TEST_F(ClubDialogs, LateAnswersMeetClosedDialogsAndADissolvedClub) {
  open(&CTeaHouse::showMemberDlg);
  // Two answers are still on their way when one dialog is closed and then the club is dissolved.
  // The five seconds below let them arrive.
  luck.add("web:slow");
  press(CTeaHouseOwner::BT_LATEST);
  back();
  press("本周");
  sample.clubs.dissolve(sample.me(), {OwnClub, 0, 0, {}});
  run.pass(5);
  EXPECT_TRUE(run.sees("，已经解散。"));
  back();
  EXPECT_FALSE(club->child<Dialog>() || club->above<ClientScene>()->isWaiting());
}

TEST_F(ClubDialogs, TheLatestWindowHidesAndRemembers) {
  open(&CTeaHouse::showMemberDlg);
  press(CTeaHouseOwner::BT_LATEST);
  EXPECT_TRUE(run.sees("最新总数：1"));
  // The hour's answer is slowed and comes after the one for 30 minutes, which it must not replace.
  luck.add("web:GetGroupNewBattleInfo:slow*1");
  press("最近1小时");
  press("最近30分钟");
  run.pass(4);
  EXPECT_TRUE(run.sees("最新总数：3"));  // not the late answer for the whole hour
  // A hidden room stays in the total and is counted apart. Both this and the chosen window outlive
  // the dialog, which first opened with a total of 1.
  press(ScoreRow::BT_HIDE);
  back();
  press(CTeaHouseOwner::BT_LATEST);
  EXPECT_TRUE(run.sees("最新总数：3") && run.sees("隐藏总数：1"));
  press(CActualTimeInfo::BT_SHOW_ALL);
  EXPECT_TRUE(run.sees("隐藏总数：0"));
  luck.add("web:refuse");
  press("最近3分钟");
  EXPECT_TRUE(run.sees("最新总数：0") && run.sees(NoRecordsCame));
}

TEST_F(ClubDialogs, OddAnswersGiveRowsOrAnEmptyList) {
  ScriptedWeb web;
  // Enters the club while the sample's own web address still holds; the scripted web takes over
  // afterwards.
  open(&CTeaHouse::showRuleDlg);
  back();
  df::WEBADDRESS = web.host;
  // A list that is a number gives no rows, yet the total beside it is read. The last room keeps
  // its number although its scores are cut off.
  struct {
    const char *answer, *reads;
  } cases[] = {
      {"<html>", NoRecordsCame},
      {R"({"Result":false})", NoRecordsCame},
      {R"({"Result":true})", "这段时间还没有战绩"},
      {R"({"Result":true,"Data":{"list":7,"tBattle":"1234"}})", "建房总数：1,234"},
      {R"({"Result":true,"Data":{"list":[{"MappedNum":"100234","SettleKind":9,"UserScoreString":"[{"}]}})", "房号: 100234"}};
  for (auto& c : cases) {
    web.answers["getgroupbattleinfo"] = c.answer;
    // Each reopening has to ask the web anew, or the answers after the first would go unread.
    open(&CTeaHouse::showMemberDlg);
    EXPECT_TRUE(run.sees(c.reads)) << c.answer;
    EXPECT_FALSE(run.sees("结束时间") || run.sees("类型"));
    back();
  }
}

TEST_F(ClubDialogs, TheFormCleansItsTextsAndSendsOnlyChanges) {
  open(&CTeaHouse::showModifyDlg);
  press(ClubForm::BT_CONFIRM);
  EXPECT_FALSE(club->child<CTeaHouseAlert>());
  fillField(run, ClubForm::EDIT_DESC, "新 的\n介绍");
  press("AA支付");
  press(ClubForm::BT_CONFIRM);
  EXPECT_TRUE(run.sees("修改成功！"));
  EXPECT_EQ(own().GroupProperty.szGroupIntroduce, "新的介绍");
  EXPECT_EQ(own().GroupBattleRule.cbPayType, df::PAY_TYPE_USER);
  back(), back(), back();

  // With one way to pay and one currency allowed, the others are not offered, and the new club
  // gets room cards.
  club->m_TeaHouseOption = {.byUser = true, .byRoomCard = true};
  open(&CTeaHouse::showCreateDlg);
  EXPECT_FALSE(run.sees("馆主支付") || run.sees("钻石支付"));
  fillField(run, ClubForm::EDIT_NAME, "   ");
  press(ClubForm::BT_CONFIRM);
  EXPECT_TRUE(run.sees("馆名为1~7个字符！"));
  // Eight characters with the space: the field keeps seven, and then the space goes, which leaves
  // six. Cleaning before cutting would have kept seven.
  fillField(run, ClubForm::EDIT_NAME, "竹林 小院子外面");
  press(ClubForm::BT_CONFIRM);
  EXPECT_TRUE(run.sees("茶馆创建成功！") && !club->child<ClubForm>());
  EXPECT_TRUE(std::ranges::any_of(sample.clubs.all(), [](auto& one) {
    auto& made = one.second.item;
    return made.GroupProperty.szGroupName == "竹林小院子外" && made.GroupBattleRule.cbCurrencyKind == df::CURRENCY_KIND_ROOMCARD;
  }));
}

TEST_F(ClubDialogs, WealthMovesBothWays) {
  auto before = own().GroupWealth.lIngot;
  open(&CTeaHouse::showCalculateDlg);
  auto& field = *run.find(NumberField::FIELD);
  // Typed before the 0, the digit must give 5 and not 50.
  run.tap(field.toStage({field.width() / 2 - 20, 20}));  // to the left of its 0
  run.type("5");
  press(CTeaHouseCalculateDlg::BT_SAVE);
  EXPECT_EQ(own().GroupWealth.lIngot, before + 5);
  // The field still holds the 5, so minus makes it 4, and taking 4 out again leaves 1 above the
  // start.
  press(NumberField::BT_MINUS);
  press(CTeaHouseCalculateDlg::BT_TAKE);
  EXPECT_EQ(own().GroupWealth.lIngot, before + 1);
  fillField(run, NumberField::FIELD, "");
  press(NumberField::BT_PLUS);
  press(CTeaHouseCalculateDlg::BT_SAVE);
  EXPECT_EQ(own().GroupWealth.lIngot, before + 1);
}

TEST_F(ClubDialogs, ASettlementFitsSixteenBitsAndClosesItsDialog) {
  open(&CTeaHouse::showMemberDlg);
  club->showUserBalanceDlg(20270115, sample.clubs.regulars[0]);
  run.pass(.5);
  // Cut to 16 bits, 65536 would turn into 0, so it is refused while 65535 still passes.
  fillField(run, NumberField::FIELD, "65536");
  press(CTeaHouseCalculateDlg::BT_CONFIRM);
  EXPECT_TRUE(run.sees("超出输入范围（0~65535）"));
  back();
  fillField(run, NumberField::FIELD, "65535");
  press(CTeaHouseCalculateDlg::BT_CONFIRM);
  EXPECT_FALSE(club->child(CTeaHouse::DLG_BALANCE) || club->child<CTeaHouseAlert>());
}

TEST_F(ClubDialogs, ApplicationsAreSearchedDecidedWithdrawnAndDeleted) {
  auto members = own().GroupProperty.wMemberCount;
  open(&CTeaHouse::showApplyMessageDlg);
  fillField(run, CTeaHouseApplyList::EDIT_SEARCH, "1");
  press(CTeaHouseApplyList::BT_SEARCH);
  EXPECT_TRUE(run.sees("抱歉，未找到匹配用户！"));
  back();
  // Two applicants are waiting: one is refused and the other let in, hence one member more.
  press(CTeaHouseApplyList::BT_REFUSE);
  press(CTeaHouseApplyList::BT_AGREE_ALL);
  press(CTeaHouseAlert::BT_CONFIRM);
  EXPECT_TRUE(run.sees("当前申请：0人"));
  EXPECT_EQ(own().GroupProperty.wMemberCount, members + 1);
  back(), back();

  open(&CTeaHouse::showJoinDlg);
  // Cut to 32 bits, the second number would find the first club. The last search brings that club
  // back for the join button.
  for (auto [number, words] :
       {std::pair{"775230", "当前已为您找到符合的茶馆！"}, {"4295742526", "未找到匹配的茶馆！"}, {"775230", "-/-"}}) {
    fillField(run, CTeaHouseJoinDlg::EDIT_ID, number);  // the second is the first plus 2 to the 32nd
    press(CTeaHouseJoinDlg::BT_SEARCH);
    EXPECT_TRUE(run.sees(words)) << number;
  }
  press(CTeaHouseJoinDlg::BT_JOIN);
  back(), back();
  open(&CTeaHouse::showMessageDlg);
  // Withdrawing leaves the message in the list, marked as withdrawn; deleting takes it out.
  press(CTeaHouseMessage::BT_CANCEL);
  EXPECT_TRUE(run.sees("已撤销"));
  press(CTeaHouseMessage::BT_DELETE);
  EXPECT_TRUE(run.sees("您还没有申请过茶馆"));
}
