// No hole in the tables of bad luck: every question that an errand asks of any server meets every misfortune. The errand then
// gets through, or the player reads of the trouble or may close the wait; nothing is paid twice, no success is claimed that was
// none, and he finds home. The exact words are the business of each feature's own test.
// The same holds after a moment without a network. A slow line and a sleep of the client cost the player nothing at all.
#include <array>
#include <filesystem>
#include <optional>

#include "floor/base/Log.h"
#include "floor/loop/Loop.h"
#include "floor/stage/Timer.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"
#include "practice/world/Clubs.h"
#include "tests/support/BadLine.h"
#include "tests/support/Errands.h"

namespace {

using Texts = std::set<std::string>;
using Purse = std::array<int64_t, 5>;

const Texts Dispensable = {
    // their answers only fill in what the page shows
    "room9:chair", "room9:rules", "web:LotteryUserInfo", "web:CheckInConfig", "web:CheckInUserInfo", "logon:bank", "logon:wealth",
};

bool mentions(const std::string& text, std::initializer_list<const char*> words) {
  return std::ranges::any_of(words, [&](auto* word) { return text.find(word) != text.npos; });
}

struct Outcome {
  bool done = false;
  Texts read, asked;
  Purse change{};  // at the server
};

// One run of an errand, in a world of its own.
struct Attempt : Wanderer {
  const Errand& errand;
  Relay line;
  enum Way { Direct, OverTheLine };
  Attempt(const Errand& which, const TestFolder& installed, Way way = Direct) : Wanderer(which.edition, 1), errand(which) {
    if (way == OverTheLine) line.takeAll();
    for (auto& file : std::filesystem::directory_iterator(installed.path))  // all but the client itself is forgotten
      if (auto name = file.path().filename(); name != "game" && name != "plaza" && name != "version.plist")
        std::filesystem::remove_all(file);
    evening.startAgain(installed.path);
    evening.servers.world.get<Clubs>().lively = false;
    EXPECT_TRUE(comeHome() && errand.prepare(evening)) << evening.trouble();
    ServerManage.TeaHouseServer.push_back(ServerManage.TeaHouseServer.at(0));  // a fail-over could ask twice
  }
  void TestBody() override {}

  Purse purse() {
    return {account.lUserScore, account.lUserInsure, account.lUserIngot, account.lUserRoomCard, account.lUserMedal};
  }
  Outcome go() {
    Outcome outcome;
    auto glance = [&, old = run.texts()] {
      look();
      for (auto& text : run.texts())
        if (!std::ranges::count(old, text)) outcome.read.insert(text);
    };
    Timer eyes;
    eyes.every(.5, glance);
    auto from = evening.log.size();
    auto before = purse();
    outcome.done = errand.go(evening);
    if (!outcome.done) run.pass(Patience + 1);
    glance();
    std::ranges::set_difference(questionsSince(from), errand.spared, std::inserter(outcome.asked, outcome.asked.end()));
    outcome.asked.erase("gateway:leavematches");  // it has no answer
    std::ranges::transform(purse(), before, outcome.change.begin(), std::minus());
    return outcome;
  }

  void meetAt(const std::string& question, const std::string& luck, const Outcome& good) {
    SCOPED_TRACE(question + ":" + luck);
    auto step = question.substr(question.find(':')) + ":" + luck;
    for (auto& misfortune : {question + ":" + luck, "agent" + step, "logonagent" + step}) evening.servers.luck.add(misfortune);
    auto bad = go();
    // A room says how things stand when the player is back, and a club lists its presets.
    bool listed = question.starts_with("room") || question.starts_with("gateway:preset-");
    bool unknown = luck == "unanswered" && !listed && !Dispensable.contains(question);
    EXPECT_TRUE(bad.asked.contains(question)) << "was not asked";
    if (luck != "garbage" || question.starts_with("web")) {  // any bytes make a record, with any words in it
      expectWords(good, bad);
      if (bad.change == Purse{} || unknown) expectNoFalseSuccess(good, bad);
    }
    if (luck == "silent" || luck == "refuse" || luck == "drop" || unknown)
      EXPECT_TRUE(!bad.done || Dispensable.contains(question)) << "a success without an answer";
    if (luck == "unanswered" && !question.starts_with("logon:wealth")) expectTrueBalances(good, bad);
    expectAWayOn(good, bad);
  }

  // The work is done, but its answer hangs in the line until the player closes the wait, at the first chance.
  void meetImpatience(const std::string& question, const Outcome& good) {
    SCOPED_TRACE(question + " and a closed wait");
    Timer finger;
    auto bad = goAndMeet(question, [&] {
      double end = run.stage.now() + BaseFrame::LongWait;
      finger.every(.5, [&, end] {
        auto* close = run.find(PopWaitEx::BT_CLOSE);
        if (!close && evening.lobby()->isWaiting() && run.stage.now() < end) return;
        if (close)
          for (auto phase : {Touch::Began, Touch::Ended}) run.stage.touch({phase, close->toStage(close->middle())});
        lockedSince = -1;
        finger.stop();
        line.release();
      });
    });
    expectTrueBalances(good, bad);
    expectAWayOn(good, bad);
  }

