/*
 * Plays whole hands of the practice table against three TableMirror clients. The table talks to
 * TestRoom through TableOwner; each message goes to the seat's mirror and into a log, and after
 * each step the mirrors are compared with the scene that the table would send to a returning
 * player. Time moves only through pass, and the dice and the table share a seed, so a failing seed
 * can be replayed. Scripted walls fix the cards where a test needs a certain hand. A script has to
 * be set before start.
 */
#include "practice/table/MahjongTable.h"

#include <numeric>

#include "floor/stage/Stage.h"
#include "practice/table/Scripts.h"
#include "tests/support/TableMirror.h"

using namespace cmd;

namespace {

// A room with three clients that only know what they are told.
struct TestRoom : TableOwner {
  explicit TestRoom(uint32_t seed) : dice(seed), table(*this, {.cell = 10, .seed = seed}) {}

  // The client reads the body first, because the log then moves it away.
  void toSeat(Chair c, uint16_t sub, std::string body) override {
    clients[c].take(sub, body);
    heard[c].emplace_back(sub, std::move(body));
  }
  void toAll(uint16_t sub, std::string body) override {
    for (Chair c = 0; c < PLAYER_COUNT; ++c) toSeat(c, sub, body);
  }
  void refused(Chair c) override { refusals.push_back(c); }
  // Whatever one seat wins the others lose. The int64_t zero makes accumulate add in 64 bits.
  void handEnded(const std::array<int64_t, PLAYER_COUNT>& scores) override {
    EXPECT_EQ(std::accumulate(scores.begin(), scores.end(), int64_t{0}), 0);
  }

  void pass(double seconds) { stage.advance(stage.now() + seconds), compare(); }
  void compare() {
    // Nothing is compared between hands, or while seat 0 has heard nothing new since the last
    // comparison.
    if (table.status() != GS_PLAYING || heard[0].size() == compared) return;
    compared = heard[0].size();
    for (Chair c = 0; c < PLAYER_COUNT; ++c) {
      auto scene = readRecord<PlayScene>(table.scene(c));
      ASSERT_TRUE(scene);
      // The scene is what the table knows for this seat; the mirror has worked out the same from
      // single messages. A difference means that a message was missing or misread.
      clients[c].compare(*scene);
    }
  }
  void send(Chair c, uint16_t sub, const std::string& body) {
    // The client notes its own request first, since the table's answers reach it before request
    // returns.
    clients[c].sent(sub, body);
    table.request(c, sub, body);
    compare();
  }
  // Replaces what the client has gathered by the scene alone, as after a lost connection. Later
  // comparisons then show whether the scene told enough to go on.
  void reconnect(Chair c) {
    auto scene = readRecord<PlayScene>(table.scene(c));
    ASSERT_TRUE(scene);
    clients[c].restore(*scene);
  }
  // Tests the condition before each step, so one that already holds costs no time. It gives up
  // after 400 steps of a quarter second, 100 seconds of table time.
  bool until(const std::function<bool()>& happens) {
    for (int steps = 0; steps < 400 && !happens(); ++steps) pass(.25);
    return happens();
  }
  // Searches the log from its end. The result is empty if the seat got no such record, or if the
  // record cannot be read.
  template <class T>
  std::optional<T> last(Chair c) const {  // the last record of this kind that the seat got
    for (auto it = heard[c].rbegin(); it != heard[c].rend(); ++it)
      if (it->first == T::Sub) return readRecord<T>(it->second);
    return std::nullopt;
  }
  bool playHand(std::array<bool, PLAYER_COUNT> humans) {
    for (Chair c = 0; c < PLAYER_COUNT; ++c) table.setComputer(c, !humans[c]);
    table.start();
    // A failed ASSERT in compare leaves only compare, so the loop has to ask for failures itself.
    // The limit of 2000 half seconds ends a hand that hangs.
    for (int steps = 0; steps < 2000 && table.status() == GS_PLAYING && !::testing::Test::HasFailure(); ++steps) {
      pass(.5);
      for (Chair c = 0; c < PLAYER_COUNT; ++c)
        if (humans[c] && clients[c].mustAct()) {
          // About one move in eight is made from a freshly restored client.
          if (dice() % 8 == 0) reconnect(c);
          auto [sub, body] = clients[c].act(dice);
          send(c, sub, body);
        }
    }
    // False when the steps ran out or a comparison failed in mid-hand.
    return table.status() == GAME_SCENE_FREE;
  }

