// Web requests. Each gets exactly one answer, later and on the main thread; one that nobody waits for any more stops.
#pragma once
#include <string>

#include "floor/base/Life.h"

inline constexpr double WebPatience = 20;

struct Answer {
  int status = 0;             // 0: nobody answered, or not to the end
  std::string text, trouble;  // trouble: why, for the log
  bool good() const { return status >= 200 && status <= 206; }
};

void httpGet(const std::string& url, Reply<Answer>);
void httpPost(const std::string& url, const std::string& form, Reply<Answer>);
// The file appears when it is whole, with its missing folders; part runs from 0 to 1. patience: seconds of silence that end it.
void httpDownload(const std::string& url, const std::string& file, Reply<Answer>, Reply<double> part = {},
                  double patience = WebPatience);
