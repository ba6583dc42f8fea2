#include "plaza/share/ShareHelp.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <type_traits>

#include "client/GameListInfo.h"
#include "client/NotOpen.h"
#include "client/PlazaConfig.h"
#include "client/Profile.h"
#include "client/df.h"
#include "floor/stage/Stage.h"
#include "floor/store/Digest.h"
#include "floor/store/Files.h"
#include "floor/widget/Toast.h"
#include "phone/Phone.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"

namespace ShareHelp {

static constexpr char GetNewest[] = "当前版本不支持，请前往官网下载最新版本。";
static constexpr double ReadingTime = 2;
static double Last_Time = 0;     // the second of the last WeChat share
static double refusedAt = -1e9;  // on the stage's clock

std::vector<Channel> otherChannels() {
  std::vector<Channel> offered;
  if (df::XianLiaoSupport) offered.push_back(XianLiao);
  if (df::ImplSupport) offered.push_back(Impl);
  if (df::MoStoneSupport) offered.push_back(MoStone);
  return offered;
}

static bool isNumber(const Value& outcome) {
  return outcome.visit([]<class T>(const T&) { return std::is_same_v<T, int64_t> || std::is_same_v<T, double>; });
}

bool succeeded(const Value& outcome) { return isNumber(outcome) ? outcome.real() == 0 : outcome.text() == "succeed"; }

std::string outcomeText(const Value& outcome) {
  if (succeeded(outcome)) return "分享成功！";
  auto words = outcome.text();
  return isNumber(outcome) || words.empty() || words == "fail" ? "分享失败！" : words;
}

// The apps read the file themselves, so they need its full path.
static std::string pathOf(const std::string& picture) {
  for (auto& name : {picture, picture + ".png"})
    if (auto path = findFile(name); !path.empty()) return std::filesystem::absolute(path);
  return picture;
}
static std::string iconOf(int kind) { return pathOf(GameListInfo.getShareIconPath(kind)); }

static bool refuse(const std::string& words, double seconds = 1) {
  showToast(nullptr, words, seconds);
  refusedAt = Stage::the().now();
  return false;
}

void tellCallFailed() {
  double pause =
      std::clamp(refusedAt + ReadingTime - Stage::the().now(), 0., ReadingTime);  // the refusal's own toast is read first
  if (auto* scene = Stage::the().scene()) scene->after(pause, [] { showToast(nullptr, "分享调用失败"); });
}

static bool mayShare() { return !appdf.HUAWEI_SDK || refuse("当前版本不支持分享调用！", 2); }
static bool mayShare(const BuildSettings::Feature& sdk, const char* without = GetNewest) {
  return mayShare() && (sdk || refuse(without));
}

// ---- WeChat

static bool mayShareByWeChat() {
  if (!mayShare()) return false;
  double now = std::floor(Stage::the().wall());
  if (now >= Last_Time && now - Last_Time <= 2) return false;  // a clock that was set back must not block sharing
  Last_Time = now;
  return true;
}

static Bridged onAndroid(Channel to, Mode mode, const Link& link, const Outcome& outcome) {
  return android(MainActivity, "onWeChatShare",
                 {outcome, int(mode), int(to), link.title, link.message, link.url, pathOf(link.picture)});
}

bool shareBmpByWeChat(Channel to, const std::string& picture, Outcome outcome, Reward reward) {
  if (!mayShareByWeChat()) return false;
  if (phone().platform == Platform::Windows) return refuse(NotOpen);
  NamedArguments named{{"handler", outcome},
                       {"sharetype", int(to)},
                       {"sharemode", int(PictureMode)},
                       {"sharepath", pathOf(picture)},
                       {"sharescale", 1.0}};
  if (!either(onAndroid(to, PictureMode, {"", "", "", picture}, outcome), ios("onWeChatShare", named)).made) return false;
  if (reward == AskReward && to == Moments) {
    ServerManage.SaveRecordLogShare(GlobalUserItem.dwUserID);
    getShareParentByMoments();
  }
  return true;
}

bool shareUrlByWeChat(const Link& link, Outcome outcome) {
  if (phone().platform != Platform::iOS) return shareUrlByWeChatEx(Friends, LinkMode, link, outcome);
  NamedArguments named{
      {"handler", outcome},           {"sharetype", int(Friends)}, {"sharemode", int(LinkMode)},       {"sharetitle", link.title},
      {"sharemessage", link.message}, {"shareurl", link.url},      {"sharepath", pathOf(link.picture)}};
  return mayShareByWeChat() && ios("onWeChatShare", named).made;
}

bool shareUrlByWeChatEx(Channel to, Mode mode, const Link& link, Outcome outcome) {
  if (!mayShareByWeChat()) return false;
  return phone().platform == Platform::Android ? onAndroid(to, mode, link, outcome).made : refuse(link.url);
}

// ---- XianLiao

void onInvitedSG(const Invitation& room, const std::string& message, Outcome outcome) {
  if (!mayShare(appdf.XIAOLIAO_SDK)) return;
  Outcome handler = Always.bind([outcome](const Value& result) {
    outcome(result);
    showToast(nullptr, succeeded(result) ? "分享邀请成功" : result.text(), 3);
  });
  auto icon = iconOf(room.wKindID), number = std::to_string(room.dwMappedNum), description = room.description(message);
  android(MainActivity, "onSGInviteGame", {handler, icon, number, md5(number), "", "", room.title(), description, 100});
  ios("onSGInviteGame", {{"handler", handler},
                         {"sharepath", icon},
                         {"roomid", number},
                         {"roomtoken", md5(number)},
                         {"downloadAndroid", ""},
                         {"downloadIOS", ""},
                         {"sharetitle", room.title()},
                         {"description", description},
                         {"percent", 100}});
}

bool onSGShareImage(const std::string& picture, int percent, Outcome outcome) {
  return mayShare(appdf.XIAOLIAO_SDK) &&
         either(
             android(MainActivity, "onSGShareImage", {outcome, percent, picture}),
             ios("onXianLiaoShare", {{"handler", outcome}, {"sharemode", 2}, {"nPercent", percent}, {"szBitmapPath", picture}}))
             .made;
}

bool onSGShareText(const std::string& message, Outcome outcome) {
  return mayShare(appdf.XIAOLIAO_SDK) &&
         either(android(MainActivity, "onSGShareText", {outcome, message}),
                ios("onXianLiaoShare", {{"handler", outcome}, {"sharemode", 1}, {"szDescription", message}}))
             .made;
}

// ---- MoStone

static bool toMoStone(const char* method, Arguments arguments) {
  return mayShare(appdf.MOSTONE_SDK) && android("mostone/MoStoneHelp", method, std::move(arguments)).made;
}

bool getMoStoneAuthCode(AuthCode answer) {
  auto read = [answer](const Value& text) {
    auto told = Value::fromJson(text.text());
    answer(told["authcode"].text(), told["state"].text(), told["message"].text());
  };
  return toMoStone("LuaMoStoneAuth", {answer.bind(read)});
}

void onShareByMoStoneGame(const MoStoneGame& game) {
  auto& [opens, title, content, picture, androidJump, iosJump, page] = game;
  toMoStone("LuaShareGame", {int(opens), title, content, picture, androidJump, iosJump, page});
}

void onInvitedMS(const Invitation& room, const std::string& message) {
  auto jump = "RoomID=" + std::to_string(room.dwMappedNum);
  auto page = serviceUrl("GameNotice.aspx?StationID=" + std::to_string(appdf.STATION_ID) + "&TypeID=1&KindID=0");
  onShareByMoStoneGame({MoStoneGame::TheApp, room.title(), room.description(message), iconOf(room.wKindID), jump, jump, page});
}

bool onShareByMoStoneImage(const std::string& picture) { return toMoStone("LuaShareImage", {picture}); }

// ---- Impl

// Both kinds of phone offer this service under one name, with its arguments in order.
static bool toImpl(const char* method, const Value::List& arguments) {
  bool isAndroid = phone().platform == Platform::Android;
  return mayShare(appdf.IMPL_SDK, isAndroid ? GetNewest : "当前版本不支持，请前往公众号下载企业版。") &&
         either(android("ImplHelp", method, {arguments.begin(), arguments.end()}), ios(method, {{"arguments", arguments}})).made;
}

bool onInvitedImpl(const Invitation& room, const std::string& message) {
  return toImpl("ShareImplRoom",
                {room.title(), std::to_string(room.dwMappedNum), {}, room.description(message), {}, iconOf(room.wKindID), {}});
}

bool onImplShareImage(const std::string& picture, int kind) {
  return toImpl("ShareImplBitmap", {df::platformTitle(), picture, "", "", "", iconOf(kind)});
}

void reset() {
  Last_Time = 0;
  refusedAt = -1e9;
}

static const bool begins = PlazaConfig::step("ShareHelp", reset);

}  // namespace ShareHelp
