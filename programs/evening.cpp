// Plays whole hands, or a player's week, by itself through the real client, faster than life.
#include <filesystem>
#include <iostream>

#include "floor/base/Number.h"
#include "floor/store/Files.h"
#include "tools/evening/PictureWords.h"
#include "tools/evening/Week.h"

static constexpr char Usage[] = "evening [HANDS|week] [FOLDER] [SEED]   FOLDER: for pictures of every page; new or empty\n";

static void tell(int number, const HandResult& hand) {
  std::cout << "hand " << number << ":";
  for (auto& player : hand.players) std::cout << "  " << player.name << " " << std::showpos << player.score << std::noshowpos;
  std::cout << (hand.disagreement.empty() ? "" : "  (differs from the server: " + hand.disagreement + ")") << std::endl;
}

// Logs on, opens the rooms and sits down, then plays until enough hands are done or one brings no
// result. The log is written either way. The outcome is good only without errors and when the
// client and the server agreed on every wanted hand.
static bool playHands(int wanted, const std::string& folder, unsigned seed) {
  Evening evening({.data = folder + "/phone", .pictures = folder, .seed = seed});
  // Each step needs the one before it, and && stops at the first that fails.
  bool good = evening.arriveAs("qinglan") && evening.openRooms() && evening.sitDown();
  int played = 0, agreed = 0;
  while (good && played < wanted) {
    auto hand = evening.playHand();
    if (!(good = hand.has_value())) break;
    tell(++played, *hand);
    agreed += hand->disagreement.empty();
  }
  good = good && evening.leave();
  if (!good) std::cout << evening.trouble() << "\n";
  for (auto& fault : evening.faults) std::cout << fault << "\n";
  writeFile(folder + "/log.txt", evening.log);
  // Faults, lost lines and an early stop add up: two faults, one lost line and a missing hand make
  // 4.
  auto errors = evening.faults.size() + std::size_t(evening.lostLines) + !good;
  std::cout << played << (played == 1 ? " hand" : " hands") << " played, " << agreed << " agreed on by client and table server, "
            << errors << " errors" << std::endl;
  return !errors && agreed == wanted;
}

static bool playWeek(const std::string& folder, unsigned seed) {
  Week week({.folder = folder, .pictures = true, .seed = seed}, std::cout);
  bool good = week.play();
  writeFile(folder + "/log.txt", week.log);
  return good;
}

int main(int count, char** words) {
  std::string what = count > 1 ? words[1] : "1", folder = count > 2 ? words[2] : "build/evening";
  bool week = what == "week";
  // A word that is no number, "week" included, becomes 0 hands, which the check below lets pass
  // only for a week.
  int hands = asNumber<int>(what).value_or(0);
  auto seed = asNumber<unsigned>(count > 3 ? words[3] : "1");
  std::error_code none;
  // On an error is_empty() returns false instead of throwing, so an existing folder that cannot be
  // looked into counts as used.
  bool used = std::filesystem::exists(folder) && !std::filesystem::is_empty(folder, none);
  if (!(week || hands > 0) || !seed || used) return std::cerr << Usage, 2;
  createDirectory(folder);
  learnPictureWords();
  // Both players return true for success, which the negation turns into exit code 0.
  return !(week ? playWeek(folder, *seed) : playHands(hands, folder, *seed));
}
