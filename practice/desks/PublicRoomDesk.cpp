// A room that plays for coins: it seats every player among computers, at once or when he asks to be allotted a table.
#include <algorithm>

#include "practice/Room.h"

namespace {

constexpr double AllotTime = 3;
constexpr char Playing[] = "游戏进行中，不能换桌！";

class PublicTable : public TableKind {
 public:
  using TableKind::TableKind;

 private:
  void stood(RoomUser&, Chair) override {
    if (!table.players()) table.close();
  }

  void settle(const HandScores& scores) override {
    for (auto* user : table.chairs()) {
      auto& coins = user->account ? user->account->lUserScore : user->record.lGold;  // a purchase may have changed them
      auto score = scores[user->record.wChairID];
      coins = std::max<int64_t>(0, coins + score);
      user->record.lGold = coins;
      user->record.lScore = coins - score;
      table.addScore(*user, score);
    }
  }
};

class PublicRoomDesk {
 public:
  explicit PublicRoomDesk(Room& room) : room_(room) {
    if (!(room.item.wServerType & df::GAME_GENRE_GOLD)) return;
    room.entered.listen(life_.bind([this](RoomUser& user) {
      if (!user.table && !allots()) seat(user);
    }));
    room.on(df::MDM_GR_USER, df::SUB_GR_USER_SITDOWN, "sit", this, &PublicRoomDesk::sitDown);
    room.whenSeated<NoFields>(df::MDM_GR_USER, df::SUB_GR_USER_CHAIR_REQ, "change", [this](RoomUser& user, auto&) {
      user.table->playing() ? Room::decline(*user.peer, Playing) : seat(user);
    });
    room.whenSeated<NoFields>(df::MDM_GF_FRAME, df::SUB_GF_USER_READY, "ready",
                              [this](RoomUser& user, auto&) { getReady(user); });
  }

 private:
  bool allots() const { return room_.item.wServerType & df::TABLE_GENRE_DISTRIBUTE; }

  RoomTable& tableFor(const RoomUser& user) {  // with its computers, and a chair that is free
    auto fits = [&](const RoomTable& table) {
      return &table != user.table && !table.closed() && !table.playing() && table.players() + room_.computers < cmd::PLAYER_COUNT;
    };
    auto found = std::ranges::find_if(room_.tables, fits);
    auto& table = found != room_.tables.end()
                      ? *found
                      : room_.openTable<PublicTable>(room_.freeTableID(), {.cell = room_.item.lCellScore}).table;
    while (table.computers() < room_.computers) table.sit(room_.hire());
    return table;
  }

  void seat(RoomUser& user) {
    auto& next = tableFor(user);
    if (user.table) user.table->standUp(user);
    next.sit(user);
  }

  void sitDown(Peer& peer, const UserSitDown& asked) {
    auto* user = room_.user(peer.dwUserID);
    if (!user) return peer.close();
    if (asked.wTableID != df::INVALID_TABLE || !allots()) return Room::decline(peer, "该房间不存在或已解散！");
    if (user->table && user->table->playing()) return Room::decline(peer, Playing);
    if (user->table) user->table->standUp(*user);
    peer.tell(df::MDM_GR_USER, df::SUB_GR_USER_WAIT_DISTRIBUTE);
    user->waiting.after(AllotTime / room_.speed, [this, user] { seat(*user); });
  }

  void getReady(RoomUser& user) {
    if (user.account->lUserScore >= room_.item.lMinEnterScore) return user.table->ready(user);
    user.tell({df::MDM_CM_SYSTEM, df::SUB_CM_SYSTEM_MESSAGE,
               SystemMessage{df::SMT_CLOSE_GAME, 0, 0, "您的游戏币不足，请补充后再来！"}});
  }

  Room& room_;
  Life life_;
};

const bool known = Desks<Room>::add<PublicRoomDesk>();

}  // namespace
