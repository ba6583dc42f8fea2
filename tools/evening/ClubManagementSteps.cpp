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
#include "plaza/user/GlobalUserItem.h"
#include "practice/world/Clubs.h"
#include "tools/evening/ClubSteps.h"

// Each tap waits for the dialog that it opens and for the answer that it asks for.
static bool press(Evening& evening, const std::string& what, bool done) {
  evening.run.pass(.4);
  return evening.touch(what, done) && evening.reach(what, [&] { return evening.shows(df::SCENE_TEAHOUSE); });
}
static bool press(Evening& evening, const std::string& what, int tag) { return press(evening, what, evening.run.tap(tag)); }
static bool fill(Evening& evening, int tag, const std::string& text) {
  return evening.touch("a field", fillField(evening.run, tag, text));
}

static bool closeAfterReading(Evening& evening, const std::string& place, const std::string& words) {
  if (!evening.reach(place, [&] { return evening.run.sees(words); }, 10)) return false;
  for (int presses = 0; presses < 4 && clubPage(evening)->child<Dialog>(); ++presses) {
    evening.run.stage.keyBack();
    evening.run.pass(.3);
  }
  return true;
}

uint32_t foundClub(Evening& evening, const std::string& name, const std::vector<std::string>& choices) {
  if (!press(evening, "club-founding", CTeaHouseMain::BT_CREATE_HOUSE) || !fill(evening, ClubForm::EDIT_NAME, name) ||
      !fill(evening, ClubForm::EDIT_DESC, "以牌会友"))
    return 0;
  for (auto& choice : choices)
    if (!evening.touch(choice, evening.run.tap(choice))) return 0;
  if (!press(evening, "club-founded", ClubForm::BT_CONFIRM) || !closeAfterReading(evening, "club-founded", "茶馆创建成功！"))
    return 0;
  for (auto& [id, club] : evening.servers.world.get<Clubs>().all())
    if (club.owner() == GlobalUserItem.dwUserID && club.item.GroupProperty.szGroupName == name) return id;
  return 0;
}

bool applyToClub(Evening& evening, uint32_t group) {
  return press(evening, "club-search", CTeaHouseMain::BT_JOIN_HOUSE) &&
         fill(evening, CTeaHouseJoinDlg::EDIT_ID, std::to_string(group)) &&
         press(evening, "club-found", CTeaHouseJoinDlg::BT_SEARCH) && press(evening, "club-applied", CTeaHouseJoinDlg::BT_JOIN) &&
         closeAfterReading(evening, "club-applied", "申请已提交");
}

bool readLowWealth(Evening& evening) { return closeAfterReading(evening, "club-low-wealth", "请您及时补充"); }

bool admitApplicant(Evening& evening, uint32_t dwGameID) {
  if (!press(evening, "club-applications", CTeaHouseInfo::BT_HOUSE_MSG)) return false;
  auto after = "当前申请：" + std::to_string(std::ssize(clubPage(evening)->getRespondMessage()) - 1) + "人";
  return press(evening, "club-admitted", tapInRow(evening.run, "ID:" + std::to_string(dwGameID), CTeaHouseApplyList::BT_AGREE)) &&
         closeAfterReading(evening, "club-admitted", after);
}

bool putIntoClub(Evening& evening, int64_t amount) {
  return press(evening, "club-wealth", ClubPanel::BT_ADD) && fill(evening, NumberField::FIELD, std::to_string(amount)) &&
         press(evening, "club-wealth", CTeaHouseCalculateDlg::BT_SAVE) && closeAfterReading(evening, "club-wealth", "操作成功！");
}

bool removeMember(Evening& evening, uint32_t dwGameID) {
  return openClubRecords(evening) && press(evening, "club-members", evening.run.tap("成员")) &&
         fill(evening, RecordsDialog::EDIT_SEARCH, std::to_string(dwGameID)) &&
         press(evening, "club-members", RecordsDialog::BT_SEARCH) && press(evening, "club-removing", MemberExRow::BT_KICK) &&
         press(evening, "club-members", CTeaHouseAlert::BT_CONFIRM) &&
         closeAfterReading(evening, "club-members", "(馆主)");  // the whole list comes back when a member has gone
}

bool dissolveClub(Evening& evening) {
  return press(evening, "club-settings", ClubPanel::BT_DESC_EDIT) && press(evening, "club-dissolving", ClubForm::BT_DISSOLVE) &&
         press(evening, "club-dissolved", CTeaHouseAlert::BT_CONFIRM) &&
         closeAfterReading(evening, "club-dissolved", "，已经解散。");
}

bool openClubRecords(Evening& evening) { return press(evening, "club-results", CTeaHouseInfo::BT_HOUSE_SCORE); }

bool openClubResult(Evening& evening, uint32_t room) {
  return press(evening, "club-hands", tapInRow(evening.run, "房号: " + std::to_string(room), ScoreRow::BT_DETAIL)) &&
         evening.touch("the room's hands", evening.run.sees("统计方式："));
}
