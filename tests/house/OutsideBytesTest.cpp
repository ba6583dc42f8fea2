// What bytes from outside may cost. Each row is made to hold the client or to fill it: it is refused, or it is the worst that the
// bounds still admit. ./check bench prints the figures.
#include <gtest/gtest.h>
#include <malloc.h>
#include <zlib.h>

#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <functional>

#include "client/Profile.h"
#include "floor/app/App.h"
#include "floor/drive/Driver.h"
#include "floor/net/Http.h"
#include "floor/sound/Sound.h"
#include "floor/store/Archive.h"
#include "floor/store/Files.h"
#include "floor/store/Value.h"
#include "floor/widget/HtmlView.h"
#include "floor/widget/Sprite.h"
#include "floor/widget/Toast.h"
#include "plaza/media/CachedDownload.h"
#include "plaza/media/VoiceControl.h"
#include "plaza/notice/view/HtmlModuleLayer.h"
#include "tests/support/SampleReplay.h"
#include "tests/support/ScriptedWeb.h"
#include "tests/support/Site.h"
#include "tests/support/Wave.h"

#ifdef SANITIZED
static constexpr double MostSeconds = 15, MostMegabytes = 2000;
#else
static constexpr double MostSeconds = 1, MostMegabytes = 100;
#endif

class Cost {  // of the main thread, and of the whole process' memory
 public:
  Cost() {
    mallopt(M_MMAP_THRESHOLD, 1 << 18);           // as the client's window does
    malloc_trim(0);                               // memory that was freed before would hide what is taken now
    std::ofstream("/proc/self/clear_refs") << 5;  // forgets the peak
    memory_ = peak();
    time_ = clock();
  }
  double seconds() const { return clock() - time_; }
  double megabytes() const { return peak() - memory_; }

 private:
  static double clock() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
  }
  static double peak() {
    std::ifstream status("/proc/self/status");
    double kilobytes = 0;
    for (std::string word; status >> word;)
      if (word == "VmHWM:") status >> kilobytes;
    return kilobytes / 1024;
  }
  double time_, memory_;
};

struct Client {
  Driver run;
  Scene& scene = run.show<Scene>();
  Cost cost;  // a reader that needs a page first begins it anew
  std::string file(const std::string& bytes) const {
    writeFile(writable("file.png"), bytes);  // the client looks at the content alone
    return writable("file.png");
  }
};

enum Outcome { Refused, Admitted };
struct Outside {
  std::string name;
  Outcome outcome;
  std::function<std::string()> bytes;
  std::function<bool(Client&, const std::string& bytes)> admits;  // reads and shows them as the client does
};

static void PrintTo(const Outside& row, std::ostream* out) { *out << row.name; }

struct OutsideBytes : testing::TestWithParam<Outside> {};

TEST_P(OutsideBytes, CostLittle) {
  auto& row = GetParam();
  Client client;
  auto bytes = row.bytes();
  client.cost = {};
  EXPECT_EQ(row.admits(client, bytes), row.outcome == Admitted);
  double seconds = client.cost.seconds(), megabytes = client.cost.megabytes();
  std::printf("%s, %zu bytes, %s: %.3f s of the main thread, %.0f MB\n", row.name.c_str(), bytes.size(),
              row.outcome == Admitted ? "admitted" : "refused", seconds, megabytes);
  EXPECT_LT(seconds, MostSeconds);
  EXPECT_LT(megabytes, MostMegabytes);
}

static std::string times(int count, std::string_view part) {
  std::string all;
  while (count-- > 0) all += part;
  return all;
}

// ---- Pictures

static std::string big(uint64_t number, int bytes) {  // the highest byte first
  auto text = little(number, bytes);
  return {text.rbegin(), text.rend()};
}

static std::string chunk(const std::string& kind, const std::string& data) {
  auto sum = crc32(0, reinterpret_cast<const Bytef*>((kind + data).data()), uInt(kind.size() + data.size()));
  return big(data.size(), 4) + kind + data + big(sum, 4);
}
static std::string png(int w, int h, const std::string& more = {}) {  // transparent
  return "\x89PNG\r\n\x1a\n" + chunk("IHDR", big(w, 4) + big(h, 4) + std::string("\x08\x06\0\0\0", 5)) + more +
         chunk("IDAT", deflated(std::string(std::size_t(w * 4 + 1) * h, '\0'))) + chunk("IEND", "");
}

