// The club service on the gateway: it authenticates a request, passes it to Clubs, and answers.
#include "practice/PracticeServers.h"
#include "practice/desks/ClubLines.h"

namespace {

constexpr auto Logic = df::MDM_GA_LOGIC_SERVICE, Group = df::MDM_GA_GROUP_SERVICE;

void fail(Peer& peer, const std::string& why) { peer.tell(Logic, df::SUB_GA_OPERATE_FAILURE, TH_OperateFailure{1, why}); }
void refuseLogon(Peer& peer, const std::string& why) { peer.tell(Logic, df::SUB_GA_LOGON_FAILURE, TH_LogonFailure{1, why}); }
void refuseEntry(Peer& peer, const std::string& why) { peer.tell(Group, df::SUB_GA_ENTER_FAILURE, TH_EnterFailure{1, why}); }

class ClubDesk {
 public:
  explicit ClubDesk(PracticeServers& servers)
      : gateway_(servers.gateway),
        accounts_(servers.accounts),
        clubs_(servers.world.get<Clubs>()),
        lines_(gateway_, servers.world) {
    gateway_.on(Logic, df::SUB_GA_LOGON_SERVER, "club", this, &ClubDesk::logOn);
    gateway_.on(Logic, df::SUB_GA_LEAVE_SERVER, "club-logoff", [this](Peer& peer, const CCmd_Data&) { lines_.logOff(peer); });
    gateway_.on(Group, df::SUB_GA_ENTER_GROUP, "club-enter", this, &ClubDesk::enter);
    gateway_.on<TH_LeaveGroup>(Group, df::SUB_GA_LEAVE_GROUP, "club-leave", [this](Peer& peer, auto&) { lines_.leave(peer); });
    gateway_.on(Logic, df::SUB_GA_SEARCH_GROUP, "club-search", this, &ClubDesk::search);
    gateway_.on(Logic, df::SUB_GA_APPLY_DELETE, "club-forget", this, &ClubDesk::forget);

    // The last argument is the text sent with a success. Where it is left out, the client gets an
    // empty notice.
    operation(df::SUB_GA_CREATE_GROUP, "club-found", &Clubs::found, "茶馆创建成功！");
    operation(df::SUB_GA_UPDATE_GROUP, "club-update", &Clubs::update);
    operation(df::SUB_GA_DELETE_GROUP, "club-dissolve", &Clubs::dissolve);
    operation(df::SUB_GA_DELETE_MEMBER, "club-remove", &Clubs::remove);
    operation(df::SUB_GA_SETTLE_BATTLE, "club-settle", &Clubs::settle);
    operation(df::SUB_GA_APPLY_REQUEST, "club-apply", &Clubs::apply, "申请已提交，请等待馆主审核！");
    operation(df::SUB_GA_APPLY_RESPOND, "club-decide", &Clubs::decide);
    operation(df::SUB_GA_APPLY_REPEAL, "club-withdraw", &Clubs::withdraw);
    operation(df::SUB_GA_APPEND_CONFIG, "preset-append", &Clubs::appendPreset);
    operation(df::SUB_GA_MODIFY_CONFIG, "preset-modify", &Clubs::modifyPreset);
    operation(df::SUB_GA_DELETE_CONFIG, "preset-delete", &Clubs::deletePreset);

    gateway_.refuses(Logic, [](Peer& peer, const CCmd_Data&) { fail(peer, Maintenance); });
    // A refused logon is reported as a logon failure rather than a failed operation, as logOn
    // itself does.
    gateway_.refuses(Logic, df::SUB_GA_LOGON_SERVER, [](Peer& peer, const CCmd_Data&) { refuseLogon(peer, Maintenance); });
    gateway_.refuses(Group, [](Peer& peer, const CCmd_Data&) { refuseEntry(peer, Maintenance); });
  }

