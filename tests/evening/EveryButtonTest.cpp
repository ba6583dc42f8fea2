// Presses every button that a player can get to, in every edition: each answers, none with "not open yet", and the back key
// leads home from there.
#include <deque>

#include "client/NotOpen.h"
#include "floor/widget/Button.h"
#include "floor/widget/Choices.h"
#include "floor/widget/Scroller.h"
#include "tests/support/Wanderer.h"
#include "tools/evening/Nodes.h"

namespace {

using Names = std::set<std::string>;

const Names MayBeSilent = {
    "GameClientEngine/Button 2",            // the tips, while no tile would complete the hand
    "GameClientEngineVideo/Button 2",       // the same in a replay
    "GameClientEngineVideo/Button at 0,0",  // a head: a replay knows no distances
    "GameClientEngineVideo/Answer",         // any offer: a replay only shows them
    "NBattleCreateLayer/Button 9011",       // minus, at the least number
    "CTeaHouseModifyDlg/Button 700 确定",   // with nothing changed
    "InviteChatLayer/ChannelButton 4",      // on iOS: only Android has a bridge to that app
    "ActiveLayer/Button 2 立即参加",        // the event has no page to go to
};
const Names DeafToBackKey = {"QueryDialog", "SysExitGameLayer", "PopupShopLayer", "FirstNotice"};

struct EveryButton : Wanderer, testing::WithParamInterface<Edition> {
  EveryButton() : Wanderer(GetParam(), 1) {}

  using Road = std::vector<std::string>;  // the taps from the start
  struct Target {
    std::string name;
    Road road;
    bool again = false;  // it was silent the first time
  };
  const DeepStart* start = nullptr;
  std::map<Names, Road> roads;  // the first that led to a screen with these controls
  Road trail;                   // to where he stands
  std::deque<Target> ahead;
  Names known, pressed, silent;

  // ---- One press

  std::optional<Control> inReach(const std::string& name) {
    for (auto& control : controlsInReach(scene()))
      if (control.name == name) return control;
    return {};
  }
  auto state() {  // all that the player, the phone or a server could notice
    std::vector<std::pair<const Node*, double>> nodes;
    std::vector<Picture> pictures;
    for (auto* node : seenNodes<Node>(scene())) {
      auto& [_, mark] = nodes.emplace_back(node, 0);
      if (auto* list = dynamic_cast<Scroller*>(node)) mark = list->offset();
      if (auto* box = dynamic_cast<CheckBox*>(node)) mark = box->on;
      if (auto* sprite = dynamic_cast<Sprite*>(node)) pictures.push_back(sprite->picture);
    }
    return std::tuple(nodes, pictures, run.texts(), run.stage.focus(), device().calls.size(), evening.log.size(), evening.quits);
  }
  void settle() {
    run.pass(.6);
    run.until([&] { return !evening.lobby() || !evening.lobby()->isWaiting(); }, 5);
  }
  bool press(const Control& control) {  // true: it answers
    bool button = dynamic_cast<Button*>(control.node), toldBefore = run.sees(NotOpen);
    auto before = state();
    run.tap(control.place);
    bool answers = !button || run.until([&] { return state() != before; }, .3);
    if (run.stage.focus()) run.type("1");
    settle();
    EXPECT_TRUE(toldBefore || !run.sees(NotOpen)) << "not open: " << control.name;
    EXPECT_TRUE(unharmed()) << control.name;
    trail.push_back(control.name);
    return answers;
  }

  // ---- All of them

  Names lookAround() {
    notePages();
    Names here;
    if (atHome() && start != &deepStart("home")) return here;  // the home page has a start of its own
    for (auto& control : controlsInReach(scene())) here.insert(control.name);
    trail = roads.try_emplace(here, trail).first->second;
    for (auto& name : here)
      if (known.insert(name).second) ahead.push_back({name, trail});
    return here;
  }
  void walk(const Road& road) {
    ASSERT_TRUE(comeHome());
    endGames();
    ASSERT_TRUE(comeHome());
    ASSERT_TRUE(start->go(evening)) << evening.trouble();
    settle();
    trail.clear();
    for (auto& name : road)
      if (auto control = inReach(name)) press(*control);
  }
  Target nextTarget(const Names& here) {  // one that is in reach saves a walk
    auto near = std::ranges::find_if(ahead, [&](auto& one) { return !one.again && here.contains(one.name); });
    bool far = near == ahead.end();
    Target target = far ? ahead.back() : *near;
    ahead.erase(far ? ahead.end() - 1 : near);
    if (far) walk(target.road);
    return target;
  }
  void clearTheWay() {  // for a second try: fills a field, makes room on the number pad, and outwaits a guard against haste
    for (auto* name : {"/Text", "BattleFindLayer/Button 12"})
      if (auto control = controlInReach(scene(), name)) press(*control);
    run.pass(2);
  }
  void pressAll() {
    roads.clear();
    known = pressed;  // what an earlier start has lost sight of gets another chance
    walk({});
    for (auto here = lookAround(); !ahead.empty() && !HasFatalFailure(); here = lookAround()) {
      auto [name, road, again] = nextTarget(here);
      if (again) clearTheWay();
      auto control = inReach(name);
      if (!control) continue;  // a passing offer, or what an earlier press has done away with
      pressed.insert(name);
      if (!press(*control)) again ? void(silent.insert(name)) : ahead.push_front({name, road, true});
    }
  }
};

TEST_P(EveryButton, AnswersAndTheBackKeyLeadsHome) {
  for (auto& one : deepStarts()) {
    start = &one;
    ASSERT_NO_FATAL_FAILURE(pressAll()) << one.name;
  }
  EXPECT_TRUE(comeHome());
  for (auto& name : silent)
    EXPECT_TRUE(MayBeSilent.contains(name) || MayBeSilent.contains(name.substr(0, name.find(' ')))) << "no answer from " << name;
  for (auto& dialog : deafToBackKey) EXPECT_TRUE(DeafToBackKey.contains(dialog)) << "deaf to the back key: " << dialog;
  EXPECT_GT(pressed.size(), 350U) << "the walk has lost its way";
}
INSTANTIATE_TEST_SUITE_P(Editions, EveryButton, testing::ValuesIn(Editions), testing::PrintToStringParamName());

}  // namespace
