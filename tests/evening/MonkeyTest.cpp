// A monkey at the client: it touches, types, waits, goes away and comes back, and understands nothing, while the servers
// misbehave. Once they are well again, a player finds home from wherever it has led him. Each seed is a monkey of its own:
//   FIRST=7100 MONKEYS=50 MINUTES=10 ./check Monkey
#include <gtest/gtest.h>

#include <cstdlib>

#include "floor/widget/Button.h"
#include "floor/widget/Modal.h"
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "phone/SimPhone.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/user/GlobalUserItem.h"
#include "tests/support/Device.h"
#include "tests/support/TestFolder.h"
#include "tools/evening/Evening.h"
#include "tools/evening/TouchPlayer.h"

static int ordered(const char* name, int otherwise) {
  const char* text = std::getenv(name);
  return text ? std::atoi(text) : otherwise;
}

namespace {

struct Monkey : testing::TestWithParam<int> {
  std::mt19937 dice{unsigned(GetParam())};
  TestFolder folder;
  Evening evening{
      {.data = folder.path, .platform = any<const char*>({"ios", "windows", "android"}), .seed = unsigned(GetParam())}};
  Driver& run = evening.run;

  void TearDown() override {
    if (HasFailure()) std::cerr << evening.log;
  }

  template <class T>
  T any(std::initializer_list<T> all) {
    return all.begin()[dice() % all.size()];
  }
  double upTo(double most) { return std::uniform_real_distribution(0., most)(dice); }
  Point anywhere() { return {upTo(Screen.w), upTo(Screen.h)}; }

  template <class T>
  bool touchOne(Node& within) {
    auto all = seenNodes<T>(within);
    if (all.empty()) return false;
    auto& one = *all[dice() % all.size()];
    return run.tap(one.toStage(one.middle()));
  }

  // ---- What it does

  void act() {
    Scene& scene = *run.stage.scene();
    switch (dice() % 24) {
      case 0:
      case 1:
        return misfortune();
      case 2:
        if (dice() % 3 == 0) evening.servers.luck.lift();
        return;
      case 3:
        return dice() % 2 ? evening.servers.gateway.drop() : evening.servers.room(1 + dice() % 8).drop();
      case 4:
        return goAway();
      case 5:
      case 6:
        return run.stage.keyBack();
      case 7:
        return run.type(any({"qinglan", "qinglan123", "1", "青岚", "999999999999", " ", "\xF0\x9F\x98\x80", "'; --"}));
      case 8:
        return run.stage.press(any({Key::Backspace, Key::Delete, Key::Left, Key::Home, Key::End, Key::Return, Key::Right}));
      case 9:
        return run.drag(anywhere(), anywhere(), upTo(.5));
      case 10:
        if (dice() % 4) return;
        return dice() % 2 ? turnPage() : evening.start();
      case 11:
      case 21:
      case 22:
        return evening.playOn();  // now and then it does what is wanted
      case 12:
      case 13:
      case 14:
        return void(run.tap(anywhere()));
      case 15:
      case 16:
        return void(touchOne<Node>(scene));
      default:
        touchOne<Button>(scene);
    }
  }
  void misfortune() {
    auto luck = Luck(1 + dice() % int(Luck::Noise));
    const char* server = any({"web", "logon", "logonagent", "gateway", "room", "agent"});
    evening.servers.luck.add({server, "", luck, any({0, 0, 2, 10}), any({1, 3, -1})});
  }
  void goAway() {
    device().background(false);
    run.pass(any({1., 1., 5., 30.}));
    // The phone may sleep, too.
    run.wall += any({0., 0., 1000.});
    device().answers[any({"getMapNum", "GetMapNum"})] = any({"", "123456", "chaguan7", "x"});  // a link may bring it back
    device().background(true);
  }
  void turnPage() {
    auto* lobby = evening.lobby();
    if (!lobby || lobby->shows(df::SCENE_LOGON)) return;
    if (evening.table()) return lobby->OnTimeExitGame(100);  // nothing else calls a player away from his table
    lobby->onChangeToDstView(any({SCENE_LOGON, SCENE_GAMELIST, SCENE_ROOMLIST, SCENE_SYSTEM, SCENE_SERVICE, SCENE_OPTION}));
  }

  // ---- The way home

  bool home() { return evening.shows(df::SCENE_GAMELIST) && seenNodes<Modal>(*run.stage.scene()).empty(); }
  void stepHome() {
    auto* lobby = evening.lobby();
    auto dialogs = seenNodes<Modal>(*run.stage.scene());
    if (lobby && lobby->isWaiting())
      run.tap(PopWaitEx::BT_CLOSE);
    else if (!dialogs.empty() && dice() % 2)
      touchOne<Button>(*dialogs.back()) || run.tap(Point{5, 5});
    else if (!evening.shows(df::SCENE_LOGON) || !evening.logOn("qinglan", "qinglan123"))
      run.stage.keyBack();
  }
  void comesHome() {
    evening.servers.luck.lift();
    run.pass(30);
    for (int tries = 0; tries < 60 && !home(); ++tries) {
      stepHome();
      run.pass(3);
      if (std::exchange(evening.quits, 0)) evening.start();
    }
    std::string texts;
    for (auto& text : run.texts()) texts += "[" + text + "] ";
    ASSERT_TRUE(home()) << "no way home from " << texts;
    GlobalUserItem.bAutoLogon = true;  // the phone remembers him, whatever was ticked
    GlobalUserItem.onSaveAccountConfig();
  }
  void begin() {  // anywhere on the road to a score sheet
    evening.servers.accounts.byName("qinglan")->lUserScore = 200000;
    auto steps = dice() % 6;
    if (steps < 1 || !evening.openRooms() || steps < 2 || !evening.sitDown() || steps < 3) return;
    run.tap(GameClientView::BT_START);
    for (auto moves = dice() % 200; moves > 0; --moves) {
      evening.playOn();
      run.pass(.5);
    }
  }
};

}  // namespace

TEST_P(Monkey, LeavesAWayHome) {
  evening.start();
  for (double end = run.stage.now() + 60 * ordered("MINUTES", 2); run.stage.now() < end;) {
    ASSERT_NO_FATAL_FAILURE(comesHome());
    if (dice() % 2) misfortune();
    begin();
    for (int i = 0; i < 100; ++i) {
      act();
      if (std::exchange(evening.quits, 0)) evening.start();  // it was asked whether to end, and said yes
      run.pass(dice() % 16 ? upTo(.5) : upTo(20));
      ASSERT_EQ(evening.quits, 0) << "the client ended by itself";
      ASSERT_TRUE(evening.faults.empty()) << evening.faults.front();
    }
  }
}
INSTANTIATE_TEST_SUITE_P(Seed, Monkey, testing::Range(ordered("FIRST", 1), ordered("FIRST", 1) + ordered("MONKEYS", 4)));