static std::string jpeg(int side, int scans) {  // progressive; its scans hold nothing
  auto part = [](char kind, const std::string& data) { return "\xff" + std::string(1, kind) + big(data.size() + 2, 2) + data; };
  auto oneCode = "\x01" + std::string(16, '\0');
  auto first = std::string("\x01\x01\0\0\0\0", 6), rest = std::string("\x01\x01\0\x01\x3f\0", 6);
  auto colours = std::string("\x03\x01\x11\0\x02\x11\0\x03\x11\0", 10);
  return "\xff\xd8" + part('\xdb', '\0' + std::string(64, '\x01')) +
         part('\xc2', "\x08" + big(side, 2) + big(side, 2) + colours) + part('\xc4', '\0' + oneCode) +
         part('\xc4', '\x10' + oneCode) + part('\xda', first) + times(scans - 1, part('\xda', rest)) + "\xff\xd9";
}

static bool showsPicture(Client& client, const std::string& bytes) {
  auto file = client.file(bytes);
  return CachedDownload::isPicture(file) && client.scene.add<Sprite>(Middle, file).picture.slot().page >= 0;
}

static const Outside Pictures[] = {
    {"large_png", Refused, [] { return png(1500, 1500); }, showsPicture},
    {"large_jpeg", Refused, [] { return jpeg(8192, 10); }, showsPicture},
    {"jpeg_of_many_scans", Refused, [] { return jpeg(1440, 2000); }, showsPicture},
    {"largest_png", Admitted, [] { return png(1440, 1440); }, showsPicture},
    {"png_with_texts", Admitted,
     [] { return png(64, 64, times(200, chunk("zTXt", std::string("a\0", 3) + deflated(std::string(7'999'000, ' '))))); },
     showsPicture},
    {"jpeg_of_most_scans", Admitted, [] { return jpeg(1440, 100); }, showsPicture},
};
INSTANTIATE_TEST_SUITE_P(Pictures, OutsideBytes, testing::ValuesIn(Pictures), testing::PrintToStringParamName());

// ---- Voice messages

static bool playsMessage(Client& client, const std::string& bytes) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  useSoundDevice(true);
  VoiceControl.reset();
  VoiceControl.setMediaServer(true);
  VoiceControl.setMediaAble(true);  // an earlier test may have switched it off
  VoiceControl.playMediaRecord(client.file(bytes));
  bool plays = VoiceControl.isMediaPlaying();
  VoiceControl.reset();
  useSoundDevice(false);
  return plays;
}

static const Outside Messages[] = {
    {"wave_of_one_sample_a_second", Refused, [] { return wave(.6).replace(24, 8, little(1, 4) + little(9000, 4)); },
     playsMessage},
    {"voice_of_empty_frames", Refused, [] { return "#!AMR\n" + std::string(15000, '\x7c'); }, playsMessage},
    {"longest_voice", Admitted, [] { return "#!AMR\n" + times(25 * 50, "\x3c" + std::string(31, '\x5a')); }, playsMessage},
};
INSTANTIATE_TEST_SUITE_P(Messages, OutsideBytes, testing::ValuesIn(Messages), testing::PrintToStringParamName());

// ---- Web pages

static bool showsPage(Client& client, const std::string& bytes) {
  bool shows = client.scene.add<HtmlView>(Middle, Size{1020, 550}, bytes).good();
  client.run.drawCalls();
  client.run.tap(Point{667, 375});
  return shows;
}

