#include "plaza/logon/view/LogonLayer.h"

#include "floor/store/Settings.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/logon/view/FirstNotice.h"
#include "plaza/logon/view/LogonModeView.h"
#include "plaza/logon/view/LogonPhoneView.h"
#include "plaza/logon/view/LogonResetView.h"
#include "plaza/logon/view/LogonView.h"
#include "plaza/logon/view/RegisterView.h"
#include "tests/support/EmptyPages.h"
#include "tests/support/ServerLinks.h"

namespace {

struct LogonLayerTest : ServerLinks {
  EmptyPages home_{SCENE_GAMELIST};
  LogonLayerTest() {
    use("ios");
    openPage();
  }
  void openPage() {
    scene = &run.show<ClientScene>();
    scene->onChangeView(SCENE_LOGON);
    run.pass(.4);
  }
  static void nextStart() {
    GlobalUserItem.reset();
    GlobalUserItem.loadData();
  }
  void open(int way) {
    run.tap(LogonModeView::CBT_AGREE);
    ASSERT_TRUE(run.tap(way));
    run.pass(.4);
  }
  void write(std::string_view field, std::string_view text) {
    ASSERT_TRUE(run.tap(field)) << field;
    run.type(text);
  }
  void logon(std::string_view account, std::string_view password) {
    write("请输入您的帐号", account);
    run.stage.press(Key::Return);
    run.type(password);
    run.stage.press(Key::Return);
  }
  std::string smsCode() {  // the practice servers say it in their answer
    for (auto& text : run.texts())
      if (text.starts_with("练习验证码：")) return text.substr(text.size() - 6);
    return {};
  }
  bool home() {
    return run.until([&] { return scene->shows(df::SCENE_GAMELIST); });
  }
  ClientScene* scene = nullptr;
};

}  // namespace

TEST_F(LogonLayerTest, NoWayInWithoutTheAgreement) {
  run.tap(LogonModeView::BT_BY_ACCOUNT);
  EXPECT_TRUE(sees("请先阅读并接受用户协议及隐私政策。"));
  EXPECT_TRUE(run.find(LogonModeView::BT_BY_PHONE));
}

TEST_F(LogonLayerTest, EveryBuildHasAWayIn) {
  keepSetting("hw_first", true);
  use("android");
  openPage();
  EXPECT_TRUE(run.sees("华为登录") && !run.sees("帐号登录"));
  for (auto* platform : {"windows", "ios"}) {
    use(platform);
    openPage();
    open(LogonModeView::BT_BY_ACCOUNT);
    EXPECT_TRUE(run.sees("下次自动登录")) << platform;
  }
}

TEST_F(LogonLayerTest, TheFirstStartAsksOnceAndAgreesToNothing) {
  appdf.HUAWEI_SDK = "2.00";
  keepSetting("hw_first", false);
  openPage();
  ASSERT_TRUE(run.tap(FirstNotice::BT_NOTICE));
  run.pass(.1);
  EXPECT_FALSE(run.find(FirstNotice::BT_DISAGREE));
  EXPECT_TRUE(run.find(LogonModeView::NOTICE_TAG));
  run.stage.keyBack();
  run.pass(.1);
  EXPECT_FALSE(run.find(LogonModeView::NOTICE_TAG));
  EXPECT_FALSE(run.sees("是否退出游戏？"));
  run.tap(LogonModeView::BT_BY_HUAWEI);
  EXPECT_TRUE(sees("请先阅读并接受用户协议及隐私政策。"));
  openPage();
  EXPECT_FALSE(run.find(FirstNotice::BT_DISAGREE));
}

TEST_F(LogonLayerTest, RegistersAndLogsOnByItselfAtTheNextStart) {
  open(LogonModeView::BT_BY_ACCOUNT);
  run.tap(LogonView::BT_REGIST);
  run.pass(.4);
  write("请输入您的帐号", "new player");
  write("请输入您的密码", "secret1");
  run.tap(RegisterView::BT_REGISTER);
  EXPECT_TRUE(sees("请先阅读并接受服务协议！"));
  run.tap("我已同意，并接受");
  run.tap(RegisterView::BT_REGISTER);
  ASSERT_TRUE(home());
  EXPECT_EQ(GlobalUserItem.szNickName, "newplayer");

  openPage();  // after a switch of account: nothing by itself
  EXPECT_FALSE(scene->isWaiting());

  nextStart();
  openPage();
  EXPECT_TRUE(home());
  EXPECT_EQ(GlobalUserItem.szNickName, "newplayer");
}

TEST_F(LogonLayerTest, WithoutTheBoxNothingIsDoneAtTheNextStart) {
  open(LogonModeView::BT_BY_ACCOUNT);
  logon("qinglan", "qinglan123");
  ASSERT_TRUE(home());
  nextStart();
  openPage();
  EXPECT_FALSE(scene->isWaiting());
  open(LogonModeView::BT_BY_ACCOUNT);
  EXPECT_TRUE(run.sees("qinglan"));
}

