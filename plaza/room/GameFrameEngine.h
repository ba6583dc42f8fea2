// The client's one link to a game room: log-on, taking a seat, reconnecting after a lost connection, and leaving.
//
// The lobby scene owns one for its whole life (ClientScene::gameFrame) and hands it to the game's page.
//
// To start a game: ServerManage names the room, then setKindInfo() and onLogonRoom() under a wait layer whose cancel is
// onStopWorking(). From there on the link opens the game's page, or shows the error and ends the wait.
#pragma once
#include <cstdlib>
#include <memory>
#include <optional>
#include <vector>

#include "plaza/link/BaseFrame.h"
#include "plaza/link/MessageTable.h"
#include "plaza/room/RoomHost.h"
#include "plaza/room/RoomPart.h"
#include "plaza/room/RoomUsers.h"
#include "plaza/room/ViewFrame.h"

class LogonFrame;
struct MS_MatchGroupItem;

class GameFrameEngine : public BaseFrame {
 public:
  enum Mode { NORMAL = 0, BATTLE = 2, DISTRIBUTE = 4, MATCH = 5, VIDEO = 6 };  // public, private, allotted tables; match; replay

  explicit GameFrameEngine(RoomHost&);
  ~GameFrameEngine() override;

  void setViewFrame(ViewFrame* view) { view_ = view; }
  ViewFrame* getViewFrame() const { return view_; }

  // Features in files of their own: see RoomPart.h.
  template <class Part>
  Part& part() const {
    for (auto& one : parts_)
      if (auto* wanted = dynamic_cast<Part*>(one.get())) return *wanted;
    std::abort();  // its file lacks registerRoomPart
  }
  // Calls the hook on all of the view that derive from its interface: at a table, on the controls and then on the game.
  template <class Events, class... Wanted, class... Given>
  void tell(void (Events::*hook)(Wanted...), const Given&... arguments) {
    auto* view = view_;
    if (!view) return;
    for (auto* listener : view->listeners()) {
      if (auto* events = dynamic_cast<Events*>(listener)) (events->*hook)(arguments...);
      if (view_ != view) return;  // the hook has left the room
    }
  }

  // Entering. False: nothing was started, and the reason is on the screen.
  GameFrameEngine& setKindInfo(uint16_t wKindID, uint32_t dwKindVersion);
  bool onLogonRoom();                           // the current room of ServerManage
  bool onLogonBattleRoom();                     // the current private table of ServerManage
  bool onLogonMatch(const MS_MatchGroupItem&);  // a group of the match chosen in ServerManage
  void onChangeBattleRoom(bool sameServer);
  std::optional<uint16_t> loadVideoData(std::string_view file);  // the replay's game kind; nothing: unreadable, link unchanged
  void onStopWorking();                                          // closes at once, without a message
  void endWait();                                                // what the player waits for at the table will not come

  void onBackGround(bool away);  // in the background the link closes after a while; it reconnects on return

  // Leaving.
  void onExitRoom(const std::string& reason = {});
  void onLeaveDistribute();  // the player no longer waits for a table

  // What kind of room it is.
  Mode mode() const { return m_nLogonMode; }
  uint16_t kind() const { return m_wKindID; }
  const std::string& getRoomName() const { return m_szRoomName; }
  uint16_t getServerType() const { return room_.config.wServerType; }
  bool isGoldMode() const { return getServerType() & df::GAME_GENRE_GOLD; }
  bool isScoreMode() const { return getServerType() & df::GAME_GENRE_SCORE; }  // for other games
  bool isMatchMode() const { return getServerType() & df::GAME_GENRE_MATCH; }
  bool isBattleMode() const { return isVideoMode() ? getServerType() & df::TABLE_GENRE_CREATE : m_nLogonMode == BATTLE; }
  bool isVideoMode() const { return m_nLogonMode == VIDEO; }
  bool isLookonMode() const { return false; }  // the rooms admit no onlookers
  bool isAllowAvertCheatMode() const { return room_.config.dwServerRule & df::RULE_AVERT_CHEAT; }
  bool isAllowVoiceChat() const { return room_.config.dwServerRule & df::RULE_ALLOW_VOICE_CHAT; }
  bool isForBidGameChat() const { return room_.config.dwServerRule & df::RULE_FORBID_GAME_CHAT; }
  bool isAllowAgreementDismiss() const { return room_.config.dwServerRule & df::RULE_ALLOW_DISMISS; }

