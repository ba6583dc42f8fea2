// One of the player's own tables: its terms, who sits there, and what he can do with it.
#pragma once
#include "client/Dialog.h"
#include "wire/GatewayRecords.h"

class TableDetail : public Dialog {
 public:
  enum { BT_DETAIL_CLOSE = 15, BT_DETAIL_START, BT_DETAIL_SHARE, BT_DETAIL_DISMISS };
  struct Actions {
    std::function<void()> start, share, dismiss;
  };
  TableDetail(const TH_TableInfo&, const std::vector<tagTableUserItem>& users, const Actions&);

 private:
  struct Seat;
  void addTerms(const TH_TableInfo&);
  void addPlayers(const TH_TableInfo&, const std::vector<tagTableUserItem>&);
};
