// Requests about private tables outside clubs, each on a gateway connection of its own. Results are stored in ServerManage.
#pragma once
#include "plaza/link/BattleFrame.h"
#include "plaza/link/ServiceFrame.h"

class BattleCreateFrame : public ServiceFrame, public BattleFrame {
 public:
  enum Result {  // FrameResult::code; -1 is a failure
    TableList = 1,
    OP_MODE_CREATETABLE = 100,  // the table is the current one now
    OP_MODE_FLUSHWEALTH,
    OP_MODE_QUERYTABLE,  // likewise
    OP_MODE_DISMISSTABLE = 105,
    OP_MODE_TABLEUSER,
  };
  explicit BattleCreateFrame(Reply<FrameResult>);

  // Each does nothing while another request is under way.
  void onQueryTable(df::QueryKind, uint32_t key);
  void onNCreateTable(const tagCreateConfig&, uint32_t dwConfigID) override;
  void onDismissTable(uint16_t wKindID, uint32_t dwMappedNum);  // a refusal is reported as -1, with the server's text
  void onQueryTableUserList(uint16_t wKindID, uint32_t dwMappedNum);
  void onFlushWealth();
  bool mayHaveCreated() const { return mayHaveCreated_; }  // the last request asked for a table, went out and was not refused

 private:
  template <class Record>
  void start(Result operation, unsigned sub, Record);
  void listenToTables();
  void listenToWealth();
  void onSocketEvent(const CCmd_Data&) override;
  void onConnectCompeleted() override;
  bool onReConnect(LinkState) override;
  std::vector<Candidate> loadAgentPlazaRecord() const override { return {}; }
  void saveAgentPlazaRecord() const override {}

  Result operation_ = OP_MODE_QUERYTABLE;
  bool mayHaveCreated_ = false;
};
