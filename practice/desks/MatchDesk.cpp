// The room of all matches: it lets players into a waiting room or back into their match, and takes their requests there.
#include "practice/PracticeServers.h"
#include "practice/match/MatchHall.h"
#include "practice/world/MatchResults.h"

namespace {

constexpr auto Main = df::MDM_GR_MATCH;

// The value travels as a single byte; whose picks the message and so decides whether it is read as
// the state of the match or of the player.
CCmd_Data status(df::RoomMatchSub whose, uint8_t value) { return {Main, whose, bytesOf(value)}; }
CCmd_Data countOf(const OpenGroup& group) {
  return {Main, df::SUB_GR_MATCH_NUMBER, MS_MatchNumber{MatchPlan::Entrants, group.count()}};
}

// A player is either waiting for an open group or playing in a running match, and nearly every
// step here first finds out which. logOn() admits him with whyNot(), welcome() puts him where he
// belongs, and left() undoes it. The sign-up requests work only while he waits. The office keeps
// the groups and matches; this class turns them into messages.
class MatchDesk {
 public:
  explicit MatchDesk(PracticeServers& servers)
      : room_(servers.openRoom({10, "比赛场", df::GAME_GENRE_MATCH})), office_(room_), hall_(servers.gateway, office_) {
    room_.on(df::MDM_GR_LOGON, df::SUB_GR_LOGON_MOBILE_LUA, "enter", this, &MatchDesk::logOn);
    // logOn() needs the group the player is coming for, which MatchLogon carries. The other log-on
    // request is not read here and just ends the connection.
    room_.on(df::MDM_GR_LOGON, df::SUB_GR_LOGON_MOBILE_NEW, "enter", [](Peer& peer, const CCmd_Data&) { peer.close(); });
    whenWaiting(df::SUB_GR_MATCH_SIGNUP, "signup", &MatchDesk::signUp);
    whenWaiting(df::SUB_GR_MATCH_UNSIGNUP, "withdraw", &MatchDesk::withdraw);
    whenWaiting(df::SUB_GR_SHARE_MATCH, "share", &MatchDesk::share);
    // Reviving belongs to a running match, so it cannot go through whenWaiting(). A request that
    // names another match, or comes from someone who is not playing, gets no answer.
    room_.on<MatchGroupID>(Main, df::SUB_GR_MATCH_REVIVE, "revive", [this](Peer& peer, const MatchGroupID& id) {
      if (auto* match = office_.runningFor(peer.dwUserID); match && match->id == id) match->revive(*room_.user(peer.dwUserID));
    });
    room_.refuses(Main, [](Peer& peer, const CCmd_Data&) { peer.tell(matchNotice("比赛服务繁忙，请稍后再试。")); });

    room_.leaving.listen(life_.bind([this](RoomUser& user) { left(user); }));
    // A changed count goes to everyone who waits for that group. Each ID in waiting must belong to
    // a user of this room, as the result of user() is used directly; left() takes the ID out when
    // somebody goes.
    office_.counted.listen(life_.bind([this](OpenGroup& group) {
      for (auto userID : group.waiting) room_.user(userID)->tell(countOf(group));
    }));
    office_.missed.listen(
        life_.bind([](RoomUser& user) { user.tell(matchNotice("比赛已经开始，请报名下一场。", df::SMT_CLOSE_ROOM)); }));
  }

 private:
  // ---- Coming and going

  std::string whyNot(const Account& account, const MatchGroupID& id) {
    // An empty text means he may come in. A running match is looked at first: he may return to
    // that one, but to no other match or group until it is over.
    if (auto* match = office_.runningFor(account.dwUserID))
      return match->id == id ? "" : "您还有一场比赛正在进行，请先完成该比赛！";
    if (auto* group = office_.open(id.dwMatchID); group && group->id == id) return "";
    // The group is neither open nor running with him in it, so the stored results decide the
    // wording. With a place on record he is told his rank; an unknown match and one without him
    // get the same text.
    auto& played = room_.world.get<MatchResults>().played;
    auto match = played.find(MatchResults::numberOf(id));
    auto* place = match == played.end() ? nullptr : match->second.placeOf(account.dwUserID);
    return place ? "您的比赛已经结束，名次为第 " + std::to_string(place->result.wRankID) + " 名。"
                 : "比赛已经开始，请报名下一场。";
  }

  void logOn(Peer& peer, const MatchLogon& asked) {
    auto* account = room_.world.get<Accounts>().byID(asked.dwUserID, asked.szLogonPass);
    if (account) peer.tell(df::MDM_GR_USER, df::SUB_GR_USER_WEALTH_EX, account->wealth());  // he may have missed a fee or a prize
    // For an unknown player whyNot() is not called and NotYou is the reason, so a refusal has one
    // path for both cases.
    if (auto why = account ? whyNot(*account, asked.group) : NotYou; !why.empty())
      return peer.tell(df::MDM_GR_LOGON, df::SUB_GR_LOGON_FAILURE, RoomLogonFailure{1, df::INVALID_ITEM, why});
    room_.logOn(peer, RoomLogon{asked});
    // welcome() may only run if the room now holds this player on this very connection, not on
    // another one.
    if (auto* user = room_.user(asked.dwUserID); user && user->peer == &peer) welcome(*user, asked.group);
  }

