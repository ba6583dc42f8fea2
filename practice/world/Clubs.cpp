/*
 * Runs the clubs: founding and dissolving them, their wealth, their members and the applications
 * to join. Requests return a refusal text, where an empty one means success, and they check before
 * they change anything. Changes are announced through signals such as updated, joined and
 * applicationChanged, sent once the data is already in its new state. Most owner requests start
 * with whyNotManage(), after which the club is known to exist. Presets and applications draw their
 * numbers from the shared lastID_.
 */
#include "practice/world/Clubs.h"

#include <algorithm>

#include "floor/base/Lookup.h"

static constexpr uint16_t MostMembers = 500;

Clubs::Clubs(World& world) : world_(world), tables_(world.get<PrivateTables>()) { listenToTables(); }

Club* Clubs::byID(uint32_t dwGroupID) { return lookUp(all_, dwGroupID); }

Clubs::Refusal Clubs::whyNotManage(const Account& player, uint32_t dwGroupID) {
  auto* club = byID(dwGroupID);
  // The club is tested before its owner is read, so an unknown number is refused too.
  return !club ? Unknown : club->owner() != player.dwUserID ? "只有馆主才能进行此操作！" : "";
}

// ---- The club itself

static Clubs::Refusal whyNotRule(const tagIMGroupBattleRule& rule) {
  // Only these two payers are accepted, and currency kinds up to CURRENCY_KIND_ROOMCARD.
  bool payer = rule.cbPayType == df::PAY_TYPE_OWNER || rule.cbPayType == df::PAY_TYPE_USER;
  return payer && rule.cbCurrencyKind <= df::CURRENCY_KIND_ROOMCARD ? "" : "支付方式有误，请重新选择！";
}

Club& Clubs::add(uint32_t dwGroupID, const Account& owner, const TH_CreateGroup& asked) {
  auto& club = all_[dwGroupID];
  club.item.GroupProperty = {dwGroupID,
                             owner.dwUserID,
                             owner.dwGameID(),
                             1,
                             asked.szGroupName,
                             owner.szNickName,
                             0,
                             MostMembers,
                             SystemTime::of(Date::now()),
                             asked.szGroupIntroduce};
  club.item.GroupBattleRule = {asked.cbPayType, asked.cbCurrencyKind, asked.cbBattleMask};
  // Comes after the assignment of GroupProperty, which would otherwise overwrite the member count
  // that addMember() writes.
  addMember(club, owner.dwUserID);
  return club;
}

Clubs::Refusal Clubs::found(Account& owner, const TH_CreateGroup& asked) {
  auto owned = std::ranges::count_if(all_, [&](auto& one) { return one.second.owner() == owner.dwUserID; });
  if (owned >= Option.wMaxCreateGroupCount) return "您创建的茶馆已达上限！";
  if (asked.szGroupName.empty()) return "请输入茶馆名称！";
  if (std::ranges::any_of(all_, [&](auto& one) { return one.second.item.GroupProperty.szGroupName == asked.szGroupName; }))
    return "该馆名已被使用，请换一个！";
  if (auto why = whyNotRule({asked.cbPayType, asked.cbCurrencyKind}); !why.empty()) return why;
  uint32_t id;
  // Six digits, 100000 to 999999, drawn again until the number is free.
  do id = uint32_t(100000 + world_.chance() % 900000);
  while (all_.contains(id));
  add(id, owner, asked);
  return {};
}

// Positive amounts go from the owner to the club, negative ones come back. With 30 held, -30
// empties the club and -40 is refused. All four checks stand before the first change, so a refusal
// for one currency does not leave the other already moved.
static Clubs::Refusal moveWealth(Account& owner, tagIMGroupWealth& held, const tagIMGroupWealth& in) {
  if (in.lIngot > owner.lUserIngot) return "您的钻石不足！";
  if (in.lRoomCard > owner.lUserRoomCard) return "您的房卡不足！";
  if (in.lIngot < -held.lIngot) return "茶馆的钻石不足！";
  if (in.lRoomCard < -held.lRoomCard) return "茶馆的房卡不足！";
  owner.lUserIngot -= in.lIngot, held.lIngot += in.lIngot;
  owner.lUserRoomCard -= in.lRoomCard, held.lRoomCard += in.lRoomCard;
  return {};
}

