// Plain log lines, each prefixed with its module's name.
#pragma once
#include <functional>
#include <sstream>
#include <string>

namespace logging {
inline std::function<void(const std::string&)> sink;  // tests listen here; otherwise lines go to the error output
void write(const std::string& line);
void writeOnce(const std::string& line);  // for lines that would repeat in every frame or page
template <class... A>
std::string line(const char* module, const A&... parts) {
  std::ostringstream out;
  out << module << '-';
  ((out << ' ' << parts), ...);
  return out.str();
}
}  // namespace logging

template <class... A>
void say(const char* module, const A&... parts) {
  logging::write(logging::line(module, parts...));
}
template <class... A>
void sayOnce(const char* module, const A&... parts) {
  logging::writeOnce(logging::line(module, parts...));
}
