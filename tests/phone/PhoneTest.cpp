#include <gtest/gtest.h>

#include <algorithm>

#include "floor/store/Digest.h"
#include "floor/store/Files.h"
#include "phone/Device.h"
#include "phone/IntentHelp.h"
#include "tests/support/NetHelp.h"
#include "tests/support/SimulatedPhone.h"

namespace {
struct PhoneTest : testing::Test {
  PhoneTest() { IntentHelp::supported = true; }
  Stage stage;
  Life life;
};
}  // namespace

TEST_F(PhoneTest, KeepsItsIdentifierWhereThePhoneTellsOne) {
  for (auto platform : {Platform::Android, Platform::iOS}) {
    auto& sim = simulated(platform);
    sim.answers["getUUID"] = "abc";
    EXPECT_EQ(dc::GetMachineID(), "900150983CD24FB0D6963F7D28E17F72");
    sim.answers["getUUID"] = "";
    EXPECT_EQ(std::ranges::count(dc::GetMachineID(), '-'), 4);
    sim.battery(55);
    EXPECT_EQ(dc::getBattery(), 55);
    sim.missing = {"getBattery", "getBatteryValue"};
    EXPECT_EQ(dc::getBattery(), 0);
  }
  simulated(Platform::Windows);
  EXPECT_EQ(std::ranges::count(dc::GetMachineID(), '-'), 4);
  EXPECT_GE(dc::getBattery(), 1);
}

TEST_F(PhoneTest, CopiesAndCallsInEachPhonesOwnWay) {
  struct Case {
    Platform platform;
    const char* clipboard;
    int calledBack;
    const char *caller, *arguments;
  };
  Case cases[] = {{Platform::Android, "text", 0, "onLuaStartAction", R"(["android.intent.action.CALL","tel:123"])"},
                  {Platform::iOS, "text", 1, "startPhone", R"({"phonenumber":"123"})"},
                  {Platform::Windows, "text", 1, "", ""}};
  for (auto& c : cases) {
    SCOPED_TRACE(int(c.platform));
    auto& sim = simulated(c.platform);
    int answers = 0;
    EXPECT_TRUE(IntentHelp::onCopyToClipboard("text", "tip", life.bind([&](bool yes) { answers += yes ? 1 : 100; })));
    EXPECT_EQ(answers, 0);  // never inside the call
    turnAll();
    EXPECT_EQ(answers, c.calledBack);
    EXPECT_EQ(sim.clipboard, c.clipboard);
    EXPECT_EQ(IntentHelp::onCallPhone(IntentHelp::Call, "123"), *c.caller != 0);
    if (*c.caller) {
      ASSERT_TRUE(sim.last(c.caller));
      EXPECT_EQ(sim.last(c.caller)->arguments.toJson(), c.arguments);
    }
    IntentHelp::supported = false;
    auto before = sim.calls.size();
    EXPECT_FALSE(IntentHelp::gotoWebService());
    EXPECT_EQ(sim.calls.size(), before);
    IntentHelp::supported = true;
  }
}

TEST_F(PhoneTest, TheSimulatedPhoneAnswersEverythingThatAStartWaitsFor) {
  simulated(Platform::Android);
  bool permitted = false;
  std::string event;
  Value place;
  dc::initPermissions(life.bind([&] { permitted = true; }));
  android("HuaWeiLuaAssert", "setCallBack",
          {life.bind([&](Value said) { event = Value::fromJson(said.text())["methon"].text(); })});
  android("HuaWeiLuaAssert", "checkUpdate");
  android(MainActivity, "startGPSValue", {life.bind([&](Value said) { place = Value::fromJson(said.text()); })});
  turnAll();
  EXPECT_TRUE(permitted);
  EXPECT_EQ(event, "checkupdate");
  EXPECT_GT(place["latitude"].real(), 0);

  simulated(Platform::iOS);
  bool found = false;
  dc::startGPS(life.bind([&](bool yes) { found = yes; }));
  turnAll();
  EXPECT_TRUE(found && dc::longitude > 0);

  writeFile(writable("score.jpg"), "picture");
  std::string outcome;
  ios("onWeChatShare",
      {{"handler", life.bind([&](Value said) { outcome = said.text(); })}, {"sharepath", writable("score.jpg")}});
  turnAll();
  EXPECT_EQ(outcome, "succeed");
  EXPECT_EQ(readFile(writable("shared/score.jpg")), "picture");
}
