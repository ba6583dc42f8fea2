/*
 * Runs eight evenings in a row, each a story told in steps. spend() builds a fresh Evening on the
 * same folders, runs the day's story and destroys the Evening again. Within a story the steps are
 * passed to he(), which writes the diary and compares the purse on screen with the servers'
 * account. Later days rely on what earlier ones left in room_, club_, clubRoom_ and lastPurse_, so
 * the order of the days matters, and the first failure ends the week.
 */
#include "tools/evening/Week.h"

#include "client/df.h"
#include "floor/store/Files.h"
#include "plaza/user/ServerManage.h"
#include "practice/world/Clubs.h"
#include "practice/world/PrivateTables.h"
#include "tools/evening/AccountSteps.h"
#include "tools/evening/ClubManagementSteps.h"
#include "tools/evening/ClubSteps.h"
#include "tools/evening/MatchSteps.h"
#include "tools/evening/PrivateRoomSteps.h"
#include "tools/evening/PrivateTableSteps.h"
#include "tools/evening/Purse.h"
#include "tools/evening/ReplaySteps.h"
#include "tools/evening/ShopSteps.h"
#include "tools/evening/TalkSteps.h"
#include "tools/evening/WaysInSteps.h"

static constexpr char Player[] = "laozhou", Password[] = "first123", NewPassword[] = "second456", Friend[] = "yuanshan";
static constexpr char ClubName[] = "竹林小院";
// Day 1 becomes 3 + 1 - 1 = 3, three days after a Friday and so a Monday. Day 8 becomes 10, the
// Monday after.
static constexpr int FirstMonday = 3;  // an evening's day 0 is a Friday

bool Week::play() {
  return spend(1, "Monday", &Week::firstHand) && spend(2, "Tuesday", &Week::privateRoom) &&
         spend(3, "Wednesday", &Week::newClub) && spend(4, "Thursday", &Week::clubTable) && spend(5, "Friday", &Week::match) &&
         spend(6, "Saturday", &Week::subsidy) && spend(7, "Sunday", &Week::newPassword) &&
         spend(8, "Monday", &Week::allStillThere);
}

// ---- The days

static bool playAgreedHand(Evening& e) {
  // No hand at all is a failure too. fail() stands for false here, so the reason is noted and the
  // chain stops in one expression.
  auto hand = e.playHand();
  return hand && (hand->disagreement.empty() || e.fail("the table differs from the server's: " + hand->disagreement));
}

bool Week::firstHand(Evening& e) {
  // The steps run while he()'s argument is evaluated, so he() gets only their outcome. After the
  // first false the remaining steps of that chain are skipped.
  return he("registers", e.reachLogon() && registerAccount(e, Player, Password) && closeEvents(e)) &&
         he("certifies his name", certify(e, "周望川", "11010519491231002X")) &&
         he("plays a hand in a public room", e.openRooms() && e.sitDown() && playAgreedHand(e) && e.leave()) && goHome(e);
}

// The number of the private room is stored in the middle of the chain, where zero counts as
// failure. allStillThere() looks for it in the records a week later.
bool Week::privateRoom(Evening& e) {
  return comesBack() && he("buys room cards", buyRoomCards(e)) && leaveShop(e) &&
         he("opens a private room", createPrivateRoom(e, {"4局", "房卡"}) && (room_ = ServerManage.dwCurMappedNum)) &&
         he("types and speaks to the table", typeChat(e, "大家好，请多关照") && speak(e, 3)) &&
         he("plays four hands to the summary", playToSummary(e) && leaveSummary(e)) &&
         he("watches the first hand again", openRecords(e) && openReplays(e) && watchFirstHand(e) && skipToEnd(e) &&
                                                leaveReplay(e, df::SCENE_BATTLE_RECORD) && goHome(e));
}

bool Week::newClub(Evening& e) {
  if (!comesBack() || !he("founds a club", openClubs(e) && (club_ = foundClub(e, ClubName)) && goHome(e))) return false;
  diary_ << "  his friend applies on another phone\n";
  // Another data folder makes this a second phone. From here on nothing goes through he(), because
  // its purse check is for Player while the screen shows his friend.
  e.startAgain(plan_.folder + "/friends-phone");
  return e.reachLogon() && e.logOn(Friend, std::string(Friend) + "123") && closeEvents(e) && openClubs(e) &&
         applyToClub(e, club_);
}

bool Week::clubTable(Evening& e) {
  auto friendSitsDown = [&] {  // a computer plays his chair
    auto& tables = e.servers.world.get<PrivateTables>();
    // The table is dereferenced unchecked, so this may run only after openClubTable() has returned
    // a number and the table has been joined.
    tables.invite(*tables.byNumber(clubRoom_), account(Friend));
    return e.reachWords("club-table-with-friend", account(Friend).szNickName);
  };
  // The friend has to be admitted before he is invited to the club's table. clubRoom_ is kept
  // because both today's results and those read on the last day are found by it.
  return comesBack() &&
         he("lets his friend in",
            openClubs(e) && enterClub(e, club_) && readLowWealth(e) && admitApplicant(e, account(Friend).dwGameID())) &&
         he("puts diamonds into the club", putIntoClub(e, 60)) &&
         he("opens a club table", (clubRoom_ = openClubTable(e, {"4局"})) && joinClubTable(e, clubRoom_) && friendSitsDown()) &&
         he("plays four hands with the friend", playToSummary(e) && leaveSummary(e, df::SCENE_TEAHOUSE) && reachClub(e, club_)) &&
         he("reads the club's results", openClubRecords(e) && openClubResult(e, clubRoom_) && goHome(e));
}