  Stage stage;
  std::mt19937 dice;
  std::array<TableMirror, PLAYER_COUNT> clients{TableMirror(0), TableMirror(1), TableMirror(2)};
  std::array<std::vector<std::pair<uint16_t, std::string>>, PLAYER_COUNT> heard;
  std::size_t compared = 0;
  std::vector<Chair> refusals;
  // Being the last member, the table is built after the stage, clients and logs, and destroyed
  // before them.
  MahjongTable table;
};

// What the lines of the score sheet add up to for one seat.
int64_t explained(const GameEnd& end, Chair s) {
  int64_t cell = end.lCellScore;
  auto& own = end.SettlementInfo[s];
  // The transfer score is already in points; the wind and rain counts still have to be multiplied
  // by the cell score.
  int64_t sum = own.lTransferScore + cell * (own.nWindFanShu[0] + own.nWindFanShu[1] + own.nRainFanShu[0] + own.nRainFanShu[1]);
  int64_t bonusWon = 0, bonusPaid = 0;
  // Row w holds what the win of seat w by its own draw moves for each seat. Positive entries are
  // this seat's gain, the rest its payments.
  for (Chair w = 0; w < PLAYER_COUNT; ++w) (end.lZiMoAddScore[w][s] > 0 ? bonusWon : bonusPaid) += end.lZiMoAddScore[w][s];
  sum += bonusWon + bonusPaid;
  if (own.nChiHuFanShu[s] > 0 && end.wProvideUser[s] != s) sum += cell * own.nChiHuFanShu[s];  // won on a discard
  for (Chair other = 0; other < PLAYER_COUNT; ++other) {
    if (other == s) continue;
    // What the winner's sheet notes for this seat. It counts if this seat provided the winning
    // card, or if the winner drew it himself and this seat also paid a bonus.
    int32_t paid = end.SettlementInfo[other].nChiHuFanShu[s];
    if (end.wProvideUser[other] == s || (bonusPaid < 0 && end.wProvideUser[other] == other)) sum += cell * paid;
    // On a win by own draw the payers stand as negative counts in the winner's line. With a cell
    // of 10, a count of -4 adds 40.
    if (bonusWon > 0 && own.nChiHuFanShu[other] < 0) sum -= cell * own.nChiHuFanShu[other];
  }
  for (Chair other = 0; other < PLAYER_COUNT; ++other) {
    // A seat that is not ready pays each seat its multiplier: with a cell of 10 and multipliers of
    // 2 and 0 for the others it loses 20. The loop may include the seat itself, as the two lines
    // then cancel out.
    if (end.cbUserCardType[s] == TYPE_NOT_READY) sum -= cell * end.cbCheckJiaoBeiShu[other];
    if (end.cbUserCardType[other] == TYPE_NOT_READY) sum += cell * end.cbCheckJiaoBeiShu[s];
  }
  return sum;
}

}  // namespace

TEST(MahjongTable, PlaysEveryHandToASheetThatExplainsItself) {
  // Collected over all seeds, so that the checks after the loop can tell whether the random hands
  // still reach the rare cases.
  uint32_t rights = 0, kinds = 0;
  int several = 0, checked = 0;
  for (uint32_t seed = 1; seed <= 2000; ++seed) {
    TestRoom room(seed);
    for (auto& client : room.clients) client.modest = seed % 20 == 0;
    // Each seed has at least one human seat: seat 0 for odd seeds, seat 1 for even ones. All three
    // are human just for multiples of 20, which are also the modest hands.
    ASSERT_TRUE(room.playHand({seed % 4 != 0 || seed % 20 == 0, seed % 2 == 0, seed % 8 == 1 || seed % 20 == 0}))
        << "seed " << seed;
    ASSERT_TRUE(room.refusals.empty()) << "seed " << seed;
    auto& end = room.clients[0].end;
    ASSERT_TRUE(end);
    for (Chair c = 0; c < PLAYER_COUNT; ++c) {
      ASSERT_EQ(end->lGameScore[c], explained(*end, c)) << "seed " << seed << " chair " << c;
      rights |= end->dwChiHuRight[c][0];
      kinds |= end->dwChiHuKind[c];
      checked += end->cbCheckJiaoBeiShu[c] > 0;
    }
    // A hand without any win has no ChiHuResult; the default record then stands in.
    several += room.last<ChiHuResult>(0).value_or(ChiHuResult{}).bMultplePao;
  }
  uint32_t rare = CHR_GANG_KAI | CHR_GANG_PAO | CHR_QIANG_GANG | CHR_HAI_DI_LAO | CHR_HAI_DI_PAO | CHR_BAO_JIAO;
  // All bits of the mask must have turned up, not just one of them.
  EXPECT_EQ(rights & rare, rare) << "the hands no longer reach every kind of win";
  EXPECT_EQ(kinds & WIK_EX_QING_HU, WIK_EX_QING_HU);
  EXPECT_GT(several, 0);
  EXPECT_GT(checked, 0);
}

