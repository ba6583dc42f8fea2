// Talk between the player, by touch, and a friend at his table who is made of records.
#include "tests/support/Talk.h"

#include <filesystem>

#include "floor/sound/Recording.h"
#include "floor/widget/Sprite.h"
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "game/sparrowkvmj/view/ScoreView.h"
#include "phone/LuaAgoraHelp.h"
#include "phone/SimPhone.h"
#include "plaza/home/view/GameListLayer.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/media/VoiceControl.h"
#include "plaza/share/ShareHelp.h"
#include "plaza/talk/view/ChatControl.h"
#include "plaza/talk/view/NewChatView.h"
#include "plaza/talk/view/SpeakControl.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"
#include "tests/support/BadLuckEvening.h"
#include "tests/support/SimulatedPhone.h"
#include "tools/evening/PrivateRoomSteps.h"
#include "tools/evening/TalkSteps.h"
#include "tools/evening/TouchPlayer.h"

namespace {
constexpr int ChatButton = TableControl::buttonTag(TableControl::Chat), Microphone = TableControl::buttonTag(TableControl::Speak);
constexpr Point OnMicrophone{1284, 54};

std::string times(int count, const std::string& sign) { return count ? sign + times(count - 1, sign) : ""; }

struct TableTalk : BadLuckEvening {
  Room& room = evening.servers.room(1);
  Account& other = *evening.servers.accounts.byName("qizhou");
  std::optional<Talk> buddy;

  void home() { ASSERT_TRUE(evening.arriveAs("qinglan")) << evening.trouble(); }
  void sitDown() {
    ASSERT_NO_FATAL_FAILURE(home());
    ASSERT_TRUE(evening.openRooms() && evening.sitDown()) << evening.trouble();
  }
  void sitTogether() {
    room.computers = 1;
    ASSERT_NO_FATAL_FAILURE(sitDown());
    evening.table()->killGameClock();  // else the table is left when nobody starts a hand
    buddy.emplace(run, room.item.wServerPort, enter(other));
    ASSERT_TRUE(run.until([&] { return run.sees(other.szNickName); }));
    buddy->line.send({df::MDM_GF_FRAME, df::SUB_GF_GAME_OPTION, GameOption{}});
    run.pass(.5);
  }

  const ChatRecord& history() { return evening.table()->control<ChatControl>()->record(); }
  template <class Record>
  void fromRoom(unsigned sub, const Record& record) {
    room.user(GlobalUserItem.dwUserID)->tell({df::MDM_GF_FRAME, sub, record});
    run.pass(.1);
  }
  void buddySays(const std::string& text) {
    UserChatHeard chat{0, 0, other.dwUserID, 0, {}};
    chat.szChatString = text;
    fromRoom(df::SUB_GF_USER_CHAT, chat);
  }
  std::vector<CCmd_Data> buddyHeard(unsigned sub) {  // since it was last asked
    run.pass(.2);
    auto all = std::exchange(buddy->heard, {});
    std::erase_if(all, [&](auto& one) { return one.main != df::MDM_GF_FRAME || one.sub != sub; });
    return all;
  }
  std::string buddyRead() {
    std::string all;
    for (auto& one : buddyHeard(df::SUB_GF_USER_CHAT)) {
      EXPECT_EQ(one.body.size(), 270U);
      all += one.read<UserChatHeard>()->szChatString;
    }
    return all;
  }
  void write(const std::string& text) {
    if (!run.find(NewChatView::BT_SEND)) run.tap(ChatButton);
    run.tap(NewChatView::FIELD);
    run.type(text);
    run.tap(NewChatView::BT_SEND);
  }
  void hold(double seconds, Point lifted = OnMicrophone) {
    run.stage.touch({Touch::Began, OnMicrophone});
    run.pass(seconds);
    run.stage.touch({Touch::Moved, lifted});
    run.stage.touch({Touch::Ended, OnMicrophone});
  }
  int emoticons() { return int(seenNodes<Sprite>(*evening.table()->control<ChatControl>()).size()); }
};
}  // namespace

