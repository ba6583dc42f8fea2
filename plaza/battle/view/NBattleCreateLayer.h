// The rules and the price of a new private table. A club opens the same page for its presets and its own tables.
#pragma once
#include "floor/widget/Button.h"
#include "floor/widget/LabelRow.h"
#include "plaza/battle/BattleCreateFrame.h"
#include "plaza/battle/CreateEntries.h"
#include "plaza/battle/view/CCreateConfigView.h"
#include "plaza/link/club/TeaHouseView.h"
#include "plaza/lobby/view/ClientScene.h"

class NBattleCreateLayer : public Page, private TeaHouseView {
 public:
  enum { BT_BACK = 1, BT_CREATE, BT_LIST, BT_RULE, BT_SET_CONFIRM, BT_INGOT_ADD, BT_ROOMCARD_ADD };
  static constexpr char OutcomeUnknown[] = "网络连接失败，房间可能已经创建，请先查看房间列表！";
  NBattleCreateLayer(ClientScene&, BattleCreateParam);
  void onSocreUpdate() override { onConfigChangeEvent(); }

 private:
  void leaving() override;
  void addButtons();
  void selectGame(std::size_t entry);
  void onConfigChangeEvent();

  void onConfirm();
  void askBeforeSecondTable();
  void sendPreset(const tagCreateConfig&);
  void createTable(const tagCreateConfig&, uint32_t dwConfigID);
  void endRequest(const std::string& message);
  void endWithoutAnswer();

  void onSocketCallBack(int code, const std::string& message) override;
  void onEventOperateFailure(int code, const std::string& message) override;
  void onEventTableItem(const TH_TableInfo&, const tagIMGroupProperty* ownClub) override;
  void onEventMemberDelete(uint32_t group, uint32_t member, uint32_t currentGroup) override;

  bool editsPreset() const;
  BattleFrame& frame();

  ClientScene& scene_;
  BattleCreateParam param_;
  BattleCreateFrame ownFrame_{bind([this](const FrameResult& result) { onSocketCallBack(result.code, result.message); })};
  std::vector<CreateEntry> entries_;
  const CreateEntry* selected_ = nullptr;
  CCreateConfigView* form_ = nullptr;
  LabelRow* price_;
  Button* confirm_;           // disabled while a table is being created
  bool mayOwnTable_ = false;  // an earlier request of this page may have been paid for
  Timer clubTimeout_;
};
