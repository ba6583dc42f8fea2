#include "practice/Room.h"

#include <algorithm>

static constexpr uint32_t FirstComputer = 900000;
static constexpr double AllotTime = 3;

Room::Room(Misfortunes& luck, unsigned seed, Accounts& accounts, const GameServerItem& about, double fastness)
    : Service(luck, seed),
      item(about),
      speed(fastness),
      accounts_(accounts),
      nextComputer_(FirstComputer + about.wServerID * 100U) {
  openDoor();
  openSeats();
  openTable();
}

RoomUser* Room::user(uint32_t dwUserID) {
  auto found = users_.find(dwUserID);
  return found == users_.end() ? nullptr : &found->second;
}

void Room::tellAll(const CCmd_Data& message) {
  everybody([&](Peer& peer) {
    if (peer.dwUserID) peer.tell(message);
  });
}

void Room::announce(const RoomUser& user) {
  auto& r = user.record;
  tellAll({df::MDM_GR_USER, df::SUB_GR_USER_STATUS, UserStatus{r.dwUserID, r.wTableID, r.wChairID, r.cbUserStatus}});
}

void Room::dismiss(const std::string& words, uint16_t type) {
  tellAll({df::MDM_CM_SYSTEM, df::SUB_CM_SYSTEM_MESSAGE, SystemMessage{type, 0, 0, words}});
}

static void turnAway(Peer& peer, const char* why, uint16_t lock = df::INVALID_ITEM) {
  peer.tell(df::MDM_GR_LOGON, df::SUB_GR_LOGON_FAILURE, RoomLogonFailure{1, lock, why});
}
static void decline(Peer& peer, const char* why) {
  peer.tell(df::MDM_GR_USER, df::SUB_GR_REQUEST_FAILURE, RequestFailure{1, why});
}

void Room::refuse(Peer& peer, const CCmd_Data& question) {
  static constexpr char Why[] = "房间维护中，请稍后再试。";
  question.main == df::MDM_GR_LOGON ? turnAway(peer, Why) : decline(peer, Why);
}

void Room::outdated(Peer& peer, const CCmd_Data&) {
  peer.tell(df::MDM_GR_LOGON, df::SUB_GR_UPDATE_NOTIFY, RoomUpdateNotify{1, 1, 1});
}

// ---- Coming in

void Room::openDoor() { on(df::MDM_GR_LOGON, df::SUB_GR_LOGON_MOBILE_NEW, "enter", &Room::logOn); }

const char* Room::whyNot(const Account* account) const {
  if (!account) return "登录信息有误，请重新登录！";
  if (account->wLockServerID == item.wServerID) return nullptr;
  if (account->wLockServerID != df::INVALID_ITEM) return "您在其他房间的牌局尚未结束，请先完成该局游戏！";
  if (account->lUserScore < item.lMinEnterScore) return "您的游戏币不足，请选择其他房间！";
  if (item.lMaxEnterScore && account->lUserScore > item.lMaxEnterScore) return "您的游戏币太多了，请选择更高级的房间！";
  return nullptr;
}

void Room::logOn(Peer& peer, const RoomLogon& asked) {
  auto* account = accounts_.byID(asked.dwUserID, asked.szLogonPass);
  if (auto* why = whyNot(account)) return turnAway(peer, why, account ? account->wLockServerID : df::INVALID_ITEM);
  if (auto* before = user(asked.dwUserID); before && before->peer) before->peer->close();
  auto& user = users_[asked.dwUserID];
  peer.dwUserID = asked.dwUserID;
  user.peer = &peer;
  user.account = account;
  user.watching = false;
  auto& r = user.record;
  if (user.table) r.cbUserStatus = df::US_PLAYING;
  r.dwUserID = account->dwUserID, r.dwGameID = account->dwGameID();
  r.wFaceID = account->wFaceID, r.dwCustomID = account->dwCustomID, r.cbGender = account->cbGender;
  r.lGold = r.lScore = account->lUserScore;
  r.dwWinCount = account->dwWinCount, r.dwLostCount = account->dwLostCount, r.dwDrawCount = account->dwDrawCount;
  r.dwFleeCount = account->dwFleeCount, r.dwExperience = account->dwExperience;
  r.dGlobalPosLng = asked.dLongitude, r.dGlobalPosLat = asked.dLatitude;
  r.blocks.list.clear();
  r.blocks.add(df::DTP_GR_NICK_NAME, account->szNickName);
  welcome(peer, user);
}

void Room::welcome(Peer& peer, RoomUser& user) {
  static constexpr uint16_t Tables = 60;
  peer.tell(df::MDM_GR_CONFIG, df::SUB_GR_CONFIG_SERVER,
            RoomConfig{item.wKindID, Tables, cmd::PLAYER_COUNT, item.wServerType, 0, rule});
  peer.tell(df::MDM_GR_CONFIG, df::SUB_GR_CONFIG_FINISH);
  tellAll({df::MDM_GR_USER, df::SUB_GR_USER_ENTER, user.record});
  for (auto& [id, other] : users_)
    if (&other != &user) peer.tell(df::MDM_GR_USER, df::SUB_GR_USER_ENTER, other.record);
  bool seats = !user.table && !(item.wServerType & (df::TABLE_GENRE_DISTRIBUTE | df::TABLE_GENRE_CREATE));
  auto* next = seats ? &tableFor(user) : nullptr;
  peer.tell(df::MDM_GR_LOGON, df::SUB_GR_LOGON_FINISH);
  if (next) next->sit(user);
}

