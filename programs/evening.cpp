// Plays whole hands by itself through the real client, faster than life: evening [HANDS] [PICTURES] [SEED]
#include <cstdlib>
#include <filesystem>
#include <iostream>

#include "floor/store/Files.h"
#include "tools/evening/Evening.h"

static void tell(int number, const HandResult& hand) {
  std::cout << "hand " << number << ":";
  for (auto& player : hand.players) std::cout << "  " << player.name << " " << std::showpos << player.score << std::noshowpos;
  std::cout << (hand.disagreement.empty() ? "" : "  (differs from the server: " + hand.disagreement + ")") << std::endl;
}

int main(int count, char** words) {
  int wanted = count > 1 ? std::atoi(words[1]) : 1;
  std::string folder = count > 2 ? words[2] : "build/evening";
  std::filesystem::remove_all(folder);
  createDirectory(folder);

  unsigned seed = count > 3 ? unsigned(std::atoi(words[3])) : 1;
  Evening evening({.data = folder + "/phone", .pictures = folder, .seed = seed});
  evening.start();
  bool good = evening.reachLogon() && evening.logOn("qinglan", "qinglan123") && evening.openRooms() && evening.sitDown();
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
  auto errors = evening.faults.size() + std::size_t(evening.lostLines) + !good;
  std::cout << played << (played == 1 ? " hand" : " hands") << " played, " << agreed << " agreed on by client and table server, "
            << errors << " errors" << std::endl;
  return errors || agreed < wanted;
}
