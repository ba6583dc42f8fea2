// Whole hands, from the dice to the score sheet: the client's engine and view, played by touch against the practice table.
#include <gtest/gtest.h>

#include "client/Text.h"
#include "practice/table/Scripts.h"
#include "tests/support/EngineTable.h"
#include "tools/evening/TouchPlayer.h"

using namespace cmd;

namespace {

struct Game : TableOwner {
  Game(uint32_t seed, Chair own)
      : seat(run.show<EngineSeat>(own)),
        table(*this, {.cell = 10, .seed = seed}),
        player(run, seat, seat, own, seed),
        twin(seat.add<EngineSeat>(own)) {
    twin.visible = false;
    for (Chair c = 0; c < PLAYER_COUNT; ++c) table.setComputer(c, c != own);
    seat.server = [this](uint16_t sub, std::string body) { post(toTable, sub, std::move(body)); };
    seat.onScene(table.status(), table.scene(own));
  }

  // ---- The line between them
  using Letters = std::deque<std::pair<uint16_t, std::string>>;
  void post(Letters& box, uint16_t sub, std::string body) {
    box.emplace_back(sub, std::move(body));
    seat.after(0, [this, &box] {
      if (box.empty()) return;
      auto [code, bytes] = std::move(box.front());
      box.pop_front();
      &box == &toTable ? table.request(seat.own, code, bytes) : hand(code, bytes);
    });
  }
  void hand(uint16_t sub, const std::string& body) {
    if (sub == SUB_S_GAME_END) end = readRecord<GameEnd>(body);
    seat.onMessage(sub, body);
    if (++messages == cutAfter) reconnect();
  }
  void reconnect() {
    toSeatBox.clear();
    toTable.clear();
    seat.resetGameEngine();
    seat.onScene(table.status(), table.scene(seat.own));
    missedEnd = table.status() == GAME_SCENE_FREE;
  }
  void toSeat(Chair c, uint16_t sub, std::string body) override {
    if (c == seat.own) post(toSeatBox, sub, std::move(body));
  }
  void toAll(uint16_t sub, std::string body) override { toSeat(seat.own, sub, std::move(body)); }
  void refused(Chair c) override { ADD_FAILURE() << "refused a request of chair " << c; }
  void handEnded(const std::array<int64_t, PLAYER_COUNT>&) override {}

  bool quiet() const { return seat.idle() && toSeatBox.empty() && toTable.empty(); }

  // ---- A hand
  void playHand() {
    end.reset();
    table.start();
    double thinks = 1;
    for (int steps = 0; steps < 4000 && !((end || missedEnd) && quiet()); ++steps) {
      run.pass(.25);
      if (!quiet() || seat.status != GS_PLAYING) continue;
      compare();
      if (::testing::Test::HasFailure()) return;
      if (away || !player.mustAct() || (thinks -= .25) > 0) continue;
      ASSERT_TRUE(player.act());
      thinks = double(player.dice() % 8) / 4;
    }
    ASSERT_NE(seat.view().scoreSheetOpen(), missedEnd) << "after " << messages << " messages";
    if (missedEnd) return;
    int64_t score = end->lGameScore[seat.own];
    EXPECT_TRUE(run.sees("." + funex::formatNumberThousands(std::abs(score), "/"))) << score;
  }
  // The server tells a second table what the first one has seen: both must look alike.
  void compare() {
    if (messages == compared || goesToPung()) return;
    compared = messages;
    twin.resetGameEngine();
    twin.onScene(table.status(), table.scene(seat.own));
    ASSERT_EQ(lookAt(seat.view()), lookAt(twin.view())) << "after message " << messages;
    ASSERT_EQ(seat.table().m_cbLeftCardCount, twin.table().m_cbLeftCardCount);
    bool counts = !seat.table().m_cbChiHuCard[seat.own];  // a winner no longer does
    ASSERT_EQ(counts ? seat.table().m_cbDisCard : CardIndex(), counts ? twin.table().m_cbDisCard : CardIndex());
  }
  // The fourth card of a pung lies on the server's pile until nobody wins with it; the player's own table lays it at once.
  bool goesToPung() const {
    return !seat.sent.empty() && seat.table().m_wCurrentUser == INVALID_CHAIR && seat.sent.back().first == SUB_C_OUT_CARD &&
           seat.sent.back().second[1] == OUT_CARD_JIA_GANG;
  }
  void goOn() {  // what a hand has left behind would still be there
    seat.ready = false;
    ASSERT_TRUE(run.tap("继续"));
    ASSERT_TRUE(seat.ready);
    run.pass(2);
    auto after = std::pair(lookAt(seat.view()), nodesOf(seat.view()));
    if (!empty) empty = after;
    ASSERT_EQ(*empty, after);
  }
  static std::size_t nodesOf(const Node& node) {
    std::size_t count = node.visible;
    for (auto& child : node.children()) count += node.visible ? nodesOf(*child) : 0;
    return count;
  }

