// The model's clubs, members and applications.
#include "floor/base/Log.h"
#include "floor/base/Lookup.h"
#include "plaza/link/club/CTeaHouseFrame.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/Signed.h"

const tagIMGroupProperty* CTeaHouseFrame::getGroupByID(uint32_t group) const {
  auto* own = lookUp(m_OwnerGroup, group);
  return own ? own : lookUp(m_UserGroup, group);
}

const ClubMembers* CTeaHouseFrame::getMemberList(uint32_t group) const { return lookUp(m_MemberList, group); }

bool CTeaHouseFrame::isCurrencySupport(unsigned mask) const {
  bool single = mask == df::OPTION_MASK_INGOT || mask == df::OPTION_MASK_ROOMCARD;
  return single && m_TeaHouseOption && m_TeaHouseOption->cbCurrencyKindMask & mask;
}

bool CTeaHouseFrame::isPaySupport(unsigned mask) const {
  bool single = mask == df::PAY_TYPE_OWNER || mask == df::PAY_TYPE_USER;
  return single && m_TeaHouseOption && m_TeaHouseOption->cbPayTypeMask & mask;
}

// ---- The player's place

// Every change of the player's place passes here, so the server always hears of it.
void CTeaHouseFrame::moveTo(Place place, const tagIMGroupItem& club) {
  auto tell = [this](unsigned sub) {
    sendSocketData({df::MDM_GA_GROUP_SERVICE, sub, signedByUser(TH_EnterGroup{0, placeID()})});
  };
  bool leaves = place_ == Place::Inside && place != Place::Inside;
  if (leaves && isService() && getGroupByID(placeID())) tell(df::SUB_GA_LEAVE_GROUP);  // a dissolved club is left already
  static constexpr const char* Names[] = {"outside", "wanted", "entering", "inside"};
  if (place != place_) say("CTeaHouseFrame", Names[int(place)], club.GroupProperty.dwGroupID);
  place_ = place;
  m_CurTeaHouse = club;
  if (place == Place::Entering) tell(df::SUB_GA_ENTER_GROUP);
}

void CTeaHouseFrame::moveTo(Place place, uint32_t group) {
  tagIMGroupItem club;
  club.GroupProperty.dwGroupID = group;
  moveTo(place, club);
}

// A player who is there, or on his way there, need not ask again. One who is inside a club leaves it only for another of his own.
void CTeaHouseFrame::wantTeaHouse(uint32_t group) {
  bool settled = isService() && place_ >= Place::Entering;
  if (!settled || (group != placeID() && getGroupByID(group))) moveTo(Place::Wanted, group);
}

uint32_t CTeaHouseFrame::wantedGroup() const {
  return place_ == Place::Wanted && isService() && getGroupByID(placeID()) ? placeID() : 0;
}

void CTeaHouseFrame::removeCurTeaHouse(uint32_t nextGroup) {
  for (uint32_t group : {curGroupID(), nextGroup})
    if (group) m_BattleTableList[group].clear();
  moveTo(nextGroup ? Place::Entering : Place::Outside, nextGroup);
}

void CTeaHouseFrame::endEntering() {
  if (place_ == Place::Entering) moveTo(Place::Outside);
}

// ---- The logic service: options, applications and the results of requests

void CTeaHouseFrame::listenToLogic() {
  constexpr auto Main = df::MDM_GA_LOGIC_SERVICE;
  messages_.on<tagIMGroupOption>(Main, df::SUB_GA_GROUP_OPTION, [this](auto& option) {
    m_TeaHouseOption = option;
    view().onEventGroupOption(option);
  });
  messages_.on<TH_ApplyMessage>(Main, df::SUB_GA_APPLY_MESSAGE, [this](auto& list) {
    if (auto* kept = applications(list.cbMessageType))
      for (auto& message : list.messages) (*kept)[message.dwMessageID] = message;
    view().onEventApplyMessage();
  });
  messages_.on<TH_ApplyDelResult>(Main, df::SUB_GA_APPLY_DEL_RESULT, [this](auto& result) { onApplyDelResult(result); });
  messages_.on<TH_SearchResult>(Main, df::SUB_GA_SEARCH_RESULT, [this](auto& found) { view().onEventSeachResult(found.groups); });
  messages_.on<TH_OperateFailure>(Main, df::SUB_GA_OPERATE_FAILURE, [this](auto& result) {
    presetTimeout_.stop();
    endEntering();
    view().onEventOperateFailure(result.lResultCode, result.szDescribe);
  });
  messages_.on<TH_OperateSuccess>(Main, df::SUB_GA_OPERATE_SUCCESS, [this](auto& result) {
    presetTimeout_.stop();
    view().onEventOperateSuccess(result.lResultCode, result.szDescribe);
  });
  messages_.on<TH_WealthUpdate>(Main, df::SUB_GA_WEALTH_UPDATE, [](auto& wealth) {
    GlobalUserItem.apply({df::WEALTH_MASK_INGOT | df::WEALTH_MASK_ROOMCARD, wealth.lIngot, 0, 0, wealth.lRoomCard});
  });
}

ClubApplications* CTeaHouseFrame::applications(unsigned type) {
  return type == df::APPLY_MSG_TYPE_REQUEST   ? &m_RequestMessage
         : type == df::APPLY_MSG_TYPE_RESPOND ? &m_RespondMessage
                                              : nullptr;
}

void CTeaHouseFrame::onApplyDelResult(const TH_ApplyDelResult& result) {
  if (auto* kept = applications(result.cbMessageType); kept && result.bDelResult) {
    kept->erase(result.dwMessageID);
    if (!result.dwMessageID) std::erase_if(*kept, [](auto& one) { return one.second.cbMessageStatus != df::APPLY_STATUS_NONE; });
  }
  view().onEventApplyDelResult(result.bDelResult, result.szErrorDescribe);
}

