// Throws twisted messages and files at every reader of what comes from outside: fuzz [SECONDS] [READER [ROUND]]
// What broke a reader stays in build/fuzz/twisted, and can be had again: fuzz 0 pictures 1234
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <iostream>

#include "floor/store/Files.h"
#include "tools/evening/PictureWords.h"
#include "tools/fuzz/Readers.h"

static constexpr unsigned Patience = 30;  // for one round

// What is being read. A plain array: leaks are reported after the destructors have run.
static char now[80];
static void confess() { std::fprintf(stderr, "broken by: fuzz 0 %s\n", now); }

#ifdef SANITIZED
#include <sanitizer/common_interface_defs.h>
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig\n"; }  // it keeps its caches
static const bool told = (__sanitizer_set_death_callback(confess), true);
#endif

static double clockNow() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

int main(int count, char** words) {
  double seconds = count > 1 ? std::atof(words[1]) : 10;
  std::string wanted = count > 2 ? words[2] : "";
  int first = count > 3 ? std::atoi(words[3]) : 1;
  for (int signal : {SIGALRM, SIGABRT})
    std::signal(signal, [](int) {
      confess();
      std::_Exit(1);
    });

  std::filesystem::remove_all(Folder);
  createDirectory(Folder);
  learnPictureWords();  // or no tap finds a button by its words
  Evening evening({.data = Folder + "/phone"});
  std::vector<Reader> readers;
  for (auto some : {visitReaders, shortVisitReaders, byteReaders})
    for (auto& reader : some(evening)) readers.push_back(std::move(reader));
  std::erase_if(readers, [&](auto& reader) { return !wanted.empty() && reader.name != wanted; });
  double shares = 0;
  for (auto& reader : readers) shares += reader.share;
  for (auto& [name, round, share] : readers) {
    int number = first;
    double end = clockNow() + seconds * share / shares;
    do {
      std::snprintf(now, sizeof now, "%s %d", name.c_str(), number);
      alarm(Patience);
      std::mt19937 chance(unsigned(number++));
      round(chance);
    } while (clockNow() < end);
    alarm(0);
    std::cout << name << ": " << number - first << " rounds" << std::endl;
  }
  return readers.empty();
}
