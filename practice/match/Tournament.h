// One match from its first hand to its last: it seats the entrants, ranks them after each round, and pays the prizes.
// Computers fill the field. A disconnected player stays in the match, and the server plays for him.
#pragma once
#include <list>
#include <optional>

#include "practice/Room.h"
#include "practice/match/MatchPlan.h"

CCmd_Data matchNotice(const std::string& words, uint16_t type = df::SMT_DIALOG);

class Tournament {
 public:
  Tournament(Room&, const MatchPlan&, const MatchGroupID&, const std::vector<Account*>& players);

  const MatchGroupID id;
  Signal<uint32_t> playerOut;  // by whichever way his match has ended
  bool over() const { return field_.empty(); }
  bool holds(uint32_t dwUserID) { return find(dwUserID); }

  void cameBack(RoomUser&);
  void left(RoomUser&);  // the room
  void revive(RoomUser&);

 private:
  class Table;
  struct Entrant {
    Account who;                 // name and face
    Account* account = nullptr;  // the computers have none
    int64_t score = 0;
    uint16_t rank = 0, tableRank = 0;  // the second is 0 until his hand has ended
    uint8_t revives = 0;
    bool mayRevive = false;                  // he is out unless he pays
    bool briefed = false;                    // his client has the plan of the match
    std::optional<CCmd_Data> standing = {};  // the last status message between hands; resent when he reconnects
  };

  Entrant* find(uint32_t dwUserID);
  const tagMatchRoundItem& round() const { return plan_.rounds.MatchRoundList[round_ - 1U]; }
  RoomUser& present(Entrant&);
  void tell(Entrant&, const CCmd_Data&);
  void report(Entrant&, unsigned sub, const auto& record);
  void brief(Entrant&);
  CCmd_Data ranking() const;

  void beginRound();
  void handEnded(RoomTable&);
  void rank(bool tablesFirst);
  void endRound();
  void promote(Entrant&);
  void offerRevive(Entrant&);
  void goOn();
  void dismiss(Entrant&);

  Room& room_;
  const MatchPlan& plan_;
  std::list<Entrant> field_;  // who is still in, in the order of their ranks
  std::vector<RoomTable*> tables_;
  uint16_t round_ = 0;
  Timer clock_;
};
