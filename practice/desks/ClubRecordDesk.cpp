// The web's answers about a club's finished rooms: lists, details and statistics, all added up from the results.
#include <algorithm>

#include "floor/stage/Calendar.h"
#include "practice/PracticeServers.h"
#include "practice/world/ClubPast.h"
#include "practice/world/Results.h"

namespace {

using Rooms = std::vector<const PrivateTable*>;
// from is included and until is not, so neighbouring periods never share a room.
struct Span {
  double from, until;
};

// From 2 up the unit is the week, and an odd number goes one unit back. For typeid 3 this gives
// start(now, -1) to start(now, 0), which is last week.
Span periodOf(const HttpRequest& request) {  // today, yesterday, this week, last week
  double now = World::now();
  auto period = request.number("typeid");
  auto start = period < 2 ? startOfDay : startOfWeek;
  int back = period % 2 != 0;
  return {start(now, -back), start(now, 1 - back)};
}

// On a tie only the first of the best players counts. Without a score above zero there is no
// winner. The pointer leads into room.players, so callers can compare addresses.
const UserScoreItem* bigWinnerOf(const PrivateTable& room) {
  auto best = std::ranges::max_element(room.players, {}, &UserScoreItem::lScore);
  return best != room.players.end() && best->lScore > 0 ? &*best : nullptr;
}

// The key need not exist yet: counting then starts from zero.
void addTo(Value& row, const char* key, int64_t by = 1) { row.at(key) = row[key].number() + by; }

// The rows come out in ascending order of their key, as the map keeps them.
Value listed(Value data, const std::map<uint32_t, Value>& rows) {
  data.at("list") = Value::List();
  for (auto& [key, row] : rows) data.at("list").add(row);
  return data;
}

Value totalsOf(const Rooms& rooms) {
  Value totals = Value::Map{{"tBattle", rooms.size()}, {"tCard", 0}, {"tIngot", 0}, {"tWinCount", 0}, {"list", Value::List()}};
  for (auto* room : rooms) {
    // A room with no recorded payers counts as paid once. A cost of 4 with three payers adds 12,
    // and with none it adds 4.
    auto payers = int64_t(std::max<std::size_t>(room->payers.size(), 1));
    addTo(totals, room->info.cbCurrencyKind == df::CURRENCY_KIND_ROOMCARD ? "tCard" : "tIngot",
          room->info.lConsumeCount * payers);
    addTo(totals, "tWinCount", bigWinnerOf(*room) != nullptr);
  }
  return totals;
}

// Takes its own copy of the list, since the filters remove rooms from it. A user or kind of zero
// means no filter, but the table number is left out only if its text is empty.
Value getgroupbattleinfo(const HttpRequest& request, Rooms rooms) {
  auto user = request.number("uid"), kind = request.number("kindid"), number = request.number("mappednum");
  std::erase_if(rooms, [&](auto* room) {
    return (user && !room->player(uint32_t(user))) || (kind && room->info.wKindID != kind) ||
           (!request["mappednum"].empty() && room->info.dwMappedNum != number);
  });
  // Added up before the paging, so the totals cover all matching rooms and not just the page.
  auto data = totalsOf(rooms);
  auto page = request.number("pageindex"), size = request.number("pagesize");
  // Pages count from one: with a size of 10, the room at i = 10 gives 10 / 10 + 1 = 2. A size of
  // zero or less lists everything and is tested first, which avoids the division.
  for (int64_t i = 0; auto* room : rooms)
    if (size <= 0 || i++ / size + 1 == page) data.at("list").add(webRecord(*room));
  return data;
}

Value getgroupbattlebalance(const HttpRequest& request, Rooms rooms) {
  std::map<uint32_t, Value> members;
  // The day on which the period starts, the same in every row, even for a week.
  auto day = Date::at(periodOf(request).from).text("%Y%m%d");
  for (auto* room : rooms)
    for (auto& one : room->players) {
      auto& row = members[one.dwUserID];
      // A row that was just created is still empty. It is filled from the first room in which the
      // member appears, and later rooms only add to the counts.
      if (!row)
        row = Value::Map{
            {"DateID", day},         {"UserID", one.dwUserID}, {"GameID", one.dwGameID},     {"CustomID", one.dwCustomID},
            {"FaceID", one.wFaceID}, {"Gender", one.cbGender}, {"NickName", one.szNickName}, {"BalanceCount", 0}};
      // Compares addresses, so it holds for at most one player in a room, even on equal scores.
      bool won = &one == bigWinnerOf(*room);
      addTo(row, "BattleCount");
      addTo(row, "WinCount", won);
      if (won) row.at("KindScoreList").add(Value::Map{{"KindID", room->info.wKindID}, {"Score", one.lScore}});
    }
  return listed(totalsOf(rooms), members);
}

Value GetGroupBattleUserScore(const HttpRequest& request, Rooms rooms) {
  std::map<uint32_t, Value> games;
  for (auto* room : rooms)
    if (auto* one = room->player(uint32_t(request.number("userid")))) {
      auto& row = games[room->info.wKindID];
      row.at("KindID") = room->info.wKindID;
      addTo(row, "BattleCount");
      // Wins and losses are summed apart: 30, -50 and 10 give a WinScore of 40 and a LostScore of
      // -50.
      addTo(row, "WinScore", std::max<int64_t>(one->lScore, 0));
      addTo(row, "LostScore", std::min<int64_t>(one->lScore, 0));
      if (one == bigWinnerOf(*room)) row.at("ScoreList").add(one->lScore);
    }
  return listed({}, games);
}

// A hand stores only when it ended. The exchange therefore dates the first hand by the room's
// start and each later one by the end of the hand before it.
Value detailOf(const PrivateTable& room) {
  Value::List hands;
  auto began = room.dwStartTime;
  for (auto& hand : room.hands) {
    Value::List scores;
    // Players without a score in this hand are left out of its list.
    for (auto& one : room.players)
      if (hand.scores.contains(one.dwUserID))
        scores.push_back(Value::Map{{"UserID", one.dwUserID}, {"Score", hand.scores.at(one.dwUserID)}});
    hands.push_back(Value::Map{{"KindID", room.info.wKindID},
                               {"VideoNumber", hand.dwVideoNumber},
                               {"PlayBackCode", hand.dwPlayBackCode},
                               {"RecordDate", Date::at(std::exchange(began, hand.dwEndTime)).text()},
                               {"ScoreList", scores}});
  }
  return Value::Map{{"gUser", webPlayers(room)}, {"gList", hands}};
}

class ClubRecordDesk {
 public:
  explicit ClubRecordDesk(PracticeServers& servers) : web_(servers.web), world_(servers.world) {
    onPeriod("getgroupbattleinfo", getgroupbattleinfo);
    onPeriod("getgroupbattlebalance", getgroupbattlebalance);
    onPeriod("GetGroupBattleUserScore", GetGroupBattleUserScore);
    onSigned("GetGroupNewBattleInfo", "groupid", [this](const HttpRequest& request) { return latest(request); });
    onSigned("getgroupbattlegame", "id", [this](const HttpRequest& request) {
      // roomsThat keeps only rooms of clubs, so the record of any other room is answered as not
      // found.
      auto found = roomsThat([&](auto& room) { return room.dwRecordID == request.number("id"); });
      return found.empty() ? Web::no("没有找到这条战绩！") : Web::yes(detailOf(*found[0]));
    });
  }

