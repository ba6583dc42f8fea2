// Readers behind the smaller pages and dialogs, and the files that the client has kept itself.
#include <filesystem>

#include "client/PackageUpdate.h"
#include "client/Profile.h"
#include "floor/store/Files.h"
#include "phone/SimPhone.h"
#include "plaza/home/view/GameListLayer.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/profile/view/ModifyLayers.h"
#include "practice/world/Benefits.h"
#include "practice/world/SampleClubs.h"
#include "tools/evening/AccountSteps.h"
#include "tools/evening/ClubManagementSteps.h"
#include "tools/evening/ClubSteps.h"
#include "tools/evening/PrivateRoomSteps.h"
#include "tools/evening/ReplaySteps.h"
#include "tools/evening/ShopSteps.h"
#include "tools/fuzz/Rounds.h"

using Road = std::function<bool(Evening&)>;

// Returns true whatever the taps met, so that it can end a chain of && without deciding its
// result.
static bool touch(Evening& evening, std::initializer_list<const char*> buttons) {  // those that are there
  for (auto* words : buttons) evening.run.tap(words), evening.run.pass(1);
  return true;
}

// Each road is a chain that stops at the first step that fails. Twisted answers make that an
// ordinary end, so walkRoad ignores the result.
static const Road Roads[] = {
    [](Evening& e) { return openBenefits(e) && openSubsidy(e) && claimSubsidy(e); },
    [](Evening& e) { return openBenefits(e) && openCardPage(e) && redeemCard(e, Benefits::FirstCard); },
    [](Evening& e) { return press(e, "分享", GameListLayer::BT_SHARE) && touch(e, {"朋友圈"}); },
    [](Evening& e) { return openProfile(e) && bindPhone(e, "13800138000"); },
    [](Evening& e) { return openProfile(e) && touch(e, {"修改资料", "保密", "确定"}); },
    [](Evening& e) {
      return openProfile(e) && press(e, "修改头像") && press(e, "a face", ModifyFaceLayer::BT_FACE + 3) && press(e, "确定");
    },
    [](Evening& e) { return e.lobby()->showPopShop(true), touch(e, {"苹果支付", "6"}); },
    [](Evening& e) { return openClubs(e) && applyToClub(e, OtherClub); },
    [](Evening& e) { return openClubs(e) && enterClub(e, OwnClub) && putIntoClub(e, 1) && touch(e, {"申请", "拒绝"}); },
    [](Evening& e) {
      return openClubs(e) && enterClub(e, OwnClub) && touch(e, {"玩法预设", "修改", "确认设置", "开设房间", "创建"});
    },
    [](Evening& e) { return fillPrizeForm(e) && press(e, "确定"); },
    [](Evening& e) { return openRecords(e) && findAnyReplay(e) && watchFoundReplay(e); },
};

// One of the roads, while all servers and the phone twist what they say.
static void walkRoad(Evening& evening, std::mt19937& chance) {
  // A reference into the server's own accounts, while before is a full copy to return to.
  auto& account = *evening.servers.accounts.byName(Player);
  auto before = account;
  account.lUserScore = 0;  // entitles him to the subsidy
  evening.servers.world.get<Benefits>() = {};
  // Arriving comes before any twist is added, because a failure here aborts the whole run.
  must(evening.arriveAs(Player), evening.trouble());
  df::ItemSupport = true;
  switchOnAllBenefits(evening);
  twistPhone(chance);
  for (auto* server : {"web", "logon", "gateway"}) evening.servers.luck.add({server, "", Luck::Twisted, int(chance() % 3)});
  Roads[chance() % std::size(Roads)](evening);
  evening.run.pass(4);
  evening.run.look(.1);
  // Puts back the emptied score and whatever else the road has changed in the account, as later
  // rounds arrive as the same player.
  account = before;
}

// What an Android phone reports while it downloads a new package.
static void updatePackage(Evening& evening, std::mt19937& chance) {
  must(evening.arriveAs(Player), evening.trouble());
  appdf.platform = Platform::Android;
  // Has to come before the loop, which casts the phone in use to SimPhone in order to speak
  // through it.
  usePhone(std::make_unique<SimPhone>(Platform::Android));
  evening.lobby()->add<PackageUpdate>([](auto&&...) {}, [] {});
  for (std::string status : {"pending", "run", "pause", "fail", "success"}) {
    // The whole JSON text is twisted, so quotes, braces and keys can break as well as the values.
    // Before that, the second report reads {"status":"run","msg":"50"}.
    static_cast<SimPhone&>(phone()).tell("onUpDateBaseApp", twisted(chance, R"({"status":")" + status + R"(","msg":"50"})"));
    evening.run.pass(.5);
  }
  evening.run.look(.1);
}

// Twists the values in every property list of the phone's folder, and opens the pages that read them.
static void readKeptFiles(Evening& evening, std::mt19937& chance) {
  // Runs twice, first to have the files written and then to have them read. Each later part starts
  // from home again, so a page that fails to open does not keep the next from being tried.
  auto visit = [&] {
    if (openClubs(evening) && enterClub(evening, OwnClub)) touch(evening, {"玩法预设", "修改", "确认设置"});
    if (goHome(evening)) openCreatePage(evening);
    if (goHome(evening) && openClubs(evening) && enterClub(evening, OwnClub) && openClubRecords(evening))
      touch(evening, {"最新", "最近1小时", "隐藏"});
    if (goHome(evening) && openClubs(evening) && enterClub(evening, OwnClub) && openClubRecords(evening))
      touch(evening, {"统计", "大赢家设置", "保存"});
  };
  must(evening.arriveAs(Player), evening.trouble());
  visit();  // writes the files
  // The original text by path, for the way back. A file that cannot be read counts as empty.
  std::map<std::string, std::string> kept;
  for (auto& entry : std::filesystem::directory_iterator(writableFolder()))
    if (entry.path().extension() == ".plist" && entry.path().filename() != "version.plist")
      kept[entry.path()] = readFile(entry.path()).value_or("");
  // Twisted after parsing and then written as a property list again, so the values go wrong rather
  // than the markup. The root can change its kind too.
  for (auto& [file, text] : kept) put(file, twistedValue(chance, Value::fromPropertyList(text)).toPropertyList());
  // Not a must like the first arrival, since twisted files may prevent it. The originals are
  // written back in either case.
  if (evening.arriveAs(Player)) visit();
  for (auto& [file, text] : kept) put(file, text);
}

// The other two take the default share of 1, so small-pages gets three times the time of either.
std::vector<Reader> shortVisitReaders(Evening& evening) {
  return {visitReader(evening, "small-pages", walkRoad, 3), visitReader(evening, "package-update", updatePackage),
          visitReader(evening, "kept-files", readKeptFiles)};
}
