// Sharing: what the phone is asked on each platform and channel, what the player reads, and the invitation card.
#include <gtest/gtest.h>

#include <cstdlib>

#include "client/GameListInfo.h"
#include "client/Profile.h"
#include "floor/store/Digest.h"
#include "floor/store/Files.h"
#include "floor/widget/Toast.h"
#include "phone/APNsHelp.h"
#include "phone/IntentHelp.h"
#include "plaza/share/view/CInviteQR.h"
#include "plaza/share/view/GameShareLayer_v1.h"
#include "plaza/share/view/InviteChatLayer.h"
#include "plaza/share/view/QRCodeNode.h"
#include "tests/support/SampleLobby.h"
#include "tests/support/SimulatedPhone.h"

using namespace ShareHelp;

namespace {
// The last three numbers are the time limit in seconds, unused when settling by count, then the 8
// rounds and the base score of 2, as the description below spells out.
const Invitation Room{57, 966637, df::SETTLE_KIND_COUNT, 0, 8, 2};
constexpr char CallFailed[] = "分享调用失败", Huawei[] = "当前版本不支持分享调用！",
               GetNewest[] = "当前版本不支持，请前往官网下载最新版本。";

// Holds one simulated client and a log of the callbacks a share has run. The pointers are null
// until use is called, so it must come before sheet or lastCall; calling it again replaces both
// scene and phone.
struct Share : testing::Test {
  Driver run;
  ClientScene* scene = nullptr;
  SimPhone* phone = nullptr;
  std::string steps;

  void use(const char* platform) {  // a build with every channel
    scene = &sampleLobby(run, Switches::Everything, platform);
    phone = &simulated(appdf.platform);
    // Rows in the tests below set or clear fields of the global appdf, so these two are put back
    // each time and one row cannot decide the next.
    appdf.HUAWEI_SDK.reset();
    appdf.XIAOLIAO_SDK = "1.00";
    // Invitations take their title from this entry.
    GameListInfo.find(57)->cn = "连环扣";
    run.pass(4);
  }

  // Renders the latest phone call as its method name followed by JSON: an array where arguments go
  // by position, as on Android, an object where they go by name, as on iOS.
  std::string lastCall() {  // with its files by their bare names
    if (phone->calls.empty()) return "";
    auto bare = [](Value v) { return v.text().starts_with('/') ? Value(v.text().substr(v.text().rfind('/') + 1)) : v; };
    Value arguments;
    for (auto& one : phone->calls.back().arguments.list()) arguments.add(bare(one));
    for (auto& [name, one] : phone->calls.back().arguments.entries())
      if (one) arguments.at(name) = bare(one);
    return phone->calls.back().method + arguments.toJson();
  }
  // Clears the log and returns a share whose callbacks each append a word. A completed share thus
  // reads "pose restore shared", a failed one "pose restore failed".
  ScreenShare sheet(const char* file = "sheet.jpg") {
    steps.clear();
    auto note = [this](const char* step) { return scene->bind([=, this] { steps += step; }); };
    return {.file = file,
            .pose = note("pose "),
            .restore = note("restore "),
            .cancelled = note("cancelled"),
            .done = scene->bind([this](bool shared) { steps += shared ? "shared" : "failed"; })};
  }
};
}  // namespace

