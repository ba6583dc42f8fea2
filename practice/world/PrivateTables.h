// The private tables that are open. The gateway creates and lists them, their room plays them, clubs listen.
#pragma once
#include <list>

#include "floor/base/Signal.h"
#include "practice/table/MahjongTable.h"
#include "practice/world/Accounts.h"
#include "practice/world/PrivateTable.h"
#include "wire/CmdData.h"

// What the clubs decide about tables that have a dwGroupID. An empty text means yes.
class TableSponsor {
 public:
  virtual ~TableSponsor() = default;
  virtual std::string admit(TH_CreateTable&) = 0;  // also puts in what the club knows better: its creator, payer and currency
  virtual std::string whyNotSit(const TH_TableInfo&, uint32_t dwUserID) = 0;
  virtual int64_t* purse(const TH_TableInfo&) = 0;  // pays in the owner's place, in the table's currency; none: the club is gone
};

struct HandLog {  // all messages of one hand
  struct Message {
    uint16_t wChairID;  // to whom; INVALID_CHAIR: to all
    CCmd_Data data;
  };
  std::vector<UserEnter> users;        // by chair, as they were at the deal
  std::vector<TableGradeItem> grades;  // before the hand
  std::vector<Message> messages;
};

class PrivateTables {
 public:
  static constexpr char Name[] = "privateTables", Unknown[] = "该房间不存在或已解散！";
  explicit PrivateTables(World& world) : world_(world) {}
  void keep(auto& io) { io("open", open_, "lastTable", lastTable_, "lastVideo", lastVideo_); }

  const std::list<PrivateTable>& all() const { return open_; }
  PrivateTable* byNumber(uint32_t dwMappedNum);
  PrivateTable* byID(uint16_t wTableID);

  struct Created {
    PrivateTable* table;
    std::string refusal;  // when there is no table; nothing has been charged then
  };
  Created create(TH_CreateTable);
  std::string whyNotSit(const PrivateTable&, const Account&);
  void close(PrivateTable&);  // with a hand played it becomes a result; else its price is given back

  // The room reports.
  void playAt(const GameServerItem& room);  // at the start; tables that were being played in the last run end here
  void seat(PrivateTable&, const UserScoreItem&);
  void unseat(PrivateTable&, uint32_t dwUserID);
  void begin(PrivateTable&);
  void addHand(PrivateTable&, const HandScores&, const HandLog&);

  TableSponsor* sponsor = nullptr;
  Signal<const PrivateTable&> made, progressed, gone;  // progressed: begun, or one more hand is over
  Signal<const PrivateTable&, const UserScoreItem&> sat, stood;
  Signal<const PrivateTable&, const HandLog&> handPlayed;  // it is the last of the table's hands
  Signal<PrivateTable&, const Account&> invite;            // call it to have a computer sit down as this player

 private:
  int64_t* purse(const TH_TableInfo&, uint32_t dwUserID);
  std::string whyNotPay(const TH_TableInfo&, uint32_t dwUserID);
  std::string whyBound(uint32_t dwUserID) const;
  void charge(PrivateTable&, uint32_t dwUserID);
  void locate(TH_TableInfo&) const;
  TH_TableInfo describe(const TH_CreateTable&, int64_t price);

  World& world_;
  std::list<PrivateTable> open_;
  GameServerItem room_;
  uint16_t lastTable_ = 0;
  uint32_t lastVideo_ = 1000;
};