  Driver run;
  EngineSeat& seat;
  MahjongTable table;
  TouchPlayer player;
  EngineSeat& twin;  // comes back to the table again and again
  Letters toSeatBox, toTable;
  std::optional<GameEnd> end;
  std::optional<std::pair<std::vector<std::string>, std::size_t>> empty;  // the table between hands
  int messages = 0, compared = 0, cutAfter = -1;
  bool away = false;       // the player lets the server play
  bool missedEnd = false;  // the hand ended while the connection was cut
};

}  // namespace

static void playHands(int count) {
  for (Chair own = 0; own < PLAYER_COUNT; ++own) {
    Game game(own + 1u, own);
    for (int hand = 0; hand < count / PLAYER_COUNT; ++hand) {
      SCOPED_TRACE("chair " + std::to_string(own) + " hand " + std::to_string(hand));
      game.away = hand % 7 == 3;
      game.playHand();
      if (::testing::Test::HasFailure()) return;
      game.goOn();
      if (::testing::Test::HasFailure()) return;
    }
  }
}

TEST(WholeHands, ReachTheirSheetAndLeaveNothingBehind) { playHands(21); }
TEST(WholeHands, DISABLED_ThousandHands) { playHands(1002); }

// Whenever the connection is lost, the hand goes on from the table that the server describes.
TEST(WholeHands, SurviveALineCutAtEveryMessage) {
  for (int cut = 1;; ++cut) {
    SCOPED_TRACE("cut after message " + std::to_string(cut));
    Game game(7, 1);
    game.cutAfter = cut;
    game.playHand();
    ASSERT_FALSE(HasFailure());
    if (game.messages < cut) break;
  }
}

// Whatever a finger does, the hand goes on, and the server finds nothing wrong with what it asks for.
TEST(WholeHands, BearAnyTouch) {
  std::mt19937 dice(1);
  auto any = [&dice](int count) { return int(dice() % unsigned(count)); };
  for (uint32_t seed = 0; seed < 60; ++seed) {
    SCOPED_TRACE(seed);
    Game game(seed, Chair(seed % PLAYER_COUNT));
    auto names = scriptNames();
    auto hand = scriptedHand(names[seed / 2 % names.size()], game.seat.own);
    if (seed % 2) game.table.script(hand->wall, hand->banker);
    game.table.start();
    for (int steps = 0; steps < 4000 && !game.end; ++steps) {
      Point card{table::handX(1 + any(table::Drawn)), 60}, offer{569. + 150 * any(5), 255};
      Point anywhere{double(any(1334)), double(any(650))};
      Point where = any(4) ? card : any(3) ? offer : anywhere;
      game.run.pass(.2);
      for (int taps = any(3); taps; --taps) game.run.tap(where);
      if (!any(20)) game.seat.onTrustee(any(2));
      ASSERT_FALSE(::testing::Test::HasFailure());
    }
    ASSERT_TRUE(game.end);
  }
}

TEST(WholeHands, TurnTouchesIntoExactRequests) {
  struct Step {
    const char* button;  // none: a card is played, or the engine acts by itself
    CardData card;       // to be picked or played
    uint16_t sub;
    std::string bytes;
  };
  struct Case {
    std::string_view script;
    std::vector<Step> steps;
  };
  std::string pass(4, '\0'), decline(2, '\0'), win{"\x40\0\0\0", 4};
  std::vector<Case> cases{
      {"report", {{"报", 0x26, 8, "\x26\x01"}, {"胡", 0, 2, win}}},
      {"request",
       {{"过", 0, 8, decline}, {"请", 0, 2, {"\x20\x27\x27\0", 4}}, {nullptr, 0, 1, "\x27\x02"}, {nullptr, 0, 2, win}}},
      {"two winners", {{"过", 0, 8, decline}, {"胡", 0, 2, win}}},
      {"two gangs",
       {{"碰", 0, 2, "\x02\x15\x15\x15"}, {"过", 0, 0, ""}, {nullptr, 0x13, 1, {"\x13\0", 2}}, {"杠", 0x15, 1, "\x15\x01"}}},
      {"two gangs",
       {{"碰", 0, 2, "\x02\x15\x15\x15"},
        {"过", 0, 0, ""},
        {nullptr, 0x13, 1, {"\x13\0", 2}},
        {"杠", 0x28, 2, "\x04\x28\x28\x28"}}},
  };
  for (auto& [script, steps] : cases) {
    SCOPED_TRACE(script);
    Game game(3, 2);
    auto hand = scriptedHand(script, 2);
    game.table.script(hand->wall, hand->banker);
    game.table.start();
    std::size_t done = 0;
    for (auto& [button, card, sub, bytes] : steps) {
      auto turn = [&, b = button] { return b ? game.run.sees(b) : game.seat.sent.size() > done || game.player.mustAct(); };
      ASSERT_TRUE(game.run.until([&] { return game.quiet() && turn(); }, 60)) << (button ? button : "");
      if (button) game.run.tap(button);
      ASSERT_TRUE(!card || (button ? game.player.pick(card) : game.player.letGo(card)));
      if (!sub) continue;
      ASSERT_GT(game.seat.sent.size(), done);
      EXPECT_EQ(game.seat.sent[done++], std::pair(sub, bytes));
    }
  }
}
