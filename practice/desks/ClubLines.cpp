/*
 * Keeps the connections that are logged on to the club service and turns changes in clubs and
 * private tables into messages for them. The map inside_ is the shared state: a connection is in
 * it from logOn to logOff, and its value is the club entered, or 0. enter and leave change that
 * value and the club's visitor count together. The constructor subscribes to the events of Clubs
 * and PrivateTables, and each listener picks its audience: one user, all members of a club who are
 * logged on, or only those inside it.
 */
#include "practice/desks/ClubLines.h"

#include <algorithm>
#include <sstream>

#include "practice/world/House.h"

static constexpr auto Battle = df::MDM_GA_BATTLE_SERVICE, Logic = df::MDM_GA_LOGIC_SERVICE, Group = df::MDM_GA_GROUP_SERVICE;

// The preset must still exist, because at() throws for an unknown ID.
static tagIMBattleConfig presetRecord(const Club& club, uint32_t dwConfigID) {
  auto& preset = club.presets.at(dwConfigID);
  std::ostringstream options;
  // The options are written in hexadecimal with bars between them: 10 and 255 become "a|ff".
  // tellp() is zero before the first, which keeps a bar from the front.
  for (unsigned value : preset.options()) options << (options.tellp() ? "|" : "") << std::hex << value;
  Value json =
      Value::Map{{"SettleKind", preset.cbSettleKind},     {"PlayTime", preset.dwPlayTime},      {"PlayCount", preset.wPlayCount},
                 {"BaseScore", preset.lBaseScore},        {"PlayerCount", preset.wPlayerCount}, {"PayType", preset.wPayType},
                 {"CurrencyKind", preset.cbCurrencyKind}, {"GameOption", options.str()}};
  return {dwConfigID, preset.wKindID, json.toJson()};
}

// A long list goes in several messages, an empty one in one.
static void inPortions(const auto& all, auto tell) {
  // 120 entries go as 50, 50 and 20, and exactly 50 go as one message. The body runs before the
  // test, so an empty list still calls tell once, with from equal to to.
  static constexpr std::ptrdiff_t Portion = 50;
  auto from = all.begin();
  do {
    auto to = from + std::min(Portion, all.end() - from);
    tell(from, to);
    from = to;
  } while (from != all.end());
}

ClubLines::ClubLines(Gateway& gateway, World& world)
    : accounts_(world.get<Accounts>()), clubs_(world.get<Clubs>()), tables_(world.get<PrivateTables>()) {
  // inside_ holds bare pointers, so a connection that leaves the gateway must be taken out, or
  // later notifications would use a dead one.
  gateway.left.listen(life_.bind([this](Peer& peer) { logOff(peer); }));
  listenToMembers();
  listenToPresets();
  listenToTables();
}

// ---- Coming and going

void ClubLines::logOn(Peer& peer) {
  // A user has at most one connection here, which tellUser relies on. A second logon replaces the
  // first; if it comes over the same connection, only the close message is left out, and the club
  // it was in is still left properly.
  auto earlier = std::ranges::find(inside_, peer.dwUserID, [](auto& line) { return line.first->dwUserID; });
  if (earlier != inside_.end()) {
    if (earlier->first != &peer) earlier->first->tell(Logic, df::SUB_GA_SYSTEM_MESSAGE, TH_SystemMessage{df::SMT_CLOSE_LINK, {}});
    logOff(*earlier->first);
  }
  inside_[&peer] = 0;
  peer.tell(Logic, df::SUB_GA_GROUP_OPTION, Clubs::Option);
  tellApplications(peer, df::APPLY_MSG_TYPE_REQUEST);
  tellApplications(peer, df::APPLY_MSG_TYPE_RESPOND);
  std::vector<tagIMGroupProperty> own;
  for (auto& [id, club] : clubs_.all())
    if (club.members.contains(peer.dwUserID)) own.push_back(club.item.GroupProperty);
  peer.tell(Group, df::SUB_GA_GROUP_PROPERTY, own);
}

// leave must come first, as it needs the entry to find the club whose visitor count goes down. For
// a connection that is not logged on, both steps do nothing.
void ClubLines::logOff(Peer& peer) {
  leave(peer);
  inside_.erase(&peer);
}

// REQUEST selects the applications the user made, RESPOND those addressed to him as the creator.
// Each side has its own flag for whether it still sees a message.
void ClubLines::tellApplications(Peer& peer, uint8_t cbMessageType) const {
  std::vector<tagIMApplyMessage> messages;
  for (auto& [id, one] : clubs_.applications())
    if (cbMessageType == df::APPLY_MSG_TYPE_REQUEST ? one.applicantSees && one.message.dwApplyerID == peer.dwUserID
                                                    : one.ownerSees && one.message.dwCreaterID == peer.dwUserID)
      messages.push_back(one.message);
  inPortions(messages,
             [&](auto from, auto to) { peer.tell(Logic, df::SUB_GA_APPLY_MESSAGE, TH_ApplyMessage{cbMessageType, {from, to}}); });
}

