/*
 * Turns questions about the entered club into signed web forms and answers them with parsed
 * records, or with none on failure. The public methods choose the form, the action, a reader and a
 * Family, and query() does the sending. Renewing that family's Life in asked_ cuts off its earlier
 * callback, so a late answer cannot replace a newer one. Room details that name players stay in
 * m_BattleDetail and are then answered without the web.
 */
#include "plaza/link/club/ClubQueries.h"

#include <algorithm>

#include "floor/base/Lookup.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/WebActions.h"

using namespace funex;

// ---- Reading the answers

static std::vector<UserScoreItem> readPlayers(const Value& jsonText) {
  // The players come as a string holding JSON of its own, so it needs a second parse after the
  // repair.
  auto text = jsonText.text();
  std::ranges::replace(text, '\\', ' ');  // the web leaves stray backslashes in it
  return readEach(Value::fromJson(text), readUserScore);
}

std::vector<GroupBattleRecord> readGroupBattleRecords(const Value& list) {
  return readEach(list, [](const Value& row) {
    // The base is read without players because they come packed in UserScoreString, which the next
    // line unpacks.
    GroupBattleRecord record{BattleRecordItem::withoutPlayers(row), row["RecordID"].text()};
    record.UserScoreList = readPlayers(row["UserScoreString"]);
    return record;
  });
}

static GroupBattleConsume readConsume(const Value& data) {
  if (!data["tBattle"]) return {};
  // The clamp rules out a negative number of pages and keeps the page count within an int.
  auto rooms = std::clamp<int64_t>(data["tBattle"].number(), 0, INT32_MAX);
  // The division rounds up: with 6 to a page, 12 rooms give 2 pages and 13 give (13 + 5) / 6 = 3.
  return {rooms, data["tCard"].number(), data["tIngot"].number(), data["tWinCount"].number(),
          int((rooms + ClubQueries::PageSize - 1) / ClubQueries::PageSize)};
}

static GroupBattlePage readPage(const Value& data) { return {readGroupBattleRecords(data["list"]), readConsume(data)}; }

static GroupBalanceItem readMember(const Value& row) {
  GroupBalanceItem member;
  row["DateID"].into(member.dwDateID);
  row["UserID"].into(member.dwUserID);
  row["GameID"].into(member.dwGameID);
  row["CustomID"].into(member.dwCustomID);
  row["FaceID"].into(member.wFaceID);
  row["Gender"].into(member.cbGender);
  row["WinCount"].into(member.nWinCount);
  row["WinCount"].into(member.nWinCountex);
  row["BattleCount"].into(member.nBattleCount);
  row["BalanceCount"].into(member.nBalanceCount);
  member.szNickName = row["NickName"].text();
  member.KindScoreList = readEach(row["KindScoreList"], [](const Value& one) {
    return GroupBalanceItem::KindScore{int(one["KindID"].number()), one["Score"].number()};
  });
  return member;
}

static GroupBalance readStatistics(const Value& data) { return {readEach(data["list"], readMember), readConsume(data)}; }

static GroupBattleDetail readDetail(const Value& data) {
  using Hand = GroupBattleDetail::Hand;
  auto readScore = [](const Value& one) { return Hand::Score{uint32_t(one["UserID"].number()), one["Score"].number()}; };
  // Shared by reference across the rows, so the hands are numbered 1, 2, 3 as they are read.
  int index = 0;
  return {readPlayers(data["gUser"]), readEach(data["gList"], [&](const Value& row) {
            return Hand{++index,
                        uint16_t(row["KindID"].number()),
                        row["VideoNumber"].text("0"),
                        row["RecordDate"].text(),
                        row["PlayBackCode"].number(),
                        readEach(row["ScoreList"], readScore)};
          })};
}

static GroupUserKindScores readKindScores(const Value& data) {
  return readEach(data["list"], [](const Value& row) {
    GroupUserKindScore game;
    row["KindID"].into(game.wKindID);
    row["WinScore"].into(game.lWinScore);
    row["LostScore"].into(game.lLostScore);
    row["BattleCount"].into(game.nBattleCount);
    // The loss is added, so it has to arrive negative to lower the total: 300 and -120 give 180.
    game.lScore = int64_t(uint64_t(game.lWinScore) + uint64_t(game.lLostScore));  // unsigned: no input can overflow it
    game.ScoreList = readEach(row["ScoreList"], [](const Value& score) { return score.number(); });
    return game;
  });
}