  void meetSlowLine(const Outcome& good) {
    SCOPED_TRACE("a slow line");
    line.rate = 5000;
    line.delay = .4;
    expectNoLoss(good, go());
  }
  void meetOutage(const std::string& question, const Outcome& good) {
    SCOPED_TRACE(question + " and no network");
    std::optional<NoNetwork> gone;
    Timer back;
    auto bad = goAndMeet(question, [&] {
      line.hangUp();
      gone.emplace();
      back.after(1.5, [&] { gone.reset(); });
    });
    expectWords(good, bad);
    if (bad.change == Purse{}) expectNoFalseSuccess(good, bad);
    expectAWayOn(good, bad);
  }
  void meetSleep(const std::string& question, const Outcome& good) {
    SCOPED_TRACE(question + " and a sleep");
    Life life;
    Reply<> sleep = life.bind([&] {
      line.release();
      run.stage.turn(run.stage.now() + 25);
      lockedSince = -1;  // whoever sleeps does not wait
    });
    expectNoLoss(good, goAndMeet(question, [&] { Loop::the().post(sleep); }));  // a turn begins outside of all timers
  }
  // The misfortune strikes when the servers have answered this question and the client has not read it.
  Outcome goAndMeet(std::string question, const std::function<void()>& misfortune) {
    std::ranges::replace(question, ':', ' ');
    Timer soon;
    auto log = logging::sink;
    logging::sink = [&](const std::string& text) {
      log(text);
      if (text != "Asked- " + question) return;
      question.clear();
      line.holds = true;
      soon.after(0, misfortune);
    };
    auto outcome = go();
    logging::sink = log;
    EXPECT_TRUE(question.empty()) << "was not asked";
    return outcome;
  }

  void expectNoLoss(const Outcome& good, const Outcome& bad) {
    EXPECT_TRUE(bad.done && !tellsOfTrouble(good, bad)) << evening.trouble();
    EXPECT_EQ(bad.change, good.change);
    expectAWayOn(good, bad);
  }
  void expectAWayOn(const Outcome& good, const Outcome& bad) {
    for (std::size_t i = 0; i < bad.change.size(); ++i)
      EXPECT_TRUE(!bad.change[i] || bad.change[i] == good.change[i]) << "paid " << bad.change[i] << ", not " << good.change[i];
    EXPECT_LE(longestLock, Patience) << "seconds behind a layer that cannot be closed";
    EXPECT_TRUE(comeHome());
    EXPECT_TRUE(unharmed());
  }
  static bool tellsOfTrouble(const Outcome& good, const Outcome& bad) {
    return std::ranges::any_of(bad.read, [&](auto& text) {
      return !good.read.contains(text) && mentions(text, {"失败", "超时", "维护", "稍后", "有误", "未获取", "暂无", "重新报名",
                                                          "比赛已经结束", "不存在或已解散"});
    });
  }
  void expectTrueBalances(const Outcome& good, const Outcome& bad) {
    if (bad.change == Purse{}) return;
    auto& user = GlobalUserItem;
    auto shown = [&] { return Purse{user.lUserScore, user.lUserInsure, user.lUserIngot, user.lUserRoomCard, user.lUserMedal}; };
    run.until([&] { return shown() == purse(); }, 30);
    EXPECT_EQ(shown(), purse()) << "coins, bank, diamonds, room cards, medals";
    bool paid = std::ranges::any_of(bad.change, [](auto change) { return change < 0; });
    if (bad.done || !paid) return;
    for (auto& text : bad.read)
      EXPECT_TRUE(good.read.contains(text) || !mentions(text, {"请重试", "再试"})) << "he would pay again: " << text;
  }
  void expectWords(const Outcome& good, const Outcome& bad) {
    EXPECT_TRUE(bad.done || tellsOfTrouble(good, bad) || run.find(PopWaitEx::BT_CLOSE)) << "no words: " << evening.trouble();
  }
  static void expectNoFalseSuccess(const Outcome& good, const Outcome& bad) {
    if (good.change == Purse{}) return;
    for (auto& text : bad.read)
      EXPECT_TRUE(!mentions(text, {"成功", "恭喜"}) || text == "分享成功！") << "nobody said so: " << text;
  }
};

struct BadLuckEverywhere : testing::TestWithParam<Errand> {
  TestFolder installed;  // installing takes longer than an errand
  Outcome good;
  void SetUp() override {
    Attempt attempt(GetParam(), installed);
    good = attempt.go();
    ASSERT_TRUE(good.done) << attempt.evening.trouble();
    ASSERT_FALSE(good.asked.empty());
  }
};

TEST_P(BadLuckEverywhere, EndsInWordsAndAWayOn) {
  for (auto& question : good.asked)
    for (auto* luck : {"silent", "refuse", "drop", "slow", "cut", "unanswered", "garbage", "noise"})
      Attempt(GetParam(), installed).meetAt(question, luck, good);
}

TEST_P(BadLuckEverywhere, LeavesTheBalancesTrueWhenThePlayerClosesTheWait) {
  if (good.change == Purse{}) return;
  for (auto& question : good.asked) Attempt(GetParam(), installed, Attempt::OverTheLine).meetImpatience(question, good);
}

TEST_P(BadLuckEverywhere, IsNoFailureOfServersThatAreWell) {
  Attempt(GetParam(), installed, Attempt::OverTheLine).meetSlowLine(good);
  for (auto& question : good.asked) {
    Attempt(GetParam(), installed, Attempt::OverTheLine).meetOutage(question, good);
    Attempt(GetParam(), installed, Attempt::OverTheLine).meetSleep(question, good);
  }
}
INSTANTIATE_TEST_SUITE_P(Errand, BadLuckEverywhere, testing::ValuesIn(errands()), testing::PrintToStringParamName());

}  // namespace
