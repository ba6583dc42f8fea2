// The web's side of the matches: a player's history, the final rankings, and the picture of the rules.
#include "floor/store/Files.h"
#include "practice/PracticeServers.h"
#include "practice/match/MatchPlan.h"
#include "practice/world/MatchResults.h"

namespace {

constexpr char Minute[] = "%Y-%m-%d %H:%M";

// Goes through all stored matches and keeps those in which the player has a place, so the work
// grows with the number of matches, not with his own.
HttpAnswer GetMatchHistory(const MatchResults& results, const Account& account) {
  Value::List list;
  for (auto& [number, match] : results.played) {
    auto* place = match.placeOf(account.dwUserID);
    if (!place) continue;
    auto& result = place->result;
    // Inserting at the front turns the order round: matches stored as 1, 2, 3 are listed as 3, 2,
    // 1.
    list.insert(list.begin(), Value::Map{{"MatchNo", std::to_string(number)},
                                         {"MatchID", match.dwMatchID},
                                         {"KindID", Mahjong},
                                         {"MatchName", std::string(result.szMatchName)},
                                         {"RankID", result.wRankID},
                                         {"RewardGold", result.reward.lRewardGold},
                                         {"RewardMedal", result.reward.lRewardMedal},
                                         {"RewardIngot", result.reward.lRewardIngot},
                                         {"RewardEntity", std::string(result.reward.szRewardEntity)},
                                         {"MatchStartTimeStr", Date::at(match.started).text(Minute)},
                                         {"MatchFinishTimeStr", result.MatchEndTime.date().text(Minute)},
                                         {"UserCount", MatchPlan::Entrants}});
  }
  return Web::yes(Value::Map{{"list", list}});
}

// The first kind that is not zero wins, in the order diamonds, medals, coins; the named prize is
// used only if all three are zero. A reward of 50 diamonds and 1000 coins reads "50钻石" and leaves
// out the coins, whereas the history lists each kind separately.
std::string prizeText(const MatchReward& prize) {  // the ranking has one text for a prize of any kind
  if (prize.lRewardIngot) return std::to_string(prize.lRewardIngot) + "钻石";
  if (prize.lRewardMedal) return std::to_string(prize.lRewardMedal) + "奖牌";
  return prize.lRewardGold ? std::to_string(prize.lRewardGold) + "金币" : std::string(prize.szRewardEntity);
}

// The ranking does not depend on who asks; a number without a stored match is answered with a
// refusal.
HttpAnswer GetMatchRank(const MatchResults& results, int64_t number) {
  auto match = results.played.find(number);
  if (match == results.played.end()) return Web::no("没有找到这场比赛。");
  // A copy, since the stored results are read-only here and keep their own order. Places of equal
  // rank may come out in either order.
  auto places = match->second.places;
  std::ranges::sort(places, {}, [](const MatchPlace& place) { return place.result.wRankID; });
  Value::List list;
  for (auto& place : places)
    list.push_back(Value::Map{{"RankID", place.result.wRankID},
                              {"GameID", place.dwGameID},
                              {"NickName", std::string(place.result.szNickName)},
                              {"RewardEntity", prizeText(place.result.reward)}});
  return Web::yes(Value::Map{{"RankList", list}});
}

void openMatchResultDesk(PracticeServers& servers) {
  // The handlers hold this reference for as long as they are registered, so the results must live
  // in the world at least that long.
  auto& results = servers.world.get<MatchResults>();
  servers.web.onPlayer("GetMatchHistory", [&results](auto&, Account& account) { return GetMatchHistory(results, account); });
  servers.web.onPlayer("GetMatchRank",
                       [&results](auto& asked, Account&) { return GetMatchRank(results, asked.number("matchno")); });
  // The path is put together once, but the file is read at each request, so a new picture shows
  // without a restart. The request itself is not looked at: whatever is asked for in this folder,
  // the answer is this picture, or "missing" if the file cannot be read.
  servers.web.onFolder("/loader/kvgame/app/Image/", [file = servers.options.media + "/practice/match_rules.png"](auto&) {
    auto picture = readFile(file);
    return picture ? HttpAnswer{200, "image/png", *picture} : Web::missing();
  });
}

const bool known = Desks<PracticeServers>::add(openMatchResultDesk);

}  // namespace