TEST_F(TableTalk, EmoticonPhraseAndTextArriveInOrder) {
  ASSERT_NO_FATAL_FAILURE(sitTogether());
  run.tap(ChatButton);
  ASSERT_TRUE(run.tap(NewChatView::FIRST_IMAGE + 14)) << "a new window shows the emoticons";
  EXPECT_EQ(buddyRead(), "#-15");
  EXPECT_EQ(emoticons(), 1);
  run.pass(2.1);
  EXPECT_EQ(emoticons(), 0);

  run.tap(ChatButton);
  run.tap(NewChatView::TAB_PHRASES);
  Node* first = run.find(df::CHAT_WORD[0]);
  Point at = first->toStage(first->middle());
  run.drag(at, at + Point{21, 0});
  EXPECT_EQ(buddyRead(), "");
  run.drag(at, at + Point{20, 0});
  EXPECT_EQ(buddyRead(), "#0");
  EXPECT_TRUE(run.sees(df::CHAT_WORD[0]) && !run.find(NewChatView::BT_SEND));
  EXPECT_TRUE(history().empty());
  run.pass(2.1);

  ASSERT_TRUE(typeChat(evening, "喝口茶，慢慢来")) << evening.trouble();
  EXPECT_EQ(buddyRead(), "喝口茶，慢慢来");
  for (auto* free : {"#9", "#-16", "#0 "}) buddySays(free);
  buddySays(times(21, "好"));
  ASSERT_EQ(history().size(), 5U);
  EXPECT_EQ(history().back().lines, (std::vector<std::string>{times(20, "好"), "好"}));

  run.pass(4);
  run.tap(ChatButton);
  run.tap(NewChatView::TAB_HISTORY);
  EXPECT_TRUE(run.sees("好") && run.sees(other.szNickName + "："));
  evening.table()->changeDesk();
  ASSERT_TRUE(run.until([&] { return history().empty() && !evening.lobby()->isWaiting(); }));
  EXPECT_FALSE(run.sees("好"));
  buddySays("隔壁桌");
  EXPECT_TRUE(history().empty()) << "he sits at another table now";
}

TEST_F(TableTalk, LongAndHastyTextsAreRefused) {
  ASSERT_NO_FATAL_FAILURE(sitTogether());
  EXPECT_TRUE(run.doubleTap(ChatButton) && run.find(NewChatView::BT_SEND));
  EXPECT_TRUE(run.tap(Point{1282, 152}) && !run.find(NewChatView::BT_SEND));
  write("");
  EXPECT_TRUE(run.find(NewChatView::BT_SEND));
  write(times(64, "长"));
  EXPECT_TRUE(run.awaits("字符超长"));
  write("快");
  EXPECT_TRUE(run.awaits("请不要发送太频繁，亲~"));
  run.pass(2.1);
  write(times(63, "长") + "a");
  EXPECT_EQ(buddyRead(), times(63, "长") + "a");
}

TEST_F(TableTalk, AVoiceMessageOfSeveralPartsArrivesWholeAndPlays) {
  ASSERT_NO_FATAL_FAILURE(sitTogether());
  ASSERT_TRUE(speak(evening, 25)) << evening.trouble();  // it is sent by itself after 20 s
  auto recorded = readFile(writable("recorded.amr")).value_or("");
  auto parts = buddyHeard(df::SUB_GF_USER_VOICE);
  ASSERT_EQ(parts.size(), 3U);
  std::string joined;
  for (int index = 1; auto& part : parts) {
    EXPECT_EQ(part.body.substr(0, 15), parts[0].body.substr(0, 12) + char(index++) + "\x03\x14");
    joined += part.body.substr(15);
  }
  EXPECT_EQ(parts[0].body.size(), 16015U);
  EXPECT_TRUE(joined == recorded);
  ASSERT_EQ(history().size(), 1U);
  EXPECT_TRUE(readFile(history()[0].voice) == recorded);
  EXPECT_NEAR(secondsOf(recorded), 20, .05);
  EXPECT_TRUE(VoiceControl.isMediaPlaying());

  ASSERT_TRUE(run.until([] { return !VoiceControl.isMediaPlaying(); }, 21));
  run.tap(ChatButton);
  run.tap(NewChatView::TAB_HISTORY);
  ASSERT_TRUE(run.tap("20'"));
  EXPECT_TRUE(VoiceControl.isMediaPlaying());
}

