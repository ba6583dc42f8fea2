#include "practice/match/MatchOffice.h"

#include <cmath>

#include "floor/stage/Stage.h"
#include "practice/world/House.h"
#include "practice/world/MatchResults.h"

static constexpr int EarlyComputers = 3;
static constexpr double JoinTime = 1, ReminderLead = 120;

bool OpenGroup::soon() const { return plan.timed() && starts - Stage::the().wall() <= ReminderLead; }

MatchOffice::MatchOffice(Room& own) : room(own) {
  for (auto& plan : matchPlans()) reopen(groups.emplace_back(plan));
}

OpenGroup* MatchOffice::open(uint32_t dwMatchID) {
  auto found = std::ranges::find(groups, dwMatchID, [](const OpenGroup& group) { return group.id.dwMatchID; });
  return found == groups.end() ? nullptr : &*found;
}

Tournament* MatchOffice::runningFor(uint32_t dwUserID) {
  auto found = std::ranges::find_if(running_, [=](Tournament& match) { return match.holds(dwUserID); });
  return found == running_.end() ? nullptr : &*found;
}

MS_MatchGroupItem MatchOffice::itemOf(const MatchGroupID& id, df::MatchStatus status) const {
  return {id, status, room.item.wServerID, room.item.wServerPort, HereAsNumber, Here};
}

void MatchOffice::reopen(OpenGroup& group) {
  group.id = room.world.get<MatchResults>().newGroup(group.plan.option.dwMatchID);
  group.opened = Stage::the().wall();
  group.players.clear();
  group.waiting.clear();
  group.shared.clear();
  group.computers = EarlyComputers;
  group.clock.stop();
  if (group.plan.timed()) {
    group.starts = std::ceil((group.opened + group.plan.lead) / 60) * 60;
    group.clock.after(group.starts - ReminderLead - group.opened, [this, &group] {
      startsSoon(group);
      group.clock.after(ReminderLead, [this, &group] { start(group); });
    });
  }
  opened(group);
}

// ---- Signing up

const char* MatchOffice::signUp(OpenGroup& group, Account& account) {
  auto& option = group.plan.option;
  auto& money = purse(account, option.cbFeeType);
  if (group.has(account.dwUserID)) return "您已经报名，请等待比赛开始。";
  if (group.players.size() >= MatchPlan::Entrants) return "报名人数已满，请参加下一场比赛。";
  if (group.plan.shares && !group.shared.contains(account.dwUserID)) return "您还未满足本场比赛的报名条件。";
  if (money < option.lSignupFee) return "您的余额不足，无法报名！";
  money -= option.lSignupFee;
  room.world.save();
  group.players.push_back(&account);
  if (!group.plan.timed() && !group.clock.running()) group.clock.every(JoinTime / room.speed, [this, &group] { fill(group); });
  counted(group);
  return nullptr;
}

void MatchOffice::withdraw(OpenGroup& group, Account& account) {
  if (!std::erase(group.players, &account)) return;
  purse(account, group.plan.option.cbFeeType) += group.plan.option.lSignupFee;
  room.world.save();
  if (!group.plan.timed() && group.players.empty()) {
    group.clock.stop();
    group.computers = EarlyComputers;
  }
  counted(group);
  endedFor(group.id, account.dwUserID);
}

void MatchOffice::fill(OpenGroup& group) {
  if (group.count() == MatchPlan::Entrants) return start(group);
  ++group.computers;
  counted(group);
}

// ---- Starting. Whoever is not in the waiting room forfeits.

void MatchOffice::start(OpenGroup& group) {
  running_.remove_if([](const Tournament& match) { return match.over(); });
  std::vector<Account*> present;
  for (auto* player : group.players)
    group.waiting.erase(player->dwUserID) ? present.push_back(player) : endedFor(group.id, player->dwUserID);
  for (auto userID : group.waiting) missed(*room.user(userID));
  if (!present.empty())
    running_.emplace_back(room, group.plan, group.id, present)
        .playerOut.listen(life_.bind([this, id = group.id](uint32_t userID) { endedFor(id, userID); }));
  reopen(group);
}
