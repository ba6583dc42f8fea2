// The codes that were sent to phones and are not used yet. No phone rings here: a test reads them in this register.
#pragma once
#include <map>
#include <string>

struct PhoneCodes {
  std::map<std::string, std::string> sent;  // by phone number
};
