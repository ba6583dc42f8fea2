#include "practice/Room.h"

#include "floor/base/Lookup.h"

#include <algorithm>

static constexpr uint32_t FirstComputer = 700000, ComputersInARoom = 10000;

Room::Room(Misfortunes& luck, unsigned seed, World& known, const GameServerItem& about, double fastness)
    : Service(luck, seed),
      world(known),
      item(about),
      speed(fastness),
      nextComputer_(FirstComputer + about.wSortID * ComputersInARoom) {
  openDoor();
  openTables();
  desks_.open(*this);
}

RoomUser* Room::user(uint32_t dwUserID) { return lookUp(users_, dwUserID); }

void Room::tellAll(const CCmd_Data& message) {
  everybody([&](Peer& peer) {
    if (peer.dwUserID) peer.tell(message);
  });
}

void Room::announce(const RoomUser& user) {
  auto& r = user.record;
  tellAll({df::MDM_GR_USER, df::SUB_GR_USER_STATUS, UserStatus{r.dwUserID, r.wTableID, r.wChairID, r.cbUserStatus}});
}

void Room::announceScore(const RoomUser& user) {
  auto& r = user.record;
  tellAll({df::MDM_GR_USER, df::SUB_GR_USER_SCORE,
           UserScore{r.dwUserID, r.lGold, r.lScore, r.dwWinCount, r.dwLostCount, r.dwDrawCount, r.dwFleeCount, r.dwExperience}});
}

void Room::dismiss(const std::string& words, uint16_t type) {
  tellAll({df::MDM_CM_SYSTEM, df::SUB_CM_SYSTEM_MESSAGE, SystemMessage{type, 0, 0, words}});
}

void Room::decline(Peer& peer, const std::string& why) {
  peer.tell(df::MDM_GR_USER, df::SUB_GR_REQUEST_FAILURE, RequestFailure{1, why});
}

// ---- Coming and going

static void turnAway(Peer& peer, const char* why, uint16_t lock = df::INVALID_ITEM) {
  peer.tell(df::MDM_GR_LOGON, df::SUB_GR_LOGON_FAILURE, RoomLogonFailure{1, lock, why});
}

void Room::openDoor() {
  static constexpr char Closed[] = "房间维护中，请稍后再试。";
  on(df::MDM_GR_LOGON, df::SUB_GR_LOGON_MOBILE_NEW, "enter", this, &Room::logOn);
  refuses(df::MDM_GR_LOGON, [](Peer& peer, const CCmd_Data&) { turnAway(peer, Closed); });
  for (auto main : {df::MDM_GR_USER, df::MDM_GF_FRAME, df::MDM_GF_GAME})
    refuses(main, [](Peer& peer, const CCmd_Data&) { decline(peer, Closed); });
  outdated = [](Peer& peer, const CCmd_Data&) {
    peer.tell(df::MDM_GR_LOGON, df::SUB_GR_UPDATE_NOTIFY, RoomUpdateNotify{1, 1, 1});
  };
  left.listen(life_.bind([this](Peer& peer) { lost(peer); }));
}

const char* Room::whyNot(const Account* account) const {
  if (!account) return NotYou;
  if (account->wLockServerID == item.wServerID) return nullptr;
  if (account->wLockServerID != df::INVALID_ITEM) return "您在其他房间的牌局尚未结束，请先完成该局游戏！";
  if (account->lUserScore < item.lMinEnterScore) return "您的游戏币不足，请选择其他房间！";
  if (item.lMaxEnterScore && account->lUserScore > item.lMaxEnterScore) return "您的游戏币太多了，请选择更高级的房间！";
  return nullptr;
}

// Only in a room of coins is a player's score the coins; elsewhere the table counts it.
static void describe(UserEnter& r, const Account& account, const GameServerItem& room) {
  r.dwUserID = account.dwUserID, r.dwGameID = account.dwGameID();
  r.wFaceID = account.wFaceID, r.dwCustomID = account.dwCustomID, r.cbGender = account.cbGender;
  r.lGold = account.lUserScore;
  if (room.wServerType & df::GAME_GENRE_GOLD) r.lScore = r.lGold;
  r.dwWinCount = account.dwWinCount, r.dwLostCount = account.dwLostCount, r.dwDrawCount = account.dwDrawCount;
  r.dwFleeCount = account.dwFleeCount, r.dwExperience = account.dwExperience;
  r.blocks.list.clear();
  r.blocks.add(df::DTP_GR_NICK_NAME, account.szNickName);
}

void Room::logOn(Peer& peer, const RoomLogon& asked) {
  if (peer.dwUserID) return peer.close();  // a connection logs on only once
  auto* account = world.get<Accounts>().byID(asked.dwUserID, asked.szLogonPass);
  if (auto* why = whyNot(account)) return turnAway(peer, why, account ? account->wLockServerID : df::INVALID_ITEM);
  if (auto* before = user(asked.dwUserID); before && before->peer) {
    if (before->peer->since > peer.since) return peer.close();  // a bad line has delayed this one, and he is back already
    // Another phone, or a lost line, where nobody reads this.
    SystemMessage notice{df::SMT_CLOSE_LINK, 0, 0, "您的帐号已在其他地方登录！"};
    before->tell({df::MDM_CM_SYSTEM, df::SUB_CM_SYSTEM_MESSAGE, notice});
    before->peer->close();
  }
  auto& user = users_[asked.dwUserID];
  peer.dwUserID = asked.dwUserID;
  user.peer = &peer;
  user.account = account;
  user.watching = false;
  describe(user.record, *account, item);
  user.record.dGlobalPosLng = asked.dLongitude, user.record.dGlobalPosLat = asked.dLatitude;
  if (user.table) user.table->cameBack(user);
  welcome(user);
  entered(user);
}

