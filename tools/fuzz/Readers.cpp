// Readers that take bytes: each is fed with twisted copies of good files and answers.
#include "tools/fuzz/Readers.h"

#include <filesystem>

#include "client/FileList.h"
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
#include "plaza/battle/BattleCreateFrame.h"
#include "plaza/battle/CreateForm.h"
#include "plaza/link/ServerNotify.h"
#include "plaza/lobby/LaunchLink.h"
#include "plaza/shop/view/WareGrid.h"
#include "plaza/talk/VoiceLink.h"
#include "plaza/user/BattleOption.h"
#include "practice/world/PrivateRules.h"
#include "wire/Frames.h"

using Texts = std::vector<std::string>;
// Kept out of the plain property lists, because it is encrypted and has a reader of its own.
static constexpr char Sealed[] = "user_gameconfig.plist";

// ---- Good bytes

static std::string asked(Evening& evening, const std::string& page) {
  Life life;
  Answer got;
  httpGet("http://" + evening.servers.host() + page, life.bind([&](Answer answer) { got = std::move(answer); }));
  // The answer arrives while the driver runs, and a status other than zero marks its arrival. A
  // wait that runs out leaves the status at zero, so the check below has to catch that as well.
  evening.run.until([&] { return got.status != 0; });
  must(got.good(), "no answer from " + page);
  return got.text;
}

// Gathers whatever lists the client has written below the folder so far. One that cannot be read
// counts as an empty text.
static Texts propertyLists(const std::string& folder) {
  Texts all;
  for (auto& entry : std::filesystem::recursive_directory_iterator(folder))
    if (entry.path().extension() == ".plist" && entry.path().filename() != Sealed)
      all.push_back(readFile(entry.path()).value_or(""));
  return all;
}

// ---- Readers

static Reader reader(std::string name, Texts good, std::function<void(const std::string&)> read) {
  // An empty list would also make the remainder below divide by zero.
  must(!good.empty(), "nothing to twist for " + name);
  // Captures copies of the samples and of the function, so a round can be played long after this
  // call has returned.
  return {.name = std::move(name), .round = [=](std::mt19937& chance) {
            auto bytes = twisted(chance, good[chance() % good.size()]);
            // The same bytes also go into a file, for the readers that take a path. Those ignore
            // their argument and open Twisted.
            put(Twisted, bytes);
            read(bytes);
          }};
}

static void readJson(const std::string& text) {
  // Broken text need not be understood, but whatever value comes out of it must survive being
  // written and read again.
  must(Value::fromJson(Value::fromJson(text).toJson()) == Value::fromJson(text), "JSON is not kept");
  FileList::read(text, lobbyList());
  BattleOptionSpecial::read(text);
}

static void readFrames(const std::string& bytes) {
  Frames frames;
  // Feeds seven bytes at a time, so frames arrive split at odd places: 20 bytes come as 7, 7 and
  // 6. All complete frames are taken out before the next piece is added.
  for (std::size_t at = 0; at < bytes.size(); at += 7) {
    frames.add(std::string_view(bytes).substr(at, 7));
    while (frames.next()) {
    }
  }
}

static void readTalk(const std::string& bytes) {
  // The samples hold both kinds of record, and each text is tried as both. A record that does not
  // fit is skipped.
  if (auto chat = readRecord<UserChatHeard>(bytes)) funex::cutTextToArry(chat->szChatString, 560, funex::getConfigSys(28));
  auto voice = readRecord<UserVoice>(bytes);
  auto path = voice ? storeVoicePart(*voice) : std::nullopt;
  // The path is built from a twisted record, so it is checked to begin with the voice folder's
  // prefix. Clearing the folder afterwards keeps the parts of one round from meeting those of the
  // next.
  must(!path || path->starts_with(writable("tmpvoice/tmp_")), "a voice message lies outside its folder");
  removeDirectory(writable("tmpvoice"));
}

static void readPage(Driver& run, const std::string& html) {
  run.show<Scene>().add<HtmlView>(Middle, Size{1020, 550}, html);
  run.look(.1);
  // Touches the middle of the page, so that the handling of touches runs on twisted content too
  // and not only the drawing.
  run.tap(Middle.pos);
}

