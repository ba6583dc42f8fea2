#include "practice/match/MatchHall.h"

#include "floor/stage/Stage.h"

static constexpr auto Main = df::MDM_GA_MATCH_SERVICE;

static SystemTime timeAt(double moment) { return SystemTime::of(Date::at(moment)); }

static CCmd_Data detailOf(const OpenGroup& group) {
  tagLockTimeGroupDetail times{timeAt(group.starts), timeAt(group.opened - 1), SystemTime::of(Date::now())};
  return {Main, df::SUB_GA_MATCH_GROUP_DETAIL,
          MS_MatchGroupDetail{group.id, group.plan.option.cbMatchType, MatchPlan::Entrants, group.count(), times}};
}

static void refuse(Peer& peer, const char* why) { peer.tell(Main, df::SUB_GA_OPERATE_FAILURE, TH_OperateFailure{1, why}); }

MatchHall::MatchHall(Gateway& gateway, MatchOffice& office) : gateway_(gateway), office_(office) {
  gateway.on(Main, df::SUB_GA_ENTER_MATCH, "matches", this, &MatchHall::enter);
  gateway.on(Main, df::SUB_GA_QUERY_MATCH_GROUP, "matchgroup", this, &MatchHall::queryGroup);
  gateway.on(Main, df::SUB_GA_LEAVE_MATCH, "leavematches", this, &MatchHall::leave);
  gateway.refuses(Main, [](Peer& peer, const CCmd_Data&) { refuse(peer, "比赛服务维护中，请稍后再试。"); });
  gateway.left.listen(life_.bind([this](Peer& peer) { visitors_.erase(&peer); }));

  office.opened.listen(life_.bind([this](OpenGroup& group) { tellVisitors(detailOf(group)); }));
  office.counted.listen(life_.bind([this](OpenGroup& group) {
    tellVisitors({Main, df::SUB_GA_MATCH_GROUP_SIGNUP, MS_MatchOptionSignup{group.id, MatchPlan::Entrants, group.count()}});
  }));
  office.endedFor.listen(life_.bind([this](const MatchGroupID& id, uint32_t userID) {
    tellVisitors({Main, df::SUB_GA_MATCH_GROUP_STATUS, MS_MatchGroupStatus{id, df::MS_MATCHEND}}, userID);
  }));
  office.startsSoon.listen(
      life_.bind([this](OpenGroup& group) { gateway_.everybody([&](Peer& peer) { remind(peer, group); }); }));
}

void MatchHall::tellVisitors(const CCmd_Data& message, uint32_t onlyUser) {
  gateway_.everybody([&](Peer& peer) {
    if (visitors_.contains(&peer) && (!onlyUser || peer.dwNamedID == onlyUser)) peer.tell(message);
  });
}

std::vector<MS_MatchGroupItem> MatchHall::groupsOf(uint32_t dwUserID) {
  std::vector<MS_MatchGroupItem> own;
  for (auto& group : office_.groups)
    if (group.has(dwUserID)) own.push_back(office_.itemOf(group.id, df::MS_SIGNUP));
  if (auto* match = office_.runningFor(dwUserID)) own.push_back(office_.itemOf(match->id, df::MS_MATCHING));
  return own;
}

void MatchHall::enter(Peer& peer, const MS_EnterMatch& asked) {
  visitors_.insert(&peer);
  std::vector<MS_tagMatchViewOption> options;
  for (auto& plan : matchPlans()) options.push_back(plan.option);
  peer.tell(Main, df::SUB_GA_MATCH_OPTION_LIST, options);
  peer.tell(Main, df::SUB_GA_MATCH_GROUP_LIST, groupsOf(asked.dwUserID));
  for (auto& group : office_.groups) peer.tell(detailOf(group));
  peer.tell(Main, df::SUB_GA_MATCH_ENTER_FINISH);
}

void MatchHall::queryGroup(Peer& peer, const MS_QueryMatchGroup& asked) {
  auto* group = office_.open(asked.dwMatchID);
  if (!group) return refuse(peer, "该比赛不存在或已经结束。");
  peer.tell(Main, df::SUB_GA_MATCH_GROUP_ITEM, office_.itemOf(group->id, df::MS_FREE));
}

void MatchHall::leave(Peer& peer, const MS_LeaveMatch&) {
  visitors_.erase(&peer);
  for (auto& group : office_.groups)
    if (group.soon()) remind(peer, group);
}

void MatchHall::remind(Peer& peer, const OpenGroup& group) {
  if (!group.has(peer.dwNamedID)) return;
  auto& option = group.plan.option;
  auto room = office_.itemOf(group.id, df::MS_SIGNUP);
  MatchRemind reminder{option.dwMatchID,   group.id.lMatchNo,    uint32_t(std::max(0., group.starts - Stage::the().wall())),
                       option.szMatchName, timeAt(group.starts), option.wKindID,
                       room.wServerID,     room.wServerPort,     room.dwServerAddr,
                       room.szServerDomain};
  peer.tell(df::MDM_GA_MESSAGE_SERVICE, df::SUB_GA_MATCH_REMIND, reminder);
}
