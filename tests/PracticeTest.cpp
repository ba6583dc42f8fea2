/*
 * Talks to the practice servers over the loopback address: first in records on the log-on port,
 * then through the web pages that lead a client to its update files. Talk connects, sends one
 * record and collects the replies, while wait() keeps the driver running until the wanted one is
 * there. The second test takes each address from the answers before it, so one wrong link breaks
 * the chain.
 */
#include "practice/PracticeServers.h"

#include <gtest/gtest.h>

#include "drive/Driver.h"
#include "net/Http.h"
#include "store/Digest.h"
#include "wire/GatewayRecords.h"
#include "wire/Proof.h"

// A client made of nothing but records: says one thing, keeps what it hears.
struct Talk {
  Driver& run;
  std::vector<CCmd_Data> heard;
  bool lost = false;
  Conversation line;
  Life life;

  // The callbacks hold this, so a Talk must stay where it was built; first is copied into its
  // callback because that may run after the parameter is gone.
  Talk(Driver& driver, std::uint16_t port, CCmd_Data first) : run(driver) {
    line.connect("127.0.0.1", port,
                 life.bind([this, first](bool linked) { linked ? void(line.send(first)) : void(lost = true); }),
                 {.message = life.bind([this](CCmd_Data m) { heard.push_back(m); }),
                  .lost = life.bind([this] { lost = true; }),
                  .broken = life.bind([this] { lost = true; })},
                 5);
  }
  // Gives the first match, as a pointer into heard that the next arriving record can invalidate.
  const CCmd_Data* find(unsigned main, unsigned sub) const {
    for (auto& message : heard)
      if (message.main == main && message.sub == sub) return &message;
    return nullptr;
  }
  template <class R>
  R wait(unsigned main, unsigned sub) {
    // A lost line also ends the wait; the missing record then fails the expectation and the caller
    // gets a default R.
    run.until([&] { return lost || find(main, sub); });
    auto* message = find(main, sub);
    auto record = message ? message->read<R>() : std::nullopt;
    EXPECT_TRUE(record) << main << ' ' << sub;
    return record.value_or(R{});
  }
};

struct Practice : testing::Test {
  Driver run;
  PracticeServers servers;

  static CCmd_Data logon(const std::string& name, const std::string& password) {
    LogonAccounts asked;
    asked.szAccounts = name;
    asked.szPassword = digestOf(password);
    return {df::MDM_MB_LOGON, df::SUB_MB_LOGON_ACCOUNTS_LUA, asked};
  }
};

TEST_F(Practice, KnowsOnePlayerAndTellsAllLists) {
  Talk talk(run, servers.logonPort, logon("qinglan", "qinglan123"));
  // The finish is awaited first, because the lists below are looked up with find(), which does not
  // wait.
  talk.wait<LogonFinish>(df::MDM_MB_LOGON, df::SUB_MB_LOGON_FINISH);
  EXPECT_EQ(talk.wait<LogonSuccess>(df::MDM_MB_LOGON, df::SUB_MB_LOGON_SUCCESS).szNickName, "青岚");
  for (auto sub : {df::SUB_MB_LIST_KIND, df::SUB_MB_GAME_OPTION, df::SUB_MB_CREATE_OPTION, df::SUB_MB_LIST_ACCESS})
    EXPECT_TRUE(talk.find(df::MDM_MB_SERVER_LIST, sub)) << sub;

  Talk wrong(run, servers.logonPort, logon("qinglan", "Qinglan123"));
  EXPECT_EQ(wrong.wait<LogonFailure>(df::MDM_MB_LOGON, df::SUB_MB_LOGON_FAILURE).szDescribe, "帐号或密码错误，请重新输入！");
}

TEST_F(Practice, TellsAddressesAndServesUpdates) {
  servers.downloads.publish("plaza", "7", "4");
  servers.downloads.change("plaza/res/tip.txt", "hello");
  Answer got;
  Life life;
  auto ask = [&](const std::string& url, const std::string& form = "") {
    // Status 0 marks the answer as outstanding, so the previous one must be cleared before a new
    // request.
    got = {};
    auto take = [&](Answer answer) { got = answer; };
    form.empty() ? httpGet(url, life.bind(take)) : httpPost(url, form, life.bind(take));
    run.until([&] { return got.status != 0; });
    return Value::fromJson(got.text);
  };
  auto data = ask("http://" + servers.host() + "/GetAppService.ashx?action=GetLogonServer",
                  "&BaseVersion=1.11&AppSource=1073809360")["Data"];
  EXPECT_EQ(data["PortGetLogon"].number(), servers.logonPort);
  auto root = data["BasicUrl"].text() + "script/";
  EXPECT_EQ(ask(root + "appversion.json")["plaza"]["res"].text(), "4");
  auto file = ask(root + "plaza/res/filemd5List.json")["listdata"].list().at(0);
  ask(root + file["path"].text() + file["name"].text() + "?version_7_4");
  // got still holds the raw text of the last answer, so the hash is taken from that and not from
  // the parsed value.
  EXPECT_EQ(md5(got.text), file["md5"].text());
}
