// One HTTP request and its response so far.
#pragma once
#include <curl/curl.h>

#include <cstdio>
#include <string>

#include "floor/net/Http.h"
#include "floor/stage/Stage.h"
#include "floor/stage/Timer.h"

struct Transfer {
  CURL* handle = curl_easy_init();
  std::string name;  // the address without its parameters, for the log
  std::string file;  // empty: the answer is a text
  std::string unfinished;
  std::FILE* out = nullptr;
  std::size_t left = LongestAnswer;  // bytes that may still come
  Answer answer;
  Reply<Answer> done;
  Reply<double> part;
  double known = 0, told = 0;  // progress from 0 to 1: reached, and last reported
  curl_off_t moved = 0;
  double heard = Stage::the().now();  // when bytes last moved
  bool connected = false;
  double timeout = WebTimeout;  // for a connected server that sends nothing
  Timer silence, retry;

  Transfer() = default;
  Transfer(const Transfer&) = delete;
  Transfer& operator=(const Transfer&) = delete;
  ~Transfer() {
    curl_easy_cleanup(handle);
    if (out) std::fclose(out);
    if (!unfinished.empty()) std::remove(unfinished.c_str());  // once complete it has another name
  }
  bool wanted() const { return bool(done); }
  std::string redirectedTo() const;  // without its parameters; empty: nowhere
  void prepare(const std::string& url);
  void openFile();
  bool awaitsNetwork(CURLcode) const;  // it may still come back in time, and the server has heard nothing yet
  void finish(CURLcode);
  std::size_t take(const char* bytes, std::size_t count);
};
