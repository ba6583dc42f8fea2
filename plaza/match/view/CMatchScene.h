// The match hall: the matches on offer, and the way into one of them.
#pragma once
#include "plaza/link/CMatchFrame.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/ClientScene.h"

class CMatchQuest;

class CMatchScene : public Page, private MatchListView {
 public:
  enum { BT_EXIT = 1, BT_RECHARGE, BT_SHOP };
  CMatchScene(ClientScene&, MatchListArgs);

  void onEnterTransitionFinish() override;
  bool onKeyBack() override;
  void onDownloadInfo(uint32_t match) override;

 private:
  void leaving() override;
  void join(const std::shared_ptr<MatchOption>&);  // signs up, or goes on with a match that was joined before
  void showDetail(const std::shared_ptr<MatchOption>&);
  void onCheckDstMatch();
  void waitForGateway();
  void stopService();

  void onSocketCallBack(const FrameResult&) override;
  void onEventConnected() override { frame_.onEnterMatch(); }
  void onEventMatchOptionList(std::optional<uint32_t> dwMatchID) override;
  void onEventMatchOptionStatus() override { onEventMatchOptionList({}); }
  void onEventMatchGroupList() override { onEventMatchOptionList({}); }
  void onEventMatchGroupItem() override { wait_.end(); }
  void onEventMatchSignup(const MS_MatchGroupItem&) override;
  void onEventMatchEnterFinish() override { wait_.end(); }
  void onEventOperateFailure(const std::string& text) override;
  void onEventOperateSuccess() override { wait_.end(); }

  ClientScene& scene_;
  CMatchFrame& frame_;
  std::optional<MatchRemind> m_dstMatchInfo;
  std::optional<uint16_t> _KindID;  // of the match that the player is heading for
  CMatchQuest* m_ndMatchQuest;
  WaitHold wait_;
};