TEST(MahjongTable, PlaysItsScriptsWithTheClientsExactRequests) {
  struct Step {
    // What the client must be offered before it sends this step; 0 means that it simply has to
    // discard.
    uint8_t offer;  // WIK_BAO_HU: the report decision
    uint16_t sub;
    std::string bytes;
  };
  struct Case {
    std::string_view script;
    std::vector<Step> steps;
    uint16_t kind;  // how the player wins, 0: not at all
  };
  // Bodies that contain zero bytes are given with their length, because a plain literal would end
  // at the first zero.
  std::vector<Case> cases{
      {"report", {{WIK_BAO_HU, 8, "\x26\x01"}, {WIK_CHI_HU | WIK_QING_HU, 2, {"\x40\0\0\0", 4}}}, WIK_EX_ZIMO},
      {"heavenly", {{WIK_BAO_HU, 8, {"\0\0", 2}}, {WIK_CHI_HU, 2, {"\x40\0\0\0", 4}}}, WIK_EX_TIAN_HU},
      {"request",
       {{WIK_BAO_HU, 8, {"\0\0", 2}},
        {WIK_QING_HU, 2, {"\x20\x27\x27\0", 4}},
        {0, 1, "\x27\x02"},
        {WIK_CHI_HU, 2, {"\x40\0\0\0", 4}}},
       WIK_EX_QING_HU},
      {"two winners", {{WIK_BAO_HU, 8, {"\0\0", 2}}, {WIK_CHI_HU, 2, {"\x40\0\0\0", 4}}}, WIK_EX_CHI_HU},
      {"two gangs",
       {{WIK_PENG, 2, "\x02\x15\x15\x15"}, {WIK_GANG, 1, {"\x13\0", 2}}, {WIK_GANG | WIK_JIA_GANG, 1, "\x15\x01"}},
       0}};
  for (auto& [script, steps, kind] : cases)
    for (uint32_t seed = 1; seed <= 20; ++seed) {  // whatever the computers do
      SCOPED_TRACE(std::string(script) + " " + std::to_string(seed));
      TestRoom room(seed);
      // The player changes seats with the seed: 1 sits on chair 1, 2 on chair 2, 3 on chair 0.
      Chair player = Chair(seed % PLAYER_COUNT);
      for (Chair c = 0; c < PLAYER_COUNT; ++c) room.table.setComputer(c, c != player);
      auto hand = scriptedHand(script, player);
      ASSERT_TRUE(hand);
      room.table.script(hand->wall, hand->banker);
      room.table.start();
      auto& client = room.clients[player];
      for (auto& [offer, sub, bytes] : steps) {
        ASSERT_TRUE(room.until([&] { return client.mustAct(); }));
        // The report decision is a flag of its own in the view, so it is mapped to WIK_BAO_HU to
        // compare it with the step.
        ASSERT_EQ(client.view.mayReport ? WIK_BAO_HU : client.view.offer, offer);
        room.send(player, sub, bytes);
      }
      ASSERT_TRUE(room.refusals.empty());
      // The script with two gangs is done once all its requests are accepted; how it ends is left
      // open.
      if (!kind) continue;
      ASSERT_TRUE(room.until([&] { return client.seats[player].won != 0; }));
      ASSERT_TRUE(client.kinds.front() & kind);
    }
}

