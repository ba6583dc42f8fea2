// An evening at the client, played by touch: a phone, the practice servers beside it, and one clock for both that runs as fast as
// the machine can. Each step of the road is false when it did not lead where it should; trouble() says why.
#pragma once
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "floor/drive/Driver.h"
#include "practice/PracticeServers.h"

class GameClientEngine;
class ClientScene;

struct EveningPlan {
  std::string data;           // the phone's own folder
  std::string pictures = {};  // where a picture of every page goes; empty: nowhere
  std::string platform = {};
  unsigned seed = 1;
  std::string profile = {};  // a file; else the edition's
  std::string world = {};    // the file in which the servers keep what they know; empty: they keep nothing
  int day = 0;               // so many days after the first evening
};

struct HandResult {
  struct Player {
    std::string name;
    int64_t score;
  };
  std::vector<Player> players;  // as the client's sheet names them, the winner first
  std::string disagreement;     // between the client's table and the server's
};

class Evening {
 public:
  explicit Evening(const EveningPlan&);
  ~Evening();

  void start() { startAgain({}); }
  void startAgain(const std::string& data);  // as if the process had ended; another folder is another phone
  bool reachLogon();                         // through start-up
  bool logOn(const std::string& account, const std::string& password);
  bool arriveAs(const std::string& knownPlayer);  // starts the client, and all of the above
  bool openRooms();                               // from the home page
  bool sitDown();                                 // at a table of the first room
  std::optional<HandResult> playHand();           // from 开始 or 继续 to the score sheet
  void playOn();                                  // the next move at the table, if there is one
  bool leave();                                   // from the table to the list of rooms

  ClientScene* lobby() const;
  GameClientEngine* table() const;
  bool sheet() const;          // a hand's score sheet is shown
  RoomUser* seat();            // the player as the servers know him, if he sits at a table
  bool shows(int page) const;  // it is the current page, with no wait layer or fade
  bool reach(const std::string& place, const std::function<bool()>&, double limit = 60);
  bool reachPage(const std::string& place, int page);
  bool reachWords(const std::string& place, std::string_view words, double limit = 60);
  bool fail(const std::string& why);               // notes the trouble; always false
  bool touch(const std::string& what, bool done);  // passes `done` on, and notes the trouble when it is false
  void picture(const std::string& name);           // once for each name
  const std::string& trouble() const { return trouble_; }

  Driver run;
  PracticeServers servers;
  std::string log;
  std::vector<std::string> faults;  // the log's lines about callbacks that threw
  int lostLines = 0;                // links that failed
  int quits = 0;                    // how often the client called MyApp::quit

 private:
  int64_t score();  // at the table: coins, or the running score
  std::string compare();
  HandResult result(int64_t before);

  EveningPlan plan_;
  std::set<std::string> pictures_;
  std::string trouble_;
  std::function<void()> quitBefore_;
  std::function<void(const std::string&)> logBefore_;
};
