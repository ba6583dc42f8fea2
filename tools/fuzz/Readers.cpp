#include "tools/fuzz/Readers.h"

#include <filesystem>
#include <fstream>
#include <iostream>

#include "client/FileList.h"
#include "client/HuaWei.h"
#include "client/Profile.h"
#include "client/Text.h"
#include "client/Web.h"
#include "floor/draw/Image.h"
#include "floor/net/Http.h"
#include "floor/sound/Recording.h"
#include "floor/store/Archive.h"
#include "floor/store/Digest.h"
#include "floor/store/Files.h"
#include "floor/store/Secret.h"
#include "floor/store/Serialized.h"
#include "floor/widget/HtmlView.h"
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "phone/SimPhone.h"
#include "plaza/battle/BattleCreateFrame.h"
#include "plaza/battle/CreateForm.h"
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/link/ServerNotify.h"
#include "plaza/lobby/LaunchLink.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/shop/view/WareGrid.h"
#include "plaza/station/Stations.h"
#include "plaza/table/view/VideotapeLayer.h"
#include "plaza/talk/VoiceLink.h"
#include "plaza/user/BattleOption.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/WeChatHelp.h"
#include "practice/world/Benefits.h"
#include "practice/world/ClubPast.h"
#include "practice/world/PrivateRules.h"
#include "practice/world/PrivateTables.h"
#include "practice/world/Replays.h"
#include "practice/world/SampleClubs.h"
#include "tools/evening/AccountSteps.h"
#include "tools/evening/ClubSteps.h"
#include "tools/evening/PrivateRoomSteps.h"
#include "tools/evening/ShopSteps.h"
#include "tools/evening/Touches.h"
#include "tools/evening/WaysInSteps.h"
#include "tools/fuzz/Matches.h"
#include "wire/Frames.h"

using Texts = std::vector<std::string>;
static constexpr char Account[] = "qinglan", Sealed[] = "user_gameconfig.plist";

const std::string Folder = "build/fuzz";
static const std::string Twisted = Folder + "/twisted";  // what was read last

static void must(bool good, const std::string& what) {
  if (good) return;
  std::cerr << what << std::endl;
  std::abort();
}

static void mustBeFaultless(const Evening& evening) {
  if (!evening.faults.empty()) must(false, evening.faults.front());
}

static void put(const std::string& file, const std::string& bytes) { std::ofstream(file, std::ios::binary) << bytes; }

// ---- Good bytes

static std::string asked(Evening& evening, const std::string& page) {
  Life life;
  Answer got;
  httpGet("http://" + evening.servers.host() + page, life.bind([&](Answer answer) { got = std::move(answer); }));
  evening.run.until([&] { return got.status != 0; });
  must(got.good(), "no answer from " + page);
  return got.text;
}

static Texts propertyLists(const std::string& folder) {
  Texts all;
  for (auto& entry : std::filesystem::recursive_directory_iterator(folder))
    if (entry.path().extension() == ".plist" && entry.path().filename() != Sealed)
      all.push_back(readFile(entry.path()).value_or(""));
  return all;
}

// ---- Readers

static Reader reader(std::string name, Texts good, std::function<void(const std::string&)> read) {
  must(!good.empty(), "nothing to twist for " + name);
  return {.name = std::move(name), .round = [=](std::mt19937& chance) {
            auto bytes = twisted(chance, good[chance() % good.size()]);
            put(Twisted, bytes);
            read(bytes);
          }};
}

static void readJson(const std::string& text) {
  must(Value::fromJson(Value::fromJson(text).toJson()) == Value::fromJson(text), "JSON is not kept");
  FileList::read(text);
  BattleOptionSpecial::read(text);
}

static void readFrames(const std::string& bytes) {
  Frames frames;
  for (std::size_t at = 0; at < bytes.size(); at += 7) {
    frames.add(std::string_view(bytes).substr(at, 7));
    while (frames.next()) {
    }
  }
}

static void readTalk(const std::string& bytes) {
  if (auto chat = readRecord<UserChatHeard>(bytes)) funex::cutTextToArry(chat->szChatString, 560, funex::getConfigSys(28));
  auto voice = readRecord<UserVoice>(bytes);
  auto path = voice ? storeVoicePart(*voice) : std::nullopt;
  must(!path || path->starts_with(writable("tmpvoice/tmp_")), "a voice message lies outside its folder");
  removeDirectory(writable("tmpvoice"));
}

