#include "tools/evening/ClubManagementSteps.h"

#include "plaza/club/view/Applications.h"
#include "plaza/club/view/CTeaHouseAlert.h"
#include "plaza/club/view/CTeaHouseCalculateDlg.h"
#include "plaza/club/view/CTeaHouseInfo.h"
#include "plaza/club/view/CTeaHouseJoinDlg.h"
#include "plaza/club/view/CTeaHouseMain.h"
#include "plaza/club/view/ClubForm.h"
#include "plaza/club/view/records/MemberRows.h"
#include "plaza/club/view/records/RecordsDialog.h"
#include "plaza/club/view/records/ResultList.h"
#include "plaza/kit/Fields.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/user/GlobalUserItem.h"
#include "practice/world/Clubs.h"
#include "tools/evening/ClubSteps.h"

// Presses, and waits for the answer that the button asks for.
static bool request(Evening& evening, const std::string& place, int tag) {
  return press(evening, place, tag) && evening.reachPage(place, df::SCENE_TEAHOUSE);
}

static bool requestInRow(Evening& evening, const std::string& place, const std::string& row, int tag) {
  if (!evening.touch(place, tapInRow(evening.run, row, tag))) return false;
  evening.run.pass(.5);
  return evening.reachPage(place, df::SCENE_TEAHOUSE);
}

static bool closeAfterReading(Evening& evening, const std::string& place, const std::string& words) {
  if (!evening.reachWords(place, words, 10)) return false;
  for (int presses = 0; presses < 4 && clubPage(evening)->child<Dialog>(); ++presses) {
    evening.run.stage.keyBack();
    evening.run.pass(.3);
  }
  return true;
}

uint32_t foundClub(Evening& evening, const std::string& name, const std::vector<std::string>& choices) {
  if (!request(evening, "club-founding", CTeaHouseMain::BT_CREATE_HOUSE) || !fill(evening, ClubForm::EDIT_NAME, name) ||
      !fill(evening, ClubForm::EDIT_DESC, "以牌会友") || !choose(evening, choices))
    return 0;
  if (!request(evening, "club-founded", ClubForm::BT_CONFIRM) || !closeAfterReading(evening, "club-founded", "茶馆创建成功！"))
    return 0;
  for (auto& [id, club] : evening.servers.world.get<Clubs>().all())
    if (club.owner() == GlobalUserItem.dwUserID && club.item.GroupProperty.szGroupName == name) return id;
  return 0;
}

bool applyToClub(Evening& evening, uint32_t group) {
  return request(evening, "club-search", CTeaHouseMain::BT_JOIN_HOUSE) &&
         fill(evening, CTeaHouseJoinDlg::EDIT_ID, std::to_string(group)) &&
         request(evening, "club-found", CTeaHouseJoinDlg::BT_SEARCH) &&
         request(evening, "club-applied", CTeaHouseJoinDlg::BT_JOIN) && closeAfterReading(evening, "club-applied", "申请已提交");
}

bool readLowWealth(Evening& evening) { return closeAfterReading(evening, "club-low-wealth", "请您及时补充"); }

bool admitApplicant(Evening& evening, uint32_t dwGameID) {
  if (!request(evening, "club-applications", CTeaHouseInfo::BT_HOUSE_MSG)) return false;
  auto after = "当前申请：" + std::to_string(std::ssize(clubPage(evening)->getRespondMessage()) - 1) + "人";
  return requestInRow(evening, "club-admitted", "ID:" + std::to_string(dwGameID), CTeaHouseApplyList::BT_AGREE) &&
         closeAfterReading(evening, "club-admitted", after);
}

bool putIntoClub(Evening& evening, int64_t amount) {
  return request(evening, "club-wealth", ClubPanel::BT_ADD) && fill(evening, NumberField::FIELD, std::to_string(amount)) &&
         request(evening, "club-wealth", CTeaHouseCalculateDlg::BT_SAVE) &&
         closeAfterReading(evening, "club-wealth", "操作成功！");
}

bool removeMember(Evening& evening, uint32_t dwGameID) {
  return openClubRecords(evening) && press(evening, "成员") && evening.reachPage("club-members", df::SCENE_TEAHOUSE) &&
         fill(evening, RecordsDialog::EDIT_SEARCH, std::to_string(dwGameID)) &&
         request(evening, "club-members", RecordsDialog::BT_SEARCH) && request(evening, "club-removing", MemberExRow::BT_KICK) &&
         request(evening, "club-members", CTeaHouseAlert::BT_CONFIRM) &&
         closeAfterReading(evening, "club-members", "(馆主)");  // the whole list comes back when a member has gone
}

bool dissolveClub(Evening& evening) {
  return request(evening, "club-settings", ClubPanel::BT_DESC_EDIT) &&
         request(evening, "club-dissolving", ClubForm::BT_DISSOLVE) &&
         request(evening, "club-dissolved", CTeaHouseAlert::BT_CONFIRM) &&
         closeAfterReading(evening, "club-dissolved", "，已经解散。");
}

bool openClubRecords(Evening& evening) { return request(evening, "club-results", CTeaHouseInfo::BT_HOUSE_SCORE); }

bool openClubResult(Evening& evening, uint32_t room) {
  return requestInRow(evening, "club-hands", "房号: " + std::to_string(room), ScoreRow::BT_DETAIL) &&
         evening.touch("the room's hands", evening.run.sees("统计方式："));
}
