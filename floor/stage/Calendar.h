// Dates in the device's time zone. A moment is a number of seconds since 1970, as Stage::wall gives it.
#pragma once
#include <compare>
#include <string>
#include <string_view>

struct Date {
  int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0;  // month and day count from 1
  auto operator<=>(const Date&) const = default;

  static Date at(double moment);
  static Date now();
  double moment() const;
  bool sameDay(const Date& other) const { return year == other.year && month == other.month && day == other.day; }
  int weekday() const;  // 0 is Sunday

  // %Y %m %d %H %M %S stand for the six numbers, each of at least two digits; a minus, as in %-m, leaves the leading zero out.
  std::string text(std::string_view pattern = "%Y/%m/%d %H:%M:%S") const;
};

double startOfDay(double moment, int daysLater = 0);
double startOfWeek(double moment, int weeksLater = 0);  // a week begins on Monday

// A server's time, counted forward on the stage's clock from when it was received: the player may change the phone's.
struct ServerClock {
  double serverTime = 0, receivedAt = 0;
  double now() const;
  double secondsUntil(const Date& date) const { return date.moment() - now(); }
};