static void readPage(Driver& run, const std::string& html) {
  run.show<Scene>().add<HtmlView>(Middle, Size{1020, 550}, html);
  run.look(.1);
  run.tap(Middle.pos);
}

static Texts shopLists(Evening& evening) {
  auto& player = *evening.servers.accounts.byName(Account);
  auto who = "&userid=" + std::to_string(player.dwUserID) + "&password=" + player.szLogonPass;
  Texts all{R"({"Data":{"list":[{"ProductId":"com.qinglan.KVQZA6","Price":"¥6.00","ProductDesc":"60钻石"}]}})"};
  for (std::string action : {"GetLuaAppList", "getroomcardlist", "GetIngotList", "GetAwardList"})
    all.push_back(asked(evening, "/Ashx/ProService.ashx?action=" + action + who));
  return all;
}

static void showWares(Driver& run, const std::string& text) {
  Value list = Value::fromJson(text)["Data"]["list"];
  auto& grid = run.show<Scene>().add<WareGrid>(WareGrid::Framed, nullptr);
  for (auto& wares : {waresOf(readProducts(list, Goods::Diamonds)), waresOf(readProducts(list, Goods::RoomCards)),
                      waresOf(readHuaWeiProducts(list)), waresOf(readOffers(list)), waresOf(readPrizes(list))})
    grid.offer(wares);
  run.look(.1);
}

static void unpack(Driver& run) {
  Life life;
  bool done = false;
  unZipAsync(Twisted, Folder + "/unpacked", life.bind([&](bool) { done = true; }));
  run.until([&] { return done; });
}

// An evening on which some messages are not what they were.
static void play(Evening& evening, std::mt19937& chance) {
  evening.log.clear();
  evening.servers.accounts.byName(Account)->lUserScore = 200000;
  evening.servers.luck.lift();
  for (auto* server : {"web", "logon", "gateway", "room"})
    evening.servers.luck.add({server, "", Luck::Twisted, int(chance() % 60), int(1 + chance() % 4)});
  if (evening.arriveAs(Account) && evening.openRooms() && evening.sitDown()) evening.run.tap(GameClientView::BT_START);
  for (int i = 0; i < 200 && evening.table(); ++i) {
    evening.playOn();
    evening.run.pass(.5);
  }
  mustBeFaultless(evening);
}

// A visit to a lively club and to its records, with some of the gateway's messages and the web's answers twisted.
static void visitClub(Evening& evening, std::mt19937& chance) {
  evening.log.clear();
  evening.servers.luck.lift();
  must(evening.arriveAs(Account), evening.trouble());
  for (auto* server : {"gateway", "web"})
    evening.servers.luck.add({server, "", Luck::Twisted, int(chance() % 12), int(1 + chance() % 8)});
  if (!openClubs(evening) || !enterClub(evening, OwnClub)) return;
  auto& club = *clubPage(evening);
  club.showPlayRuleDlg(true);
  club.showMemberDlg();
  evening.run.pass(1);
  for (auto* button : {"统计", "成员", "战绩", "最新", "复制", "隐藏"}) evening.run.tap(button), evening.run.pass(.5);
  if (!clubPage(evening)) return;
  club.showUserGameBalanceDlg({GlobalUserItem.dwUserID}, Period::ThisWeek);
  evening.run.pass(1);
  club.getTeaHouseBattleRecord(club.bind([&club](const std::optional<GroupBattlePage>& page) {
    if (page && !page->list.empty()) club.showBattleDetailDlg(page->list[0]);
  }),
                               Period::ThisWeek, 1);
  evening.run.pass(30);
  mustBeFaultless(evening);
}