Clubs::Refusal Clubs::update(Account& owner, const TH_UpdateGroup& asked) {
  auto why = whyNotManage(owner, asked.dwGroupID);
  if (why.empty() && asked.cbUpdateKind & df::UPDATE_KIND_BATTLERULE) why = whyNotRule(asked.rule);
  // Last of the checks, because it moves the wealth as soon as it agrees; a bad rule has to be
  // refused before that.
  if (why.empty()) why = moveWealth(owner, byID(asked.dwGroupID)->item.GroupWealth, asked.wealth);
  if (!why.empty()) return why;
  auto& club = *byID(asked.dwGroupID);
  // Only the introduction is taken over; the name and the other properties stay, whatever the
  // request holds.
  if (asked.cbUpdateKind & df::UPDATE_KIND_PROPERTY) club.item.GroupProperty.szGroupIntroduce = asked.property.szGroupIntroduce;
  if (asked.cbUpdateKind & df::UPDATE_KIND_BATTLERULE) club.item.GroupBattleRule = asked.rule;
  updated(club, asked.cbUpdateKind);
  return {};
}

Clubs::Refusal Clubs::dissolve(Account& owner, const TH_DeleteGroup& asked) {
  if (auto why = whyNotManage(owner, asked.dwGroupID); !why.empty()) return why;
  auto& club = *byID(asked.dwGroupID);
  // tablesOf() gives read-only tables, so each is looked up again by its number to be closed. This
  // happens while the club can still be found, as the purse and the battle counts need it.
  for (auto* table : tablesOf(club)) tables_.close(*tables_.byNumber(table->info.dwMappedNum));  // their price comes back first
  for (auto& [id, application] : applications_)
    if (application.message.dwGroupID == club.id() && application.waits()) setStatus(application, df::APPLY_STATUS_REFUSE);
  // After the tables are closed, so that the owner also gets what they returned to the club.
  owner.lUserIngot += club.item.GroupWealth.lIngot;
  owner.lUserRoomCard += club.item.GroupWealth.lRoomCard;
  // The extracted club lives until the signal has returned: listeners can still read it, though
  // byID() no longer finds it.
  dissolved(all_.extract(asked.dwGroupID).mapped());
  return {};
}

// ---- Members

void Clubs::addMember(Club& club, uint32_t dwUserID) {
  auto now = SystemTime::of(Date::now());
  // Replaces any entry the user already has, counts included, so callers make sure that he is not
  // yet a member.
  club.members[dwUserID] = {.dwMemberID = dwUserID, .JoinDateTime = now, .BattleDateTime = now};  // equal: he has never played
  club.item.GroupProperty.wMemberCount = uint16_t(club.members.size());
  joined(club, dwUserID);
}

Clubs::Refusal Clubs::remove(Account& player, const TH_DeleteMember& asked) {
  auto* club = byID(asked.dwGroupID);
  // The owner may remove others, and a member may remove himself: for him whyNotManage() objects,
  // but the club exists and the numbers match, so he gets through. An unknown club is always
  // refused here, before club is used below.
  if (auto why = whyNotManage(player, asked.dwGroupID); !why.empty() && (!club || asked.dwMemberID != player.dwUserID))
    return why;
  if (asked.dwMemberID == club->owner()) return "馆主不能退出自己的茶馆！";
  if (!club->members.erase(asked.dwMemberID)) return "该玩家不是茶馆的成员！";
  club->item.GroupProperty.wMemberCount = uint16_t(club->members.size());
  left(*club, asked.dwMemberID);
  return {};
}

Clubs::Refusal Clubs::settle(Account& owner, const TH_SettleBattle& asked) {  // the count is the owner's own note: none is kept
  if (auto why = whyNotManage(owner, asked.dwGroupID); !why.empty()) return why;
  return byID(asked.dwGroupID)->members.contains(asked.dwMemberID) ? "" : "该玩家不是茶馆的成员！";
}

// ---- Applications. Message 0 means every application that the request can apply to.

