// How the club's results are counted, ordered and put into words.
#pragma once
#include <string>
#include <vector>

#include "floor/stage/Calendar.h"
#include "plaza/club/ClubRules.h"
#include "plaza/link/club/ClubQueries.h"

inline constexpr int KindInHundredths = 95;  // a game whose scores are so large that statistics divide them by 100

// Both write each row's nWinCount and return the sum. Without a threshold for its game, every entry is a big win.
int64_t countBigWins(GroupUserKindScores&, const WinnerScores&);
int64_t countBigWins(std::vector<GroupBalanceItem>&, const WinnerScores&);  // no thresholds or no entries: the server's count

std::string kindScoreText(const GroupUserKindScore&);    // "+123", "-1.3", "-0"
std::string totalScoreText(const GroupUserKindScores&);  // "+1,200.0分"

std::string listedGameName(int kind);  // "--" for a game that the lobby does not list
std::string resultCopyText(const BattleRecordItem&);

enum MemberOrder { ByCreated, ByPlayed, ByLastPlayed, ByJoined };  // as RankType::memberType keeps it
void sortMember(std::vector<tagIMGroupMemberUser>&, int order);    // the largest or latest first, equals by game ID
std::string lastPlayedText(const tagIMGroupMember&, const Date& today);
