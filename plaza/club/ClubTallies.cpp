/*
 * Counts big wins against the club's thresholds, formats scores, writes a room's result as text to
 * copy, and orders and describes members. Score texts work in tenths of a point, so that
 * KindInHundredths and the other games can be added up in integers. The member functions share
 * hasPlayed(), which tells a real last game from the time of joining.
 */
#include "plaza/club/ClubTallies.h"

#include <algorithm>
#include <tuple>

#include "client/GameListInfo.h"
#include "client/Text.h"
#include "floor/base/Lookup.h"

// ---- Big wins

static bool isBigWin(int kind, int64_t score, const WinnerScores& thresholds) {
  // Thresholds are in whole points, so a score in hundredths is divided first, as a double to keep
  // its fraction: 12350 is 123.5, which reaches 123 but not 124.
  auto* least = lookUp(thresholds, kind);
  return !least || double(score) / (kind == KindInHundredths ? 100 : 1) >= double(*least);
}

int64_t countBigWins(GroupUserKindScores& games, const WinnerScores& thresholds) {
  int64_t total = 0;
  for (auto& game : games) {
    auto counts = [&](int64_t score) { return isBigWin(game.wKindID, score, thresholds); };
    total += game.nWinCount = int(std::ranges::count_if(game.ScoreList, counts));
  }
  return total;
}

int64_t countBigWins(std::vector<GroupBalanceItem>& members, const WinnerScores& thresholds) {
  auto counts = [&](auto& entry) { return isBigWin(entry.KindID, entry.Score, thresholds); };
  int64_t total = 0;
  for (auto& member : members) {
    // The server's count stays in nWinCountex and the result goes to nWinCount, so the call can be
    // repeated with other thresholds.
    bool recount = !thresholds.empty() && !member.KindScoreList.empty();
    total += member.nWinCount = recount ? int(std::ranges::count_if(member.KindScoreList, counts)) : member.nWinCountex;
  }
  return total;
}

// ---- Scores

static constexpr int64_t Largest = 100'000'000'000'000'000;  // scores come from the web: within this, no sum overflows

static int64_t tenthsOf(const GroupUserKindScore& game) {
  // Clamping comes before the multiplication by 10, which could overflow otherwise.
  int64_t score = std::clamp(game.lScore, -Largest, Largest);
  if (game.wKindID != KindInHundredths) return score * 10;
  // Integer division cuts towards zero, so 5 is first added away from it: 125 becomes 130 / 10 =
  // 13, shown as 1.3, and -125 becomes -13.
  return (score + (score < 0 ? -5 : 5)) / 10;  // half away from zero
}

std::string kindScoreText(const GroupUserKindScore& game) {
  int64_t tenths = std::abs(tenthsOf(game));
  // The sign comes from the score before rounding: -4 hundredths round to 0 tenths and read "-0".
  // A tenth of 0 is left out.
  return (game.lScore < 0 ? "-" : "+") + std::to_string(tenths / 10) + (tenths % 10 ? "." + std::to_string(tenths % 10) : "");
}

std::string totalScoreText(const GroupUserKindScores& games) {
  int64_t total = 0;
  // Each game is rounded before it is added, so the total matches the rounded scores. Both
  // operands stay within 10^18, so their sum is at most 2 * 10^18 before the clamp, and int64_t
  // holds about 9.2 * 10^18.
  for (auto& game : games) total = std::clamp(total + tenthsOf(game), -10 * Largest, 10 * Largest);
  int64_t tenths = std::abs(total);
  return (total < 0 ? "-" : "+") + funex::formatNumberThousands(tenths / 10) + "." + std::to_string(tenths % 10) + "分";
}

// ---- One room

std::string listedGameName(int kind) {
  auto* game = GameListInfo.isGameSupport(kind);
  return game && !game->cn.empty() ? game->cn : "--";
}

std::string resultCopyText(const BattleRecordItem& room) {
  auto length = lengthToTheMinute(room);
  std::string text = "连环扣-zezo-" + listedGameName(room.wKindID) + "\n房号：" + std::to_string(room.dwMappedNum);
  text += "\n底分：" + std::to_string(room.lBaseScore) + "\n类型：" + textOr(length, "无");
  text += "\n结束时间：" + (room.dwCreateTime ? Date::at(room.dwCreateTime).text("%Y-%-m-%-d %-H:%M") : "") + "\n";
  for (int number = 0; auto& player : room.UserScoreList) {
    // The line break goes before each player but the first, so the text does not end in one.
    if (number++) text += "\n";
    text += "玩家" + std::to_string(number) + ":" + player.szNickName + "(" + std::to_string(player.dwGameID) + ") ";
    text += (player.lScore > 0 ? "+" : "") + std::to_string(player.lScore);
  }
  return text;
}

// ---- Members

static bool hasPlayed(const tagIMGroupMember& member) {  // until then the server gives the time of joining for both
  return member.BattleDateTime.date() != member.JoinDateTime.date();
}

void sortMember(std::vector<tagIMGroupMemberUser>& members, int order) {
  // Only the part of the key that the order asks for is filled; the others are equal for all
  // members and decide nothing. The game ID is widened before it is negated, as an unsigned value
  // would wrap, and the minus puts lower IDs first among equals.
  std::ranges::sort(members, std::greater(), [order](const tagIMGroupMemberUser& user) {
    auto& member = user.MemberInfo;
    uint32_t count = order == ByCreated ? member.dwCreateCount : order == ByPlayed ? member.dwBattleCount : 0;
    Date date;
    if (order == ByJoined) date = member.JoinDateTime.date();
    // Members who have not played share the default date, so their game IDs order them.
    if (order == ByLastPlayed && hasPlayed(member)) date = member.BattleDateTime.date();
    return std::tuple(count, date, -int64_t(user.UserInfo.dwGameID));
  });
}

std::string lastPlayedText(const tagIMGroupMember& member, const Date& today) {
  if (!hasPlayed(member)) return "暂未进行过约战";
  Date last = member.BattleDateTime.date();
  // Days are counted only within one month, so on the 1st even yesterday is shown as a date. On
  // the 8th, a game on the 5th reads "3天前"; a day after today reads "--".
  if (last.year != today.year || last.month != today.month) return last.text("%Y/%m/%d ");
  int days = today.day - last.day;
  return days == 0 ? "今天 " : days > 0 ? std::to_string(days) + "天前" : "--";
}
