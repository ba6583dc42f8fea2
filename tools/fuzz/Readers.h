// Every reader of what comes from outside, fed with twisted messages and files of the practice servers and of the client itself.
#pragma once
#include <functional>
#include <random>
#include <string>
#include <vector>

#include "tools/evening/Evening.h"

struct Reader {
  std::string name;
  std::function<void(std::mt19937&)> round;
  double share = 1;  // of the time
};
extern const std::string Folder;  // where they may write
std::vector<Reader> allReaders(Evening&);