// An Android phone whose position, market and WeChat say twisted things, and a web host that does too.
static void tryWaysIn(Evening& evening, std::mt19937& chance) {
  evening.log.clear();
  evening.servers.luck.lift();
  must(evening.arriveAs(Account), evening.trouble());
  usePhone(std::make_unique<SimPhone>(Platform::Android));
  auto& sim = static_cast<SimPhone&>(phone());
  for (auto* said : {&sim.events["signIn"], &sim.outcomes["onWeChatLogon"], &sim.outcomes["startGPSValue"]})
    if (chance() % 2) *said = twisted(chance, said->text());
  evening.servers.luck.add({"web", "", Luck::Twisted, int(chance() % 6), int(1 + chance() % 8)});
  auto& lobby = *evening.lobby();
  df::StationSupport = true;
  df::STATION_INFO.clear();
  appdf.longitude = 0;
  HuaWei.init();
  HuaWei.signin(lobby.bind([](const HuaWeiSignIn&) {}));
  WeChatHelp.getWeChatInfo(lobby.bind([](const WeChatResult&) {}));
  Dialogs::open(*lobby.getCurScene(), STATION);
  evening.run.pass(1);
  evening.run.look(.1);
  evening.run.stage.keyBack();
  if (openCertification(evening)) sendCertification(evening, "林青岚", "11010519491231002X");
  evening.run.pass(1);
  mustBeFaultless(evening);
}

// Terms, grades, a vote and the results of a private table, each of them twisted.
static void sitAtPrivateTable(Evening& evening, std::mt19937& chance) {
  evening.log.clear();
  evening.servers.luck.lift();
  evening.servers.accounts.byName(Account)->lUserRoomCard = 10;
  must(evening.arriveAs(Account) && createPrivateRoom(evening, {"4局", "房卡"}), evening.trouble());
  auto& tables = evening.servers.world.get<PrivateTables>();
  auto& table = *tables.byID(evening.seat()->table->id);
  auto me = table.info.dwOwnerID;
  const std::pair<unsigned, std::string> messages[] = {
      {df::SUB_GF_TABLE_PARAM, bytesOf(table.terms())},
      {df::SUB_GF_TABLE_PARAMEX, bytesOf(TableParamEx{ruleText(table.info, table.options)})},
      {df::SUB_GF_TABLE_GRADE, bytesOf(table.grades())},
      {df::SUB_GF_DISMISS_NOTIFY, bytesOf(DismissNotify{me, 60, 3})},
      {df::SUB_GF_DISMISS_BALLOT, bytesOf(DismissBallot{me, 0})},
      {df::SUB_GF_TABLE_BATTLE, bytesOf(table.players)}};
  for (auto& [sub, body] : messages)
    for (int i = 0; i < 20 && evening.seat(); ++i) {
      evening.seat()->tell({df::MDM_GF_FRAME, sub, twisted(chance, body)});
      evening.run.pass(.2);
    }
  tables.close(table);
  mustBeFaultless(evening);
}

// A twisted replay file, played and jumped through from two chairs. It is not compressed, or hardly one would pass the inflating.
static void watchReplay(Evening& evening, std::mt19937& chance) {
  evening.log.clear();
  evening.servers.luck.lift();
  must(evening.arriveAs(Account), evening.trouble());
  auto& players = evening.servers.world.get<ClubPast>().all().back().players;
  HandRecorder recorder(players, {.seed = uint32_t(chance())});
  auto file = replayFile(recorder.play(), 1, df::COMPRESS_KIND_NONE);
  for (int i = 0; i < 20; ++i) {
    auto bytes = twisted(chance, file);
    put(Twisted, bytes);
    evening.lobby()->onStartGameVideo(0, bytes);
    for (int tap = 0; tap < 30; ++tap) {
      evening.run.pass(1.1);
      evening.run.tap(tap % 10 == 3 ? VideotapeLayer::BT_USER_LEFT : VideotapeLayer::BT_VIDEO_FORWARD);
    }
    if (evening.table()) evening.table()->onExitGame();
  }
  must(evening.faults.empty(), evening.faults.empty() ? "" : evening.faults.front());
}

static void fillCreateForm(const std::string& description) {
  auto special = BattleOptionSpecial::read(description);
  CreateForm form({createOption()}, special ? &*special : nullptr, {}, BattleCreateFrame({}));
  for (auto& section : form.sections())
    section.items.empty() ? form.enter(section, 3) : form.choose(section, section.items.size() - 1);
  form.price();
  form.getConfigResult();
}