static Texts shopLists(Evening& evening) {
  auto& player = *evening.servers.accounts.byName(Player);
  auto who = "&userid=" + std::to_string(player.dwUserID) + "&password=" + player.szLogonPass;
  // Written out by hand in the form with ProductId and Price. The other samples are the servers'
  // own answers for this player.
  Texts all{R"({"Data":{"list":[{"ProductId":"com.qinglan.KVQZA6","Price":"¥6.00","ProductDesc":"60钻石"}]}})"};
  for (std::string action : {"GetLuaAppList", "getroomcardlist", "GetIngotList", "GetAwardList"})
    all.push_back(asked(evening, "/Ashx/ProService.ashx?action=" + action + who));
  return all;
}

static void showWares(Driver& run, const std::string& text) {
  // All the list readers get the same list, whichever it was made for, so each of them also meets
  // entries with foreign or absent fields.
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
  // Whether unpacking succeeds does not matter, as a twisted archive may be refused. Only its end
  // is waited for, so the next round does not replace the file under it.
  unZipAsync(Twisted, Folder + "/unpacked", life.bind([&](bool) { done = true; }));
  run.until([&] { return done; });
}

static void fillCreateForm(const std::string& description) {
  // A description that cannot be read gives a null pointer, and the form is built and filled
  // without it.
  auto special = BattleOptionSpecial::read(description);
  CreateForm form({createOption()}, special ? &*special : nullptr, {}, BattleCreateFrame({}));
  // A section without items takes a typed number, and the others get their last item: of four,
  // index 3. The two are kept apart because size() - 1 would wrap around for an empty list.
  for (auto& section : form.sections())
    section.items.empty() ? form.enter(section, 3) : form.choose(section, section.items.size() - 1);
  form.price();
  form.getConfigResult();
}

std::vector<Reader> byteReaders(Evening& evening) {
  auto& run = evening.run;
  // Logging on comes first, because it leaves the sealed account file and the other lists that are
  // collected as samples below.
  must(evening.arriveAs(Player), evening.trouble());

  std::string app = "/Loader/KVGame/App/iOS/script/", head = asked(evening, "/heads/1.png");
  put(Folder + "/head.png", head);
  // The same picture is saved again as a JPEG, so that both formats can be twisted.
  saveImage(loadImage(Folder + "/head.png"), Folder + "/head.jpg");
  auto voice = "#!AMR\n" + std::string(200, '\x7c'),
       music = readFile(findFile("sound/background.mp3")).value_or("").substr(0, 20000);
  auto sealed = readFile(writable(Sealed)).value_or("");
  // Shows that the untouched file opens with this key. Without that, the sealed-files reader would
  // pass even if nothing could ever be decrypted.
  must(readByDecrypt(Sealed, "code_1") == Player, "the account was not kept");

  // Samples are fetched once, here, and the rounds reuse them. Several functions hold a reference
  // to the evening's driver, so the evening must outlive the readers returned.
  return {
      reader("rule-descriptions", {ruleDescription()}, fillCreateForm),
      reader("shop-lists", shopLists(evening), [&run](auto& text) { showWares(run, text); }),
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
      reader("texts", {"0xFF0000#red words#words", "lxstart{}lxend", "chaguan123", "1234567", toBase64(head)},
             [](auto& text) {
               // Each text goes through all five parsers, so each one is also given forms meant
               // for the others.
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
               // Size and pixels are read from the file separately, so the size is also asked for
               // when the picture cannot be decoded.
               imageSize(Twisted);
               rounded(loadImage(Twisted), 85);
             }),
      reader("sounds", {voice, asWave(voice), music},
             [](auto& bytes) {
               // The length is asked for any bytes, but conversion is tried only on those still
               // recognised as a phone's voice.
               secondsOf(bytes);
               if (isPhoneVoice(bytes)) asWave(bytes);
             }),
      reader("talk", {bytesOf(UserChat{.szChatString = "喝口茶，慢慢来"}), bytesOf(voiceParts(voice, 1, 4)->front())}, readTalk),
      reader("sealed-files", {sealed},
             [sealed](auto& bytes) {
               // Written under another name, so the player's real account file stays as it was.
               put(writable("twisted.plist"), bytes);
               // Twisting may give back the very same bytes, and only then may the account be
               // read. Any difference must lead to an empty result.
               must(bytes == sealed || readByDecrypt("twisted.plist", "code_1").empty(), "a changed file was believed");
             }),
  };
}
