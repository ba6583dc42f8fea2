// The real engine with its real view at a seat of the practice table, on the driver's clock. A message takes one turn.
#pragma once
#include <gtest/gtest.h>

#include <deque>

#include "floor/drive/Driver.h"
#include "game/sparrowkvmj/engine/TableEngine.h"
#include "game/sparrowkvmj/view/CardStrip.h"
#include "plaza/media/VoiceControl.h"
#include "practice/table/MahjongTable.h"

// One player's page: what a room does for it, without any room.
struct EngineSeat : Scene, TableEngine {
  // Fills the chairs with users 100, 101 and so on before openTable, so the room is complete when
  // the view opens on it.
  explicit EngineSeat(Chair own = 0) : own(own) {
    for (Chair c = 0; c < cmd::PLAYER_COUNT; ++c) {
      users[c].dwUserID = 100u + c;
      users[c].szNickName = std::string("玩家") + char('A' + c);
      users[c].cbUserStatus = df::US_SIT;
    }
    VoiceControl.bVoiceAble = false;  // a thousand hands are played in silence
    openTable(*this);
  }
  ~EngineSeat() override { VoiceControl.bVoiceAble = true; }
  GameClientView& view() { return *view_; }

  // ---- The room
  uint16_t getMeChairID() const override { return own; }
  uint16_t getTableID() const override { return 4; }
  // Chairs from seated upwards count as empty: with seated at 1, chair 1 gives nullptr whatever
  // users holds there.
  const ClientUserItem* getUserItem(uint16_t c) const override { return c < seated ? &users[c] : nullptr; }
  void queryUserInfo() override { ++queries; }
  uint16_t getGameStatus() const override { return status; }
  void setGameStatus(uint16_t now) override { status = now; }
  bool userReady() override { return ready = true; }
  void leaveGame(const std::string& reason) override { left.push_back(reason); }
  // The copy goes into sent first because the body is then moved away, so code inside server
  // already finds the message on record.
  void sendGame(uint16_t sub, std::string body) override {
    sent.emplace_back(sub, body);
    if (server) server(sub, std::move(body));
  }
  // Takes the place of a clock still running. The full time is shown at once, and the first tick a
  // second later shows one less.
  void setGameClock(uint16_t chair, int id, int seconds) override {
    clock = {chair, id, seconds};
    ticks_.every(1, [this] { tick(); });
    view_->onUpdataClockView(switchViewChairID(chair), seconds);
  }
  void killGameClock() override {
    clock = {};
    ticks_.stop();
    view_->onUpdataClockView(cmd::INVALID_CHAIR, 0);
  }
  void playSound(std::string_view file) override { sounds.emplace_back(file); }
  void showMatchSetting(bool onlyRank) override { matchResults.push_back(onlyRank); }

  // ---- The page
  void changeDesk() override {}
  void onInvited() override {}
  void onShowOptions() override {}
  void onShowGameGps(int) override {}
  void onQueryExitGame() override {}
  void onExitGame() override { leaveGame({}); }
  bool isMatchMode() const override { return match; }
  bool isBattleMode() const override { return battle; }
  bool isVideoMode() const override { return false; }
  std::string getRoomName() const override { return "连环扣 初级场"; }
  int getBattery() const override { return 90; }

  // Gives the engine the record as raw bytes, so it has to decode them as it would a server's
  // message.
  template <class Record>
  void hear(const Record& record) {
    onMessage(Record::Sub, bytesOf(record));
  }

  Chair own;
  std::array<ClientUserItem, cmd::GAME_PLAYER> users;
  int seated = cmd::PLAYER_COUNT, queries = 0;
  uint16_t status = cmd::GAME_SCENE_FREE;
  bool ready = false, match = false, battle = false;
  std::vector<std::string> left, sounds;
  std::vector<bool> matchResults;
  std::vector<std::pair<uint16_t, std::string>> sent;
  // Optional: while it is unset, what the engine sends is only gathered in sent.
  std::function<void(uint16_t, std::string)> server;
  // INVALID_CHAIR with zero seconds means that no clock runs; killGameClock goes back to this.
  struct {
    uint16_t chair = cmd::INVALID_CHAIR;
    int id = 0, seconds = 0;
  } clock;

 private:
  // Counts one second down. The old clock is copied out first because onEventGameClockInfo may set
  // or kill it. From 2 seconds the engine is told 1 and the clock goes on unless the engine
  // returns true; from 1 it is told 0 and the clock is killed. A new clock with another id or time
  // is left running.
  void tick() {
    auto [chair, id, seconds] = clock;
    clock.seconds = seconds - 1;
    view_->onUpdataClockView(switchViewChairID(chair), seconds - 1);
    bool stops = onEventGameClockInfo(chair, seconds - 1, id);
    bool same = clock.id == id && clock.seconds == seconds - 1;  // the engine may have set another one
    if (same && (stops || seconds <= 1)) killGameClock();
  }
  Timer ticks_;
};

// All that lies on the table and all that can be pressed, as lines that can be compared.
inline void see(const Node& node, std::vector<std::string>& lines) {
  // Cards 17 and 18 in a pile give "pile 17 18 | 0". The number behind the bar is the end of a
  // laid hand or the mark of a single card, and 0 elsewhere.
  auto cards = [&lines](const char* what, const std::vector<CardData>& list, int apart = 0) {
    std::string line = what;
    for (CardData card : list) line += " " + std::to_string(card);
    lines.push_back(line + " | " + std::to_string(apart));
  };
  // A hidden node hides its children too, so the walk stops here.
  if (!node.visible) return;
  if (auto* pile = dynamic_cast<const DisCard*>(&node)) cards("pile", pile->cards);
  if (auto* hand = dynamic_cast<const TableCard*>(&node); hand && !hand->cards.empty())
    cards(hand->mask ? "laid, masked" : "laid", hand->cards, hand->end);
  if (auto* hand = dynamic_cast<const SideHand*>(&node)) cards("backs", {hand->shown.begin(), hand->shown.end()});
  if (auto* melds = dynamic_cast<const WeaveCard*>(&node))
    for (auto& faces : melds->melds) cards("meld", faces);
  if (auto* face = dynamic_cast<const CardFace*>(&node)) {
    // The mark is the face's first child; the check for children must come first because front()
    // needs one.
    bool marked = !face->children().empty() && face->children().front()->visible;
    cards("card", {face->card}, marked);
  }
  if (node.tag >= 0) lines.push_back("button " + std::to_string(node.tag));
  // Children follow their parent in tree order, so the same cards in another order give different
  // lines.
  for (auto& child : node.children()) see(*child, lines);
}
inline std::vector<std::string> lookAt(const Node& table) {
  std::vector<std::string> lines;
  see(table, lines);
  return lines;
}
