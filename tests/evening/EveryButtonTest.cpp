// Presses every button that a player can get to, in every edition: each answers and leads where EveryButton.txt says, none to
// "not open yet", and the back key leads home from there.
#include <deque>
#include <ranges>

#include "client/NotOpen.h"
#include "floor/store/Files.h"
#include "floor/widget/Button.h"
#include "floor/widget/Choices.h"
#include "floor/widget/Scroller.h"
#include "plaza/logon/view/LogonModeView.h"
#include "tests/support/Leads.h"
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

bool mayBeSilent(const std::string& name) {
  return MayBeSilent.contains(name) || MayBeSilent.contains(name.substr(0, name.find(' ')));
}

struct EveryButton : Wanderer, testing::WithParamInterface<Edition> {
  EveryButton() : Wanderer(GetParam(), 1) {}

  using Road = std::vector<std::string>;  // the taps from the start
  struct Target {
    std::string name;
    Road road;
    bool again = false;  // the first press did not do what it should
  };
  const DeepStart* start = nullptr;
  std::map<Names, Road> roads;  // the first that led to a screen with these controls
  Road trail;                   // to where he stands
  std::deque<Target> ahead;
  Names known, sighted, proved;
  std::map<std::string, std::string> faults;  // by control: what its last press did wrong
  const Leads leads{readFile("tests/evening/EveryButton.txt").value_or("")};
  const Signs edition{GetParam().profile, GetParam().platform};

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
  struct Before {
    std::vector<std::string> stack;
    Names classes;
    std::size_t calls, log;
  };
  Before note() {
    Before now{{}, {}, device().calls.size(), evening.log.size()};
    for (auto* node : seenNodes<Node>(scene())) {
      now.classes.insert(className(*node));
      if (dynamic_cast<Page*>(node) || dynamic_cast<Modal*>(node)) now.stack.push_back(className(*node));
    }
    return now;
  }
  Signs signsSince(const Before& before) {
    auto now = note();
    auto signs = edition;
    std::ranges::set_difference(now.classes, before.classes, std::inserter(signs, signs.end()));
    if (now.stack == before.stack) signs.insert("stays");
    if (now.stack.size() < before.stack.size() &&
        std::ranges::equal(now.stack, before.stack | std::views::take(now.stack.size())))
      signs.insert("closes");
    for (auto& call : device().calls | std::views::drop(before.calls)) signs.insert("phone:" + call.method);
    for (auto& question : questionsSince(before.log)) signs.insert("asks" + question.substr(question.find(':')));
    for (auto& text : run.texts()) signs.insert(text);
    return signs;
  }
  std::string pressAndJudge(const Control& control) {  // empty: it has done what it should
    auto before = note();
    bool answers = press(control);
    if (!answers && !mayBeSilent(control.name)) return "no answer";
    auto row = leads.rowOf(control.name);
    auto lead = row.empty() ? Lead() : leads.rows.at(row);
    auto signs = signsSince(before);
    if (lead.fits(signs)) return {};
    auto fault = "should lead to \"" + lead.text + "\", but:";
    for (auto& sign : signs) fault += " " + sign;
    return fault;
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
    sighted.insert(here.begin(), here.end());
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
  void clearTheWay() {  // for a second try: fills a field, makes room on the number pad, agrees, and outwaits a throttle
    if (auto* chooser = findNode<LogonModeView>(scene())) {
      findNode<CheckBox>(*chooser)->on = true;
      evening.servers.luck.add("logon:platform:refuse");  // he stays who he is
    }
    for (auto* name : {"/Text", "BattleFindLayer/Button 12"})
      if (auto control = controlInReach(scene(), name)) press(*control);
    run.pass(2);
  }
  void pressAll() {
    roads.clear();
    known = proved;  // what an earlier start has lost sight of, or pressed at the wrong moment, gets another chance
    walk({});
    for (auto here = lookAround(); !ahead.empty() && !HasFatalFailure(); here = lookAround()) {
      auto [name, road, again] = nextTarget(here);
      if (again) clearTheWay();
      auto control = inReach(name);
      if (!control) continue;  // a passing offer, or what an earlier press has done away with
      if ((faults[name] = pressAndJudge(*control)).empty())
        proved.insert(name);
      else if (!again)
        ahead.push_front({name, road, true});
    }
  }
};

TEST_P(EveryButton, LeadsWhereItShouldAndTheBackKeyLeadsHome) {
  for (auto& one : deepStarts()) {
    start = &one;
    ASSERT_NO_FATAL_FAILURE(pressAll()) << one.name;
  }
  EXPECT_TRUE(comeHome());
  auto unmet = leads.rows;
  for (auto& name : sighted) {
    EXPECT_TRUE(proved.contains(name)) << name << ": " << (faults.contains(name) ? faults[name] : "never pressed");
    unmet.erase(leads.rowOf(name));
  }
  if (edition == Signs{"everything", "ios"})  // the others lack many controls
    for (auto& [row, lead] : unmet) EXPECT_FALSE(lead.possibleIn(edition)) << "never seen: " << row;
  for (auto& dialog : deafToBackKey) EXPECT_TRUE(DeafToBackKey.contains(dialog)) << "deaf to the back key: " << dialog;
  EXPECT_GT(proved.size(), 350U) << "the walk has lost its way";
}
INSTANTIATE_TEST_SUITE_P(Editions, EveryButton, testing::ValuesIn(Editions), testing::PrintToStringParamName());

}  // namespace