Clubs::Refusal Clubs::whyNotJoin(const Club& club, uint32_t dwUserID) const {
  // A player's own clubs do not count towards the limit on joined ones.
  auto joins = [&](auto& one) { return one.second.members.contains(dwUserID) && one.second.owner() != dwUserID; };
  if (club.members.contains(dwUserID)) return "已经是该茶馆的成员了！";
  if (club.members.size() >= MostMembers) return "该茶馆成员已满！";
  return std::ranges::count_if(all_, joins) >= Option.wMaxJoinGroupCount ? "加入的茶馆已达上限！" : "";
}

// Changes of status go through here so that none happens without its signal.
void Clubs::setStatus(Application& application, uint8_t status) {
  application.message.cbMessageStatus = status;
  applicationChanged(application);
}

Clubs::Refusal Clubs::apply(Account& player, const TH_ApplyRequest& asked) {
  auto* club = byID(asked.dwGroupID);
  if (!club) return Unknown;
  if (auto why = whyNotJoin(*club, player.dwUserID); !why.empty()) return why;
  // One waiting application per player and club; after a refusal or a withdrawal he may apply
  // again.
  for (auto& [id, earlier] : applications_)
    if (earlier.waits() && earlier.message.dwApplyerID == player.dwUserID && earlier.message.dwGroupID == club->id())
      return "您已提交过申请，请等待馆主审核！";
  auto& application = applications_[++lastID_];
  application.message = {
      lastID_,           df::APPLY_STATUS_NONE,       player.dwUserID, player.dwGameID(), player.dwCustomID,
      player.szNickName, SystemTime::of(Date::now()), club->id(),      club->owner(),     club->item.GroupProperty.szGroupName};
  applicationChanged(application);
  return {};
}

static constexpr char NoApplication[] = "该申请不存在或已处理！";
static bool means(uint32_t asked, uint32_t id) { return !asked || asked == id; }

Clubs::Refusal Clubs::decide(Account& owner, const TH_ApplyRespond& asked) {
  if (auto why = whyNotManage(owner, asked.dwGroupID); !why.empty()) return why;
  auto& club = *byID(asked.dwGroupID);
  bool agree = asked.cbApplyStatus == df::APPLY_STATUS_AGREE;
  // Stays the answer if no waiting application of this club matches.
  Refusal result = NoApplication;
  for (auto& [id, application] : applications_) {
    if (!means(asked.dwMessageID, id) || !application.waits() || application.message.dwGroupID != club.id()) continue;
    // Asked anew for each application, since every admission fills the club further. With 499
    // members and three waiting, the first gets in, the second is refused as the club is full, and
    // the loop ends: the first stays a member and the other two keep waiting.
    if (result = agree ? whyNotJoin(club, application.message.dwApplyerID) : ""; !result.empty()) break;
    setStatus(application, agree ? df::APPLY_STATUS_AGREE : df::APPLY_STATUS_REFUSE);
    if (agree) addMember(club, application.message.dwApplyerID);
  }
  return result;
}

// Needs no club, only that the application is the player's own and still waits. With message 0 it
// withdraws from all clubs at once.
Clubs::Refusal Clubs::withdraw(Account& player, const TH_ApplyRepeal& asked) {
  Refusal result = NoApplication;
  for (auto& [id, application] : applications_) {
    if (!means(asked.dwMessageID, id) || !application.waits() || application.message.dwApplyerID != player.dwUserID) continue;
    setStatus(application, df::APPLY_STATUS_REPEAL);
    result.clear();
  }
  return result;
}

// Applicant and owner each hide a message for their own side only; the application itself stays in
// the list. Those still waiting cannot be hidden.
Clubs::Refusal Clubs::forget(Account& player, const TH_ApplyDelete& asked) {
  bool own = asked.cbMessageType == df::APPLY_MSG_TYPE_REQUEST;
  Refusal result = "没有可以删除的消息！";
  for (auto& [id, application] : applications_) {
    auto reader = own ? application.message.dwApplyerID : application.message.dwCreaterID;
    if (!means(asked.dwMessageID, id) || application.waits() || reader != player.dwUserID) continue;
    // exchange() returns the old value, so a message that was already hidden does not count as a
    // success.
    if (std::exchange(own ? application.applicantSees : application.ownerSees, false)) result.clear();
  }
  return result;
}
