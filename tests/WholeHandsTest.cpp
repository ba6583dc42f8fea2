// Whole hands, from the dice to the score sheet: the client's engine and view, played by touch against the practice table.
#include <gtest/gtest.h>

#include "EngineTable.h"
#include "practice/table/ComputerPlayer.h"
#include "practice/table/Scripts.h"

using namespace cmd;

namespace {

// Stands between the client's seat and the table, as the line and as the player. Requests and
// messages travel through two queues, one for each direction. playHand() lets time run, compares
// the seat with a freshly seated twin and acts when the player must.
struct Game : TableOwner {
  Game(uint32_t seed, Chair own)
      : dice(seed), seat(run.show<EngineSeat>(own)), table(*this, {.cell = 10, .seed = seed}), twin(seat.add<EngineSeat>(own)) {
    twin.visible = false;
    for (Chair c = 0; c < PLAYER_COUNT; ++c) table.setComputer(c, c != own);
    seat.server = [this](uint16_t sub, std::string body) { post(toTable, sub, std::move(body)); };
    seat.onScene(table.status(), table.scene(own));
  }

  // ---- The line between them
  using Letters = std::deque<std::pair<uint16_t, std::string>>;
  void post(Letters& box, uint16_t sub, std::string body) {
    box.emplace_back(sub, std::move(body));
    // Delivery is put off with a delay of 0, so that neither side is called from inside its own
    // call. Each letter schedules one delivery; after reconnect() has emptied the boxes, a
    // delivery left over may find nothing and returns.
    seat.after(0, [this, &box] {
      if (box.empty()) return;
      // The letter is taken out before it is handled, because handling may add letters or, through
      // reconnect(), clear the box.
      const auto [code, bytes] = std::move(box.front());
      box.pop_front();
      &box == &toTable ? table.request(seat.own, code, bytes) : hand(code, bytes);
    });
  }
  void hand(uint16_t sub, const std::string& body) {
    if (sub == SUB_S_GAME_END) end = readRecord<GameEnd>(body);
    seat.onMessage(sub, body);
    // The count starts at 0 and only grows, so a cutAfter of -1 never matches; with 5, the fifth
    // message would be followed by a reconnect.
    if (++messages == cutAfter) reconnect();
  }
  void reconnect() {
    // Letters under way in both directions go down with the line, and the seat starts over from
    // the table's present scene.
    toSeatBox.clear();
    toTable.clear();
    seat.resetGameEngine();
    seat.onScene(table.status(), table.scene(seat.own));
  }
  void toSeat(Chair c, uint16_t sub, std::string body) override {
    // Only the player's own chair has a client here; letters to the other chairs are dropped.
    if (c == seat.own) post(toSeatBox, sub, std::move(body));
  }
  void toAll(uint16_t sub, std::string body) override { toSeat(seat.own, sub, std::move(body)); }
  void refused(Chair c) override { ADD_FAILURE() << "refused a request of chair " << c; }
  void handEnded(const std::array<int64_t, PLAYER_COUNT>&) override {}

