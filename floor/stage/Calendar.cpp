#include "floor/stage/Calendar.h"

#include <algorithm>
#include <cmath>
#include <ctime>

#include "floor/stage/Stage.h"

static std::tm localAt(double moment) {
  constexpr double Year9999 = 253'402'000'000;  // moments also come from servers: a wild one must still give a date
  auto seconds = static_cast<std::time_t>(std::floor(std::clamp(moment, -Year9999, Year9999)));
  std::tm local{};
  localtime_r(&seconds, &local);
  return local;
}

Date Date::at(double moment) {
  auto local = localAt(moment);
  return {local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min, local.tm_sec};
}

Date Date::now() { return at(Stage::the().wall()); }

double Date::moment() const {
  std::tm local{};
  local.tm_year = year - 1900, local.tm_mon = month - 1, local.tm_mday = day;
  local.tm_hour = hour, local.tm_min = minute, local.tm_sec = second;
  local.tm_isdst = -1;  // the zone decides whether summer time holds
  return double(std::mktime(&local));
}

int Date::weekday() const { return localAt(moment()).tm_wday; }

std::string Date::text(std::string_view pattern) const {
  constexpr std::string_view Letters = "YmdHMS";
  const int numbers[] = {year, month, day, hour, minute, second};
  std::string result;
  while (!pattern.empty()) {
    bool bare = pattern.starts_with("%-");
    std::size_t length = bare ? 3 : 2;
    std::size_t which = pattern[0] == '%' && pattern.size() >= length ? Letters.find(pattern[length - 1]) : Letters.npos;
    if (which == Letters.npos)
      result += pattern[0], length = 1;
    else
      result += (!bare && numbers[which] < 10 ? "0" : "") + std::to_string(numbers[which]);
    pattern.remove_prefix(length);
  }
  return result;
}

double startOfDay(double moment, int daysLater) {
  Date date = Date::at(moment);
  return Date{date.year, date.month, date.day + daysLater}.moment();
}

double startOfWeek(double moment, int weeksLater) {
  int sinceMonday = (localAt(moment).tm_wday + 6) % 7;
  return startOfDay(moment, 7 * weeksLater - sinceMonday);
}

double ServerClock::now() const { return serverTime + Stage::the().now() - receivedAt; }
