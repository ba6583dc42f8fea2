// One table of the practice servers: deals, asks, judges and settles. It knows no socket; its room brings requests and takes
// messages.
#pragma once
#include <optional>
#include <string>

#include "floor/stage/Timer.h"
#include "practice/table/ComputerPlayer.h"
#include "practice/table/Settlement.h"
#include "practice/table/Wall.h"

using HandScores = std::array<int64_t, cmd::PLAYER_COUNT>;  // by chair

class TableOwner {
 public:
  virtual ~TableOwner() = default;
  virtual void toSeat(Chair, uint16_t sub, std::string body) = 0;  // to this seat alone
  virtual void toAll(uint16_t sub, std::string body) = 0;
  virtual void refused(Chair) = 0;  // that client's table is wrong now: close its link, and it comes back for the scene
  virtual void handEnded(const HandScores&) = 0;
};

struct TableSettings {
  int64_t cell = 100;
  double speed = 1;          // divides all times
  double extraPatience = 0;  // private rooms wait 300 s longer
  uint32_t seed = std::random_device{}();
  HouseRules rules = {};
};

class MahjongTable {
 public:
  explicit MahjongTable(TableOwner&, TableSettings = {});

  void setComputer(Chair c, bool yes) { computer_[c] = yes; }
  void script(std::vector<CardData> wall, Chair banker);  // for the next hand
  void start();                                           // all three are ready
  void playOut();                                         // the hand runs to its end at once, as if every timeout expired
  void abandon();                                         // the hand ends here, without a sheet
  void greet(Chair c) { toSeat(c, cmd::GameRuleSetting{settings_.cell}); }  // with the scene, to whoever sits down
  void request(Chair, uint16_t sub, std::string_view body);
  void setTrustee(Chair, bool);  // also for a player who leaves in the middle of a hand

  uint16_t status() const { return phase_ == Phase::Free ? cmd::GAME_SCENE_FREE : cmd::GS_PLAYING; }
  std::string scene(Chair) const;  // the record that belongs to the status, at any moment
  PlayerView view(Chair) const;

 private:
  enum class Phase { Free, Report, Turn, Claims };
  struct Seat {
    CardIndex hand;
    Melds melds;
    std::vector<CardData> pile, noGang;
    CardData drawn = 0, won = 0;
    int draws = 0;
    uint8_t offer = cmd::WIK_NULL;  // what it may do now
    uint8_t claim = cmd::WIK_NULL;  // what it said to the last discard
    bool reported = false, trustee = false;
  };
  struct Discard {
    Chair chair = cmd::INVALID_CHAIR;
    CardData card = 0;
    uint8_t special = 0;  // OUT_CARD_*
    bool afterGang = false;
  };

  // The course of a hand.
  void deal();
  void reported(Chair, CardData discarded, bool yes);
  void draw(Chair, bool tail = false);
  void turn(Chair);
  void discard(Chair, CardData, uint8_t special, bool byServer);
  void askClaims();
  void offerClaim(Chair, uint8_t mask);
  void answer(Chair, uint8_t code);
  void settleClaims();
  void takeLastDiscard();
  void pung(Chair);
  void exposedGang(Chair);
  void concealedGang(Chair, CardData);
  void addToPung(Chair);
  void settleGang(Chair, const WeaveItem&);
  void requestWin(Chair, CardData);
  void winSelfDrawn(Chair);
  void winRequested(Chair);
  void winDiscard(const std::vector<Chair>& winners);
  void win(Chair winner, Chair provider, CardData, uint16_t kind, ChiHuRight&, bool several);
  void goOnAfter(const std::vector<Chair>& winners, Chair provider);
  void end(bool wallEmpty);

  // What a seat may do.
  std::vector<SelectCardInfo> ownChoices(const Seat&, uint8_t code) const;
  uint8_t ownTurnOffers(const Seat&) const;
  uint8_t discardOffers(const Seat&) const;
  bool mayReport(Chair) const;
  void sendNoGang(Chair, const CardIndex& waiting);

  // Requests: false when the rules forbid it.
  template <class T>
  bool take(Chair, std::string_view body);
  bool on(Chair, const cmd::OutCardRequest&);
  bool on(Chair, const cmd::OperateCardRequest&);
  bool on(Chair, const cmd::TrusteeRequest&);
  bool on(Chair, const cmd::VoicePhraseRequest&);
  bool on(Chair, const cmd::GameRuleReply&);
  bool on(Chair, const cmd::BaoHuRequest&);

  static constexpr double TurnTime = 15, ReportTime = 10;
  // Time: each seat that is asked has a timeout; when it expires, the server plays for the seat.
  void ask(Chair, double limit);
  void rang(Chair);
  void act(Chair, Decision);

  static uint8_t lay(const Seat&, cmd::HandCards&);  // sorted, the drawn card last; how many there are
  void fillSeat(cmd::PlayScene&, Chair, bool own) const;
  void fillPayments(cmd::PlayScene&) const;

  bool playing(Chair c) const { return !seats_[c].won; }
  std::vector<Chair> stillIn() const;
  Chair next(Chair) const;  // in play order, past those who have won
  template <class T>
  void toAll(const T& record) {
    owner_.toAll(T::Sub, bytesOf(record));
  }
  template <class T>
  void toSeat(Chair c, const T& record) {
    owner_.toSeat(c, T::Sub, bytesOf(record));
  }

  TableOwner& owner_;
  TableSettings settings_;
  std::mt19937 chance_;
  std::array<bool, cmd::PLAYER_COUNT> computer_{};
  std::optional<std::vector<CardData>> script_;

  Phase phase_ = Phase::Free;
  std::array<Seat, cmd::PLAYER_COUNT> seats_;
  std::array<Timer, cmd::PLAYER_COUNT> clocks_;
  Wall wall_;
  Settlement settlement_;
  int32_t dice_ = 0;
  Chair banker_ = cmd::INVALID_CHAIR, nextBanker_ = cmd::INVALID_CHAIR;
  Chair current_ = cmd::INVALID_CHAIR;  // whose turn it is
  std::vector<Chair> reporters_;        // who has still to decide, the banker last
  Discard last_;                        // it lies on its pile until somebody claims it
  CardData requested_ = 0;              // the card of a granted request to win, which its owner now discards
  bool afterGang_ = false, claimed_ = false;
  double opening_ = 0;  // dice and deal, during which the clients cannot answer
};