  void welcome(RoomUser& user, const MatchGroupID& id) {
    auto userID = user.record.dwUserID;
    // Clearing every group first means that he waits for one group at most, even if he comes over
    // from another.
    for (auto& other : office_.groups) other.waiting.erase(userID);
    if (auto* match = office_.runningFor(userID)) {
      user.tell(status(df::SUB_GR_MATCH_STATUS, df::MS_MATCHING));
      user.tell(status(df::SUB_GR_MATCH_USTATUS, df::MUS_PLAYING));
      return match->cameBack(user);
    }
    // There is an open group at this point because whyNot() has just let him in, and he has no
    // running match.
    auto& group = *office_.open(id.dwMatchID);
    group.waiting.insert(userID);
    user.tell(
        {df::MDM_GR_USER, df::SUB_GR_USER_MATCH_SHARE, MS_UserMatchShare{group.shared.contains(userID), group.plan.shares}});
    user.tell(countOf(group));
    user.tell(status(df::SUB_GR_MATCH_STATUS, df::MS_SIGNUP));
    user.tell(status(df::SUB_GR_MATCH_USTATUS, group.has(userID) ? df::MUS_SIGNUP : df::MUS_NULL));
    // Reading the entry also clears it, so the notice appears once at most. If he enters a
    // different group first, the entry goes without a notice.
    if (std::exchange(dropped_[userID], {}) == id) user.tell(matchNotice("您曾离开比赛房间，已视为退赛，请重新报名。"));
  }

  void left(RoomUser& user) {
    auto userID = user.record.dwUserID;
    if (auto* match = office_.runningFor(userID)) match->left(user);
    for (auto& group : office_.groups) {
      // The order counts: erase() must run for each group, and its result skips those he was not
      // waiting for. A timed match keeps his place while he is away. One that starts when full
      // gives it up, because its start would otherwise count on somebody who is gone.
      if (!group.waiting.erase(userID) || group.plan.timed() || !group.has(userID)) continue;
      dropped_[userID] = group.id;
      office_.withdraw(group, *user.account);
    }
  }

  // ---- In a waiting room

  void whenWaiting(df::RoomMatchSub request, const char* step, void (MatchDesk::*answer)(RoomUser&, OpenGroup&)) {
    // Checks the request once for all three answers: the group is open, it is still the one the
    // client names, and the player waits in it. When a new group has taken the place of the old
    // one, the IDs differ and a late request does not reach the new group. The answers can
    // therefore take user and group by reference.
    room_.on<MatchGroupID>(Main, request, step, [this, answer](Peer& peer, const MatchGroupID& id) {
      auto* group = office_.open(id.dwMatchID);
      if (!group || group->id != id || !group->waiting.contains(peer.dwUserID)) return peer.tell(matchNotice("比赛已经开始。"));
      (this->*answer)(*room_.user(peer.dwUserID), *group);
    });
  }

  void signUp(RoomUser& user, OpenGroup& group) {
    // The office returns the reason for a refusal, or null on success. The wealth follows because
    // signing up can change it.
    if (auto* why = office_.signUp(group, *user.account)) return user.tell(matchNotice(why));
    user.tell({df::MDM_GR_USER, df::SUB_GR_USER_WEALTH_EX, user.account->wealth()});
    user.tell(status(df::SUB_GR_MATCH_USTATUS, df::MUS_SIGNUP));
    user.tell({Main, df::SUB_GR_SIGNUP_SUCCESS});
  }

  void withdraw(RoomUser& user, OpenGroup& group) {
    office_.withdraw(group, *user.account);
    user.tell({df::MDM_GR_USER, df::SUB_GR_USER_WEALTH_EX, user.account->wealth()});
    user.tell(status(df::SUB_GR_MATCH_USTATUS, df::MUS_NULL));
  }

  void share(RoomUser& user, OpenGroup& group) {
    // Kept with the group, so that welcome() can tell the client about it when the player comes
    // back.
    group.shared.insert(user.record.dwUserID);
    user.tell({Main, df::SUB_GR_SHARE_RESULT, MS_ShareResult{1, 0, "恭喜您，分享成功！"}});
  }

  // The order of these members matters: the office is built from the room, and the hall from the
  // office.
  Room& room_;
  MatchOffice office_;
  MatchHall hall_;
  std::map<uint32_t, MatchGroupID> dropped_;  // who lost his place by leaving a match that starts when full
  Life life_;
};

const bool known = Desks<PracticeServers>::add<MatchDesk>();

}  // namespace
