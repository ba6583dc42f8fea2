#include "floor/base/Log.h"

#include <iostream>
#include <mutex>
#include <unordered_set>

namespace logging {
static std::mutex lock;

void write(const std::string& line) {
  std::lock_guard guard(lock);
  if (sink)
    sink(line);
  else
    std::cerr << line + '\n';  // one write, not two
}

void writeOnce(const std::string& line) {
  static std::unordered_set<std::string> said;
  {
    std::lock_guard guard(lock);
    if (!said.insert(line).second) return;
  }
  write(line);
}
}  // namespace logging