void Room::welcome(RoomUser& user) {
  static constexpr uint16_t Tables = 60;
  user.tell({df::MDM_GR_CONFIG, df::SUB_GR_CONFIG_SERVER,
             RoomConfig{item.wKindID, Tables, cmd::PLAYER_COUNT, item.wServerType, 0, rule}});
  user.tell({df::MDM_GR_CONFIG, df::SUB_GR_CONFIG_FINISH});
  tellAll({df::MDM_GR_USER, df::SUB_GR_USER_ENTER, user.record});
  for (auto& [id, other] : users_)
    if (&other != &user) user.tell({df::MDM_GR_USER, df::SUB_GR_USER_ENTER, other.record});
  user.tell({df::MDM_GR_LOGON, df::SUB_GR_LOGON_FINISH});
}

void Room::lost(Peer& peer) {
  auto* user = this->user(peer.dwUserID);
  if (!user || user->peer != &peer) return;
  user->peer = nullptr;
  user->waiting.stop();
  if (user->table && user->table->holdsChairs())
    user->table->lost(*user);
  else
    remove(*user);
}

void Room::remove(RoomUser& user) {
  if (user.table) user.table->standUp(user);
  leaving(user);
  user.record.cbUserStatus = df::US_NULL;
  announce(user);
  users_.erase(user.record.dwUserID);
}

// ---- Computer players

RoomUser& Room::hire() {
  static constexpr const char* Names[] = {"听雨", "山海", "老茶客", "南风", "小满", "一壶清茶", "竹影", "阿福", "半夏", "云中鹤"};
  Account playing;
  playing.dwUserID = nextComputer_++;
  playing.szNickName = Names[playing.dwUserID % std::size(Names)];
  playing.wFaceID = uint16_t(chance() % 20);
  playing.cbGender = playing.wFaceID < 10 ? df::GENDER_MANKIND : df::GENDER_FEMALE;
  playing.lUserScore = item.lMinEnterScore + item.lCellScore * int64_t(200 + chance() % 2000);
  playing.dwWinCount = uint32_t(chance() % 500), playing.dwLostCount = uint32_t(chance() % 500);
  return hire(playing);
}

RoomUser& Room::hire(const Account& playing) {
  auto& computer = users_[playing.dwUserID];
  auto& r = computer.record;
  describe(r, playing, item);
  // They live a few streets from the simulated phone, and from each other.
  r.dGlobalPosLat = 26.573 + .004 * (r.dwUserID % 5), r.dGlobalPosLng = 106.712 + .005 * (r.dwUserID % 7);
  tellAll({df::MDM_GR_USER, df::SUB_GR_USER_ENTER, r});
  return computer;
}

// ---- Tables

RoomTable& Room::addTable(uint16_t id, TableSettings settings) {
  settings.speed = speed;
  settings.seed = unsigned(chance());
  return tables.emplace_back(*this, id, settings);
}

RoomTable* Room::table(uint16_t id) {
  auto found = std::ranges::find_if(tables, [id](const RoomTable& table) { return table.id == id && !table.closed(); });
  return found == tables.end() ? nullptr : &*found;
}

uint16_t Room::freeTableID() {
  uint16_t id = 0;
  while (table(id)) ++id;
  return id;
}

void Room::sweep() {
  sweeper_.after(0, [this] { tables.remove_if([](const RoomTable& table) { return table.closed(); }); });
}

void Room::tellChair(Peer& peer, const ChairInfoRequest& asked) {
  auto* named = table(asked.wTableID);
  if (auto* user = named ? named->at(asked.wChairID) : nullptr) peer.tell(df::MDM_GR_USER, df::SUB_GR_USER_ENTER, user->record);
}

void Room::openTables() {
  on(df::MDM_GR_USER, df::SUB_GR_USER_CHAIR_INFO_REQUEST, "chair", this, &Room::tellChair);
  whenSeated<UserInfoRequest>(df::MDM_GR_USER, df::SUB_GR_USER_INFO_REQ, "user", [this](RoomUser& asking, auto& asked) {
    auto* named = user(asked.dwUserID);
    if (named && named->table == asking.table) asking.peer->tell(df::MDM_GR_USER, df::SUB_GR_USER_ENTER, named->record);
  });
  whenSeated<UserStandUp>(df::MDM_GR_USER, df::SUB_GR_USER_STANDUP, "stand", [](RoomUser& user, auto&) {
    user.table->holdsChairs() ? user.peer->close() : user.table->standUp(user);  // the game goes on without its player
  });
  whenSeated<GameOption>(df::MDM_GF_FRAME, df::SUB_GF_GAME_OPTION, "table",
                         [](RoomUser& user, auto&) { user.table->tellScene(user); });
  whenSeated<NoFields>(df::MDM_GF_FRAME, df::SUB_GF_USER_READY, "ready", [](RoomUser& user, auto&) { user.table->ready(user); });
  static constexpr std::pair<unsigned, const char*> Moves[] = {
      {cmd::SUB_C_OUT_CARD, "discard"},   {cmd::SUB_C_OPERATE_CARD, "claim"}, {cmd::SUB_C_TRUSTEE, "trustee"},
      {cmd::SUB_C_VOICEPHRASE, "phrase"}, {cmd::SUB_C_USER_BAO_HU, "report"}, {cmd::SUB_C_GAME_RULE_SETTING, "rules"}};
  for (auto [sub, step] : Moves)  // the table checks them itself
    on(df::MDM_GF_GAME, sub, step, [this](Peer& peer, const CCmd_Data& move) {
      if (auto* player = user(peer.dwUserID); player && player->table)
        player->table->game.request(player->record.wChairID, move.sub, move.body);
    });
}