void ClubLines::enter(Peer& peer, Club& club) {
  // Leaving first keeps the counts right when the user changes clubs, and also when he enters the
  // same club again.
  leave(peer);
  clubs_.visited(club);
  inside_[&peer] = club.id();
  ++club.visitors;
  std::vector<tagIMGroupMemberUser> members;
  for (auto& [id, member] : club.members) members.push_back(describe(member));
  TH_BattleConfig presets{club.id(), {}};
  for (auto& [id, preset] : club.presets) presets.configs.push_back(presetRecord(club, id));
  // The lists are gathered before the first message goes out. Tables and progress are filled in
  // step, so they are in the same order.
  std::vector<TH_TableInfo> tables;
  std::vector<TH_TableParam> progress;
  for (auto* table : clubs_.tablesOf(club)) tables.push_back(table->info), progress.push_back(table->progress());

  peer.tell(Group, df::SUB_GA_GROUP_ITEM, club.item);
  inPortions(members,
             [&](auto from, auto to) { peer.tell(Group, df::SUB_GA_GROUP_MEMBER, TH_GroupMember{club.id(), {from, to}}); });
  peer.tell(Group, df::SUB_GA_BATTLE_CONFIG, presets);
  inPortions(tables, [&](auto from, auto to) { peer.tell(Battle, df::SUB_GA_TABLE_LIST, TH_TableList{{from, to}}); });
  inPortions(progress, [&](auto from, auto to) { peer.tell(Battle, df::SUB_GA_TABLE_PARAMLIST, std::vector(from, to)); });
  // Sent last, after all that the client needs to show the club.
  peer.tell(Group, df::SUB_GA_ENTER_SUCCESS);
}

void ClubLines::leave(Peer& peer) {
  // serves is asked first because inside_[&peer] would otherwise add a stranger to the map. The
  // exchange clears the club while reading it, so the connection stays logged on and a second
  // leave does not count down again.
  if (auto* club = serves(peer) ? clubs_.byID(std::exchange(inside_[&peer], 0)) : nullptr) --club->visitors;
}

tagIMGroupMemberUser ClubLines::describe(const tagIMGroupMember& member) const {
  // Each member must have an account: the result is used without a test.
  auto& user = *accounts_.byID(member.dwMemberID);
  return {{user.dwUserID, user.dwGameID(), user.cbGender, 0, user.szNickName, user.dwCustomID}, member};
}

// ---- Notifications. Sending may close a connection, so the loops run over a copy.

void ClubLines::tellUser(uint32_t dwUserID, const CCmd_Data& news) const {
  auto line = std::ranges::find(inside_, dwUserID, [](auto& one) { return one.first->dwUserID; });
  if (line != inside_.end()) line->first->tell(news);
}

// Goes to members wherever they are, even inside another club or none.
void ClubLines::tellMembers(const Club& club, const CCmd_Data& news) const {
  for (auto [peer, entered] : std::map(inside_))
    if (club.members.contains(peer->dwUserID)) peer->tell(news);
}

void ClubLines::tellVisitors(uint32_t dwGroupID, const CCmd_Data& news) const {
  // The test for zero matters: connections that have entered no club hold 0 too, and would
  // otherwise get the news of tables that belong to no club.
  for (auto [peer, entered] : std::map(inside_))
    if (dwGroupID && entered == dwGroupID) peer->tell(news);
}

// The client gets the whole item, and the kind tells it which part changed. An ID without a club
// is passed over.
void ClubLines::tellChange(uint32_t dwGroupID, uint8_t cbUpdateKind) const {
  auto* club = clubs_.byID(dwGroupID);
  if (!club) return;
  auto& [wealth, property, rule] = club->item;
  tellVisitors(dwGroupID, {Group, df::SUB_GA_GROUP_UPDATE, TH_GroupUpdate{{cbUpdateKind, wealth, property, rule}, dwGroupID}});
}