// Own rooms, their players, the records and a summary, from a gateway and a web that twist their answers.
static void lookAtPrivateRooms(Evening& evening) {
  auto& run = evening.run;
  evening.log.clear();
  evening.servers.luck.lift();
  must(evening.arriveAs(Account), evening.trouble());
  auto& tables = evening.servers.world.get<PrivateTables>();
  auto request = createTableRequest({.wKindID = Mahjong, .wPlayCount = 4, .lBaseScore = 1, .wPayType = df::PAY_TYPE_USER});
  auto* table = tables.create(request).table;
  if (!table) return;
  UserScoreItem player;
  player.dwUserID = request.dwUserID;
  tables.seat(*table, player);
  for (auto* server : {"web", "gateway"}) evening.servers.luck.add({server, "", Luck::Twisted});
  if (openOwnRooms(evening)) run.tap(Middle.pos);
  run.pass(1);
  tables.addHand(*table, {}, {});
  tables.close(*table);
  evening.lobby()->onChangeToDstView(SCENE_GAMELIST);
  if (openRecords(evening) && openSummary(evening)) run.tap("复制战绩");
  evening.servers.luck.lift();
  mustBeFaultless(evening);
}

// The wheel, the check-in and the leaderboards, from a web that twists some of its answers.
static void takeBenefits(Evening& evening, std::mt19937& chance) {
  evening.log.clear();
  evening.servers.luck.lift();
  evening.servers.world.get<Benefits>() = {};
  must(evening.arriveAs(Account), evening.trouble());
  switchOnAllBenefits(evening);
  evening.servers.luck.add({"web", "", Luck::Twisted, int(chance() % 8)});
  if (openBenefits(evening) && openWheel(evening))
    for (auto* button : {"抽奖", "确定", "签到", "确定"}) evening.run.tap(button), evening.run.pass(6);
  evening.lobby()->onChangeView(SCENE_RANK);
  evening.run.pass(1);
  evening.run.look(.1);
  evening.servers.luck.lift();
  must(evening.faults.empty(), evening.faults.empty() ? "" : evening.faults.front());
}

// Twists a text, or the texts of a record; now and then it becomes a value of another kind.
static Value twistedValue(std::mt19937& chance, const Value& good) {
  if (chance() % 8 == 0) return chance() % 2 ? Value() : Value(int(chance()));
  if (!good.isMap()) return twisted(chance, good.text());
  Value::Map record = good.entries();
  for (auto& [name, field] : record)
    if (chance() % 2) field = twistedValue(chance, field);
  return record;
}

// Purchases, the bank, a new password and a return from outside, with all that the phone says twisted, and some of the servers'.
static void spend(Evening& evening, std::mt19937& chance) {
  evening.log.clear();
  evening.servers.luck.lift();
  auto& account = *evening.servers.accounts.byName(Account);
  auto before = account;
  must(evening.arriveAs(Account), evening.trouble());
  appdf.platform = chance() % 2 ? Platform::Android : Platform::iOS;
  df::HuaWeiRechargeSupport = appdf.platform == Platform::Android && chance() % 2;
  usePhone(std::make_unique<SimPhone>(appdf.platform));
  HuaWei.init();
  auto& sim = static_cast<SimPhone&>(phone());
  for (auto* said : {&sim.answers, &sim.outcomes, &sim.events})
    for (auto& [method, value] : *said)
      if (chance() % 2) value = twistedValue(chance, value);
  for (auto* server : {"web", "logon"}) evening.servers.luck.add({server, "", Luck::Twisted, int(chance() % 8), 2});
  auto buy = [&](ShopTab tab, const char* price) {
    evening.lobby()->onChangeView(SCENE_SHOP, {tab});
    for (auto* words : {price, "确定"}) evening.run.pass(3), evening.run.tap(words);
    evening.run.pass(3);
    evening.lobby()->onChangeToDstView(SCENE_GAMELIST);
    evening.run.pass(1);
  };
  buy(ShopTab::Diamonds, "6");
  buy(ShopTab::RoomCards, "18");
  buy(ShopTab::Coins, "10");
  bankCoins(evening, 1);
  if (goHome(evening) && openProfile(evening)) changePassword(evening, std::string(Account) + "123", "another123");
  evening.lobby()->onBackGroundCallBack(false);
  evening.lobby()->onBackGroundCallBack(true);
  evening.run.pass(1);
  account = before;
  mustBeFaultless(evening);
}

