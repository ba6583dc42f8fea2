#include "tools/evening/ClubSteps.h"

#include "plaza/battle/view/NBattleCreateLayer.h"
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/club/view/CTeaHouseInfo.h"
#include "plaza/club/view/CTeaHouseRoomMember.h"
#include "plaza/club/view/TeaHousePlayRule.h"
#include "plaza/home/view/GameListLayer.h"
#include "plaza/room/PrivateTableLink.h"
#include "plaza/table/view/GameModel.h"
#include "plaza/table/view/TableControl.h"
#include "plaza/user/GlobalUserItem.h"

CTeaHouse* clubPage(const Evening& evening) {
  return evening.lobby() ? dynamic_cast<CTeaHouse*>(evening.lobby()->getCurScene()) : nullptr;
}

bool openClubs(Evening& evening) {
  return evening.touch("the clubs", evening.run.tap(GameListLayer::BT_TEAHOUSE)) &&
         evening.reach("club-home", [&] { return evening.shows(df::SCENE_TEAHOUSE) && clubPage(evening)->getCurGroupOption(); });
}

bool reachClub(Evening& evening, uint32_t group) {
  return evening.reach("club", [&] {
    return evening.shows(df::SCENE_TEAHOUSE) && clubPage(evening)->curGroupID() == group && !evening.lobby()->isWaiting();
  });
}

bool enterClub(Evening& evening, uint32_t group) {
  auto number = std::to_string(group);
  evening.run.awaits(number);
  return evening.touch("the club's row", evening.run.tap(number)) && reachClub(evening, group);
}

// ---- Presets and tables

static bool fillCreatePage(Evening& evening, const std::vector<std::string>& choices, int button) {
  return evening.reachPage("club-create", df::SCENE_BATTLE_CREATE) && choose(evening, choices) &&
         evening.touch("the create page's button", evening.run.tap(button));
}

bool addClubPreset(Evening& evening, const std::vector<std::string>& choices) {
  auto group = clubPage(evening)->curGroupID();
  auto before = clubPage(evening)->getBattleConfig()->size();
  if (!press(evening, "the presets", CTeaHouseInfo::BT_TH_PLAYRULE)) return false;
  evening.picture("club-presets");
  return evening.touch("a new preset", evening.run.tap(TeaHousePlayRule::BT_ADD)) &&
         fillCreatePage(evening, choices, NBattleCreateLayer::BT_SET_CONFIRM) && reachClub(evening, group) &&
         evening.reach("club", [&] { return clubPage(evening)->getBattleConfig()->size() > before; });
}

uint32_t openClubTable(Evening& evening, const std::vector<std::string>& choices) {
  auto group = clubPage(evening)->curGroupID();
  if (!evening.touch("a new table", evening.run.tap(CTeaHouseInfo::BT_INFO_CREATE)) ||
      !fillCreatePage(evening, choices, NBattleCreateLayer::BT_CREATE) || !reachClub(evening, group))
    return 0;
  uint32_t newest = 0;
  for (auto& table : *clubPage(evening)->getBattleTableList())
    if (table.dwOwnerID == GlobalUserItem.dwUserID) newest = table.dwMappedNum;
  return newest;
}

bool tapInClubRow(Evening& evening, uint32_t room, const std::string& button) {
  auto& run = evening.run;
  auto lists = seenNodes<Scroller>(*evening.lobby());
  if (!evening.touch("the list of tables", !lists.empty())) return false;
  auto& list = *lists.back();
  auto row = [&]() -> Node* {
    auto* number = run.find(std::to_string(room));
    auto* cell = number && number->above<ClubRoomCell>() ? number->parent() : nullptr;
    return cell && list.under(cell->toStage(cell->middle())) ? cell : nullptr;
  };
  for (list.scrollTo(0); !row() && list.offset() < list.furthest();) list.scrollTo(list.offset() + ClubRoomCell::Height);
  if (row())
    for (auto* one : seenNodes<Button>(*row()))
      if (one->normal.words() == button) return run.tap(*one);
  return evening.touch(button + " of room " + std::to_string(room), false);
}

static bool reachTable(Evening& evening, uint32_t room) {
  return evening.reach("club-table", [&] {
    auto* terms = evening.lobby()->gameFrame().part<PrivateTableLink>().getBattleParam();
    return evening.shows(df::SCENE_GAME) && terms && terms->dwMappedNum == room;
  });
}

bool joinClubTable(Evening& evening, uint32_t room) {  // by way of its detail, which owners and members both have
  if (!tapInClubRow(evening, room, "详情")) return false;
  evening.run.pass(.3);
  evening.picture("club-room");
  return evening.touch("joining", evening.run.tap(CTeaHouseRoomMember::BT_JOIN)) && reachTable(evening, room);
}

bool changeClubTable(Evening& evening, uint32_t room) {
  if (!evening.touch("the quick change", evening.run.tap(TableControl::buttonTag(TableControl::FastDesk)))) return false;
  evening.picture("club-fast-desk");
  return tapInClubRow(evening, room, "加入") && reachTable(evening, room);
}
