/*
 * Takes private tables from creation through seating and hands to their end, and moves the money
 * for them. A table is checked, priced and described before it enters the open list; the room then
 * seats players, begins and adds hands, and closing either stores a result or pays the price back.
 * Each change is announced by a signal once the table's own data is up to date. The payers of a
 * table decide who is charged and who is refunded.
 */
#include "practice/world/PrivateTables.h"

#include <algorithm>

#include "practice/world/PrivateRules.h"
#include "practice/world/Results.h"

static constexpr uint32_t FirstNumber = 100000, Numbers = 900000;  // of six digits

PrivateTable* PrivateTables::byNumber(uint32_t dwMappedNum) {
  auto found = std::ranges::find(open_, dwMappedNum, [](auto& table) { return table.info.dwMappedNum; });
  return found == open_.end() ? nullptr : &*found;
}

PrivateTable* PrivateTables::byID(uint16_t wTableID) {
  auto found = std::ranges::find(open_, wTableID, [](auto& table) { return table.info.wTableID; });
  return found == open_.end() ? nullptr : &*found;
}

// ---- Paying: the owner or his club at the creation, or every player at the first deal

static bool clubPays(const TH_TableInfo& info) { return info.dwGroupID && info.wPayType == df::PAY_TYPE_OWNER; }

// Null means that there is nobody to charge: whyNotPay reports it as too little money, and close
// skips the refund.
int64_t* PrivateTables::purse(const TH_TableInfo& info, uint32_t dwUserID) {
  if (clubPays(info)) return sponsor ? sponsor->purse(info) : nullptr;
  auto* account = world_.get<Accounts>().byID(dwUserID);
  if (!account) return nullptr;  // a computer plays for nothing
  return info.cbCurrencyKind == df::CURRENCY_KIND_ROOMCARD ? &account->lUserRoomCard : &account->lUserIngot;
}

std::string PrivateTables::whyNotPay(const TH_TableInfo& info, uint32_t dwUserID) {
  if (auto* held = purse(info, dwUserID); held && *held >= info.lConsumeCount) return {};
  return std::string(clubPays(info) ? "茶馆的" : "您的") + (info.cbCurrencyKind == df::CURRENCY_KIND_ROOMCARD ? "房卡" : "钻石") +
         "不足，请先充值！";
}

void PrivateTables::charge(PrivateTable& table, uint32_t dwUserID) {
  // Does nothing for somebody who has paid or cannot pay. The empty answer of whyNotPay also
  // proves that the purse exists before it is used below.
  if (std::ranges::count(table.payers, dwUserID) || !whyNotPay(table.info, dwUserID).empty()) return;
  *purse(table.info, dwUserID) -= table.info.lConsumeCount;
  table.payers.push_back(dwUserID);
}

// ---- Opening and closing

void PrivateTables::locate(TH_TableInfo& info) const {
  info.wServerID = room_.wServerID;
  info.wRoomKindID = room_.wKindID;
  info.wServerPort = room_.wServerPort;
  info.dwServerAddrDX = room_.dwServerAddrDX;
  info.szServerDomain = room_.szServerDomain;
}

void PrivateTables::playAt(const GameServerItem& room) {
  room_ = room;
  for (auto next = open_.begin(); next != open_.end();) {
    // Steps on before the table is handled, because close removes its node from the list.
    auto& table = *next++;
    locate(table.info);
    // Without a finished hand the table stays open and waits for its players again. Its payers are
    // kept, so the next begin charges none of them twice.
    if (table.hands.empty())
      table.players.clear(), table.dwStartTime = 0;
    else
      close(table);
  }
}

TH_TableInfo PrivateTables::describe(const TH_CreateTable& asked, int64_t price) {
  TH_TableInfo info;
  locate(info);
  // The counter wraps after 65535, so numbers still held by open tables are passed over.
  do info.wTableID = ++lastTable_;
  while (info.wTableID == df::INVALID_TABLE || byID(info.wTableID));
  do info.dwMappedNum = uint32_t(FirstNumber + world_.chance() % Numbers);
  while (byNumber(info.dwMappedNum));
  info.szPassword = md5(std::to_string(world_.chance()));
  info.dwOwnerID = asked.dwUserID, info.dwGroupID = asked.dwGroupID, info.dwGroupCreaterID = asked.dwGroupCreaterID;
  info.dwCreateTime = World::now();
  info.wKindID = asked.wKindID, info.wPlayerCount = cmd::PLAYER_COUNT, info.lBaseScore = asked.lBaseScore;
  info.cbSettleKind = asked.cbSettleKind, info.wPlayCount = asked.wPlayCount, info.dwPlayTime = asked.dwPlayTime;
  info.wPayType = asked.wPayType, info.cbCurrencyKind = asked.cbCurrencyKind, info.lConsumeCount = price;
  return info;
}