 private:
  // Returns nullptr unless the connection is logged on here, the ID in the request is the
  // connection's own and the password fits. The password alone is not enough, because the answers
  // and notifications go by the connection's user.
  Account* asker(Peer& peer, const auto& asked) {  // logged on to this service, and the one he says he is
    return lines_.serves(peer) && asked.dwUserID == peer.dwUserID ? accounts_.byID(asked.dwUserID, asked.szLogonPass) : nullptr;
  }

  // Notifications of the change are sent while Clubs handles the request, so before the answer.
  template <class Request>
  void operation(unsigned sub, const char* step, Clubs::Refusal (Clubs::*decide)(Account&, const Request&),
                 const char* notice = "") {
    // The handler keeps sub, decide and notice by value. notice is a bare pointer, so it must be a
    // string literal or something else that lives as long as the handler.
    gateway_.on<Request>(Logic, sub, step, [=, this](Peer& peer, const Request& asked) {
      auto* player = asker(peer, asked);
      // An empty refusal means that it was done. A null player becomes NotYou before anything uses
      // the pointer, so Clubs is called only with an account.
      if (auto why = player ? (clubs_.*decide)(*player, asked) : NotYou; !why.empty()) return fail(peer, why);
      // Saved before the client hears of success. The balances are sent after each success, even
      // if this operation did not touch them, and ahead of the success message.
      accounts_.save();
      peer.tell(Logic, df::SUB_GA_WEALTH_UPDATE, TH_WealthUpdate{player->lUserIngot, player->lUserRoomCard});
      peer.tell(Logic, df::SUB_GA_OPERATE_SUCCESS, TH_OperateSuccess{int32_t(sub), notice});
    });
  }

  // ClubLines files the connection under peer.dwUserID, so it may be called only once prove has
  // accepted the ID and password.
  void logOn(Peer& peer, const TH_LogonServer& asked) {
    gateway_.prove(peer, asked.dwUserID, asked.szLogonPass) ? lines_.logOn(peer) : refuseLogon(peer, NotYou);
  }

  // The checks go from the connection to the club to the membership, each with its own reason.
  // ClubLines::enter makes no such checks, and it sends the club's members and tables.
  void enter(Peer& peer, const TH_EnterGroup& asked) {
    auto* club = clubs_.byID(asked.dwGroupID);
    if (!lines_.serves(peer)) return refuseEntry(peer, NotYou);
    if (!club) return refuseEntry(peer, Clubs::Unknown);
    club->members.contains(peer.dwUserID) ? lines_.enter(peer, *club) : refuseEntry(peer, Clubs::NoMember);
  }

  void search(Peer& peer, const TH_SearchGroup& asked) {
    if (!lines_.serves(peer)) return fail(peer, NotYou);
    TH_SearchResult result;
    // An unknown number is not a failure: the client gets a result with no groups in it.
    if (auto* club = clubs_.byID(asked.dwGroupID)) result.groups.push_back(club->item.GroupProperty);
    peer.tell(Logic, df::SUB_GA_SEARCH_RESULT, result);
  }

  // Not an operation like the others, since success and failure share one record. It repeats the
  // message's ID and type so that the client can tell which one is meant, and an empty reason
  // doubles as the success flag.
  void forget(Peer& peer, const TH_ApplyDelete& asked) {
    auto* player = asker(peer, asked);
    auto why = player ? clubs_.forget(*player, asked) : NotYou;
    accounts_.save();
    peer.tell(Logic, df::SUB_GA_APPLY_DEL_RESULT, TH_ApplyDelResult{asked.dwMessageID, asked.cbMessageType, why.empty(), why});
  }

  Gateway& gateway_;
  Accounts& accounts_;
  Clubs& clubs_;
  // Built from gateway_, so it must stay declared after it: members are initialised in the order
  // of declaration.
  ClubLines lines_;
};

const bool known = Desks<PracticeServers>::add<ClubDesk>();

}  // namespace
