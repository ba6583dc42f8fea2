// The page of every game at a table. It is the room link's view; a game derives its engine from it and fills in the hooks:
//
//   struct TestEngine : GameModel {
//     using GameModel::GameModel;
//     TableView* onCreateView() override { return &add<TestTable>(at(0, 0, BottomLeft)); }
//     void onEventSceneMessage(uint16_t, const CCmd_Data&) override { … }
//     void onEventGameMessage(const CCmd_Data& message) override { … message.read<OutCard>() … }
//     void onUpdateUser() override { … getClientUserItem(view) … }
//     void onQueryExitGame() override { onExitGame(); }
//   };
//   static const bool known = registerGame<TestEngine>(1);
//
// The constructor calls no hook. Once the page is on the stage come onCreateView, initGameEngine, the controls (see
// TableControl.h) and onInitFinish, in this order; then the room's messages. The page ends when the room is left, with all that
// hangs on it.
#pragma once
#include <string>

#include "floor/stage/Timer.h"
#include "plaza/lobby/GameRegistry.h"
#include "plaza/lobby/Page.h"
#include "plaza/lobby/Wait.h"
#include "plaza/room/GameFrameEngine.h"
#include "plaza/table/view/TableControl.h"

class ClientScene;
class SysExitGameLayer;

class TableView {  // what a game's table does for its page
 public:
  virtual ~TableView() = default;
  virtual void exitClean() = 0;      // the room is left: stop all clocks and animations
  virtual void resetGameView() = 0;  // another table, or the same after a reconnect
  virtual void onUpdataClockView(int /*view*/, int /*seconds*/) {}
  virtual bool notifyMessage(const std::string&) { return false; }  // false: the table has no running line
};

int viewOfChair(int chair, int own, int count);  // the own chair is the middle view; INVALID_CHAIR for a bad chair

class GameModel : public Page, public ViewFrame {
 public:
  GameModel(GameFrameEngine&, ClientScene&);

  GameFrameEngine& link() const { return m_pGameFrame; }
  ClientScene& scene() const { return m_pScene; }
  template <class Control>
  Control* control() const {  // nullptr: this table has none
    for (auto* one : controls_)
      if (auto* wanted = dynamic_cast<Control*>(one)) return wanted;
    return nullptr;
  }

  // Leaving, and other tables.
  void onExitGame(const std::string& reason = {});  // the reason can still be read on the page that follows
  void onCleanGame();                               // stops the table without leaving the room; for games with such a pause
  bool userReady();
  void changeDesk(uint16_t chair = df::ANY_CHAIR);
  void queryUserInfo();  // asks for players whom the room has not named yet

  // The clock of the player whose turn it is. A new start replaces the old one.
  void setGameClock(uint16_t chair, int id, int seconds);
  void killGameClock();
  int getClockViewID() const { return m_wClockViewID; }  // for other games

  // Seats: chairs count from 0 as the server does, views from 1 as the screen does. Nobody there: nullptr.
  uint16_t getTableID() const { return m_pGameFrame.getTableID(); }
  uint16_t getMeChairID() const { return m_pGameFrame.getChairID(); }
  const ClientUserItem* getMeUserItem() const { return m_pGameFrame.getMeUserItem(); }
  const ClientUserItem* getUserItem(uint16_t chair) const { return m_pGameFrame.getTableUserItem(chair); }
  const ClientUserItem* getClientUserItem(int view) const;

  // To the table's server. True: sent.
  bool sendSocketData(unsigned sub) { return sendGame({df::MDM_GF_GAME, sub}); }
  template <class Record>
  bool sendSocketData(unsigned sub, const Record& record) {
    return sendGame({df::MDM_GF_GAME, sub, record});
  }
  bool sendSocketDataEx(const CCmd_Data&);  // any code; dropped while disconnected