void Room::left(Peer& peer) {
  auto* user = this->user(peer.dwUserID);
  if (!user || user->peer != &peer) return;
  user->peer = nullptr;
  user->waiting.stop();
  if (user->table && user->table->playing())
    user->table->playFor(*user);
  else
    remove(*user);
}

void Room::remove(RoomUser& user) {
  if (user.table) user.table->standUp(user);
  user.record.cbUserStatus = df::US_NULL;
  announce(user);
  users_.erase(user.record.dwUserID);
}

// ---- Seats

RoomTable& Room::tableFor(const RoomUser& user) {
  auto fits = [&](const RoomTable& table) {
    return &table != user.table && !table.playing() && table.seated(false) + computers < cmd::PLAYER_COUNT;
  };
  auto table = std::ranges::find_if(tables_, fits);
  if (table == tables_.end()) table = tables_.emplace(table, *this, uint16_t(tables_.size()), unsigned(chance()));
  while (table->seated(true) < computers) hire(*table);
  return *table;
}

void Room::hire(RoomTable& table) {
  static constexpr const char* Names[] = {"听雨", "山海", "老茶客", "南风", "小满", "一壶清茶", "竹影", "阿福", "半夏", "云中鹤"};
  auto& computer = users_[nextComputer_];
  auto& r = computer.record;
  r.dwUserID = r.dwGameID = nextComputer_++;
  r.wFaceID = uint16_t(chance() % 20);
  r.cbGender = r.wFaceID < 10 ? df::GENDER_MANKIND : df::GENDER_FEMALE;
  r.lGold = r.lScore = item.lMinEnterScore + item.lCellScore * int64_t(200 + chance() % 2000);
  r.dwWinCount = uint32_t(chance() % 500), r.dwLostCount = uint32_t(chance() % 500);
  r.blocks.add(df::DTP_GR_NICK_NAME, Names[r.dwUserID % std::size(Names)]);
  tellAll({df::MDM_GR_USER, df::SUB_GR_USER_ENTER, r});
  table.sit(computer);
}

void Room::seat(RoomUser& user) {
  auto& next = tableFor(user);
  if (user.table) user.table->standUp(user);
  next.sit(user);
}

void Room::standUp(RoomUser& user, RoomTable& table) { table.playing() ? user.peer->close() : table.standUp(user); }

void Room::openSeats() {
  on(df::MDM_GR_USER, df::SUB_GR_USER_SITDOWN, "sit", &Room::sitDown);
  on(df::MDM_GR_USER, df::SUB_GR_USER_CHAIR_INFO_REQUEST, "chair", &Room::tellChair);
  whenSeated<NoFields>(df::MDM_GR_USER, df::SUB_GR_USER_CHAIR_REQ, "change", &Room::changeTable);
  whenSeated<UserStandUp>(df::MDM_GR_USER, df::SUB_GR_USER_STANDUP, "stand", &Room::standUp);
}

static constexpr char Playing[] = "游戏进行中，不能换桌！";

void Room::sitDown(Peer& peer, const UserSitDown& asked) {
  auto* user = this->user(peer.dwUserID);
  if (!user) return peer.close();
  if (asked.wTableID != df::INVALID_TABLE || !(item.wServerType & df::TABLE_GENRE_DISTRIBUTE))
    return decline(peer, "该房间不存在或已解散！");
  if (user->table && user->table->playing()) return decline(peer, Playing);
  if (user->table) user->table->standUp(*user);
  peer.tell(df::MDM_GR_USER, df::SUB_GR_USER_WAIT_DISTRIBUTE);
  user->waiting.after(AllotTime / speed, [this, user] { seat(*user); });
}

void Room::changeTable(RoomUser& user, RoomTable& table) { table.playing() ? decline(*user.peer, Playing) : seat(user); }

void Room::tellChair(Peer& peer, const ChairInfoRequest& asked) {
  for (auto& [id, user] : users_)
    if (user.table && user.record.wTableID == asked.wTableID && user.record.wChairID == asked.wChairID)
      peer.tell(df::MDM_GR_USER, df::SUB_GR_USER_ENTER, user.record);
}

// ---- The table

void Room::getReady(RoomUser& user, RoomTable& table) {
  if (user.record.lScore >= item.lMinEnterScore) return table.ready(user);
  SystemMessage poor{df::SMT_CLOSE_GAME, 0, 0, "您的游戏币不足，请补充后再来！"};
  user.peer->tell(df::MDM_CM_SYSTEM, df::SUB_CM_SYSTEM_MESSAGE, poor);
}

void Room::openTable() {
  whenSeated<GameOption>(df::MDM_GF_FRAME, df::SUB_GF_GAME_OPTION, "table", &Room::showTable);
  whenSeated<NoFields>(df::MDM_GF_FRAME, df::SUB_GF_USER_READY, "ready", &Room::getReady);
  static constexpr std::pair<unsigned, const char*> Moves[] = {
      {cmd::SUB_C_OUT_CARD, "discard"},   {cmd::SUB_C_OPERATE_CARD, "claim"}, {cmd::SUB_C_TRUSTEE, "trustee"},
      {cmd::SUB_C_VOICEPHRASE, "phrase"}, {cmd::SUB_C_USER_BAO_HU, "report"}, {cmd::SUB_C_GAME_RULE_SETTING, "rules"}};
  for (auto [sub, step] : Moves)  // the table checks them itself
    on(df::MDM_GF_GAME, sub, step, [this](Peer& peer, const CCmd_Data& move) {
      if (auto* player = user(peer.dwUserID); player && player->table)
        player->table->game.request(player->record.wChairID, move.sub, move.body);
    });
}