TEST(MahjongTable, ClosesTheLinkOfWhoeverBreaksTheRules) {
  struct Case {
    const char* what;
    uint16_t sub;
    std::string body;
    bool refused;
  };
  // Only the last two cases are tolerated. Phrases count from 0, so 7 is the last valid one and 8
  // the ninth.
  std::vector<Case> cases{{"a card that is not held", 1, {"\x29\0", 2}, true},
                          {"half a request", 1, "\x11", true},
                          {"a request with a tail", 1, {"\x11\0\0", 3}, true},
                          {"a fourth card without a pung", 1, "\x11\x01", true},
                          {"the card of a request that nobody granted", 1, "\x11\x02", true},
                          {"a claim without an offer", 2, "\x02\x11\x11\x11", true},
                          {"two claims at once", 2, {"\x44\0\0\0", 4}, true},
                          {"a gang of three", 2, "\x04\x11\x11\x11", true},
                          {"a report after the reports", 8, {"\0\x01", 2}, true},
                          {"a ninth phrase", 5, {"\x08\0\0\0", 4}, true},
                          {"no such request", 6, "", true},
                          {"a pass that comes late", 2, {"\0\0\0\0", 4}, false},
                          {"a phrase", 5, {"\x07\0\x02\0", 4}, false}};
  for (auto& [what, sub, body, refused] : cases) {
    TestRoom room(1);
    room.table.script(scriptedWall({cardsOf("111479s2468t9s"), cardsOf("258s13579t36s"), {}}, {}), 0);
    room.table.start();
    // The cases rely on this position: seat 0 has to discard and has no claim open.
    ASSERT_TRUE(room.clients[0].view.ownTurn && !room.clients[0].view.offer);
    auto before = room.table.scene(0);
    room.table.request(0, sub, body);
    EXPECT_EQ(room.refusals, refused ? std::vector<Chair>{0} : std::vector<Chair>{}) << what;
    // A refused request must leave no trace, and the tolerated ones do not change the scene
    // either.
    EXPECT_EQ(room.table.scene(0), before) << what;
    room.table.request(1, 1, std::string("\x12\0", 2));
    EXPECT_EQ(room.refusals.back(), 1) << "out of turn";
  }
}

TEST(MahjongTable, PlaysForThoseWhoAreAway) {
  TestRoom room(5);
  room.table.setComputer(1, true);
  room.table.setComputer(2, true);
  room.table.script(scriptedWall({cardsOf("111479s2468t9s"), {}, {}}, {}), 0);
  room.table.start();
  // The absent player's time runs out between 20.3 and 20.5 seconds after the start.
  room.pass(3.4 + 16.9);
  EXPECT_FALSE(room.clients[0].trustee);
  room.pass(.2);
  EXPECT_TRUE(room.clients[0].trustee);
  EXPECT_EQ(room.clients[0].seats[0].pile, cardsOf("9s"));  // the card that it drew
  room.send(0, SUB_C_TRUSTEE, std::string(1, '\0'));
  EXPECT_FALSE(room.clients[0].trustee);
  room.send(0, SUB_C_TRUSTEE, "\x01");
  // The trustee is on again, so all three seats play by themselves and the hand has to reach its
  // end.
  EXPECT_TRUE(room.until([&] { return room.table.status() == GAME_SCENE_FREE; }));
  EXPECT_TRUE(readRecord<FreeScene>(room.table.scene(0)));
}

// His clock ends with his answer: a robot that takes over later waits for his turn.
TEST(MahjongTable, PlaysForNobodyOutOfTurn) {
  TestRoom room(5);
  auto hand = scriptedHand("request", 0);
  room.table.script(hand->wall, hand->banker);
  room.table.start();
  ASSERT_TRUE(room.clients[0].view.mayReport);
  room.send(0, SUB_C_USER_BAO_HU, std::string(2, '\0'));
  room.send(0, SUB_C_TRUSTEE, "\x01");
  room.pass(5);
  // An empty pile shows that nothing was discarded in his name.
  EXPECT_TRUE(room.clients[0].seats[0].pile.empty());
}
