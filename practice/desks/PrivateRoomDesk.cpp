// The room that holds all private tables: a player sits down at the table that the gateway has named to him.
#include "practice/PracticeServers.h"
#include "practice/PrivateKind.h"
#include "practice/world/PrivateRules.h"

namespace {

constexpr double ExtraPatience = 300;  // friends wait for each other

PrivateKind& kindOf(const RoomUser& user) { return static_cast<PrivateKind&>(*user.table->kind); }

class PrivateRoomDesk {
 public:
  explicit PrivateRoomDesk(PracticeServers& servers)
      : room_(servers.openRoom({9, "约战房", df::GAME_GENRE_SCORE | df::TABLE_GENRE_CREATE})),
        tables_(servers.world.get<PrivateTables>()) {
    room_.rule = df::RULE_ALLOW_DISMISS | df::RULE_ALLOW_VOICE_CHAT;
    room_.on(df::MDM_GR_USER, df::SUB_GR_USER_SITDOWN, "sit", this, &PrivateRoomDesk::sitDown);
    room_.whenSeated<NoFields>(df::MDM_GF_FRAME, df::SUB_GF_LAUNCH_DISMISS, "launch",
                               [](RoomUser& user, auto&) { kindOf(user).launchVote(user); });
    room_.whenSeated<BallotDismiss>(
        df::MDM_GF_FRAME, df::SUB_GF_BALLOT_DISMISS, "vote",
        [](RoomUser& user, const BallotDismiss& ballot) { kindOf(user).vote(user, ballot.bAgreeDissmiss == 1); });
    tables_.invite.listen(life_.bind([this](PrivateTable& open, const Account& guest) {
      if (!room_.user(guest.dwUserID) && !tableOf(open).full()) tableOf(open).sit(room_.hire(guest), 0);
    }));
    tables_.playAt(room_.item);
  }

 private:
  RoomTable& tableOf(PrivateTable& open) {  // created when the first player comes
    if (auto* table = room_.table(open.info.wTableID)) return *table;
    TableSettings settings{.cell = open.info.lBaseScore, .extraPatience = ExtraPatience, .rules = houseRules(open.options)};
    return room_.openTable<PrivateKind>(open.info.wTableID, settings, open).table;
  }

  void sitDown(Peer& peer, const UserSitDown& asked) {
    auto* user = room_.user(peer.dwUserID);
    if (!user) return peer.close();
    auto* open = tables_.byID(asked.wTableID);
    if (!open || open->info.szPassword != asked.szPassword) return Room::decline(peer, PrivateTables::Unknown);
    if (user->table && user->table->holdsChairs()) return Room::decline(peer, "游戏已经开始，不能换座位！");
    if (auto why = tables_.whyNotSit(*open, *user->account); !why.empty()) return Room::decline(peer, why);
    if (user->table) user->table->standUp(*user);
    tableOf(*open).sit(*user, asked.wChairID < cmd::PLAYER_COUNT ? asked.wChairID : 0);
  }

  Room& room_;
  PrivateTables& tables_;
  Life life_;
};

const bool known = Desks<PracticeServers>::add<PrivateRoomDesk>();

}  // namespace
