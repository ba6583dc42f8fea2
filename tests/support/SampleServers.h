// The practice servers behind a sample lobby, whose player is one of theirs: sampleLobby(run).add<SampleServers>().
// As a child of the scene they stay as long as an exhibit does.
#pragma once
#include "plaza/user/GlobalUserItem.h"
#include "practice/PracticeServers.h"
#include "practice/world/House.h"
#include "tests/support/SampleLobby.h"

struct SampleServers : Node {
  explicit SampleServers(std::string name = "qinglan") : account(std::move(name)) {
    GlobalUserItem.dwUserID = me().dwUserID;
    GlobalUserItem.dwGameID = me().dwGameID();
    GlobalUserItem.szAccount = account;
    GlobalUserItem.szLogonPass = me().szLogonPass;
    df::WEBADDRESS = servers.host();
    df::LOGONSERVER = Here;
    df::LOGONPORT = servers.logonPort;
  }
  Account& me() { return *servers.accounts.byName(account); }

  std::string account;
  PracticeServers servers;
};
