// Every reader of what comes from outside, fed with twisted messages and files of the practice servers and of the client itself.
#pragma once
#include <cstdlib>
#include <fstream>
#include <functional>
#include <iostream>
#include <random>
#include <string>
#include <vector>

#include "tools/evening/Evening.h"

struct Reader {
  std::string name;
  std::function<void(std::mt19937&)> round;
  double share = 1;  // of the time
};

inline constexpr char Player[] = "qinglan";
inline const std::string Folder = "build/fuzz";          // where the readers may write
inline const std::string Twisted = Folder + "/twisted";  // the bytes that were read last

inline void must(bool good, const std::string& what) {
  if (good) return;
  std::cerr << what << std::endl;
  std::abort();
}

inline void put(const std::string& file, const std::string& bytes) { std::ofstream(file, std::ios::binary) << bytes; }

std::vector<Reader> visitReaders(Evening&);
std::vector<Reader> shortVisitReaders(Evening&);
std::vector<Reader> byteReaders(Evening&);
