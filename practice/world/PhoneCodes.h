// The codes that were sent to phones and are not used yet. No SMS is sent: tests read them here.
#pragma once
#include <map>
#include <string>

struct PhoneCodes {
  std::map<std::string, std::string> sent;  // by phone number
};
