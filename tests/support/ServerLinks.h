// A logged-out client and all servers, in one process and on one clock.
#pragma once
#include <gtest/gtest.h>

#include <algorithm>
#include <iostream>

#include "client/Profile.h"
#include "client/ServerInfo.h"
#include "client/df.h"
#include "floor/base/Log.h"
#include "floor/drive/Driver.h"
#include "floor/store/Files.h"
#include "plaza/link/LogonFrame.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"
#include "practice/PracticeServers.h"
#include "tests/support/SimulatedPhone.h"

struct ServerLinks : testing::Test {
  Driver run;
  PracticeServers servers;
  Life life;
  Listener strangerDoor;
  Conversation stranger;
  std::vector<FrameResult> results;
  std::string log;

  ServerLinks() {
    logging::sink = [this](const std::string& line) { log += line + "\n"; };
    loadProfile({.server = servers.host()});
    knowServers();
    servers.house.rooms.emplace_back().wKindID = 57;
  }
  void TearDown() override {
    logging::sink = nullptr;
    for (std::string secret :
         {"qinglan123", "newsecret", GlobalUserItem.szLogonPass.c_str(), GlobalUserItem.szInsurePass.c_str()}) {
      if (!secret.empty()) {
        EXPECT_EQ(log.find(secret), log.npos) << "a secret stands in the log";
      }
    }
    if (HasFailure()) std::cerr << log;
  }

  SimPhone& use(const char* platform) {  // that phone's build
    loadProfile({.platform = platform, .server = servers.host()});
    knowServers();
    ServerInfo = {};
    return simulated(appdf.platform);
  }
  void knowServers() {
    df::LOGONSERVER = "127.0.0.1";
    df::LOGONPORT = servers.logonPort;
  }

  // A log-on server that answers every question with these messages, and no more.
  void answerWith(std::vector<CCmd_Data> messages) {
    df::LOGONPORT = strangerDoor.listen(0, life.bind([=, this](Socket guest) {
      stranger.accept(std::move(guest), {.message = life.bind([=, this](const CCmd_Data&) {
                        for (auto& message : messages) stranger.send(message);
                      })});
    }));
  }

  void logOn() {
    LogonFrame frame(told());
    frame.onLogonByAccount("qinglan", "qinglan123");
    ASSERT_EQ(next().code, LogonFrame::LOGON_MODE_ACCOUNT);
  }
  // As it is after a log-on with the account that every practice server knows.
  void knownPlayer() {
    auto& account = *servers.accounts.byName("qinglan");
    GlobalUserItem.dwUserID = account.dwUserID;
    GlobalUserItem.szLogonPass = account.szLogonPass;
    GlobalUserItem.szInsurePass = account.szInsurePass;
    GlobalUserItem.szNickName = account.szNickName;
    GlobalUserItem.szAccount = "qinglan";
  }
  Reply<FrameResult> told() {
    return life.bind([this](const FrameResult& result) { results.push_back(result); });
  }
  std::size_t heard = 0;
  FrameResult next() {  // the next report; silence is one that no frame makes
    bool came = run.until([&] { return results.size() > heard; }, 200);
    return came ? results[heard++] : FrameResult{-1000, "silence"};
  }

  // Sooner or later, as a whole text or as a part of one.
  bool sees(std::string_view text, double limit = 10) { return run.awaits(text, limit); }
  bool reads(std::string_view words, double limit = 3) {
    auto holds = [&](const std::string& text) { return text.find(words) != text.npos; };
    return run.until([&] { return std::ranges::any_of(run.texts(), holds); }, limit);
  }
};
