// The entered club's results and statistics, from the web. A new query cancels the pending one of the same Family.
#pragma once
#include <array>
#include <map>
#include <optional>

#include "client/Web.h"
#include "plaza/user/BattleRecordItem.h"

enum class Period { Today, Yesterday, ThisWeek, LastWeek };  // the web's typeid

struct GroupBattleRecord : BattleRecordItem {  // one finished room; dwCreateTime is when it ended
  std::string RecordID;
};
std::vector<GroupBattleRecord> readGroupBattleRecords(const Value& list);  // in the answer's order

struct GroupBattleConsume {
  int64_t tBattle = 0, tCard = 0, tIngot = 0, tWinCount = 0;  // rooms, what they cost, big wins
  std::optional<int> tPageCount;                              // none: the answer had no totals
};
struct GroupBattlePage {
  std::vector<GroupBattleRecord> list;
  GroupBattleConsume consume;
};

struct GroupBalanceItem {  // one member in a period
  struct KindScore {
    int KindID = 0;
    int64_t Score = 0;
  };
  uint32_t dwDateID = 0, dwUserID = 0, dwGameID = 0, dwCustomID = 0;
  uint16_t wFaceID = 0;
  uint8_t cbGender = 0;
  std::string szNickName;
  int nWinCount = 0, nWinCountex = 0;  // both the server's big wins; the dialogs recount the first by their thresholds
  int nBattleCount = 0, nBalanceCount = 0;
  std::vector<KindScore> KindScoreList;
};
struct GroupBalance {
  std::vector<GroupBalanceItem> list;
  GroupBattleConsume consume;
};

struct GroupBattleDetail {  // the players and hands of one finished room
  struct Hand {
    struct Score {
      uint32_t dwUserID = 0;
      int64_t lScore = 0;
    };
    int nIndex = 0;  // from 1
    uint16_t wKindID = 0;
    std::string nVideoNumber, szRecordDate;
    int64_t nPlayBackCode = 0;
    std::vector<Score> ScoreList;
  };
  std::vector<UserScoreItem> userList;
  std::vector<Hand> videoList;
};

struct GroupUserKindScore {  // one member in one game
  uint16_t wKindID = 0;
  int64_t lWinScore = 0, lLostScore = 0, lScore = 0;
  int nBattleCount = 0, nWinCount = 0;  // the dialogs count the big wins themselves
  std::vector<int64_t> ScoreList;
};
using GroupUserKindScores = std::vector<GroupUserKindScore>;

template <class T>
using ClubAnswer = Reply<std::optional<T>>;  // none: the query failed, or no club is entered

class ClubQueries {
 public:
  static constexpr int PageSize = 6;
  enum Family { Battle, Balance, User, Detail, Families };
  virtual ~ClubQueries() = default;
  virtual uint32_t curGroupID() const = 0;

  // Pages count from 1; page 0 is the whole period, and kind 0 every game.
  void getTeaHouseBattleRecord(ClubAnswer<GroupBattlePage>, Period, int page);
  void getTeaHouseUserBattleRecord(ClubAnswer<GroupBattlePage>, uint32_t user, Period, int page, int kind);
  void getTeaHouseMapBattleRecord(ClubAnswer<GroupBattlePage>, Period, uint32_t room);
  void getBalanceInfo(ClubAnswer<GroupBalance>, Period);
  void getTeaHouseUserBalanceScore(ClubAnswer<GroupUserKindScores>, uint32_t user, Period);
  void getTeaHouseDetail(ClubAnswer<GroupBattleDetail>, const std::string& RecordID);  // asked once, then remembered
  void stopHttpWord();                                                                 // cancels all pending queries

 protected:
  std::map<std::string, GroupBattleDetail> m_BattleDetail;

 private:
  template <class T>
  void query(Family, const char* action, funex::Form, std::function<T(const Value&)> read, ClubAnswer<T>);
  funex::Form results(Period) const;
  std::array<Life, Families> asked_;
};