std::vector<Reader> allReaders(Evening& evening) {
  auto& run = evening.run;
  must(evening.arriveAs(Account), evening.trouble());

  std::string app = "/Loader/KVGame/App/iOS/script/", head = asked(evening, "/heads/1.png");
  put(Folder + "/head.png", head);
  saveImage(loadImage(Folder + "/head.png"), Folder + "/head.jpg");
  auto voice = "#!AMR\n" + std::string(200, '\x7c'),
       music = readFile(findFile("sound/background.mp3")).value_or("").substr(0, 20000);
  auto sealed = readFile(writable(Sealed)).value_or("");
  must(readByDecrypt(Sealed, "code_1") == Account, "the account was not kept");

  return {
      {"messages", [&evening](std::mt19937& chance) { play(evening, chance); }, 10},
      {"private-rooms", [&evening](std::mt19937&) { lookAtPrivateRooms(evening); }},
      {"club", [&evening](std::mt19937& chance) { visitClub(evening, chance); }, 2},
      {"ways-in", [&evening](std::mt19937& chance) { tryWaysIn(evening, chance); }},
      {"spending", [&evening](std::mt19937& chance) { spend(evening, chance); }},
      {"private-table", [&evening](std::mt19937& chance) { sitAtPrivateTable(evening, chance); }},
      {"benefits", [&evening](std::mt19937& chance) { takeBenefits(evening, chance); }},
      {"replays", [&evening](std::mt19937& chance) { watchReplay(evening, chance); }},
      reader("rule-descriptions", {ruleDescription()}, fillCreateForm),
      reader("shop-lists", shopLists(evening), [&run](auto& text) { showWares(run, text); }),
      {"matches", [&evening](std::mt19937& chance) { twistMatch(evening, chance), mustBeFaultless(evening); }, 3},
      reader("frames", {framed({1, 2, "three"}) + framed({1, 2}) + framed({4, 5, head})}, readFrames),
      reader("json",
             {asked(evening, "/GetAppService.ashx?action=GetLogonServer"),
              asked(evening, "/GetAppService.ashx?action=GetLogonAgent"), asked(evening, app + "appversion.json"),
              asked(evening, app + "game/chess/sparrowkvmj/res/filemd5List.json"), asked(evening, "/GameNotice.aspx?typeid=3")},
             readJson),
      reader("property-lists", propertyLists(Folder),
             [](auto& text) { Value::fromPropertyList(Value::fromPropertyList(text).toPropertyList()); }),
      reader("saved-servers", {serialize(Value::List{Value::Map{{"domain", "a.example"}, {"port", 8100}}})},
             [](auto& text) { unserialize(serialize(unserialize(text))); }),
      reader("pages",
             {asked(evening, "/GameNotice.aspx?typeid=1"), asked(evening, "/GameNotice.aspx?typeid=2"),
              asked(evening, "/GameMatch.aspx?matchid=3")},
             [&run](auto& html) { readPage(run, html); }),
      reader("texts", {"0xFF0000#red words#words", "lxstart{}lxend", "chaguan123", "1234567", base64(head)},
             [](auto& text) {
               noticePieces(text);
               funex::markedText(text);
               LaunchLink::read(text, Platform::iOS);
               percentDecoded(text);
               fromBase64(text);
             }),
      reader("archives", {zipped({{"a/b.txt", "content"}, {"c.json", "{}"}})}, [&run](auto&) { unpack(run); }),
      reader("packed", {deflated(head), deflated("short")}, [](auto& bytes) { inflated(bytes, 1 << 20); }),
      reader("pictures", {head, readFile(Folder + "/head.jpg").value_or("")},
             [](auto&) {
               imageSize(Twisted);
               rounded(loadImage(Twisted), 85);
             }),
      reader("sounds", {voice, asWave(voice), music},
             [](auto& bytes) {
               secondsOf(bytes);
               if (isPhoneVoice(bytes)) asWave(bytes);
             }),
      reader("talk", {bytesOf(UserChat{.szChatString = "喝口茶，慢慢来"}), bytesOf(voiceParts(voice, 1, 4)->front())}, readTalk),
      reader("sealed-files", {sealed},
             [sealed](auto& bytes) {
               put(writable("twisted.plist"), bytes);
               must(bytes == sealed || readByDecrypt("twisted.plist", "code_1").empty(), "a changed file was believed");
             }),
  };
}