void ClubLines::listenToMembers() {
  clubs_.updated.listen(life_.bind([this](const Club& club, uint8_t kind) { tellChange(club.id(), kind); }));
  clubs_.dissolved.listen(
      life_.bind([this](const Club& club) { tellMembers(club, {Group, df::SUB_GA_GROUP_DELETE, TH_GroupDelete{club.id()}}); }));
  // The member must already be in the club when this event fires, since at() looks him up. He
  // first gets the club itself, then the same insertion as the others.
  clubs_.joined.listen(life_.bind([this](const Club& club, uint32_t user) {
    tellUser(user, {Group, df::SUB_GA_GROUP_PROPERTY, club.item.GroupProperty});
    tellMembers(
        club, {Group, df::SUB_GA_MEMBER_INSERT, TH_MemberInsert{club.id(), club.memberCount(), describe(club.members.at(user))}});
  }));
  clubs_.left.listen(life_.bind([this](const Club& club, uint32_t user) {
    // No copy is needed here: leave sends nothing and only overwrites the value of an existing
    // entry, so the iteration stays valid.
    for (auto [peer, entered] : inside_)
      if (peer->dwUserID == user && entered == club.id()) leave(*peer);
    CCmd_Data news{Group, df::SUB_GA_MEMBER_DELETE, TH_MemberDelete{club.id(), user, club.memberCount()}};
    // tellMembers goes by the club's member list, so the one who left is told separately.
    tellUser(user, news);
    tellMembers(club, news);
  }));
  clubs_.memberChanged.listen(life_.bind([this](const Club& club, uint32_t user) {
    tellVisitors(club.id(), {Group, df::SUB_GA_MEMBER_UPDATE, TH_MemberUpdate{club.id(), club.members.at(user)}});
  }));
  // Both sides get the same message, and the type says whether it is the receiver's own
  // application or one made to him.
  clubs_.applicationChanged.listen(life_.bind([this](const Application& changed) {
    auto& message = changed.message;
    tellUser(message.dwApplyerID, {Logic, df::SUB_GA_APPLY_MESSAGE, TH_ApplyMessage{df::APPLY_MSG_TYPE_REQUEST, {message}}});
    tellUser(message.dwCreaterID, {Logic, df::SUB_GA_APPLY_MESSAGE, TH_ApplyMessage{df::APPLY_MSG_TYPE_RESPOND, {message}}});
  }));
}

void ClubLines::listenToPresets() {
  auto tellAs = [this](unsigned sub) {
    return life_.bind([this, sub](const Club& club, uint32_t id) {
      tellVisitors(club.id(), {Group, sub, TH_BattleConfig{club.id(), {presetRecord(club, id)}}});
    });
  };
  clubs_.presetAdded.listen(tellAs(df::SUB_GA_CONFIG_APPEND));
  clubs_.presetChanged.listen(tellAs(df::SUB_GA_CONFIG_MODIFY));
  // Sends only the IDs, so nothing here has to look up the deleted preset.
  clubs_.presetGone.listen(life_.bind([this](const Club& club, uint32_t id) {
    tellVisitors(club.id(), {Group, df::SUB_GA_CONFIG_DELETE, TH_ConfigDelete{Mahjong, club.id(), id}});
  }));
}

void ClubLines::listenToTables() {
  // The listeners below capture this lambda by value, because the local variable is gone once the
  // function returns.
  auto tell = [this](const PrivateTable& table, unsigned sub, auto record) {
    tellVisitors(table.info.dwGroupID, {Battle, sub, record});
  };
  tables_.made.listen(life_.bind([=, this](const PrivateTable& table) {
    // The club's wealth goes out first, then the table, both when a table is made and when it
    // goes.
    tellChange(table.info.dwGroupID, df::UPDATE_KIND_WEALTH);
    tell(table, df::SUB_GA_TABLE_ITEM, table.info);
  }));
  tables_.gone.listen(life_.bind([=, this](const PrivateTable& table) {
    tellChange(table.info.dwGroupID, df::UPDATE_KIND_WEALTH);
    tell(table, df::SUB_GA_TABLE_DISMISS, TH_TableDismiss{table.info.dwGroupID, table.info.dwMappedNum});
  }));
  tables_.sat.listen(life_.bind([=](const PrivateTable& table, const UserScoreItem& player) {
    tell(table, df::SUB_GA_USER_SITDOWN, TH_UserSitdown{player.dwUserID, table.info.dwMappedNum, tableUser(player)});
  }));
  tables_.stood.listen(life_.bind([=](const PrivateTable& table, const UserScoreItem& player) {
    tell(table, df::SUB_GA_USER_STANDUP, TH_UserStandup{player.wChairID, player.dwUserID, table.info.dwMappedNum});
  }));
  tables_.progressed.listen(life_.bind([=](const PrivateTable& table) {
    tell(table, df::SUB_GA_TABLE_PARAM, TH_TableParamEX{table.info.dwMappedNum, table.dwStartTime, uint16_t(table.hands.size())});
  }));
}
