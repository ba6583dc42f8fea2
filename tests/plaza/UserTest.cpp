/*
 * Checks what the player's account and small per-player records look like after being written to
 * storage and read back. The account tests fill the global user, save it, wipe the object and load
 * it again, so that whatever survives must have come from disk. The record tests go through
 * ServerManage and move the simulated clock to see marks expire. The global user is shared by
 * these steps, so a later save starts from what the last load left in it.
 */
#include <filesystem>
#include <fstream>

#include "client/PlazaConfig.h"
#include "floor/store/Settings.h"
#include "tests/support/ServerLinks.h"

using UserTest = ServerLinks;

// Clearing the global user first matters: without it a field that was never saved would still hold
// its old value and seem to have been loaded. The result is a copy, so later changes to the global
// user do not reach it.
static LoggedOnUser afterRestart() {
  GlobalUserItem = {};
  GlobalUserItem.loadData();
  return GlobalUserItem;
}

TEST_F(UserTest, EachKindOfAccountComesBackWithWhatItNeeds) {
  GlobalUserItem.szAccount = "13800000000";
  GlobalUserItem.szPassword = "secret1";
  GlobalUserItem.szMobilePhone = "13800000000";
  GlobalUserItem.nPlatform = df::ACCOUNT_TYPE_PHONE;
  GlobalUserItem.bAutoLogon = true;
  GlobalUserItem.onSaveAccountConfig();
  auto phone = afterRestart();
  EXPECT_EQ(phone.szMobilePhone, "13800000000");
  EXPECT_EQ(phone.szPassword, "secret1");
  EXPECT_TRUE(phone.bAutoLogon);

  // The password and phone number loaded a moment ago are still in the global user here. The save
  // for a WeChat account has to leave them out, which is why both must come back empty.
  GlobalUserItem.nPlatform = df::ACCOUNT_TYPE_WECHAT;
  GlobalUserItem.szLogonPass = "0123456789ABCDEF";
  GlobalUserItem.szHeadUrlEx = "http://head";
  GlobalUserItem.onSaveAccountConfig();
  auto wechat = afterRestart();
  EXPECT_EQ(wechat.szLogonPass, "0123456789ABCDEF");
  EXPECT_EQ(wechat.szPassword + wechat.szMobilePhone, "");
  EXPECT_EQ(wechat.szHeadUrlEx, "http://head");
}

TEST_F(UserTest, TheSavedAccountIsUnreadableAndWithoutASecretNobodyLogsOnAlone) {
  GlobalUserItem.szAccount = "qinglan";
  GlobalUserItem.szPassword = "clear-password";
  GlobalUserItem.bAutoLogon = true;
  GlobalUserItem.onSaveAccountConfig();
  // The search covers the whole writable folder, so a copy of the password in a log or a second
  // settings file would fail the test too.
  for (auto& file : std::filesystem::recursive_directory_iterator(writableFolder())) {
    std::ifstream in(file.path());
    std::string text{std::istreambuf_iterator<char>(in), {}};
    EXPECT_EQ(text.find("clear-password"), text.npos) << file.path();
  }
  using std::filesystem::perms;
  // Masking out the owner's bits leaves those of group and others, and none of them may be set.
  EXPECT_EQ(std::filesystem::status(writable("user_gameconfig.plist")).permissions() & ~perms::owner_all, perms::none);
  // With this file gone there is nothing left to log on with, so the automatic log-on must not
  // come back either.
  std::filesystem::remove(writable("user_gameconfig.plist"));
  EXPECT_FALSE(afterRestart().bAutoLogon);
}

TEST_F(UserTest, DayMarksHoldForTheirDayOnly) {
  ServerManage.SaveRecordLogShare(7);
  ServerManage.SaveRecordLogBenefit(7, {3, 1});
  EXPECT_TRUE(ServerManage.GetRecordLogShare(7));
  EXPECT_FALSE(ServerManage.GetRecordLogShare(8));
  EXPECT_EQ(ServerManage.GetRecordLogBenefit(7)->roll, 3);
  // Day and month are the same again after 365 days, so a mark that stored just those two would
  // wrongly still hold.
  run.wall += 365 * 86400.0;  // the same day of another year
  EXPECT_FALSE(ServerManage.GetRecordLogShare(7));
  EXPECT_FALSE(ServerManage.GetRecordLogBenefit(7));
}

TEST_F(UserTest, TheLastNoticeIsRemembered) {
  EXPECT_EQ(ServerManage.GetRecordNotice(), 0);
  ServerManage.SaveRecordNotice(4711);
  EXPECT_EQ(ServerManage.GetRecordNotice(), 4711);
}
