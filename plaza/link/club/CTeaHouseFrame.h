// The club service. It is the gateway link's agent, keeps the model of the player's clubs and reports every change to one view.
// The lobby scene owns the one frame.
#pragma once
#include "plaza/link/BattleFrame.h"
#include "plaza/link/CGatewayFrame.h"
#include "plaza/link/club/ClubQueries.h"
#include "plaza/link/club/TeaHouseView.h"

class CTeaHouseFrame : public SocketAgent, public BattleFrame, public ClubQueries {
 public:
  explicit CTeaHouseFrame(CGatewayFrame&);

  // ---- The service
  void setViewFrame(TeaHouseView*);
  void releaseViewFrame(const TeaHouseView&);  // only if it still is the view: the next page binds before the old one goes
  bool startService();                         // true: already running; else the clubs follow, or onSocketCallBack
  void stopService();                          // also clears the model
  bool isService() const;
  void sendSocketData(const CCmd_Data&);    // dropped while the gateway is down
  void onCloseSocket() { stopHttpWord(); }  // drops the web answers that are under way

  // ---- Clubs, members and applications. Pointers are null for missing data, and valid until the next message.
  const ClubMap& getOwnerGroup() const { return m_OwnerGroup; }
  const ClubMap& getUserGroup() const { return m_UserGroup; }
  const tagIMGroupProperty* getGroupByID(uint32_t group) const;
  const ClubApplications& getRequestMessage() const { return m_RequestMessage; }  // the player's own
  const ClubApplications& getRespondMessage() const { return m_RespondMessage; }  // to all his clubs, of every status
  const ClubMembers* getMemberList(uint32_t group) const;
  const tagIMGroupOption* getTeaHouseOption() const { return m_TeaHouseOption ? &*m_TeaHouseOption : nullptr; }
  bool isCurrencySupport(unsigned mask) const;  // one OPTION_MASK_*
  bool isPaySupport(unsigned mask) const;       // one PAY_TYPE_*
  bool isTeaHouse() const override { return true; }

  // ---- The player's place: outside all clubs, on his way to one, or inside
  enum class Place { Outside, Wanted, Entering, Inside };  // Wanted: to be entered as soon as the list of clubs names it
  Place place() const { return place_; }
  const tagIMGroupItem* getCurTeaHouse() const override { return place_ == Place::Inside ? &m_CurTeaHouse : nullptr; }
  uint32_t curGroupID() const override { return place_ == Place::Inside ? placeID() : 0; }
  void wantTeaHouse(uint32_t group);
  uint32_t wantedGroup() const;                    // 0 as long as it cannot be entered
  void removeCurTeaHouse(uint32_t nextGroup = 0);  // leaves the current club, and asks to enter the next one

  // ---- Presets and tables
  const ClubPresets* getBattleConfig(uint32_t group) const;
  const ClubTables* getBattleTableList(uint32_t group) const;
  const ClubTable* findTable(uint32_t group, uint32_t room, std::optional<uint16_t> kind = {}) const;
  void onNCreateTable(const tagCreateConfig&, uint32_t dwConfigID) override;  // the club's rule decides who pays, and in what
  void onDismissTable(uint16_t kind, uint32_t room);
  void sendQueryTableUser(uint16_t kind, uint32_t room);  // who sits there; no page of this edition asks
  void appendConfig(uint32_t group, const tagCreateConfig&);
  void modifyConfig(uint32_t group, uint32_t dwConfigID, const tagCreateConfig&);

  // ---- The gateway's agent
  void onConnectCompeleted() override;
  void onSocketEvent(const CCmd_Data&) override;
  void onSocketEventCallBack(const FrameResult&) override;

 private:
  TeaHouseView& view() const;  // without a view, one that ignores everything
  void onInitData();

  void listenToLogic(), listenToGroups();
  void onUpdateGroupInfo(const tagIMGroupProperty&);
  ClubApplications* applications(unsigned type);
  void onApplyDelResult(const TH_ApplyDelResult&);
  void onGroupUpdate(const TH_GroupUpdate&);
  void onMemberInsert(const TH_MemberInsert&);
  void onMemberDelete(const TH_MemberDelete&);
  void onMemberUpdate(const TH_MemberUpdate&);
  void setMemberCount(uint32_t group, uint16_t count);

  void listenToPresets(), listenToTables();
  void sendPreset(const CCmd_Data&);
  ClubTable* heldTable(uint32_t group, uint32_t room);
  TH_TableParam* progress(uint32_t group, uint32_t room);
  uint32_t placeID() const { return m_CurTeaHouse.GroupProperty.dwGroupID; }
  bool isInside(uint32_t group) const { return place_ == Place::Inside && placeID() == group; }
  uint32_t listedGroup() const { return place_ >= Place::Entering ? placeID() : 0; }  // the club being listed
  void moveTo(Place, const tagIMGroupItem&);
  void moveTo(Place, uint32_t group = 0);
  void endEntering();
  void onTableItem(const TH_TableInfo&);
  void onTableDismiss(const TH_TableDismiss&);
  void onUserSitdown(const TH_UserSitdown&);
  void onUserStandup(const TH_UserStandup&);

  CGatewayFrame& m_pSocketFrame;
  MessageTable messages_;
  TeaHouseView* _viewFrame = nullptr;
  std::weak_ptr<void> viewLives_;
  Timer presetTimeout_;
  bool m_bService = false;  // started and not stopped: it logs on again whenever the gateway link returns
  int session_ = 0;         // the gateway link's session of the last log-on; 0: logged off

  ClubMap m_OwnerGroup, m_UserGroup;
  ClubApplications m_RequestMessage, m_RespondMessage;
  Place place_ = Place::Outside;
  tagIMGroupItem m_CurTeaHouse;  // on the way there only its ID is known
  std::optional<tagIMGroupOption> m_TeaHouseOption;
  std::map<uint32_t, ClubMembers> m_MemberList;
  std::map<uint32_t, ClubPresets> m_BattleConfig;
  std::map<uint32_t, ClubTables> m_BattleTableList;  // only of clubs that removeCurTeaHouse has prepared
};