// ---- Asking

static Field station() { return {"StationID", stationID()}; }
// Page 0 adds nothing, not even the station, and so asks for the whole period.
static Form paged(int page) { return page ? Form{{"pageIndex", page}, {"PageSize", ClubQueries::PageSize}, station()} : Form{}; }

// The period is sent as its enumerator's number, Today as 0 up to LastWeek as 3, so their order
// must not change.
Form ClubQueries::results(Period period) const { return {{"groupid", curGroupID()}, {"typeid", int(period)}, servertime()}; }

template <class T>
void ClubQueries::query(Family family, const char* action, Form form, std::function<T(const Value&)> read, ClubAnswer<T> done) {
  // Without a club the caller gets none before query() returns, and the family's pending query is
  // left alone.
  if (!curGroupID()) return done(std::nullopt);
  // Renew first, then bind: the other way round, the renewal would cancel the very request being
  // sent.
  asked_[family].renew();
  onHttpJsionTable(groService(action, std::move(form)), asked_[family].bind([read, done](const WebResult& answer) {
    done(answer.Result ? std::optional(read(answer.Data)) : std::nullopt);
  }));
}

void ClubQueries::stopHttpWord() {
  for (auto& family : asked_) family.renew();
}

// Shares the Battle family with the room search and a member's balance score, so starting one of
// the three cancels another that is pending.
void ClubQueries::getTeaHouseBattleRecord(ClubAnswer<GroupBattlePage> done, Period period, int page) {
  query<GroupBattlePage>(Battle, "getgroupbattleinfo", signGroup(results(period) + paged(page)), readPage, done);
}

void ClubQueries::getTeaHouseUserBattleRecord(ClubAnswer<GroupBattlePage> done, uint32_t user, Period period, int page,
                                              int kind) {
  // Kind 0 leaves kindid out, which asks for every game.
  auto form = results(period) + Form{{"UID", user}} + paged(page) + (kind ? Form{{"kindid", kind}} : Form{});
  query<GroupBattlePage>(User, "getgroupbattleinfo", signGroup(form), readPage, done);
}

void ClubQueries::getTeaHouseMapBattleRecord(ClubAnswer<GroupBattlePage> done, Period period, uint32_t room) {
  auto form = results(period) + Form{station(), {"mappednum", room}};
  query<GroupBattlePage>(Battle, "getgroupbattleinfo", signGroup(form), readPage, done);
}

void ClubQueries::getBalanceInfo(ClubAnswer<GroupBalance> done, Period period) {
  query<GroupBalance>(Balance, "getgroupbattlebalance", signGroup(results(period) + Form{station()}, "Token"), readStatistics,
                      done);
}

void ClubQueries::getTeaHouseUserBalanceScore(ClubAnswer<GroupUserKindScores> done, uint32_t user, Period period) {
  Form form{{"groupid", curGroupID()}, {"userid", user}, {"typeid", int(period)}, servertime(), station()};
  query<GroupUserKindScores>(Battle, "GetGroupBattleUserScore", signGroup(form), readKindScores, done);
}

void ClubQueries::getTeaHouseDetail(ClubAnswer<GroupBattleDetail> done, const std::string& RecordID) {
  // A remembered room is answered before the call returns, even when no club is entered.
  if (auto* known = lookUp(m_BattleDetail, RecordID)) return done(*known);
  auto readAndKeep = [this, RecordID](const Value& data) {
    auto detail = readDetail(data);
    // A detail without players is passed on but not kept, so the next call asks the web again.
    if (!detail.userList.empty()) m_BattleDetail[RecordID] = detail;
    return detail;
  };
  query<GroupBattleDetail>(Detail, "getgroupbattlegame", signGroup({{"id", RecordID}, servertime()}), readAndKeep, done);
}
