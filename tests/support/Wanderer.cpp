/*
 * Leads a player through the whole client by what stands on the screen, and brings him back to the
 * home page from wherever he is. comeHome() repeats small steps, each chosen afresh from the page
 * and dialog on top, until atHome() holds. On the way the classes of pages and dialogs are noted,
 * and neverSeen() sets them against those declared in the sources. unharmed() reads the log
 * between the walks.
 */
#include "tests/support/Wanderer.h"

#include <filesystem>
#include <regex>

#include "client/Dialog.h"
#include "floor/store/Files.h"
#include "floor/widget/Button.h"
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/lobby/view/PopWaitEx.h"
#include "plaza/logon/view/LogonModeView.h"
#include "plaza/logon/view/LogonView.h"
#include "practice/world/PrivateTables.h"
#include "tools/evening/Nodes.h"

Wanderer::Wanderer(Edition edition, unsigned seed)
    : BadLuckEvening(edition.platform, shipped(std::string("profiles/") + edition.profile + ".json"), seed) {
  evening.start();
}

void Wanderer::TearDown() {
  static constexpr std::size_t Tail = 6000;
  // Taking the larger size first keeps the subtraction from wrapping: a log of 10000 is shown from
  // 4000 on, one of 500 from 0.
  if (HasFailure()) std::cerr << evening.log.substr(std::max(evening.log.size(), Tail) - Tail);
}

testing::AssertionResult Wanderer::unharmed() {
  if (!evening.faults.empty()) return testing::AssertionFailure() << evening.faults.front();
  // The mark moves to the end of the log, so a line is judged once.
  std::istringstream lines(evening.log.substr(std::exchange(logRead_, evening.log.size())));
  for (std::string line; std::getline(lines, line);) {
    bool earlierPhone = line.find("missing: /") != line.npos && line.find(phone.path) == line.npos;  // its folder is gone
    if (line.find("- missing:") != line.npos && !earlierPhone) return testing::AssertionFailure() << line;
  }
  return testing::AssertionSuccess();
}

std::set<std::string> Wanderer::questionsSince(std::size_t logSize) const {
  std::set<std::string> all;
  std::istringstream words(evening.log.substr(logSize));
  for (std::string word, door, step; words >> word;)
    if (word == "Asked-" && words >> door >> step) all.insert(door + ":" + step);
  return all;
}

// ---- The way home

bool Wanderer::atHome() { return evening.shows(df::SCENE_GAMELIST) && !topModal(scene()); }

testing::AssertionResult Wanderer::comeHome() {
  evening.servers.luck.lift();
  for (int tries = 0; tries < 60; ++tries) {
    refill();
    // Back presses can quit the client, so it is started again and the count set back to 0.
    if (std::exchange(evening.quits, 0)) evening.start();
    if (atHome()) return testing::AssertionSuccess();
    notePages();
    stepHome();
    // Short pauses first, then long ones for whatever needs time: 10 times .4 and 50 times 3 make
    // 154 seconds besides the steps.
    run.pass(tries < 10 ? .4 : 3);
  }
  auto failure = testing::AssertionFailure() << "no way home from";
  for (auto& text : run.texts()) failure << " [" << text << "]";
  return failure;
}

void Wanderer::refill() {  // whatever he has spent or changed, all roads stay open
  account.szLogonPass = atFirst_.szLogonPass;
  account.lUserScore = atFirst_.lUserScore;
  account.lUserIngot = atFirst_.lUserIngot;
  account.lUserMedal = 500;
  account.lUserRoomCard = 50;
}

void Wanderer::stepHome() {
  auto* modal = topModal(scene());
  if (!evening.lobby()) {
    passStartUp();
  } else if (dynamic_cast<PopWaitEx*>(modal)) {
    // A wait dialog gets 2 seconds to go by itself before its close button is tapped.
    if (!run.until([&] { return topModal(scene()) != modal; }, 2)) run.tap(PopWaitEx::BT_CLOSE);
  } else if (!modal && evening.shows(df::SCENE_LOGON) && (run.find(LogonView::BT_LOGON) || findNode<LogonModeView>(scene()))) {
    if (!evening.logOn("qinglan", "qinglan123")) pressBack();
  } else {
    pressBack();
    finishGame();
  }
}

void Wanderer::passStartUp() {  // he wants no update, and comes back from the page that offers one
  if (topModal(scene())) return void(run.tap("取消") || run.tap("确定"));
  // Going to the background and back is left for the case that 30 seconds bring neither lobby nor
  // dialog.
  if (run.until([&] { return evening.lobby() || topModal(scene()); }, 30) || !device().background) return;
  device().background(false);
  device().background(true);
}

