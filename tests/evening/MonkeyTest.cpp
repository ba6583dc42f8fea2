// A monkey at the client: it touches, types, waits, goes away and comes back, and understands nothing, while the servers
// misbehave. Once they are well again, a player finds home from wherever it has led him. Each seed is a monkey of its own, and
// the seeds take turns at the profiles and platforms:
//   ./check monkey 7100 50              fifty monkeys of ten minutes each, with everything on
//   PROFILES=2 ./check monkey 7100 50   every other three of them with the edition's profile
#include <cstdlib>

#include "floor/widget/TextField.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/user/GlobalUserItem.h"
#include "practice/world/PrivateTables.h"
#include "practice/world/SampleClubs.h"
#include "tests/support/Wanderer.h"
#include "tools/evening/Nodes.h"

static int ordered(const char* name, int otherwise) {
  const char* text = std::getenv(name);
  return text ? std::atoi(text) : otherwise;
}

namespace {

struct Monkey : Wanderer, testing::WithParamInterface<int> {
  // PROFILES=1 keeps to the first profile, which has everything on.
  Monkey() : Wanderer(Editions[GetParam() % (3 * ordered("PROFILES", 2))], unsigned(GetParam())) {}
  static void TearDownTestSuite() {
    std::cout << "never seen:";
    for (auto& name : neverSeen()) std::cout << " " << name;
    std::cout << std::endl;
  }

  std::mt19937 dice{unsigned(GetParam())};
  std::map<std::string, int> touches;  // by control

  template <class T>
  T any(std::initializer_list<T> all) {
    return all.begin()[dice() % all.size()];
  }
  auto& oneOf(const auto& all) { return *std::next(all.begin(), long(dice() % all.size())); }
  double upTo(double most) { return std::uniform_real_distribution(0., most)(dice); }
  Point anywhere() { return {upTo(Screen.w), upTo(Screen.h)}; }

  void act() {
    switch (dice() % 32) {
      case 0:
        return misfortune();
      case 1:
        return evening.servers.luck.lift();
      case 2:
        return dice() % 2 ? cutLine() : goAway();
      case 3:
        if (dice() % 4) return;
        return dice() % 2 ? interrupt() : evening.start();
      case 4:
      case 5:
        return run.stage.keyBack();
      case 6:
        return run.stage.press(any({Key::Backspace, Key::Delete, Key::Left, Key::Home, Key::End, Key::Return, Key::Right}));
      case 7:
        return run.drag(anywhere(), anywhere(), upTo(.5));
      case 8:
      case 9:
      case 10:
        return evening.playOn();  // now and then it does what is wanted
      case 11:
        return void(run.tap(anywhere()));
      case 12:
        if (auto* node = oneOf(seenNodes<Node>(scene()))) run.tap(node->toStage(node->middle()));
        return;
      default:
        touchControl();
    }
  }
  void touchControl() {  // it is curious: mostly what it has touched least
    auto controls = controlsInReach(scene());
    if (controls.empty()) return run.pass(1);
    std::ranges::shuffle(controls, dice);
    auto control =
        dice() % 4 ? *std::ranges::min_element(controls, {}, [&](auto& one) { return touches[one.name]; }) : controls[0];
    ++touches[control.name];
    say("Monkey", "touches", control.name);
    if (dice() % 16 == 0) return run.drag(control.place, control.place, upTo(3));  // holds it
    for (int taps = any({1, 1, 1, 1, 2}); taps > 0; --taps) run.tap(control.place);
    if (run.stage.focus()) run.type(dice() % 4 ? anyText() : anyNumber());
  }
  std::string anyText() {
    return any(
        {"qinglan", "qinglan123", "1", "5", "1000", "13800138000", "青岚", "999999999999", " ", "\xF0\x9F\x98\x80", "'; --"});
  }
  std::string anyNumber() {  // of a room, a club or a replay
    auto& tables = evening.servers.world.get<PrivateTables>().all();
    if (tables.empty() || dice() % 2) return std::to_string(any({OwnClub, JoinedClub, OtherClub, 1001U}));
    return std::to_string(oneOf(tables).info.dwMappedNum);
  }

  void misfortune() {
    auto luck = Luck(1 + dice() % int(Luck::Noise));
    const char* server = any({"web", "logon", "logonagent", "gateway", "room", "agent"});
    evening.servers.luck.add({server, "", luck, any({0, 0, 2, 10}), any({1, 1, 3, -1})});
  }
  void cutLine() {
    if (dice() % 2) return evening.servers.gateway.drop();
    for (auto& room : evening.servers.rooms) room.drop();
  }
  void goAway() {
    device().background(false);
    run.pass(any({1., 1., 5., 30.}));
    run.stage.turn(run.stage.now() + any({0., 0., 0., 0., 1000.}));  // the phone may sleep, too
    auto link = any<std::string>({"", "", "x", anyNumber(), "chaguan" + anyNumber(), "V" + anyNumber()});  // which brings it back
    device().answers["getMapNum"] = device().answers["GetMapNum"] = link;
    device().background(true);
  }
  void interrupt() {
    auto* lobby = evening.lobby();
    if (!lobby || lobby->shows(df::SCENE_LOGON)) return;
    if (evening.table()) return lobby->OnTimeExitGame(100);  // nothing else calls a player away from his table
    lobby->onChangeToDstView(any({SCENE_LOGON, SCENE_GAMELIST, SCENE_ROOMLIST, SCENE_SYSTEM, SCENE_SERVICE, SCENE_OPTION}));
  }

  void begin() {
    GlobalUserItem.bAutoLogon = true;  // the phone remembers him, whatever was ticked
    GlobalUserItem.onSaveAccountConfig();
    if (dice() % 4) endGames();
    auto& start = dice() % 3 ? oneOf(deepStarts()) : deepStart("home");
    say("Monkey", "starts at", start.name);
    start.go(evening);  // where it does not get through, it starts on the way
    for (auto moves = any({0, 0, 10, 100}); moves > 0 && evening.table(); --moves) evening.playOn(), run.pass(.5);
  }
};

}  // namespace

TEST_P(Monkey, LeavesAWayHome) {
  ASSERT_TRUE(comeHome());
  for (double left = 60 * ordered("MINUTES", 2); left > 0;) {
    begin();
    double since = run.stage.now();
    for (int i = 0; i < 60; ++i) {
      notePages();
      act();
      if (std::exchange(evening.quits, 0)) evening.start();  // it was asked whether to end, and said yes
      run.pass(dice() % 32 ? upTo(.5) : upTo(20));
      ASSERT_EQ(evening.quits, 0) << "the client ended by itself";
      ASSERT_TRUE(unharmed());
    }
    left -= run.stage.now() - since;
    ASSERT_TRUE(comeHome());
    ASSERT_TRUE(unharmed());
  }
}
INSTANTIATE_TEST_SUITE_P(Seed, Monkey, testing::Range(ordered("FIRST", 1), ordered("FIRST", 1) + ordered("MONKEYS", 6)),
                         testing::PrintToStringParamName());
