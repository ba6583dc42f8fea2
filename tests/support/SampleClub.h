// The club scene in a sample lobby, with the practice servers behind it. Their known player owns OwnClub and is in JoinedClub.
#pragma once
#include "plaza/teahouse/view/CTeaHouse.h"
#include "practice/PracticeServers.h"
#include "practice/world/SampleClubs.h"
#include "tests/support/SampleLobby.h"

struct SampleClub : Node {  // a child of the scene, so that the servers stay as long as an exhibit does
  explicit SampleClub(Driver&, const std::string& account);
  CTeaHouse& open(uint32_t group = 0);  // the club home, or that club, once it has come
  Account& me() { return *servers.accounts.byName(account); }

  Driver& run;
  std::string account;
  PracticeServers servers;
  Clubs& clubs;
  PrivateTables& tables;
};

SampleClub& sampleClub(Driver&, const std::string& account = "qinglan");  // no page yet: the world may still be changed