static bool showsNotice(Client& client, const std::string& picture) {
  ScriptedWeb web;
  web.answers["/page"] = times(3, "<table><tr><td>") + times(14'000, "a ");
  for (std::string name : {"/a", "/b", "/c", "/d", "/e", "/f", "/g"}) {
    web.answers["/page"] += "<img width=300 height=200 src=" + name + ">";
    web.answers[name] = picture;
  }
  appdf.platform = Platform::iOS;
  client.scene.add<HtmlModuleLayer>(Middle, "http://" + web.host + "/page", Size{1020, 550});
  client.run.pass(2);
  auto pixels = client.run.look(.1).pixels;
  return std::ranges::count(pixels, pixels[0]) != std::ptrdiff_t(pixels.size());
}

static std::string styled(int rules, const std::string& rule, const std::string& rest) {
  return "<style>" + times(rules, rule) + "</style>" + rest;
}

static const Outside Pages[] = {
    {"page_of_class_words", Admitted,
     [] { return styled(100, ".x p{color:red}", "<div class='" + times(20000, "a ") + "'>" + times(1900, "<p>a")); }, showsPage},
    {"page_of_declarations", Admitted, [] { return "<style>*{" + times(8000, "color:red;") + "}</style>" + times(1900, "<p>a"); },
     showsPage},
    {"page_of_last_children", Admitted,
     [] { return styled(1000, "p:last-child{color:red}", times(8000, "a ") + times(1900, "<p>a</p>")); }, showsPage},
    {"page_of_nested_frames", Refused,
     [] { return times(19, "<span style='background:red;border:1px solid red'>") + times(9900, "a "); }, showsPage},
    {"page_of_open_lists", Refused, [] { return times(2000, "<ol><li>"); }, showsPage},
    {"page_at_all_limits", Admitted,
     [] {
       return styled(30, "b *{" + times(8, "width:0;") + "}",
                     times(3, "<table><tr><td>") + "<div style='width:1px'>" + times(6, "<b>") + times(1900, "a <u>a</u> ") +
                         times(14'000, "a "));
     },
     showsPage},
    {"notice_of_most_pictures", Admitted, [] { return png(1460, 2860); }, showsNotice},
    {"notice_of_largest_jpegs", Admitted, [] { return jpeg(2048, 100); }, showsNotice},
};
INSTANTIATE_TEST_SUITE_P(Pages, OutsideBytes, testing::ValuesIn(Pages), testing::PrintToStringParamName());

// ---- Replays

static std::string replayOf(int count, const std::function<HandLog::Message(const HandLog&, int)>& message) {
  auto log = sampleRecorder(4).play();
  std::vector<HandLog::Message> more;
  for (int i = 0; i < count; ++i) more.push_back(message(log, i));
  log.messages.insert(log.messages.begin(), more.begin(), more.end());
  return replayFile(log, FirstViewer);
}

static HandLog::Message arrival(const HandLog& log, int i) {
  VideoUserEnter user{log.users[0]};
  user.dwUserID = uint32_t(1000 + i);
  return {df::INVALID_CHAIR, {df::MDM_GR_USER, df::SUB_GR_USER_ENTER, user}};
}
static HandLog::Message deal(const HandLog& log, int) { return log.messages[0]; }

static bool plays(Client& client, const std::string& bytes) {
  auto& lobby = sampleLobby(client.run);
  lobby.onChangeView(SCENE_GAMELIST);
  client.cost = {};
  if (lobby.onStartGameVideo(57, bytes) == ClientScene::ReplayFile::Forget) return false;
  replayBar(client.run, lobby)->playback().onVideoForward();
  return true;
}

static const Outside Replays[] = {
    {"replay_of_many_arrivals", Refused, [] { return replayOf(45'000, arrival); }, plays},
    {"replay_of_most_arrivals", Admitted, [] { return replayOf(9800, arrival); }, plays},
    {"replay_of_most_deals", Admitted, [] { return replayOf(3200, deal); }, plays},
};
INSTANTIATE_TEST_SUITE_P(Replays, OutsideBytes, testing::ValuesIn(Replays), testing::PrintToStringParamName());

// ---- Data

static bool isDownloaded(Client& client, const std::string& bytes) {
  Site site("HTTP/1.1 200 OK\r\n\r\n" + bytes);  // it names no length, and does not end
  Life life;
  bool answered = false;
  httpDownload(site.at("/head.png"), writable("head.png"), life.bind([&](const Answer&) { answered = true; }));
  EXPECT_TRUE(client.run.until([&] { return answered; }, 1));
  return !std::filesystem::is_empty(writableFolder());
}

static bool isJson(Client&, const std::string& bytes) { return bool(Value::fromJson(bytes)); }

static const Outside Data[] = {
    {"endless_download", Refused, [] { return std::string(LongestAnswer + 1, 'x'); }, isDownloaded},
    {"json_of_brackets", Refused, [] { return times(LongestAnswer, "["); }, isJson},
    {"json_of_numbers", Refused, [] { return "[" + times(LongestAnswer / 2 - 1, "1,") + "1]"; }, isJson},
    {"json_of_most_maps", Admitted, [] { return "[" + times(499'998, "{},") + "1]"; }, isJson},
    {"address_of_a_file", Refused, [] { return "file:///etc/hostname"; },
     [](Client&, const std::string& bytes) { return App::openAddress(bytes); }},
    {"toast_of_emoji", Admitted, [] { return times(30000, "😀"); },
     [](Client& client, const std::string& bytes) {
       showToast(&client.scene, bytes);
       client.run.pass(.7);
       return client.run.drawCalls() > 0;
     }},
};
INSTANTIATE_TEST_SUITE_P(Data, OutsideBytes, testing::ValuesIn(Data), testing::PrintToStringParamName());
