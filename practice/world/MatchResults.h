// Who came where in the matches that were played.
#pragma once
#include <algorithm>
#include <map>

#include "wire/MatchRecords.h"

struct MatchPlace {
  uint32_t dwUserID = 0, dwGameID = 0;
  MS_MatchResult result;
  void keep(auto& io) { io("user", dwUserID, "gameID", dwGameID, "result", result); }
};

struct PlayedMatch {
  uint32_t dwMatchID = 0, started = 0;
  std::vector<MatchPlace> places;  // a place is added when its player leaves the match
  void keep(auto& io) { io("match", dwMatchID, "started", started, "places", places); }

  const MatchPlace* placeOf(uint32_t dwUserID) const {
    auto found = std::ranges::find(places, dwUserID, &MatchPlace::dwUserID);
    return found == places.end() ? nullptr : &*found;
  }
};

struct MatchResults {
  static constexpr char Name[] = "matches";
  int64_t lastNumber = 0;
  std::map<int64_t, PlayedMatch> played;  // by the group's number
  void keep(auto& io) { io("lastNumber", lastNumber, "played", played); }

  MatchGroupID newGroup(uint32_t dwMatchID) { return {dwMatchID, std::bit_cast<MatchNumber>(++lastNumber)}; }
  static int64_t numberOf(const MatchGroupID& group) { return std::bit_cast<int64_t>(group.lMatchNo); }
};
