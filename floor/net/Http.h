// HTTP requests. Each calls back exactly once, later and on the main thread. A request whose callback has expired is aborted.
#pragma once
#include <string>

#include "floor/base/Life.h"

inline constexpr double WebTimeout = 20;
inline constexpr double RetryPause = 2;  // before a download's next attempt: a gap in the network must not use up all of them
// In bytes; a longer answer is a failure.
inline constexpr std::size_t LongestAnswer = 2 << 20, LongestUpdate = 1 << 30;

struct Answer {
  int status = 0;             // 0: no response, or an incomplete one
  std::string text, trouble;  // trouble: the reason for a failure, for the log
  std::string address = {};   // where the text comes from after redirects, without parameters
  bool silent = false;        // it failed because nothing came for too long
  bool good() const { return status >= 200 && status <= 206; }
};

// `timeout`: seconds without data.
void httpGet(const std::string& url, Reply<Answer>, double timeout = WebTimeout);
void httpPost(const std::string& url, const std::string& form, Reply<Answer>);
// The file and its missing folders appear once it is complete. `part` runs from 0 to 1.
void httpDownload(const std::string& url, const std::string& file, Reply<Answer>, Reply<double> part = {},
                  double timeout = WebTimeout, std::size_t longest = LongestAnswer);

std::string linkedAddress(const std::string& page, const std::string& link);  // an address on the web, or nothing