bool Week::match(Evening& e) {
  static constexpr int Tries = 12;  // six of nine players win something
  if (!comesBack() || !openMatchHall(e)) return false;
  auto before = account(Player).lUserScore;
  // Goes on until he has more coins than before the first match. The limit is checked before
  // playing, so twelve matches are played and a thirteenth is refused. If each is won six times in
  // nine, all twelve fail about once in 531441 weeks.
  for (int tries = 0; account(Player).lUserScore <= before; ++tries) {
    if (tries == Tries) return e.fail("no match has paid a prize");
    if (!he("plays a match", enterWaitingRoom(e, QuickMatch) && signUpForMatch(e) && playMatchToTheEnd(e) && leaveMatch(e)))
      return false;
  }
  return he("looks at its ranking", openLatestMatchRanking(e) && goHome(e)) &&
         he("spins the wheel", openBenefits(e) && openWheel(e) && spinWheel(e) && goHome(e));
}

bool Week::subsidy(Evening& e) {
  diary_ << "  his coins are nearly gone (set on the servers: the subsidy is only for the poor)\n";
  account(Player).lUserScore = 800;
  // The remembered purse has to follow the change made on the servers, or comesBack() would report
  // that it changed overnight.
  lastPurse_ = purseText(account(Player));
  return comesBack() && he("claims the subsidy", openBenefits(e) && openSubsidy(e) && claimSubsidy(e)) && goHome(e) &&
         he("takes some of it to the bank", bankCoins(e, 2500)) && leaveShop(e);
}

bool Week::newPassword(Evening& e) {
  return comesBack() && he("changes his password", openProfile(e) && changePassword(e, Password, NewPassword) && goHome(e));
}

bool Week::allStillThere(Evening& e) {
  auto reads = [&](const std::string& place, auto words) { return e.reachWords(place, words, 10); };
  // The club table was played in the week before, so its number is expected only after switching
  // to last week's results.
  auto lastWeek = [&] { return press(e, "上周") && reads("club-results-of-last-week", std::to_string(clubRoom_)); };
  bool there =
      comesBack() && he("is certified", openCertification(e) && reads("certified", "周**") && goHome(e)) &&
      he("finds his records and a replay", openRecords(e) && reads("records", std::to_string(room_)) && openReplays(e) &&
                                               watchFirstHand(e) && leaveReplay(e, df::SCENE_BATTLE_RECORD) && goHome(e)) &&
      he("finds his club and its results", openClubs(e) && enterClub(e, club_) && readLowWealth(e) && openClubRecords(e) &&
                                               lastWeek() && reads("club-results-of-last-week", account(Friend).szNickName) &&
                                               goHome(e)) &&
      he("finds his match", openMatchHall(e) && openLatestMatchRanking(e) && goHome(e));
  // A new data folder carries nothing over from the first phone, so this log-on depends on the
  // name and the changed password alone.
  if (there) e.startAgain(plan_.folder + "/new-phone");
  return there && he("logs on with the new password on a new phone", e.reachLogon() && e.logOn(Player, NewPassword));
}

// ---- Checks of every day

bool Week::spend(int day, const std::string& name, bool (Week::*story)(Evening&)) {
  diary_ << name << "\n";
  auto pictures = plan_.pictures ? plan_.folder + "/" + std::to_string(day) + "-" + name : "";
  createDirectory(pictures);
  // The data folder and the world file are the same every day, which is how one evening finds what
  // the last one left. The seed differs by day but can be repeated: with a base of 1, Monday runs
  // on 2 and Tuesday on 3.
  auto& e = evening_.emplace(EveningPlan{.data = plan_.folder + "/phone",
                                         .pictures = pictures,
                                         .seed = plan_.seed + unsigned(day),
                                         .profile = shipped("profiles/everything.json"),
                                         .world = plan_.folder + "/world.json",
                                         .day = FirstMonday + day - 1});
  e.start();
  // Faults and lost lines are looked at only after a story that succeeded, so a story's own
  // trouble is not replaced by a later one. Either of them spoils a day whose steps all went well.
  bool good = (this->*story)(e) && (e.faults.empty() || e.fail(e.faults.front())) && (!e.lostLines || e.fail("a line was lost"));
  if (!good) diary_ << e.trouble() << std::endl;
  // Taken before reset() destroys the evening that holds it. Afterwards he() and account() have
  // nothing to work on until the next spend().
  log += e.log;
  evening_.reset();
  return good;
}

// A step counts only if it was done and the screen shows the servers' purse. The diary line
// carries the purse only when it differs from the last one, so an unchanged purse leaves just the
// words.
bool Week::he(const std::string& does, bool done) {
  if (!done || !showsPurse(*evening_, account(Player))) return diary_ << "  FAILED: " << does << "\n", false;
  auto purse = purseText(account(Player));
  diary_ << "  " << (purse == lastPurse_ ? does : does + ": " + purse) << std::endl;
  lastPurse_ = purse;
  return true;
}

bool Week::comesBack() {
  auto& e = *evening_;
  // Checked first because account() dereferences what it finds. The purse is compared before
  // anything is touched, so a difference here comes from the night and not from today's steps.
  if (!e.servers.accounts.byName(Player)) return e.fail("the servers have forgotten him");
  if (purseText(account(Player)) != lastPurse_) return e.fail("overnight his purse has become " + purseText(account(Player)));
  return he("is logged on by his phone", e.reachPage("events", df::SCENE_GAMELIST) && closeEvents(e) && goHome(e));
}

// The name must exist and an evening must be running, since neither is checked.
Account& Week::account(const std::string& name) { return *evening_->servers.accounts.byName(name); }
