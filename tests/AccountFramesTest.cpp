/*
 * Runs the client's account frames against practice servers in the same process, and checks what
 * they leave in GlobalUserItem and at times in the server's own account. Usually knownPlayer()
 * comes first, then a request, then next(), which gives the result to look at. The phone binding
 * waits on its own callbacks instead, and the mask test needs no server at all.
 */
#include "ServerLinks.h"
#include "plaza/account/BankFrame.h"
#include "plaza/account/BaseEnsureFrame.h"
#include "plaza/account/BindPhoneFrame.h"
#include "plaza/account/ModifyFrame.h"
#include "plaza/logon/LogonFrame.h"

using AccountFrames = ServerLinks;

TEST_F(AccountFrames, CoinsMoveBetweenPocketAndBankOrNothingDoes) {
  knownPlayer();
  BankFrame bank(told());
  ASSERT_TRUE(bank.onFlushBank());
  EXPECT_EQ(next().code, 1);
  // Noted before the transfers, so the checks work with differences and not with fixed balances.
  auto pocket = GlobalUserItem.lUserScore, insure = GlobalUserItem.lUserInsure;
  ASSERT_GT(pocket, 500);
  bank.onSaveScore(500);
  EXPECT_EQ(next().code, 1);
  EXPECT_EQ(GlobalUserItem.lUserScore, pocket - 500);
  EXPECT_EQ(GlobalUserItem.lUserInsure, insure + 500);
  // One coin more than the bank holds after the deposit, so it must be refused whole.
  bank.onTakeScore(insure + 501);
  EXPECT_EQ(next().code, -1);
  EXPECT_EQ(GlobalUserItem.lUserInsure, insure + 500);
  // A value no account should have, so that the check below fails unless the flush really writes a
  // new one.
  GlobalUserItem.lUserIngot = -1;
  bank.onFlushWealth();
  EXPECT_EQ(next().code, 1);
  EXPECT_GE(GlobalUserItem.lUserIngot, 0);
}

TEST_F(AccountFrames, CoinsMoveOnceWhenTheAnswerIsLost) {
  knownPlayer();
  auto& account = *servers.accounts.byName("qinglan");
  auto insure = account.lUserInsure;
  // Only one answer is cut off, so a client that sent the deposit again would get through. The
  // balance would then have grown by 1000 and not by 500.
  servers.luck.add("logon:deposit:cut*1");
  BankFrame bank(told());
  bank.onSaveScore(500);
  auto result = next();
  EXPECT_EQ(result.code, -1);
  EXPECT_FALSE(result.message.empty());
  EXPECT_EQ(account.lUserInsure, insure + 500);
}

TEST_F(AccountFrames, WealthChangesOnlyWhatItsMaskNames) {
  GlobalUserItem.lUserMedal = GlobalUserItem.lUserScore = 5;
  // The mask names the medals alone: 2 arrives there and the score keeps its 5.
  GlobalUserItem.apply({df::WEALTH_MASK_MEDAL, 1, 2, 3, 4});
  EXPECT_EQ(GlobalUserItem.lUserMedal, 2);
  EXPECT_EQ(GlobalUserItem.lUserScore, 5);
}

TEST_F(AccountFrames, TheSubsidyIsForPoorPlayersAndProvesItself) {
  knownPlayer();
  BaseEnsureFrame subsidy(told());
  subsidy.onFlushBaseEnsure();
  EXPECT_EQ(next().code, 1);
  EXPECT_GT(subsidy._lTakeGold, 0);
  subsidy.onGetBaseEnsure();
  EXPECT_EQ(next().code, -1);
  // The request before this was refused while the account still had coins. Emptying the pocket at
  // the server lets the next one through, and the pocket then holds exactly one subsidy.
  servers.accounts.byName("qinglan")->lUserScore = 0;
  subsidy.onGetBaseEnsure();
  EXPECT_EQ(next().code, 1);
  EXPECT_EQ(subsidy._cbTakedTimes, 1);
  EXPECT_EQ(GlobalUserItem.lUserScore, subsidy._lTakeGold);
}

TEST_F(AccountFrames, APhoneIsBoundAndItsGiftArrivesWithoutTheDialog) {
  knownPlayer();
  // Collects the callbacks as they come, so that one comparison checks both which of them ran and
  // in what order.
  std::string story;
  BindPhoneView view;
  view.onAcquireACResult = life.bind([&](const AcquireAuthCodeResult&) { story += "code;"; });
  view.onUserWealthUpdate = life.bind([&] { story += "wealth;"; });
  // Apart from the fixture's life, so the dialog's callbacks can end while the wealth update,
  // bound to the other, still arrives.
  Life dialog;
  std::shared_ptr<BindPhoneFrame> frame;
  // Success takes the dialog down from within its own callback: the frame goes and the life is
  // renewed. The wealth update is expected only after that.
  view.onBindMPSuccess = dialog.bind([&](const BindPhoneSuccess&) {
    story += "bound;";
    frame.reset();
    dialog.renew();
  });
  frame = BindPhoneFrame::create(dialog.bind([&](const FrameResult& r) { story += r.message; }), view);
  frame->onAcquireAuthCode(BindPhoneFrame::Bind, "13800000000");
  ASSERT_TRUE(run.until([&] { return story == "code;"; }));
  // A wrong code comes first; its refusal must arrive as a message, with no success noted.
  frame->onBindMobilePhone("0", "13800000000");
  ASSERT_TRUE(run.until([&] { return story != "code;"; }));
  EXPECT_EQ(story, "code;验证码错误！");
  story.clear();
  frame->onBindMobilePhone(servers.logon.codeFor("13800000000"), "13800000000");
  ASSERT_TRUE(run.until([&] { return story == "bound;wealth;"; })) << story;
}

TEST_F(AccountFrames, AChangedPasswordLogsOnAndARefusedOneChangesNothing) {
  knownPlayer();
  ModifyFrame profile(told());
  profile.onModifyLogonPass("wrong", "newsecret");
  EXPECT_EQ(next().code, -1);
  // Still empty, as a refused change must not store the new password.
  EXPECT_EQ(GlobalUserItem.szPassword, "");
  profile.onModifyLogonPass("qinglan123", "newsecret");
  EXPECT_EQ(next().code, 1);
  LogonFrame logon(told());
  // Logs on with what the change stored, so it succeeds only if client and server now hold the
  // same password.
  logon.onLogonByAccount("qinglan", GlobalUserItem.szPassword);
  EXPECT_EQ(next().code, LogonFrame::LOGON_MODE_ACCOUNT);
}

TEST_F(AccountFrames, GenderAndFaceChangeWhenTheServerSaysSo) {
  knownPlayer();
  ModifyFrame profile(told());
  profile.onModifyUserInfo(df::GENDER_MANKIND);
  EXPECT_EQ(next().code, 1);
  EXPECT_EQ(GlobalUserItem.cbGender, df::GENDER_MANKIND);
  profile.onModifySystemFace(7);
  EXPECT_EQ(next().message, "修改头像成功！");
  EXPECT_EQ(GlobalUserItem.wFaceID, 7);
}