TEST_F(Share, APictureOnEachPlatformAndChannel) {
  struct Case {
    const char* platform;
    Channel channel;
    const char *call, *reads, *end;
  };
  for (auto& c : std::initializer_list<Case>{
           {"android", Friends, R"(onWeChatShare[null,1,0,"","","","sheet.jpg"])", "分享成功！", "shared"},
           {"android", Moments, R"(onWeChatShare[null,1,1,"","","","sheet.jpg"])", "分享成功！", "shared"},
           {"android", XianLiao, R"(onSGShareImage[null,100,"sheet.jpg"])", "分享成功！", "shared"},
           {"android", Impl, R"(ShareImplBitmap["青岚棋舟苑","sheet.jpg","","","","record_icon_0.png"])", "", "shared"},
           {"android", MoStone, R"(LuaShareImage["sheet.jpg"])", "", "shared"},
           {"ios", Moments, R"(onWeChatShare{"sharemode":1,"sharepath":"sheet.jpg","sharescale":1.0,"sharetype":1})",
            "分享成功！", "shared"},
           {"ios", XianLiao, R"(onXianLiaoShare{"nPercent":100,"sharemode":2,"szBitmapPath":"sheet.jpg"})", "分享成功！",
            "shared"},
           {"ios", MoStone, "", CallFailed, "failed"},
           {"windows", Friends, "", "功能尚未开放，敬请期待！", "failed"},
           {"windows", XianLiao, "", CallFailed, "failed"},
           {"windows", Impl, "", CallFailed, "failed"}}) {
    SCOPED_TRACE(c.platform + std::to_string(c.channel));
    use(c.platform);
    // Passing otherChannels adds the buttons beyond WeChat; without it XianLiao is not offered, as
    // a later test checks.
    scene->add<GameShareLayer>(*scene, sheet(), otherChannels());
    ASSERT_TRUE(run.tap(int(c.channel)));
    // The page is posed and restored even where the platform has no such channel and the phone is
    // never called.
    EXPECT_TRUE(run.until([&] { return steps == std::string("pose restore ") + c.end; })) << steps;
    EXPECT_EQ(lastCall(), c.call);
    EXPECT_TRUE(!*c.reads || run.awaits(c.reads));
    EXPECT_FALSE(scene->child<GameShareLayer>());
  }
  EXPECT_EQ(imageSize(writable("shared/sheet.jpg")).w, 667);
}