void Wanderer::pressBack() {
  auto* before = topModal(scene());
  // Noted before the key, which may destroy the dialog. Another could then stand at the same
  // address, so the class is compared as well.
  auto name = before ? className(*before) : "";
  auto below = seenNodes<Modal>(scene()).size();
  run.stage.keyBack();
  run.pass(.6);
  auto* now = topModal(scene());
  if (!now || dynamic_cast<PopWaitEx*>(now)) return;
  bool stays = now == before && className(*now) == name;
  if (stays) deafToBackKey.insert(name);
  // A dialog that ignores the key, or a new one that asks about leaving, has to be answered.
  if (stays || seenNodes<Modal>(scene()).size() > below) sayYes();
}

void Wanderer::sayYes() {
  notePages();
  // Tried in this order, and the first within reach wins. Failing these come the dialog's close
  // control and then any button.
  for (const char* yes : {"确定", "同意", "返回", "退出", "离开"})
    if (auto control = controlInReach(scene(), yes)) return void(run.tap(control->place));
  auto* dialog = dynamic_cast<Dialog*>(topModal(scene()));
  if (dialog && dialog->style.close && run.tap(*dialog->style.close)) return;
  if (auto control = controlInReach(scene(), "/Button")) run.tap(control->place);
}

// Matches and private tables hold their players. He plays the hand out; then he is out of the match, or the table is dissolved.
void Wanderer::finishGame() {
  auto plays = [&] { return evening.table() && evening.seat() && evening.seat()->table->playing(); };
  if (plays() && topModal(scene())) return;
  for (double end = run.stage.now() + 900; plays() && run.stage.now() < end; run.pass(1)) {
    // Any dialog but the score sheet stops the play, and the next step home deals with it.
    if (topModal(scene()) && !evening.sheet()) return;
    if (auto* entrant = evening.servers.room(10).user(account.dwUserID)) entrant->record.lScore = -1000000;
    evening.playOn();
  }
  if (!evening.table() || plays()) return;
  auto& tables = evening.servers.world.get<PrivateTables>();
  for (auto& table : tables.all())
    if (auto* own = tables.byNumber(table.info.dwMappedNum); own->player(account.dwUserID) && !own->hands.empty())
      return tables.close(*own);
}

void Wanderer::endGames() {
  auto& tables = evening.servers.world.get<PrivateTables>();
  auto his = [&](auto& table) { return table.info.dwOwnerID == account.dwUserID || table.player(account.dwUserID); };
  // Searches from the start after each close, so no iterator is used across the change. The loop
  // relies on close() leaving the table no longer his.
  for (auto table = tables.all().begin(); (table = std::ranges::find_if(tables.all(), his)) != tables.all().end();)
    tables.close(*tables.byNumber(table->info.dwMappedNum));
  // At most 500 steps of 2 seconds for the seat to be given up.
  for (int i = 0; i < 500 && evening.seat(); ++i) {
    run.stage.advance(run.stage.now() + 2);  // cheaper than pass(), which listens after each frame of an ornament
    run.pass(0);
  }
}

// ---- Pages and dialogs

static std::set<std::string> seen;

// The set belongs to the process and not to one Wanderer, so it gathers over all walks.
void Wanderer::notePages() {
  for (auto* page : seenNodes<Page>(scene())) seen.insert(className(*page));
  for (auto* dialog : seenNodes<Modal>(scene())) seen.insert(className(*dialog));
}

static std::map<std::string, std::string> firstBases() {  // by class, as the sources declare them
  // Takes the class and its first base: "class Shop : public Page {" gives Shop and Page. The
  // declaration must stand on one line.
  static const std::regex Declaration(R"(\s*(?:class|struct) (?:\w+::)?(\w+)(?: final)? : (?:public )?(\w+).*)");
  std::map<std::string, std::string> bases;
  // Relative paths, so the test has to run from the folder that holds these three.
  for (auto* top : {"client", "plaza", "game"})
    for (auto& file : std::filesystem::recursive_directory_iterator(top)) {
      std::istringstream lines(file.is_regular_file() ? readFile(file.path()).value_or("") : "");
      std::smatch found;
      // The plain search comes first and spares most lines the slower regex.
      for (std::string line; std::getline(lines, line);)
        if (line.find(" : ") != line.npos && std::regex_match(line, found, Declaration)) bases[found[1]] = found[2];
    }
  return bases;
}

std::vector<std::string> Wanderer::neverSeen() {
  auto bases = firstBases();
  std::set<std::string> derivedFrom;
  for (auto& [name, base] : bases) derivedFrom.insert(base);
  std::vector<std::string> never;
  for (auto [name, root] : bases) {
    while (root != "Page" && bases.contains(root)) root = bases[root];
    if ((root == "Page" || root == "Modal") && !derivedFrom.contains(name) && !seen.contains(name)) never.push_back(name);
  }
  return never;
}
