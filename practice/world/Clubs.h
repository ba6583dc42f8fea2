// The clubs with their members, applications, presets and wealth, and the rules of who may do what. It also decides about the
// private tables that belong to a club.
#pragma once
#include <map>

#include "floor/stage/Timer.h"
#include "practice/world/PrivateTables.h"
#include "wire/ClubRecords.h"

struct Club {
  tagIMGroupItem item;
  std::map<uint32_t, tagIMGroupMember> members;  // by user, the owner among them
  std::map<uint32_t, tagCreateConfig> presets;
  void keep(auto& io) { io("item", item, "members", members, "presets", presets); }
  int visitors = 0;  // members who are inside now

  uint32_t id() const { return item.GroupProperty.dwGroupID; }
  uint32_t owner() const { return item.GroupProperty.dwCreaterID; }
  uint16_t memberCount() const { return item.GroupProperty.wMemberCount; }
};

struct Application {
  tagIMApplyMessage message;
  bool applicantSees = true, ownerSees = true;  // each deletes it from his own list only
  void keep(auto& io) { io("message", message, "applicantSees", applicantSees, "ownerSees", ownerSees); }
  bool waits() const { return message.cbMessageStatus == df::APPLY_STATUS_NONE; }
};

class Clubs : private TableSponsor {
 public:
  using Refusal = std::string;  // empty: it is done
  static constexpr char Name[] = "clubs", Unknown[] = "该茶馆不存在或已解散！", NoMember[] = "您不是该茶馆的成员！";
  static constexpr tagIMGroupOption Option{.cbPayTypeMask = df::PAY_TYPE_OWNER | df::PAY_TYPE_USER,
                                           .cbCurrencyKindMask = df::OPTION_MASK_INGOT | df::OPTION_MASK_ROOMCARD,
                                           .wMaxJoinGroupCount = 10,
                                           .wMaxCreateGroupCount = 10,
                                           .wMaxBattleConfigCount = 5};
  explicit Clubs(World&);
  void keep(auto& io) { io("all", all_, "applications", applications_, "lastID", lastID_, "regulars", regulars); }

  const std::map<uint32_t, Club>& all() const { return all_; }
  const std::map<uint32_t, Application>& applications() const { return applications_; }
  Club* byID(uint32_t dwGroupID);
  std::vector<const PrivateTable*> tablesOf(const Club&) const;

  // ---- What players ask for. The account has been proved.
  Refusal found(Account&, const TH_CreateGroup&);
  Refusal update(Account&, const TH_UpdateGroup&);
  Refusal dissolve(Account&, const TH_DeleteGroup&);
  Refusal remove(Account&, const TH_DeleteMember&);  // the owner removes a member, or a member leaves
  Refusal settle(Account&, const TH_SettleBattle&);
  Refusal apply(Account&, const TH_ApplyRequest&);
  Refusal decide(Account&, const TH_ApplyRespond&);
  Refusal withdraw(Account&, const TH_ApplyRepeal&);
  Refusal forget(Account&, const TH_ApplyDelete&);
  Refusal appendPreset(Account&, const TH_AppendConfig&);
  Refusal modifyPreset(Account&, const TH_ModifyConfig&);
  Refusal deletePreset(Account&, const TH_DeleteConfig&);
  PrivateTable* openByPreset(const Club&, uint32_t dwConfigID, uint32_t dwUserID = 0);  // 0: in the club's own name

  // ---- Without any check
  Club& add(uint32_t dwGroupID, const Account& owner, const TH_CreateGroup&);
  void addMember(Club&, uint32_t dwUserID);

  std::vector<uint32_t> regulars;  // the accounts that computers play
  bool lively = true;              // they open tables, come and go while a member looks on
  Signal<const Club&> visited;     // a member is about to enter
  Signal<const Club&> dissolved;
  Signal<const Club&, uint8_t /*UPDATE_KIND_* */> updated;
  Signal<const Club&, uint32_t /*user*/> joined, left, memberChanged;
  Signal<const Club&, uint32_t /*preset*/> presetAdded, presetChanged, presetGone;
  Signal<const Application&> applicationChanged;

 private:
  Refusal whyNotManage(const Account&, uint32_t dwGroupID);
  Refusal whyNotJoin(const Club&, uint32_t dwUserID) const;
  void setStatus(Application&, uint8_t status);

  std::string admit(TH_CreateTable&) override;
  std::string whyNotSit(const TH_TableInfo&, uint32_t dwUserID) override;
  int64_t* purse(const TH_TableInfo&) override;
  void listenToTables();
  void openByItself();
  void count(const PrivateTable&, uint32_t dwUserID, uint32_t tagIMGroupMember::* counter);

  World& world_;
  PrivateTables& tables_;
  std::map<uint32_t, Club> all_;
  std::map<uint32_t, Application> applications_;
  uint32_t lastID_ = 0;  // of applications and presets
  Timer opener_;
  Life life_;
};
