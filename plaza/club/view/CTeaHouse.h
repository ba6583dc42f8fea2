// The club scene. It shows the club home or the entered club, owns every club dialog, and is the only way for all of them to the
// club service. While the service is not running, requests are not sent and dialogs do not open.
#pragma once
#include "plaza/club/ClubRoomRow.h"
#include "plaza/club/ClubRules.h"
#include "plaza/club/view/ClubNews.h"
#include "plaza/link/club/CTeaHouseFrame.h"
#include "plaza/lobby/BattleTags.h"
#include "plaza/lobby/Page.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/Wait.h"

class ClientScene;
class CTeaHouseInfo;
class CTeaHouseMain;
struct Label;

inline constexpr char NoRecordsCame[] = "没有取到记录，请稍后再试";  // after a query that failed

struct ClubUser {  // the member whom a dialog is about
  uint32_t dwUserID = 0, dwGameID = 0, dwCustomID = 0;
  uint16_t wFaceID = 0;
  uint8_t cbGender = 0;
  std::string szNickName = {};
  static ClubUser of(const auto& user) {
    return {user.dwUserID, user.dwGameID, user.dwCustomID, user.wFaceID, user.cbGender, user.szNickName};
  }
};

class CTeaHouse : public Page, private TeaHouseView {
 public:
  enum { BT_RETURN = 99 };
  enum DialogID {  // at most one of each is open
    DLG_CREATE = 300,
    DLG_JOIN,
    DLG_MESSAGE,
    DLG_MODIFY,
    DLG_APPLYLIST,
    DLG_MEMBER,
    DLG_CALCULATE,
    DLG_BATTLE_DETAIL,
    DLG_BATTLE,
    DLG_BALANCE,
    DLG_DELETE_TH,
    DLG_EXIT_TH,
    DLG_OVER,
    DLG_RULE,
    DLG_ROOMMEMBER,
    DLG_ALERT_CALL,
    DLG_PLAY_RULE,
    DLG_ACTUALTIME = 318,
    DLG_BIGWINNER,
    DLG_USER_BALANCE,
    DLG_ALERT = 400
  };

  CTeaHouse(ClientScene&, TeaHouseArgs);
  void onEnterTransitionFinish() override;
  bool onKeyBack() override;
  bool onStartGroup(uint32_t group) override;
  void onEnterTeaHouse(uint32_t group);
  void onChangeToBattleCreate();
  void changePreset(std::optional<uint32_t> dwConfigID);  // on the create page; none: a new one

  // ---- The model. Pointers are null for missing data, and valid until the next message.
  uint32_t curGroupID() const { return frame_.curGroupID(); }  // 0 on the club home
  TeaHouseOption m_TeaHouseOption;
  const tagIMGroupItem* getCurTeaHouse() const { return frame_.getCurTeaHouse(); }
  const tagIMGroupOption* getCurGroupOption() const { return frame_.getTeaHouseOption(); }
  const ClubMembers* getMemberList() const { return frame_.getMemberList(curGroupID()); }
  const ClubPresets* getBattleConfig() const { return frame_.getBattleConfig(curGroupID()); }
  const ClubTables* getBattleTableList() const { return frame_.getBattleTableList(curGroupID()); }
  const ClubTable* findTable(uint32_t room) const { return frame_.findTable(curGroupID(), room); }
  const ClubApplications& getRequestMessage() const { return frame_.getRequestMessage(); }
  std::vector<tagIMApplyMessage> getRespondMessage() const;  // those that wait for this club's owner
  WinnerScores getWinnerScore() const { return loadWinnerScore(curGroupID(), getBattleConfig()); }
  RankType getRankType() const { return loadRankType(curGroupID()); }
  void saveRankType(RankType) const;

  // ---- Dialogs
  void showAlertDlg(const std::string& text);
  void showAlertDlgCall(Reply<> confirmed, const std::string& text);
  void showCreateDlg(), showJoinDlg(), showMessageDlg(), showRuleDlg();
  void showModifyDlg(), showApplyMessageDlg(), showCalculateDlg(), showMemberDlg(), showDeleteGroupDlg(), showExitDlg();
  void showActualTimeDlg();
  void showRoomMemberDlg(const ClubRoomRow&);
  void showPlayRuleDlg(bool owner);
  void showBigWinnerDlg(Reply<bool> closed);
  void showUserBalanceDlg(uint32_t dwDateID, uint32_t member);  // settles one day of a member; no page of this edition opens it
  // These ask the web first, and open only with its answer.
  void showBattleDetailDlg(const GroupBattleRecord&);
  void showUserBattleDlg(const ClubUser&, Period, int kind = 0);
  void showUserGameBalanceDlg(const ClubUser&, Period);