  // ---- The player
  bool quiet() const { return seat.idle() && toSeatBox.empty() && toTable.empty(); }
  PlayerView eyes() const {
    const auto& t = seat.table();
    PlayerView eyes{{t.m_cbCardIndex, t.m_WeaveItemArray[seat.own], t.m_noGangCard},
                    t.m_cbDisCard,
                    t.m_cbSendCardData,
                    t.m_cbActionCard,
                    t.m_cbActionMask};
    eyes.mayReport = t.m_wCurrBaoUser == seat.own;
    eyes.ownTurn = t.m_wCurrentUser == seat.own && t.m_wCurrBaoUser == INVALID_CHAIR;
    eyes.reported = t.reported[seat.own];
    eyes.banker = t.m_wBankerUser == seat.own;
    return eyes;
  }
  bool mustAct() const {
    const auto seen = eyes();
    if (seat.table().m_cbChiHuCard[seat.own] || seat.table().m_bTrustee || seat.status != GS_PLAYING) return false;
    if (seen.reported && !(seen.offer & (WIK_GANG | WIK_QING_HU | WIK_CHI_HU))) return false;  // it plays itself
    return seen.mayReport || seen.ownTurn || (seen.offer && seat.table().m_wCurrBaoUser == INVALID_CHAIR);
  }
  void act() {
    const auto seen = eyes();
    const auto [code, card] = decide(seen, dice);
    if (code == WIK_NULL) {
      const bool asked = seen.offer || seen.mayReport;
      EXPECT_EQ(run.tap("过"), asked);
      if (seen.ownTurn && !seen.reported) letGo(card);
      return;
    }
    ASSERT_TRUE(run.tap(wordOf(code))) << int(code);
    if (auto* choice = face<OpSelectView>(card)) run.tap(choice->toStage(choice->middle()));
  }
  static const char* wordOf(uint8_t code) {
    return code == WIK_CHI_HU ? "胡" : code == WIK_PENG ? "碰" : code == WIK_BAO_HU ? "报" : code == WIK_QING_HU ? "请" : "杠";
  }
  void letGo(CardData card) {
    const auto* wanted = face<HandCard>(card);
    ASSERT_TRUE(wanted) << int(card);
    const Point spot = wanted->toStage(wanted->middle());
    run.tap(spot);
    run.tap(spot);
  }
  template <class Where>
  const CardFace* face(CardData card, const Node* from = nullptr) const {
    if (!from) from = &seat.view();
    if (!from->visible) return nullptr;
    const auto* found = dynamic_cast<const CardFace*>(from);
    if (found && found->card == card && dynamic_cast<const Where*>(from->parent())) return found;
    for (const auto& child : from->children())
      if (const auto* below = face<Where>(card, child.get())) return below;
    return nullptr;
  }

  // ---- A hand
  void playHand() {
    table.start();
    // Counted down by a quarter second, and only in steps where the player must act. The first
    // move comes in the fourth such step; later waits are 0 to 1.75 seconds, and 0 means the very
    // next one.
    double thinks = 1;
    for (int steps = 0; steps < 4000 && !seat.view().scoreSheetOpen(); ++steps) {
      run.pass(.25);
      // While letters are under way the seat may lag behind the table, and the comparison would
      // then fail for no reason.
      if (!quiet() || seat.status != GS_PLAYING) continue;
      compare();
      // A failed ASSERT leaves only compare(), so the hand has to be stopped here.
      if (::testing::Test::HasFailure()) return;
      if (!mustAct() || (thinks -= .25) > 0) continue;
      act();
      thinks = static_cast<double>(dice() % 8) / 4;
    }
    ASSERT_TRUE(seat.view().scoreSheetOpen()) << "after " << messages << " messages";
  }
  void compare() {
    if (messages == compared) return;
    compared = messages;
    twin.resetGameEngine();
    // The twin learns the table from a single scene, the seat from messages one by one; both must
    // end up looking alike.
    twin.onScene(table.status(), table.scene(seat.own));
    ASSERT_EQ(lookAt(seat.view()), lookAt(twin.view())) << "after message " << messages;
  }

  // Members are built in this order: seat needs run, and twin needs seat, so these lines must not
  // be swapped.
  Driver run;
  std::mt19937 dice;
  EngineSeat& seat;
  MahjongTable table;
  EngineSeat& twin;  // comes back to the table again and again
  Letters toSeatBox, toTable;
  std::optional<GameEnd> end;
  int messages = 0, compared = 0, cutAfter = -1;
};

}  // namespace

TEST(WholeHands, ReachTheirSheet) {
  for (uint32_t seed = 1; seed <= 20; ++seed) {
    // The seed fixes the dice, and its remainder moves the player from chair to chair.
    Game game(seed, static_cast<Chair>(seed % PLAYER_COUNT));
    game.playHand();
    ASSERT_FALSE(HasFailure()) << "seed " << seed;
  }
}
