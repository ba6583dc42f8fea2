// The club scene in a sample lobby, with the practice servers behind it. Their known player owns OwnClub and is in JoinedClub.
#pragma once
#include "plaza/club/view/CTeaHouse.h"
#include "practice/world/SampleClubs.h"
#include "tests/support/SampleServers.h"

std::string longestIntroduction();

struct SampleClub : SampleServers {
  explicit SampleClub(Driver&, const std::string& account);
  CTeaHouse& open(uint32_t group = 0);                        // the club home, or that club, once it has come
  Club& foundWithLongNames(const std::string& introduction);  // its own and its owner's

  Driver& run;
  Clubs& clubs;
  PrivateTables& tables;
};

SampleClub& sampleClub(Driver&, const std::string& account = "qinglan");  // no page yet: the world may still be changed
