// A player who may be anywhere in the client: the roads that lead deep inside, and the way home from everywhere.
#pragma once
#include <set>

#include "tests/support/BadLuckEvening.h"
#include "tests/support/Controls.h"
#include "tests/support/SimulatedPhone.h"

struct Edition {
  const char *profile, *platform;
  friend std::ostream& operator<<(std::ostream& out, Edition one) { return out << one.profile << "_" << one.platform; }
};
inline constexpr Edition Editions[] = {{"everything", "ios"}, {"everything", "android"}, {"everything", "windows"},
                                       {"edition", "ios"},    {"edition", "android"},    {"edition", "windows"}};

struct DeepStart {  // by touch, from the home page to a place that single taps seldom find
  const char* name;
  std::function<bool(Evening&)> go;
};
const std::vector<DeepStart>& deepStarts();
const DeepStart& deepStart(std::string_view name);
bool pressNamed(Evening&, const char* partOfName);  // waits for a control of this name (Controls.h), and taps it
bool watchAnyClubHand(Evening&);                    // from inside a club

class Wanderer : public BadLuckEvening {
 public:
  Wanderer(Edition, unsigned seed);
  void TearDown() override;

  // With the servers well again: by the back key, a yes to its questions, and the end of a game that he cannot leave.
  testing::AssertionResult comeHome();
  bool atHome();
  void endGames();                      // those that go on without him would bar other tables
  testing::AssertionResult unharmed();  // no callback threw, and no picture or sound was missing
  void notePages();
  std::set<std::string> questionsSince(std::size_t logSize) const;  // to the servers, as in "room9:sit"

  static std::vector<std::string> neverSeen();  // the classes of pages and dialogs that no wanderer of this process has noted
  Scene& scene() { return *run.stage.scene(); }

  Account& account = *evening.servers.accounts.byName("qinglan");
  std::set<std::string> deafToBackKey;  // dialogs that had to be answered on the way home

 private:
  void stepHome();
  void passStartUp();
  void pressBack();
  void sayYes();
  void finishGame();
  void refill();
  const Account atFirst_ = account;
  std::size_t logRead_ = 0;
};
