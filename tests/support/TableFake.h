// A mahjong table without an engine: it notes what the player's touches ask for.
#pragma once
#include <string>
#include <vector>

#include "floor/drive/Driver.h"
#include "game/sparrowkvmj/view/GameClientView.h"

// A test sets the four flags to choose what kind of table the view believes in, touches the view,
// and compares heard() with the lines it expects.
struct TableFake : TableScene {
  std::vector<std::string> calls;
  bool match = false, battle = false, video = false, share = false;
  ScoreView* shared = nullptr;  // the sheet that asked to be shared
  // Empties the list as it hands it over, so the next call tells only of what came since.
  std::vector<std::string> heard() { return std::exchange(calls, {}); }

  template <class... A>
  void note(const char* name, A... numbers) {
    // The numbers follow the name in decimal, cards and flags too: card 0x11 from slot 2 gives
    // "out 17 2", a trustee switched on "trustee 1".
    std::string line = name;
    ((line += " " + std::to_string(int(numbers))), ...);
    calls.push_back(line);
  }
  void onOutCard(CardData c, int slot) override { note("out", c, slot); }
  // Slot first here, while "out" has the card first.
  void onShowFanTips(int slot, CardData c) override { note("tips", slot, c); }
  void onCloseFanTips() override { note("no tips"); }
  void onUserAction(uint8_t code) override { note("action", code); }
  void onOperateSelected(const SelectCardInfo& c) override { note("choice", c.cbActionMask, c.cbActionCard); }
  void onStartGame(NextHand mode) override { note("start", int(mode)); }
  void changeDesk() override { note("change"); }
  void onInvited() override { note("invite"); }
  void onTrustee(bool on) override { note("trustee", on); }
  void onQuickChat(int phrase) override { note("phrase", phrase); }
  void onShowOptions() override { note("options"); }
  void onShowGameGps(int view) override { note("gps", view); }
  void onQueryExitGame() override { note("ask to leave"); }
  void onExitGame() override { note("leave"); }
  void beginGameAction() override { note("go on"); }
  bool isMatchMode() const override { return match; }
  bool isBattleMode() const override { return battle; }
  bool isVideoMode() const override { return video; }
  bool canShareScore() const override { return share; }
  // Leaves no line in calls. The pointer is good only as long as the sheet lives.
  void onShareScore(ScoreView& sheet) override { shared = &sheet; }
  std::string getRoomName() const override { return "连环扣 初级场"; }
  int getBattery() const override { return 90; }
  // Sounds share the list with the requests, under their bare file names, so their order among
  // them is kept.
  void playSound(std::string_view file) override { calls.push_back(std::string(file)); }
};

// The engine is declared first because the view is handed a reference to it.
struct TableStage : Scene {  // the view with its fake engine, as one scene
  TableFake engine;
  GameClientView& view = add<GameClientView>(at(0, 0, BottomLeft), engine);
};