  // Users and seats; nobody there: nullptr.
  const ClientUserItem* getMeUserItem() const;
  const ClientUserItem* getTableUserItem(uint16_t chair) const;
  const ClientUserItem* findUser(uint32_t dwUserID) const { return room_.users.find(dwUserID); }
  const ClientUserItem* findAtTable(uint32_t dwUserID) const;  // only who sits at the own table
  uint16_t getTableID() const { return room_.users.getTableID(); }
  uint16_t getChairID() const;
  uint16_t getChairCount() const { return room_.config.wChairCount; }
  uint16_t getTableCount() const { return room_.config.wTableCount; }  // for other games
  uint16_t getGameStatus() const { return room_.status; }
  void setGameStatus(uint16_t status) { room_.status = status; }

  // Requests. True: sent. Without a connection the room is left, unless it is reconnecting.
  bool sendSocketData(const CCmd_Data&);
  bool sitDown(uint16_t table, uint16_t chair, const std::string& password = {});
  bool queryDistributeMode() { return sitDown(df::INVALID_TABLE, df::INVALID_CHAIR); }
  bool sendEnterMatch() { return queryDistributeMode(); }  // this edition's matches seat their players unasked
  bool queryUserInfo(uint16_t table, uint16_t chair);
  bool queryUserInfoID(uint32_t dwUserID, uint16_t table);  // the same by the user's number; nothing in this edition asks so
  bool queryChangeDesk();
  bool standUp(bool forced);
  bool userReady();

  void onSystemMessage(uint16_t type, const std::string& text);  // the room's words; an SMT_CLOSE_* bit ends the game

 private:
  friend class RoomPart;
  enum Awaited { Nothing, Logon, Seat, Scene, Ready };  // Seat: the first, or another; Ready: that the player is
  struct RoomState {                                    // of one connection
    RoomConfig config;
    RoomUsers users;
    uint16_t status = 0;
  };
  struct TryList {  // the similar rooms that this attempt has tried
    int64_t lCellScore = 0;
    std::vector<uint16_t> servers;
  };

  // Entering
  bool begin(const std::string& host, uint16_t port);
  void resetRoom();
  void onConnectCompeleted() override;
  void onSocketEvent(const CCmd_Data&) override;
  void listenToRoom();
  void listenToUsers();
  void listenToTable();
  void onLogonFinish();
  void onLogonFailure(const RoomLogonFailure&);
  void onUpdateNotify();

  // At the table
  void onUserEnter(const UserEnter&);
  void onUserScore(const UserScore&);
  void onUserStatus(const UserStatus&);
  void onOwnStatus(uint8_t cbUserStatus);
  void onRequestFailure(const std::string& text);
  void endRefused();
  void onGameScene(const CCmd_Data&);
  void onGameMessage(const CCmd_Data&);
  void onEnterRoom();
  void onEnterTable();
  void sendGameOption();  // asks for the game scene
  void onExitTable();
  void onCleanRoom();
  void returnFromGame();
  void onGameCallBack(const FrameResult&);

  // Lost connections, and rooms that do not answer
  void await(Awaited);  // a timeout counts as a lost connection
  bool onReConnect(LinkState before) override;
  void onFlushAgent() override;
  void onAgents(const FrameResult&);
  void onReConnectFail() override;
  void onLinkClosed() override { await(Nothing); }
  bool owesMore() const override { return awaited_ == Logon; }
  bool reTryLogonRoom();

  RoomHost& host_;
  ViewFrame* view_ = nullptr;
  MessageTable messages_;
  uint16_t m_wKindID = 0;
  uint32_t m_dwKindVersion = 0;
  Mode m_nLogonMode = NORMAL;
  std::string m_szRoomName;
  RoomState room_;
  std::optional<TryList> m_TryList;
  std::unique_ptr<LogonFrame> _logonFrame;  // asks for the room's agents
  bool reconnecting_ = false;               // disconnected, with a new connection pending
  Awaited awaited_ = Nothing;               // the room's next answer; only await() changes it
  Timer fastDesk_, answerTimeout_, retryDelay_;
  double lastReconnect_ = -1e9;    // time of the last reconnect
  bool lostInBackground_ = false;  // the connection ended in the background
  Life life_;
  std::vector<std::unique_ptr<RoomPart>> parts_;
};