// ---- The group service: clubs and their members

namespace {
struct MemberList {  // a TH_GroupMember whose club gets a list, if only an empty one, also when the records are cut
  uint32_t dwGroupID = 0;
  RestBytes records;
  constexpr void wire(auto& io) { io(dwGroupID, records); }
};
}  // namespace

void CTeaHouseFrame::listenToGroups() {
  constexpr auto Main = df::MDM_GA_GROUP_SERVICE;
  messages_.on<tagIMGroupItem>(Main, df::SUB_GA_GROUP_ITEM, [this](auto& club) {
    moveTo(Place::Inside, club);
    view().onEventGroupItem(club);
  });
  messages_.onList<tagIMGroupProperty>(Main, df::SUB_GA_GROUP_PROPERTY, [this](auto& clubs) {
    for (auto& club : clubs) onUpdateGroupInfo(club);
    view().onEventGroupInfo();
    if (auto group = wantedGroup()) removeCurTeaHouse(group);  // the link was lost behind a page that enters no club
  });
  messages_.on<TH_GroupUpdate>(Main, df::SUB_GA_GROUP_UPDATE, [this](auto& update) { onGroupUpdate(update); });
  messages_.on<TH_GroupDelete>(Main, df::SUB_GA_GROUP_DELETE, [this](auto& gone) {
    m_OwnerGroup.erase(gone.dwGroupID);
    m_UserGroup.erase(gone.dwGroupID);
    if (isInside(gone.dwGroupID)) moveTo(Place::Outside);
    view().onEventGroupDelete(gone.dwGroupID);
  });
  messages_.on<MemberList>(Main, df::SUB_GA_GROUP_MEMBER, [this](auto& list) {
    auto& members = m_MemberList[list.dwGroupID];
    for (auto& member : readList<tagIMGroupMemberUser>(list.records).value_or(std::vector<tagIMGroupMemberUser>()))
      members[member.MemberInfo.dwMemberID] = member;
  });
  messages_.on<TH_MemberInsert>(Main, df::SUB_GA_MEMBER_INSERT, [this](auto& insert) { onMemberInsert(insert); });
  messages_.on<TH_MemberDelete>(Main, df::SUB_GA_MEMBER_DELETE, [this](auto& gone) { onMemberDelete(gone); });
  messages_.on<TH_MemberUpdate>(Main, df::SUB_GA_MEMBER_UPDATE, [this](auto& update) { onMemberUpdate(update); });
  messages_.on(Main, df::SUB_GA_ENTER_SUCCESS, [this] {
    endEntering();  // without the club's record he is in no club, and may ask again
    view().onEventEnterSuccess();
  });
  messages_.on<TH_EnterFailure>(Main, df::SUB_GA_ENTER_FAILURE, [this](auto& refusal) {
    endEntering();
    view().onEventEnterFailure(refusal.lResultCode, refusal.szDescribe);
  });
}

void CTeaHouseFrame::onUpdateGroupInfo(const tagIMGroupProperty& club) {
  (club.dwCreaterID == GlobalUserItem.dwUserID ? m_OwnerGroup : m_UserGroup)[club.dwGroupID] = club;
}

void CTeaHouseFrame::onGroupUpdate(const TH_GroupUpdate& update) {
  auto& [wealth, property, rule] = m_CurTeaHouse;
  if (isInside(update.dwGroupID)) {
    if (update.cbUpdateKind & df::UPDATE_KIND_WEALTH) wealth = update.wealth;
    if (update.cbUpdateKind & df::UPDATE_KIND_PROPERTY) property.szGroupIntroduce = update.property.szGroupIntroduce;
    if (update.cbUpdateKind & df::UPDATE_KIND_BATTLERULE) rule = update.rule;
  }
  view().onEventGroupUpdate(update.dwGroupID);
}

void CTeaHouseFrame::onMemberInsert(const TH_MemberInsert& insert) {
  if (auto* members = lookUp(m_MemberList, insert.dwGroupID)) {
    (*members)[insert.MemberUser.MemberInfo.dwMemberID] = insert.MemberUser;
    view().onEventMemberInsert(insert.dwGroupID, insert.MemberUser);
  }
  setMemberCount(insert.dwGroupID, insert.wMemberCount);
}

void CTeaHouseFrame::onMemberDelete(const TH_MemberDelete& gone) {
  if (auto* members = lookUp(m_MemberList, gone.dwGroupID)) members->erase(gone.dwMemberID);
  uint32_t current = curGroupID();
  if (gone.dwMemberID == GlobalUserItem.dwUserID) {
    if (isInside(gone.dwGroupID)) moveTo(Place::Outside);
    m_UserGroup.erase(gone.dwGroupID);
  }
  view().onEventMemberDelete(gone.dwGroupID, gone.dwMemberID, current);
  setMemberCount(gone.dwGroupID, gone.wMemberCount);
}

void CTeaHouseFrame::onMemberUpdate(const TH_MemberUpdate& update) {
  auto* members = lookUp(m_MemberList, update.dwGroupID);
  auto* member = members ? lookUp(*members, update.GroupMember.dwMemberID) : nullptr;
  if (!member) return;
  member->MemberInfo = update.GroupMember;
  view().onEventMemberUpdate(update.dwGroupID, update.GroupMember);
}

void CTeaHouseFrame::setMemberCount(uint32_t group, uint16_t count) {
  for (auto* clubs : {&m_OwnerGroup, &m_UserGroup})
    if (auto* club = lookUp(*clubs, group)) club->wMemberCount = count;
  if (isInside(group)) m_CurTeaHouse.GroupProperty.wMemberCount = count;
  view().onEventGroupUserCount(group);
}
