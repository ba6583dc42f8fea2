/*
 * Plays a thousand seeded hands on a MahjongTable and checks that each score sheet adds up.
 * TestRoom owns the table and passes its messages to three TableMirrors, which are compared with
 * the table's own scene after each step of time and each request. Human seats answer through their
 * mirror, the others are played by the table. At the end explained() rebuilds every seat's score
 * from the lines of the sheet.
 */
#include "practice/table/MahjongTable.h"

#include <numeric>

#include "Hands.h"
#include "TableMirror.h"
#include "stage/Stage.h"

using namespace cmd;

namespace {

// A room with three clients that only know what they are told.
struct TestRoom : TableOwner {
  // One seed feeds both the table and the choices of the human seats, so a failing hand can be
  // played again from its number.
  explicit TestRoom(uint32_t seed) : dice(seed), table(*this, {.cell = 10, .seed = seed}) {}

  void toSeat(Chair c, uint16_t sub, std::string body) override { clients[c].take(sub, body), ++messages[sub]; }
  void toAll(uint16_t sub, std::string body) override {
    for (Chair c = 0; c < PLAYER_COUNT; ++c) toSeat(c, sub, body);
  }
  void refused(Chair c) override { refusals.push_back(c); }
  void handEnded(const std::array<int64_t, PLAYER_COUNT>& scores) override {
    EXPECT_EQ(std::accumulate(scores.begin(), scores.end(), int64_t{0}), 0);
  }

  void pass(double seconds) { stage.advance(stage.now() + seconds), compare(); }
  void compare() {
    // Once the hand is over there is no PlayScene left to compare with.
    if (table.status() != GS_PLAYING) return;
    for (Chair c = 0; c < PLAYER_COUNT; ++c) {
      const auto scene = readRecord<PlayScene>(table.scene(c));
      ASSERT_TRUE(scene);
      clients[c].compare(*scene);
    }
  }
  void send(Chair c, uint16_t sub, const std::string& body) { table.request(c, sub, body), compare(); }
  bool playHand(std::array<bool, PLAYER_COUNT> humans) {
    for (Chair c = 0; c < PLAYER_COUNT; ++c) table.setComputer(c, !humans[c]);
    table.start();
    // At most 2000 steps of half a second, so a hand that hangs ends after 1000 seconds of table
    // time. The failure check is needed because an ASSERT in compare() leaves only compare().
    for (int steps = 0; steps < 2000 && table.status() == GS_PLAYING && !::testing::Test::HasFailure(); ++steps) {
      pass(.5);
      // Each chair is asked in its turn, since the request of one may change what the next has to
      // do.
      for (Chair c = 0; c < PLAYER_COUNT; ++c)
        if (humans[c] && clients[c].mustAct()) {
          const auto [sub, body] = clients[c].act(dice);
          send(c, sub, body);
        }
    }
    return table.status() == GAME_SCENE_FREE;
  }

  Stage stage;
  std::mt19937 dice;
  std::array<TableMirror, PLAYER_COUNT> clients{TableMirror(0), TableMirror(1), TableMirror(2)};
  std::map<uint16_t, int> messages;
  std::vector<Chair> refusals;
  // Declared last, so that the stage and the mirrors its messages go to are built before it and
  // destroyed after it.
  MahjongTable table;
};

// What the lines of the score sheet add up to for one seat.
int64_t explained(const GameEnd& end, Chair s) {
  const int64_t cell = end.lCellScore;
  const auto& own = end.SettlementInfo[s];
  int64_t sum = own.lTransferScore + cell * (own.nWindFanShu[0] + own.nWindFanShu[1] + own.nRainFanShu[0] + own.nRainFanShu[1]);
  int64_t bonusWon = 0, bonusPaid = 0;
  // Gains and losses are kept apart, because the sign decides below which lines count for this
  // seat.
  for (Chair w = 0; w < PLAYER_COUNT; ++w) (end.lZiMoAddScore[w][s] > 0 ? bonusWon : bonusPaid) += end.lZiMoAddScore[w][s];
  sum += bonusWon + bonusPaid;
  if (own.nChiHuFanShu[s] > 0 && end.wProvideUser[s] != s) sum += cell * own.nChiHuFanShu[s];  // won on a discard
  for (Chair other = 0; other < PLAYER_COUNT; ++other) {
    if (other == s) continue;
    const int32_t paid = end.SettlementInfo[other].nChiHuFanShu[s];
    if (end.wProvideUser[other] == s || (bonusPaid < 0 && end.wProvideUser[other] == other)) sum += cell * paid;
    // The entries of those who pay are negative, so subtracting adds them: with a cell of 10, an
    // entry of -3 brings 30.
    if (bonusWon > 0 && own.nChiHuFanShu[other] < 0) sum -= cell * own.nChiHuFanShu[other];
  }
  // A seat that is not ready pays every other seat that one's multiple, and two such seats pay
  // each other. With a cell of 10, a ready seat with a multiple of 4 gets 80 from two that are
  // not.
  for (Chair other = 0; other < PLAYER_COUNT; ++other) {
    if (end.cbUserCardType[s] == TYPE_NOT_READY) sum -= cell * end.cbCheckJiaoBeiShu[other];
    if (end.cbUserCardType[other] == TYPE_NOT_READY) sum += cell * end.cbCheckJiaoBeiShu[s];
  }
  return sum;
}

}  // namespace

TEST(MahjongTable, PlaysEveryHandToASheetThatExplainsItself) {
  std::map<uint16_t, int> messages;
  for (uint32_t seed = 1; seed <= 1000; ++seed) {
    TestRoom room(seed);
    // The seed chooses the humans: seed 1 has seats 0 and 2, seed 4 only seat 1. There is always
    // at least one, since a seed that leaves out seat 0 is even and so includes seat 1.
    ASSERT_TRUE(room.playHand({seed % 4 != 0, seed % 2 == 0, seed % 8 == 1})) << "seed " << seed;
    ASSERT_TRUE(room.refusals.empty()) << "seed " << seed;
    const auto& end = room.clients[0].end;
    ASSERT_TRUE(end);
    for (Chair c = 0; c < PLAYER_COUNT; ++c)
      ASSERT_EQ(end->lGameScore[c], explained(*end, c)) << "seed " << seed << " chair " << c;
    for (const auto& [sub, count] : room.messages) messages[sub] += count;
  }
}