 private:
  void onSigned(const char* action, const char* key, Web::Action answer) {
    web_.on(action, [key, answer](const HttpRequest& request) {
      return Web::isSigned(request, {key, "privatekey", "servertime"}) ? answer(request) : Web::no(BadSignature);
    });
  }
  // Ties the steps together: the request gives the period, the period and club give the rooms, and
  // the answer function adds them up.
  void onPeriod(const char* action, Value (*answer)(const HttpRequest&, Rooms)) {
    onSigned(action, "groupid",
             [=, this](const HttpRequest& request) { return Web::yes(answer(request, roomsIn(request, periodOf(request)))); });
  }

  HttpAnswer latest(const HttpRequest& request) const {
    auto range = request.number("typeid");
    double now = World::now(), minutes = range == 0 ? 3 : range == 1 ? 30 : 60;
    // until is exclusive, so the extra second lets in a room that finished just now. The filters
    // and paging of getgroupbattleinfo apply here as well.
    return Web::yes(getgroupbattleinfo(request, roomsIn(request, {now - 60 * minutes, now + 1})));
  }

  Rooms roomsIn(const HttpRequest& request, Span span) const {
    return roomsThat([span, group = request.number("groupid")](auto& room) {
      return room.info.dwGroupID == group && room.dwEndTime >= span.from && room.dwEndTime < span.until;
    });
  }
  // Rooms from Results come before those from ClubPast. The pointers lead into these stores, so
  // they are for use within the request and not for keeping.
  Rooms roomsThat(const std::function<bool(const PrivateTable&)>& fits) const {  // of clubs, the newest first
    Rooms rooms;
    for (auto* all : {&world_.get<Results>().all(), &world_.get<ClubPast>().all()})
      for (auto& room : *all)
        if (room.info.dwGroupID && fits(room)) rooms.push_back(&room);
    return rooms;
  }

  Web& web_;
  World& world_;
};

const bool known = Desks<PracticeServers>::add<ClubRecordDesk>();

}  // namespace