TEST_F(TableTalk, RecordingsThatAreNotSent) {
  ASSERT_NO_FATAL_FAILURE(sitTogether());
  hold(.8);
  EXPECT_TRUE(run.awaits("语音太短"));
  run.pass(1);
  hold(2, {1000, 300});
  EXPECT_TRUE(run.awaits("取消发送语音。"));
  device().missing = {"StopMediaRecord"};
  hold(2);
  EXPECT_TRUE(run.awaits("录音失败"));
  device().missing = {"StartMediaRecord"};
  hold(1);
  EXPECT_TRUE(run.sees("需要您的录音权限，请在提示框中点击确认或在手机设置中开启权限。"));
  device().missing = {};
  run.pass(1);
  run.stage.touch({Touch::Began, OnMicrophone});
  run.pass(2);
  device().background(false);
  EXPECT_FALSE(findNode<RecordingSign>(*evening.table()));
  device().background(true);
  run.stage.touch({Touch::Ended, OnMicrophone});
  run.pass(1);
  EXPECT_TRUE(buddyHeard(df::SUB_GF_USER_VOICE).empty());

  run.stage.touch({Touch::Began, OnMicrophone});
  ASSERT_TRUE(findNode<RecordingSign>(*evening.table()));
  evening.table()->onExitGame();
  EXPECT_EQ(device().calls.back().method, "StopMediaRecord");
  EXPECT_FALSE(VoiceControl.startMediaRecord()) << "voice is off outside the table";
  EXPECT_FALSE(voiceParts(std::string(4 * 16000 + 1, 'x'), 1, 20));
}

TEST_F(TableTalk, StrangePartsAndTextsAreShownOrDropped) {
  ASSERT_NO_FATAL_FAILURE(sitTogether());
  VoiceControl.setMediaAble(false);
  auto part = [&](uint32_t user, int64_t stamp, int index, int count, std::size_t size = 100) {
    fromRoom(df::SUB_GF_USER_VOICE,
             UserVoice{user, stamp, uint8_t(index), uint8_t(count), 3, ("#!AMR\n" + std::string(size, 0x7c)).c_str()});
    return history().size();
  };
  EXPECT_EQ(part(other.dwUserID, 1, 2, 2), 0U) << "the first part never came";
  EXPECT_EQ(part(other.dwUserID, 2, 0, 0), 0U);
  EXPECT_EQ(part(other.dwUserID, 3, 3, 2), 0U);
  EXPECT_EQ(part(other.dwUserID, 4, 1, 1, 16000), 0U) << "larger than a part may be";
  EXPECT_EQ(part(4711, 5, 1, 1), 0U) << "a stranger";
  EXPECT_EQ(part(other.dwUserID, -6, 1, 1), 1U);
  EXPECT_TRUE(run.sees("3") && !VoiceControl.isMediaPlaying()) << "muted: shown at the seat, not heard";
  EXPECT_EQ(std::ranges::distance(std::filesystem::directory_iterator(writable("tmpvoice"))), 2);

  buddySays("a\nb\t" + times(3000, "长"));
  EXPECT_LT(history().back().lines.size(), 10U);
  EXPECT_LT(run.texts().size(), 60U);
  for (int i = 0; i < 1100; ++i)
    evening.table()->link().tell(&ChatEvents::onEventUserChatBase, "多", *evening.table()->getMeUserItem());
  run.tap(ChatButton);
  run.tap(NewChatView::TAB_HISTORY);
  EXPECT_EQ(history().size(), 1000U);
  EXPECT_LT(run.texts().size(), 60U) << "cells are made for the entries in view alone";
}

TEST_F(TableTalk, ARoomThatForbidsItHasNoButtons) {
  room.rule = df::RULE_FORBID_GAME_CHAT;
  ASSERT_NO_FATAL_FAILURE(sitTogether());
  EXPECT_FALSE(run.find(ChatButton) || run.find(Microphone));
  buddySays("听得见");
  EXPECT_TRUE(run.sees("听得见"));
}