  bool isBattleMode() const { return m_pGameFrame.isBattleMode(); }
  bool isVideoMode() const { return m_pGameFrame.isVideoMode(); }
  bool isMatchMode() const { return m_pGameFrame.isMatchMode(); }
  bool isLookonMode() const { return m_pGameFrame.isLookonMode(); }
  const std::string& getRoomName() const { return m_pGameFrame.getRoomName(); }
  uint16_t getGameStatus() const { return m_pGameFrame.getGameStatus(); }
  void setGameStatus(uint16_t status);

  void showPopWait();  // the player can leave the room after 20 seconds
  void dismissPopWait();
  void onShowPopShop(bool show);  // for games that offer the small shop at the table; the mahjong does not

  // ---- Hooks of the game
  virtual TableView* onCreateView() = 0;  // adds it to the page
  virtual void initGameEngine() {}
  virtual void onInitFinish() {}  // everything is built: the game may now move the base's nodes
  virtual std::optional<ControlButton> getControlButton(TableControl::Slot) const { return {}; }  // nothing: the built-in one
  virtual void resetGameEngine() {}
  virtual int getPlayCount() const { return 4; }
  virtual std::optional<int> getDismissCount() const { return {}; }  // who votes on dissolving; nothing: the table's players
  virtual void onUpdateUser() = 0;                                   // somebody came, went or changed
  virtual void onQueryExitGame() = 0;                                // the back key: ask, then onExitGame
  virtual bool onEventGameClockInfo(uint16_t /*chair*/, int /*seconds*/, int /*id*/) { return false; }  // true: the clock stops
  virtual int switchViewChairID(uint16_t chair) const;

  // ---- What the room link and the lobby call. A game overrides the first two, and calls the base in the others.
  void onEventSceneMessage(uint16_t status, const CCmd_Data&) override = 0;
  void onEventGameMessage(const CCmd_Data&) override = 0;
  bool playsGame() const override { return true; }
  std::vector<RoomListener*> listeners() override;
  void onReInit() override;
  void onEventUserEnter(const ClientUserItem&) override;
  void onEventUserScore(const ClientUserItem&) override { onUpdateUser(); }
  void onEventUserStatus(const ClientUserItem&, const UserSeat&) override;
  void onEnterRoom() override;  // reconnected between two tables of a match
  void onEnterTable() override;
  bool onNotice(const std::string& text) override { return m_GameView && m_GameView->notifyMessage(text); }
  void onReConnectEvent(int count, int max) override;
  void onEventQuestFailure(const std::string& text) override;
  bool onSystemMessage(bool close, uint16_t type, const std::string& text) override;
  bool onExitTable() override;
  bool onExitRoom(const std::string& reason) override;
  bool onKeyBack() override;
  void onDownloadInfo(uint32_t match) override;
  void onCustomFaceInfo(uint32_t dwUserID, int32_t dwCustomID) override;

 protected:
  void entered() override;
  void leaving() override;

  GameFrameEngine& m_pGameFrame;
  ClientScene& m_pScene;
  TableView* m_GameView = nullptr;  // a game may have none

 private:
  void onInitControl();
  void closeControls();
  bool sendGame(const CCmd_Data&);
  void onClockUpdata();
  void OnUpdataClockView();
  void resetTable();
  void changePublicDesk();
  void giveUpWaiting();
  void wait(double closableAfter, bool anew, const std::string& message = {});

  std::vector<TableControl*> controls_;
  bool controlsClosed_ = false;
  Timer m_ClockFun;
  int m_wClockID = df::INVALID_ITEM, m_wClockTime = 0, m_wClockViewID = df::INVALID_CHAIR;
  uint16_t m_wClockChair = df::INVALID_CHAIR;
  bool m_bChangeDesk = false;  // the old table is left, the new one not entered
  bool readyAsked_ = false;    // "ready" was sent and is not answered yet
  double m_lChangeDeskTime = -1e9;
  double closableFrom_ = 0, lastWait_ = -1e9;  // the wait layer's close button; when the layer was last shown
  SysExitGameLayer* exitDialog_ = nullptr;     // shown once the server has closed the link for good
};