TEST_F(LogonLayerTest, SaysWhatIsWrongWithTheInput) {
  auto& page = static_cast<LogonLayer&>(*scene->getCurScene());
  std::string ok = "secret1", long32(32, 'a');
  struct Case {
    std::function<void()> hand;
    const char* words;
  } cases[] = {
      {[&] { page.onLogon("abc", ok, false, false); }, "游戏帐号必须为4~31个字符，请重新输入！"},
      {[&] { page.onLogon(long32, ok, false, false); }, "游戏帐号必须为4~31个字符，请重新输入！"},
      {[&] { page.onLogon("两字", "12345", false, false); }, "密码不能少于6位，请重新输入！"},
      {[&] { page.onRegister("两字", ok, ok); }, "游戏帐号必须为6~31个字符，请重新输入！"},
      {[&] { page.onRegister("newplayer", ok, "secret2"); }, "二次输入密码不一致，请重新输入！"},
      {[&] { page.onMobilePhoneLogon("1380013800", ok, false, false); }, "请输入正确的手机号码"},
  };
  for (auto& wrong : cases) {
    wrong.hand();
    EXPECT_TRUE(sees(wrong.words)) << wrong.words;
    EXPECT_FALSE(scene->isWaiting());
    run.pass(4);
  }
}

TEST_F(LogonLayerTest, ARefusalHasItsWordsAndTheFormStays) {
  open(LogonModeView::BT_BY_ACCOUNT);
  logon("qinglan", "wrong-one");
  EXPECT_TRUE(sees("帐号或密码错误，请重新输入！"));
  EXPECT_FALSE(scene->isWaiting());
  EXPECT_TRUE(run.sees("qinglan"));
}

TEST_F(LogonLayerTest, ASilentServerIsGivenUpOrLeftByThePlayer) {
  servers.luck.add("logon:silent");
  servers.luck.add("logonagent:silent");
  open(LogonModeView::BT_BY_ACCOUNT);
  logon("qinglan", "qinglan123");
  run.pass(1);
  run.stage.press(Key::Return);  // it reaches no field under the wait layer
  run.pass(1);
  EXPECT_TRUE(run.tap(PopWaitEx::BT_CLOSE));
  EXPECT_FALSE(scene->isWaiting());
  run.tap(LogonView::BT_LOGON);
  EXPECT_TRUE(run.until([&] { return !scene->isWaiting(); }, 120));
  EXPECT_TRUE(sees("当前网络连接失败，请您检查网络状态或尝试重新登录。"));
}

TEST_F(LogonLayerTest, AnOldProgramIsAskedToStartAgain) {
  servers.luck.add("logon:outdated");
  open(LogonModeView::BT_BY_ACCOUNT);
  logon("qinglan", "qinglan123");
  EXPECT_TRUE(sees("程序需要更新，是否重新加载?"));
  EXPECT_FALSE(scene->isWaiting());
}

TEST_F(LogonLayerTest, AForgottenPasswordIsReplacedByCode) {
  servers.accounts.byName("qinglan")->szMobilePhone = "13800138000";
  open(LogonModeView::BT_BY_PHONE);
  run.tap(LogonPhoneView::BT_FORGET);
  run.pass(.4);
  write("请输入您的手机号码", "13800138000");
  write("请输入您的密码", "another1");
  write("请重新输入密码", "another1");
  run.tap(LogonResetView::BT_RESET);
  EXPECT_TRUE(sees("请输入正确的验证码"));

  run.tap(LogonResetView::BT_CODE);
  ASSERT_TRUE(sees("120秒"));
  EXPECT_FALSE(scene->isWaiting());
  run.pass(10);
  auto code = smsCode();
  EXPECT_EQ(code.size(), 6U);
  run.tap(FIELD_CODE);
  run.type(code);
  run.pass(110.5);
  EXPECT_TRUE(run.sees("0秒"));
  run.pass(1);
  EXPECT_FALSE(run.sees("0秒"));

  GlobalUserItem.szMobilePhone = "13800138000";  // of an earlier log-on; the remembered password is an account's
  GlobalUserItem.szPassword = "of the account";
  run.tap(LogonResetView::BT_RESET);
  ASSERT_TRUE(sees("操作成功"));
  EXPECT_EQ(std::exchange(GlobalUserItem.szPassword, {}), "of the account");
  run.pass(.4);
  write("请输入您的手机号码", "13800138000");
  write("请输入您的密码", "another1");
  run.tap("下次自动登录");
  run.tap(LogonPhoneView::BT_LOGON);
  EXPECT_TRUE(home());

  nextStart();
  openPage();
  EXPECT_TRUE(home());
  EXPECT_EQ(GlobalUserItem.szMobilePhone, "13800138000");
}

TEST_F(LogonLayerTest, TheBackKeyLeadsOutOneStepAtATime) {
  open(LogonModeView::BT_BY_ACCOUNT);
  run.stage.keyBack();
  run.pass(.4);
  EXPECT_TRUE(run.find(LogonModeView::BT_BY_PHONE));
  run.stage.keyBack();
  run.stage.keyBack();
  EXPECT_TRUE(run.sees("是否退出游戏？"));
}

TEST_F(LogonLayerTest, HelpAndSettingsCoverThePageAndLeadBack) {
  for (int door : {LogonLayer::BT_LORA, LogonLayer::BT_OPTION}) {
    ASSERT_TRUE(run.tap(door));
    run.pass(.4);
    EXPECT_FALSE(run.find(LogonModeView::CBT_AGREE));
    EXPECT_FALSE(run.tap(door));
    run.tap(Point{52, 704});
    run.pass(.4);
    EXPECT_TRUE(run.find(LogonModeView::CBT_AGREE));
  }
}