std::string PrivateTables::whyBound(uint32_t dwUserID) const {
  for (auto& table : open_)
    if (table.begun() && table.player(dwUserID))
      return "您在房间 " + std::to_string(table.info.dwMappedNum) + " 的牌局尚未结束，请先完成！";
  return {};
}

PrivateTables::Created PrivateTables::create(TH_CreateTable asked) {
  if (!asked.dwGroupID) asked.dwGroupCreaterID = 0;
  // The sponsor may change the request, so this must come before the price and the description are
  // made from it.
  auto why = !asked.dwGroupID ? whyBound(asked.dwUserID) : sponsor ? sponsor->admit(asked) : "该茶馆不存在！";
  if (!why.empty()) return {nullptr, why};
  auto price = priceOf(asked);
  if (!price) return {nullptr, "房间规则有误，请重新选择！"};
  auto info = describe(asked, *price);
  bool hasPayer = asked.dwUserID || clubPays(info);  // none yet at a table that a club opens for players who each pay
  if (why = whyNotPay(info, asked.dwUserID); hasPayer && !why.empty()) return {nullptr, why};
  auto& table = open_.emplace_back();
  table.info = info;
  table.options = asked.options;
  table.dwConfigID = asked.dwConfigID;
  // When each player pays, nothing is taken yet; begin does that.
  if (info.wPayType == df::PAY_TYPE_OWNER) charge(table, asked.dwUserID);
  world_.save();
  made(table);
  return {&table, {}};
}

void PrivateTables::close(PrivateTable& open) {
  // Moves the table out first, as the reference points into the node that is removed next. The
  // caller's reference is dead after this call.
  auto table = std::move(open);
  open_.remove_if([&](const PrivateTable& one) { return &one == &open; });
  table.dwEndTime = World::now();
  if (!table.hands.empty()) {
    table = world_.get<Results>().add(table);
  } else {
    // Each payer gets back what he paid: three players who paid 2 each receive 2 each. At a table
    // paid by the club, the payer's ID only marks the payment, and purse leads back to the club.
    for (auto payer : table.payers)
      if (auto* held = purse(table.info, payer)) *held += table.info.lConsumeCount;
  }
  world_.save();
  gone(table);
}

// ---- Playing

std::string PrivateTables::whyNotSit(const PrivateTable& table, const Account& account) {
  // Somebody who already sits here may return. The checks below would refuse him, since his own
  // running table binds him and may be full.
  if (table.player(account.dwUserID)) return {};
  if (auto why = whyBound(account.dwUserID); !why.empty()) return why;
  if (table.players.size() >= table.info.wPlayerCount) return "该房间人数已满！";
  if (table.info.dwGroupID && sponsor)
    if (auto why = sponsor->whyNotSit(table.info, account.dwUserID); !why.empty()) return why;
  return table.info.wPayType == df::PAY_TYPE_USER ? whyNotPay(table.info, account.dwUserID) : "";
}

void PrivateTables::seat(PrivateTable& table, const UserScoreItem& player) {
  // Keeps the order of chairs: with 0 and 2 taken, chair 1 goes in between.
  table.players.insert(std::ranges::upper_bound(table.players, player.wChairID, {}, &UserScoreItem::wChairID), player);
  sat(table, player);
}

void PrivateTables::unseat(PrivateTable& table, uint32_t dwUserID) {
  // The player must be at the table. He is copied because the listeners need him after his entry
  // is erased.
  auto player = *table.player(dwUserID);
  std::erase_if(table.players, [=](const UserScoreItem& one) { return one.dwUserID == dwUserID; });
  stood(table, player);
}

void PrivateTables::begin(PrivateTable& table) {
  table.dwStartTime = World::now();
  if (table.info.wPayType == df::PAY_TYPE_USER)
    for (auto& player : table.players) charge(table, player.dwUserID);
  world_.save();
  progressed(table);
}

void PrivateTables::addHand(PrivateTable& table, const HandScores& scores, const HandLog& log) {
  static constexpr uint64_t Stride = 104729;  // a prime: the codes look unrelated, and none comes twice
  ++lastVideo_;
  // The first hand has number 1001, and 1001 * 104729 % 900000 = 433729 gives the code 533729. The
  // product needs 64 bits, as it outgrows 32 from number 41011 on. Codes repeat only after 900000
  // hands.
  auto& hand =
      table.hands.emplace_back(PlayedHand{lastVideo_, uint32_t(FirstNumber + lastVideo_ * Stride % Numbers), World::now(), {}});
  for (auto& player : table.players) {
    // Scores arrive by chair and are stored by user, while the running score grows by the same
    // amount.
    auto score = hand.scores[player.dwUserID] = scores[player.wChairID];
    player.lScore += score;
    ++(score > 0 ? player.lWinCount : score < 0 ? player.lLostCount : player.lDrawCount);
  }
  handPlayed(table, log);
  progressed(table);
}
