// No hole in the tables of bad luck: every question that an errand asks of any server meets every misfortune. The errand then
// gets through, or the player reads of the trouble or may close the wait; and he finds home. The exact words are the business of
// each feature's own test.
#include "client/Profile.h"
#include "floor/stage/Timer.h"
#include "floor/store/Files.h"
#include "plaza/match/view/CMatchWaiting.h"
#include "practice/world/Benefits.h"
#include "practice/world/SampleClubs.h"
#include "tests/support/Wanderer.h"
#include "tools/evening/AccountSteps.h"
#include "tools/evening/ClubManagementSteps.h"
#include "tools/evening/ClubSteps.h"
#include "tools/evening/MatchSteps.h"
#include "tools/evening/PrivateRoomSteps.h"
#include "tools/evening/ShopSteps.h"

namespace {

using Texts = std::set<std::string>;
using Touches = std::function<bool(Evening&)>;

struct Errand {
  const char* name;
  Touches prepare, go;
  friend std::ostream& operator<<(std::ostream& out, const Errand& one) { return out << one.name; }
};

Touches to(const char* start) {
  return [start](Evening& e) { return deepStart(start).go(e); };
}
bool toOwnClub(Evening& e) { return openClubs(e) && enterClub(e, OwnClub); }
bool toShop(Evening& e) { return openShop(e, ShopTab::Bank); }
bool toWheel(Evening& e) { return e.servers.world.get<Benefits>().players.clear(), openBenefits(e); }
bool toSignUp(Evening& e) {
  return openMatchHall(e) && enterWaitingRoom(e, SharedMatch) && (e.run.find(CMatchWaiting::BT_SIGNUP) || withdrawFromMatch(e));
}

const Errand Errands[] = {
    {"PrivateRoom", to("home"), to("private table")},
    {"OwnRooms", to("home"), [](Evening& e) { return to("own room")(e) && e.run.until([&] { return e.run.sees("号房"); }); }},
    {"Club", to("home"), to("joined club")},
    {"ClubWealth", toOwnClub, [](Evening& e) { return putIntoClub(e, 1); }},
    {"ClubTable", toOwnClub, [](Evening& e) { return openClubTable(e) != 0; }},
    {"Replay", toOwnClub, watchAnyClubHand},
    {"MatchHall", to("home"), to("waiting room")},
    {"SignUp", toSignUp, [](Evening& e) { return signUpForMatch(e) && withdrawFromMatch(e); }},
    {"Wheel", toWheel, [](Evening& e) { return openWheel(e) && spinWheel(e); }},
    {"Purchase", toShop, buyRoomCards},
    {"Exchange", toShop, exchangeDiamonds},
    {"Bank", toShop, [](Evening& e) { return bankCoins(e, 1); }},
};

const Texts Spared = {
    "gateway:leavematches",  // has no answer
    "web:notify_url.aspx",   // is asked by the pay service, not by the client
    "room10:share",          // is asked only once for a match; the match's own table has it
};

bool tellsTrouble(const std::string& text) {
  return std::ranges::any_of(std::array{"失败", "超时", "维护", "稍后", "有误", "未获取", "暂无", "重新报名"},
                             [&](auto* word) { return text.find(word) != text.npos; });
}

struct BadLuckEverywhere : Wanderer, testing::WithParamInterface<Errand> {
  BadLuckEverywhere() : Wanderer(Editions[0], 1) { evening.servers.world.get<Clubs>().lively = false; }
  struct Outcome {
    bool done = false;
    Texts read;
    std::string log;
  };

  void prepare() {
    removeDirectory(installed("videodata"));
    evening.start();  // nothing is remembered, so all is asked again
    EXPECT_TRUE(comeHome());
    endGames();
    EXPECT_TRUE(comeHome() && GetParam().prepare(evening)) << evening.trouble();
  }
  Outcome runErrand() {
    Outcome outcome;
    Timer eyes;
    eyes.every(.5, [&] {
      look();
      for (auto& text : run.texts()) outcome.read.insert(text);
    });
    auto from = evening.log.size();
    lockedSince = -1, longestLock = 0;
    outcome.done = GetParam().go(evening);
    if (!outcome.done) run.pass(1), run.until([&] { return lockedSince < 0; }, Patience + 1);
    outcome.log = evening.log.substr(from);
    return outcome;
  }
  static Texts questionsIn(const std::string& log) {  // such as "room9:sit"
    Texts all;
    std::istringstream words(log);
    for (std::string word, door, step; words >> word;)
      if (word == "Asked-" && words >> door >> step && !Spared.contains(door + ":" + step)) all.insert(door + ":" + step);
    return all;
  }
  void meetAt(const std::string& question, const std::string& luck, const Outcome& good) {
    SCOPED_TRACE(question + ":" + luck);
    prepare();
    auto step = question.substr(question.find(':')) + ":" + luck;
    for (auto& misfortune : {question + ":" + luck, "agent" + step, "logonagent" + step}) evening.servers.luck.add(misfortune);
    auto bad = runErrand();
    EXPECT_TRUE(questionsIn(bad.log).contains(question)) << "was not asked";
    bool told = std::ranges::any_of(bad.read, [&](auto& text) { return !good.read.contains(text) && tellsTrouble(text); });
    bool mayPass = luck == "garbage" && !question.starts_with("web");  // any bytes make a record, with any words in it
    EXPECT_TRUE(bad.done || told || mayPass || run.find(PopWaitEx::BT_CLOSE)) << "no words: " << evening.trouble();
    EXPECT_LE(longestLock, Patience) << "seconds behind a layer that cannot be closed";
    EXPECT_TRUE(comeHome());
    EXPECT_TRUE(unharmed());
  }
};

TEST_P(BadLuckEverywhere, EndsInWordsAndAWayOn) {
  prepare();
  auto good = runErrand();
  ASSERT_TRUE(good.done) << evening.trouble();
  ASSERT_FALSE(questionsIn(good.log).empty());
  for (auto& question : questionsIn(good.log))
    for (auto* luck : {"silent", "refuse", "drop", "slow", "cut", "garbage", "noise"}) meetAt(question, luck, good);
}
INSTANTIATE_TEST_SUITE_P(Errand, BadLuckEverywhere, testing::ValuesIn(Errands), testing::PrintToStringParamName());

}  // namespace