TEST_F(TableTalk, APrivateTableInvitesAndHasALiveChannelOfItsOwn) {
  ASSERT_NO_FATAL_FAILURE(home());
  LuaAgoraHelp::supported = true;
  ASSERT_TRUE(createPrivateRoom(evening, {"8局"})) << evening.trouble();
  auto number = std::to_string(ServerManage.dwCurMappedNum);
  ASSERT_TRUE(device().last("joinAV"));
  EXPECT_EQ(device().last("joinAV")->arguments["channel"].text(), number);
  ServerManage.dwCurMappedNum = 0;  // as after a restart
  evening.table()->onEnterTable();
  EXPECT_EQ(device().last("joinAV")->arguments["channel"].text(), number);

  ASSERT_TRUE(run.tap(GameClientView::BT_INVITED));
  EXPECT_TRUE(run.awaits("分享邀请成功"));
  EXPECT_TRUE(fileExists(writable("shared/invite_qr.png")));
  df::XianLiaoSupport = true;
  run.tap(GameClientView::BT_INVITED);
  ASSERT_TRUE(run.tap("闲聊"));
  EXPECT_EQ(device().last("onSGInviteGame")->arguments["description"].text(),
            "房号：" + number + " 底分：1 结算：8局 快点子，连环扣二缺一就等你了！[连环扣麻将]");

  evening.table()->onExitGame();
  EXPECT_TRUE(device().last("leaveAV"));
}

TEST_F(TableTalk, TheScoreSheetIsSharedAndHasItsButtonsAgain) {
  ASSERT_NO_FATAL_FAILURE(sitDown());
  ASSERT_TRUE(evening.playHand()) << evening.trouble();
  ASSERT_TRUE(run.tap(ScoreView::BT_GAME_SHARE));
  ASSERT_TRUE(run.tap("微信好友"));
  EXPECT_FALSE(run.sees("继续"));
  EXPECT_TRUE(run.awaits("分享成功！") && run.sees("继续"));
  EXPECT_EQ(imageSize(writable("shared/scale_tmp_share_gameshare.jpg")).w, 667);
}

TEST_F(TableTalk, TheDaysShareIsRewardedOnce) {
  ASSERT_NO_FATAL_FAILURE(home());
  auto share = [&] {
    run.tap(GameListLayer::BT_SHARE);
    run.tap(SharePanel::BT_TIMELINE);
  };
  auto coins = GlobalUserItem.lUserScore;
  share();
  EXPECT_TRUE(run.awaits("分享成功，获得2000金币！"));
  EXPECT_EQ(GlobalUserItem.lUserScore, coins + 2000);
  EXPECT_TRUE(run.sees(funex::formatNumberThousands(coins + 2000, "/")));
  run.pass(3);
  share();
  EXPECT_TRUE(run.awaits("今天的分享奖励已经领过了，明天再来吧！"));
  run.pass(3);
  for (const char* luck : {"SharePresent:silent", "SharePresent:drop", "SharePresent:garbage"})
    meet({"web"}, {luck, "分享奖励可能已经到账", df::SCENE_GAMELIST}, share);
  EXPECT_EQ(GlobalUserItem.lUserScore, coins + 2000);
}

TEST_F(TableTalk, TheStationSaysWhereInvitationsLead) {
  ASSERT_NO_FATAL_FAILURE(home());
  df::URL_SHARE.clear();
  ShareHelp::updataShareInterface();
  EXPECT_TRUE(run.until([] { return df::URL_SHARE.ends_with("/WXShareN.aspx"); }));
}

TEST_F(TableTalk, BadLuckLosesAMessageAndNothingElse) {
  ASSERT_NO_FATAL_FAILURE(sitTogether());
  meet({"room"}, {"chat:silent", "", df::SCENE_GAME}, [&] { write("在吗"); });
  EXPECT_TRUE(history().empty()) << "only what the room returns is shown";
  for (std::string luck : {":garbage", ":slow"}) {
    meet({"room"}, {("chat" + luck).c_str(), "", df::SCENE_GAME}, [&] { write("在吗"); });
    meet({"room"}, {("voice" + luck).c_str(), "", df::SCENE_GAME}, [&] { hold(2); });
  }
  EXPECT_TRUE(typeChat(evening, "回来了")) << evening.trouble();
}
