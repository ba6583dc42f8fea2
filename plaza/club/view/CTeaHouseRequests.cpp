// The club scene's requests to the club service.
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/user/Signed.h"

// The common way out for the requests below: checks the service, starts the wait, notes the
// operation, then signs the record and sends it.
template <class Record>
void CTeaHouse::request(unsigned sub, Record record, Operation operation) {
  if (!frame_.isService()) return;
  // These four add or remove a club or a member, so their wait may also be ended by the news of
  // that change. The other requests end theirs only with a direct answer.
  bool changesLists = sub == df::SUB_GA_CREATE_GROUP || sub == df::SUB_GA_DELETE_GROUP || sub == df::SUB_GA_DELETE_MEMBER ||
                      sub == df::SUB_GA_APPLY_RESPOND;
  beginWait(changesLists ? Until::AnswerOrNews : Until::Answer);
  // Set before sending, so that it is in place when the answer arrives. There is one slot, and the
  // next request overwrites it.
  pending_ = operation;
  frame_.sendSocketData({df::MDM_GA_LOGIC_SERVICE, sub, signedByUser(std::move(record))});
}

// ---- Founding and joining

void CTeaHouse::onCreateTeaHouse(const std::string& name, const ClubSettings& settings) {
  TH_CreateGroup club;
  club.szGroupName = name;
  club.szGroupIntroduce = settings.introduction;
  // The form keeps its choices as int while the record has single bytes, so the values must stay
  // within 0 to 255.
  club.cbPayType = uint8_t(settings.payType);
  club.cbCurrencyKind = uint8_t(settings.currencyKind);
  club.cbBattleMask = uint8_t(settings.battleMask);
  request(df::SUB_GA_CREATE_GROUP, club);
}

void CTeaHouse::onSeachTeaHouse(uint32_t group) { request(df::SUB_GA_SEARCH_GROUP, TH_SearchGroup{.dwGroupID = group}); }
void CTeaHouse::onJoinTeaHouse(uint32_t group) { request(df::SUB_GA_APPLY_REQUEST, TH_ApplyRequest{.dwGroupID = group}); }
void CTeaHouse::cancelMessage(uint32_t message) { request(df::SUB_GA_APPLY_REPEAL, TH_ApplyRepeal{.dwMessageID = message}); }

void CTeaHouse::deleteMessage(uint32_t message, uint8_t type) {
  request(df::SUB_GA_APPLY_DELETE, TH_ApplyDelete{.dwMessageID = message, .cbMessageType = type});
}

void CTeaHouse::applyMessageOperate(uint32_t message, uint32_t applicant, uint8_t status) {
  // An application is answered on behalf of the entered club, so without one there is no group
  // number to send.
  if (!curGroupID()) return;
  request(df::SUB_GA_APPLY_RESPOND,
          TH_ApplyRespond{.dwMessageID = message, .dwGroupID = curGroupID(), .dwApplyerID = applicant, .cbApplyStatus = status});
}

// ---- Running the entered club

void CTeaHouse::updateGroup(const GroupChange& change, Operation operation) {
  TH_UpdateGroup update{change, curGroupID()};
  // A zero kind means that nothing differs. No request goes out then and no wait begins.
  if (change.cbUpdateKind) request(df::SUB_GA_UPDATE_GROUP, update, operation);
}

void CTeaHouse::modifyTeaHouseInfo(const ClubSettings& settings) {
  if (auto* club = getCurTeaHouse()) updateGroup(settingsChange(*club, m_TeaHouseOption, settings), OP_MODIFY);
}

void CTeaHouse::modifyTeaHouseInfoEx(bool bAutoCreated) {
  auto* club = getCurTeaHouse();
  // Asking for the state the club already has sends nothing.
  if (!club || club->GroupBattleRule.bAutoCreated == bAutoCreated) return;
  // The whole rule travels, so it starts as a copy of the current one and only the flag below is
  // altered. A blank rule here would reset the club's payment and other terms.
  GroupChange change{.cbUpdateKind = df::UPDATE_KIND_BATTLERULE, .rule = club->GroupBattleRule};
  change.rule.bAutoCreated = bAutoCreated;
  updateGroup(change, OP_AUTOCREATE);
}

void CTeaHouse::operateWealth(int64_t count) {
  auto* club = getCurTeaHouse();
  // Only zero is refused as an amount; a negative count passes on with its sign. A club without a
  // wealth value has nothing to change.
  if (!club || !count || !clubWealth(*club)) return;
  // The count goes into the field of the club's own currency, and the other field stays as
  // GroupChange initialises it.
  GroupChange change{.cbUpdateKind = df::UPDATE_KIND_WEALTH};
  (club->GroupBattleRule.cbCurrencyKind == df::CURRENCY_KIND_INGOT ? change.wealth.lIngot : change.wealth.lRoomCard) = count;
  updateGroup(change, OP_WEALTH);
}

void CTeaHouse::settleBattle(uint32_t dwDateID, uint32_t member, int64_t count) {
  if (!curGroupID()) return;
  // Checked before the cast below, which would wrap silently: 65535 passes, while 65536 would
  // become 0 and -1 would become 65535.
  if (!std::in_range<uint16_t>(count)) return showAlertDlg("超出输入范围（0~65535）");
  // Kept as a member as well as sent, so the figures outlast this call.
  settlement_ = {.dwDateID = dwDateID, .dwGroupID = curGroupID(), .dwMemberID = member, .wSettleCount = uint16_t(count)};
  request(df::SUB_GA_SETTLE_BATTLE, settlement_, OP_SETTLE);
}

void CTeaHouse::deleteBattleConfig(uint16_t kind, uint32_t dwConfigID) {
  if (curGroupID())
    request(df::SUB_GA_DELETE_CONFIG, TH_DeleteConfig{.wKindID = kind, .dwGroupID = curGroupID(), .dwConfigID = dwConfigID});
}

void CTeaHouse::deleteCurTeaHouse() {
  if (curGroupID()) request(df::SUB_GA_DELETE_GROUP, TH_DeleteGroup{.dwGroupID = curGroupID()});
}

void CTeaHouse::deleteMember(uint32_t member) {
  if (curGroupID()) request(df::SUB_GA_DELETE_MEMBER, TH_DeleteMember{.dwGroupID = curGroupID(), .dwMemberID = member});
}

// Leaving is the removal of oneself, so it takes the same path and the same wait as removing
// another member.
void CTeaHouse::exitCurTeaHouse() { deleteMember(GlobalUserItem.dwUserID); }

void CTeaHouse::onDismissBattle(uint16_t kind, uint32_t room) {
  // This goes through the frame's own call instead of request(), so it checks the service and
  // starts the wait itself. A table that has already gone from the entered club is ignored.
  if (!frame_.isService() || !frame_.findTable(curGroupID(), room, kind)) return;
  beginWait();
  frame_.onDismissTable(kind, room);
}