  // ---- Requests. Each waits for its answer; closing that wait leaves the scene.
  void onCreateTeaHouse(const std::string& name, const ClubSettings&);
  void onSeachTeaHouse(uint32_t group), onJoinTeaHouse(uint32_t group);
  void applyMessageOperate(uint32_t message, uint32_t applicant, uint8_t status);       // 0 and 0: all that wait
  void deleteMessage(uint32_t message, uint8_t type), cancelMessage(uint32_t message);  // 0: all
  void modifyTeaHouseInfo(const ClubSettings&);
  void modifyTeaHouseInfoEx(bool bAutoCreated);
  void operateWealth(int64_t count);  // negative: out of the club
  void settleBattle(uint32_t dwDateID, uint32_t member, int64_t count);
  void deleteBattleConfig(uint16_t kind, uint32_t dwConfigID);
  void deleteCurTeaHouse(), exitCurTeaHouse(), deleteMember(uint32_t member);
  void onDismissBattle(uint16_t kind, uint32_t room);

  // ---- Games
  void onJoinBattle(uint16_t kind, uint32_t room);
  void onReturnBattle(uint32_t room);
  void onVideoPlay(uint16_t kind, const std::string& number);

  // ---- Queries to the web, behind the wait layer. Closing that wait drops the answer.
  void getTeaHouseBattleRecord(ClubAnswer<GroupBattlePage>, Period, int page);
  void getTeaHouseUserBattleRecord(ClubAnswer<GroupBattlePage>, uint32_t user, Period, int page, int kind = 0);
  void getTeaHouseMapBattleRecord(ClubAnswer<GroupBattlePage>, Period, uint32_t room);
  void getBalanceInfo(ClubAnswer<GroupBalance>, Period);
  void getTeaHouseUserBalanceScore(ClubAnswer<GroupUserKindScores>, uint32_t user, Period);
  void getTeaHouseDetail(ClubAnswer<GroupBattleDetail>, const std::string& RecordID);

 private:
  enum Operation { OP_NONE, OP_SETTLE, OP_MODIFY, OP_WEALTH, OP_AUTOCREATE };

  void leaving() override { frame_.releaseViewFrame(*this); }
  void showMain(), enterWanted(), enterTeaHouse(), exitScene();
  void refillMain(), refillInfo();
  void returnHome();  // also closes the dialogs and waits of the club that is left
  void loseClub(const std::string& words);
  void showOver(const std::string& words);
  void startGame(const TH_TableInfo&);

  template <class Dlg, class... A>
  Dlg* open(DialogID id, A&&... args) {
    if (!frame_.isService() || child(id)) return nullptr;
    auto& dialog = add<Dlg>(std::forward<A>(args)...);
    dialog.tag = id;
    return &dialog;
  }
  void confirm(DialogID, const std::string& text, Reply<> confirmed);
  void tellDialogs(const std::function<void(ClubNews&)>&);

  enum class Until { Answer, AnswerOrNews };  // News: a list of clubs or a member's leaving, which may also come unasked
  void beginWait(Until = Until::Answer), endWait(), endWaitByNews(), endAllWaits();
  template <class Record>
  void request(unsigned sub, Record, Operation = OP_NONE);
  void updateGroup(const GroupChange&, Operation);
  template <class T>
  void query(ClubQueries::Family, ClubAnswer<T>, const std::function<void(ClubAnswer<T>)>& begin);

  // ---- The frame's events
  void onSocketCallBack(int code, const std::string&) override;
  void onEventGroupOption(const tagIMGroupOption&) override;
  void onEventOperateFailure(int, const std::string&) override;
  void onEventOperateSuccess(int, const std::string&) override;
  void onEventSystemMessage(unsigned type, const std::string&) override;
  void onEventSeachResult(const std::vector<tagIMGroupProperty>&) override;
  void onEventApplyMessage() override;
  void onEventApplyDelResult(bool, const std::string&) override;
  void onEventGroupInfo() override;
  void onEventGroupUpdate(uint32_t group) override;
  void onEventGroupDelete(uint32_t group) override;
  void onEventMemberInsert(uint32_t group, const tagIMGroupMemberUser&) override;
  void onEventMemberDelete(uint32_t group, uint32_t member, uint32_t) override;
  void onEventGroupUserCount(uint32_t) override;
  void onEventEnterSuccess() override;
  void onEventEnterFailure(int, const std::string&) override;
  void onEventBattleConfig(uint32_t group, const ClubPresets&) override { onEventConfigOperate(group); }
  void onEventConfigOperate(uint32_t group) override;
  void onEventTableItem(const TH_TableInfo&, const tagIMGroupProperty*) override { onEventBattleTableParamList(); }
  void onEventBattleTableDismiss(uint32_t) override { onEventBattleTableParamList(); }
  void onEventBattleTableParamList() override;
  void onEventBattleDismissResult(int, const std::string&) override;
  void onEventBattleUserUpdate(uint32_t room, const TH_TableParam&) override;
  void onEventBattleTableParam(uint32_t room, const TH_TableParamEX&) override;

  ClientScene& scene_;
  CTeaHouseFrame& frame_;
  Label* name_;
  CTeaHouseMain* main_;
  CTeaHouseInfo* info_;
  std::array<Node*, ClubQueries::Families> askers_;  // one for each family, so that a newer query ends the older one's wait
  WaitHold wait_;
  Until waitsUntil_ = Until::Answer;
  Operation pending_ = OP_NONE;
  TH_SettleBattle settlement_;
};
