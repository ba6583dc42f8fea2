// A logged-out client and all servers, in one process and on one clock.
#pragma once
#include <gtest/gtest.h>

#include "NetHelp.h"
#include "TestFolder.h"
#include "client/df.h"
#include "drive/Driver.h"
#include "plaza/link/BaseFrame.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"
#include "practice/PracticeServers.h"
#include "store/Files.h"

struct ServerLinks : testing::Test {
  TestFolder folder;
  Driver run;
  PracticeServers servers;
  Life life;
  std::vector<FrameResult> results;

  ServerLinks() {
    writableFolder() = folder.path;
    df::LOGONSERVER = "127.0.0.1";
    df::LOGONPORT = servers.logonPort;
    BaseFrame::TIME_OVER = 20;
    GlobalUserItem = {};
    ServerManage = {};
    servers.house.rooms.emplace_back().wKindID = 57;
  }
  Reply<FrameResult> told() {
    return life.bind([this](const FrameResult& result) { results.push_back(result); });
  }
  std::size_t heard = 0;
  FrameResult next() {  // the next report; silence is one that no frame makes
    bool came = run.until([&] { return results.size() > heard; }, 200);
    return came ? results[heard++] : FrameResult{-1000, "silence"};
  }
};