TEST_F(Share, LinksTextsAndInvitations) {
  const Link link{"题", "文", "http://x/y", "General/tea_share_icon"};
  const std::string described = "房号：966637 底分：2 结算：8局 来", token = md5("966637");
  // The call is a std::string because some rows build it at run time. The share is a function so
  // that it runs after use; a row that clears an SDK would otherwise have its change undone.
  struct Case {
    const char* platform;
    std::function<void()> share;
    std::string call;
    const char* reads = "";
  };
  // An empty call means that the phone must not be asked at all; the player then reads a message
  // or the link itself. With HUAWEI_SDK set, direct sharing is refused, and onInvited copies the
  // room number instead.
  for (auto& c : std::initializer_list<Case>{
           {"android", [&] { shareUrlByWeChat(link); }, R"(onWeChatShare[null,0,0,"题","文","http://x/y","tea_share_icon.png"])"},
           {"ios", [&] { shareUrlByWeChat(link); },
            R"(onWeChatShare{"sharemessage":"文","sharemode":0,"sharepath":"tea_share_icon.png","sharetitle":"题","sharetype":0,)"
            R"("shareurl":"http://x/y"})"},
           {"ios", [&] { shareUrlByWeChatEx(Moments, LinkMode, link); }, "", "http://x/y"},
           {"windows", [&] { shareUrlByWeChat(link); }, "", "http://x/y"},
           {"ios", [] { onSGShareText("文", {}); }, R"(onXianLiaoShare{"sharemode":1,"szDescription":"文"})"},
           {"android", [] { onInvitedSG(Room, "来"); },
            R"(onSGInviteGame[null,"record_icon_57.png","966637",")" + token + R"(","","","连环扣",")" + described + R"(",100])",
            "分享邀请成功"},
           {"android", [] { onInvitedImpl(Room, "来"); },
            R"(ShareImplRoom["连环扣","966637",null,")" + described + R"(",null,"record_icon_57.png",null])"},
           {"android", [] { onInvitedMS(Room, "来"); },
            R"(LuaShareGame[0,"连环扣",")" + described + R"(","record_icon_57.png","RoomID=966637","RoomID=966637",)" +
                R"("http://127.0.0.1:8080/GameNotice.aspx?StationID=2000&TypeID=1&KindID=0"])"},
           {"android",
            [&] {
              auto show = [](const std::string& code, const std::string& state, const std::string&) {
                // Joining code and state in one toast lets a single expected text prove that both
                // arrived.
                showToast(nullptr, code + state);
              };
              getMoStoneAuthCode(scene->bind(show));
            },
            "LuaMoStoneAuth[null]", "practice-codepractice"},
           {"android", [] { appdf.XIAOLIAO_SDK.reset(), onInvitedSG(Room, ""); }, "", GetNewest},
           {"android", [] { appdf.MOSTONE_SDK.reset(), onInvitedMS(Room, ""); }, "", GetNewest},
           {"ios", [] { appdf.IMPL_SDK.reset(), onInvitedImpl(Room, ""); }, "", "当前版本不支持，请前往公众号下载企业版。"},
           {"android", [&] { appdf.HUAWEI_SDK = "2", shareUrlByWeChat(link); }, "", Huawei},
           {"android", [] { appdf.HUAWEI_SDK = "2", onInvitedMS(Room, ""); }, "", Huawei},
           {"android", [] { appdf.HUAWEI_SDK = "2", IntentHelp::supported = true, onInvited(Room, ""); },
            R"(onClickCopy[" 房号：966637","信息复制成功！"])"}}) {
    // Names the failing row, as its platform alone would not tell it from the others.
    SCOPED_TRACE(c.call + c.reads);
    use(c.platform);
    c.share();
    EXPECT_EQ(lastCall(), c.call);
    EXPECT_TRUE(!*c.reads || run.awaits(c.reads));
  }
}

TEST_F(Share, EveryWayEndsWithThePageRestored) {
  struct Case {
    Value outcome;
    const char *file, *reads, *steps;
  };
  // The phone's 0 means success. The code -2 and the bare "fail" both become the general message,
  // while any other text, such as the third row's, is shown as it came. In the last row the
  // picture cannot be saved under a.jpg as if that were a folder, so the share fails although the
  // phone would have answered 0.
  for (auto& c : std::initializer_list<Case>{{0, "a.jpg", "分享成功！", "pose restore shared"},
                                             {-2, "a.jpg", "分享失败！", "pose restore failed"},
                                             {"fail", "a.jpg", "分享失败！", "pose restore failed"},
                                             {"未安装", "a.jpg", "未安装", "pose restore failed"},
                                             {0, "a.jpg/b.jpg", "截图失败！", "pose restore failed"}}) {
    use("ios");
    phone->outcomes["onWeChatShare"] = c.outcome;
    shareScreen(*scene, Friends, sheet(c.file));
    EXPECT_TRUE(run.awaits(c.reads)) << c.reads;
    EXPECT_EQ(steps, c.steps);
  }
  phone->outcomes.clear();  // the app never reports back
  shareScreen(*scene, Friends, sheet());
  // The page is restored without waiting for the app's answer, so a silent app cannot leave it
  // posed; only the final word is missing.
  EXPECT_TRUE(run.until([&] { return steps == "pose restore "; }));

  scene->add<GameShareLayer>(*scene, sheet());
  EXPECT_FALSE(run.find(int(XianLiao)));
  run.tap(Point{100, 100});
  // Dismissing the sheet runs neither pose nor restore, because nothing was captured.
  EXPECT_EQ(steps, "cancelled");
}

TEST_F(Share, ACardCanGoInPlaceOfTheScreen) {
  use("ios");
  ClientUserItem me;
  me.szNickName = "云间鹤";
  // The user is handed over as a function, so the chair set in each round below is seen when the
  // card is shown.
  auto& card = scene->add<GameShareLayer_v1>(at(0, 0, BottomLeft), [&] { return &me; }, sheet("card.jpg"));
  // The score text starts with "." for a loss as for a gain, and "/" parts the thousands: 12345
  // gives ".12/345". A score of 0 has no text to look for.
  for (auto [chair, score, reads] : {std::tuple(df::INVALID_CHAIR, -7, ".7"), {1, 12345, ".12/345"}, {1, 0, ""}}) {
    me.wChairID = uint16_t(chair);
    card.updateUserScore(score);
    steps.clear();
    // ShareHelp keeps state from one share to the next, so each round starts from a clean one.
    ShareHelp::reset();
    card.show();
    ASSERT_TRUE(run.tap(int(Moments)) && run.until([&] { return steps == "pose restore shared"; })) << steps;
    EXPECT_EQ(run.sees("云间鹤"), chair == 1) << "nobody without a chair";
    EXPECT_TRUE(!score || run.sees(reads));
    // A tap on the middle puts the card away, and the name and score must go with it.
    run.tap(Middle.pos);
    EXPECT_FALSE(run.sees("云间鹤") || (score && run.sees(reads)));
  }
  EXPECT_EQ(imageSize(writable("shared/card.jpg")).w, 1334);
}

TEST_F(Share, ASecondTapOnWeChatIsDroppedForTwoWholeSeconds) {
  use("ios");
  std::string passed;
  // One try a second: the first passes, those at 1 and 2 are dropped, the one at 3 passes and
  // starts the wait again, so 4 is dropped. A try exactly two seconds later is still too early.
  for (int second = 0; second < 5; ++second, run.pass(1)) passed += shareUrlByWeChat({}) ? "y" : "n";
  EXPECT_EQ(passed, "ynnyn");
}

TEST(Invitation, LeavesOutWhatTheRoomLacks) {
  // The time is given in seconds, 1800 / 60 = 30 minutes. The absent base score and the empty
  // closing text leave neither a label nor a stray space.
  EXPECT_EQ((Invitation{57, 1, df::SETTLE_KIND_TIME, 1800}.description("")), "房号：1 结算：30分钟");
  // Minutes are rounded down, so 59 seconds make 0.
  EXPECT_EQ((Invitation{57, 1, df::SETTLE_KIND_TIME, 59}.settleText()), "0分钟");
  // An unknown settle kind drops that part altogether, even though a count of 8 is given.
  EXPECT_EQ((Invitation{57, 1, 99, 0, 8, 5}.description("来")), "房号：1 底分：5 来");
}

// Has an independent program read the QR code from the saved card, so the test needs zbarimg and a
// POSIX shell on the machine.
TEST_F(Share, AnotherReaderFindsTheRoomInTheCard) {
  use("ios");
  for (uint32_t number : {966637U, 100001U}) {  // the second card replaces the first
    auto room = Room;
    room.dwMappedNum = number;
    inviteFriends(*scene, room, "来");
    ASSERT_TRUE(run.tap(int(Friends)));
    ASSERT_TRUE(run.awaits("分享邀请成功"));
    // A status other than 0 means the program is missing or found no code, and the test stops
    // before reading a stale or absent result.
    ASSERT_EQ(
        std::system(("zbarimg --raw -q " + writable("shared/invite_qr.png") + " >" + writable("read") + " 2>/dev/null").c_str()),
        0);
    EXPECT_EQ(readFile(writable("read")),
              "http://127.0.0.1:8080/WXShareN.aspx?RoomID=" + std::to_string(number) + "&StationID=2000&KindID=57\n");
    // Leaves the invitation before the next round and lets more time pass than the two seconds in
    // which WeChat shares are dropped.
    run.stage.keyBack();
    run.pass(4);
  }
  EXPECT_EQ(QRCodeNode(std::string(40, 'x')).width(), 132);  // 29 modules
}

TEST_F(Share, PushNotificationsAreOfIosBuildsThatHaveThem) {
  use("ios");
  EXPECT_FALSE(APNsHelp::getAPNsToken());
  // Being on iOS is not enough: the token is missing until this is set. It is not cleared before
  // the switch to Android, where there must be no token either.
  APNsHelp::supported = true;
  EXPECT_EQ(APNsHelp::getAPNsToken(), "practice-token");
  EXPECT_TRUE(APNsHelp::setAPNsInfo());
  // Called without an argument, setAPNsInfo still sends the message field, only empty.
  EXPECT_EQ(lastCall(), R"(setAPNsInfo{"APNsMessage":""})");
  use("android");
  EXPECT_FALSE(APNsHelp::getAPNsToken());
}
